/*
 * Lays out eight cards that hold the same kinds of text in different scripts, so that fonts, line
 * breaks and widths can be compared at a glance. Build walks through the samples and gives each
 * card a title, a button, a paragraph and a number at the same places.
 */
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Bench.Scenes;

/// <summary>The same words in every script that the game must write; with --language ar the layout is mirrored.</summary>
internal static class LanguagesDemo
{
    public static readonly SceneDefinition Definition = new("Languages", Build);

    /// <summary>
    /// Each sample strains something different: dotted and dotless i in Turkish, stacked accents in
    /// Vietnamese, joined letters from right to left in Arabic, and lines without spaces in
    /// Japanese and Chinese.
    /// </summary>
    private static readonly (string Title, string Button, string Sentence)[] samples =
    [
        ("YELLOW CARD", "Referee this match", "“I got the ball, ref! You were thirty metres away. How is that a yellow?”"),
        ("SARI KART", "Bu maçı yönet", "“Topa oynadım hocam! Işık gözüme girdi, İğdır'dan beri böyle düdük duymadım.”"),
        ("بطاقة صفراء", "أدر هذه المباراة", "«لمست الكرة يا حكم! كنت على بعد 30 مترًا. كيف تكون هذه بطاقة؟»"),
        ("ЖЁЛТАЯ КАРТОЧКА", "Судить этот матч", "«Я сыграл в мяч! Вы были в тридцати метрах. За что жёлтая?»"),
        ("THẺ VÀNG", "Điều khiển trận này", "“Tôi đã chạm bóng, thưa trọng tài! Ông đứng cách ba mươi mét.”"),
        ("イエローカード", "この試合を担当", "「ボールに触ったよ、主審！三十メートルも離れていたのに、なぜイエローなんだ？」"),
        ("옐로카드", "이 경기 심판 보기", "“공을 찼어요, 심판님! 30미터나 떨어져 있었잖아요.”"),
        ("黄牌", "执法这场比赛", "“裁判，我碰到球了！你离我有三十米远，怎么能给黄牌？”"),
    ];

    private static void Build(Scene scene)
    {
        var canvas = Canvas.Create("LanguagesCanvas", keepsPicture: true);
        canvas.Transform.AddStretched("Backdrop").Add(new Image { Colour = Look.Ink900 });
        var frame = canvas.AddFrame();
        frame.Add(new FocusArea());
        for (int i = 0; i < samples.Length; i++)
        {
            var (title, button, sentence) = samples[i];
            // Two columns, filled row by row: sample 5 lands in column 1 and row 2, at 652 across
            // and 366 down. The eighth card ends at 700, so a ninth sample would start a fifth row
            // below that.
            var page = frame.AddPage($"Page{i}", 40f + i % 2 * 612f, 18f + i / 2 * 174f, 588f, 160f);
            page.AddText("Title", title, Lettering.Heading, 36f, 30f, 260f, 40f);
            page.AddButton($"Button{i}", button, 312f, 30f, 240f, 44f, Icon.Whistle);
            page.AddParagraph("Sentence", sentence, Lettering.Body, 36f, 82f, 516f, 66f);
            // Button, paragraph and number all end at 552, which makes a text that runs too wide
            // easy to see.
            page.AddText("Number", "63:27", Lettering.Number(20f), 476f, 128f, 76f, 24f, TextAlign.End);
        }
    }
}
