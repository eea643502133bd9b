using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;

namespace Whistlemark.Engine.Tests.Scenes;

public sealed class ObjectCopyTests
{
    [Fact]
    public void A_copied_row_works_for_itself()
    {
        Runtime.Start(seed: 1);
        var canvas = Canvas.Create("Canvas");
        var row = canvas.Transform.AddRect("Row", 10, 20, 300, 40);
        var button = row.AddRect("Button", 0, 0, 80, 40).Add(new Button { HoldSeconds = 0.5f });
        var counter = row.Add(new Counter { Label = row.AddRect("Text", 100, 0, 80, 40).Add(new Label { Text = "0", Style = new(Text.Face.Bold, 20) }) });
        counter.Parts.Add(button);
        button.Click.Wire(counter.CountUp);
        button.Click.Add(() => Assert.Fail("A listener of the original was called."));
        row.Owner.SetActive(false);

        var copy = row.Owner.Copy(canvas.Transform);
        Assert.False(copy.ActiveSelf);
        copy.SetActive(true);
        var copiedButton = copy.Child("Button")!.Get<Button>()!;
        Assert.True(copiedButton.Press());

        Assert.Equal("1", copy.Child("Text")!.Get<Label>()!.Text);
        Assert.Equal("0", counter.Label!.Text);
        Assert.Same(copiedButton, copy.Get<Counter>()!.Parts.Single());
        Assert.Equal((row.Size, row.AnchoredPosition, 0.5f),
            (((RectTransform)copy.Transform).Size, ((RectTransform)copy.Transform).AnchoredPosition, copiedButton.HoldSeconds));
        Assert.Equal(1, copy.Get<Counter>()!.Births);
    }

    private sealed class Counter : Component
    {
        public Label? Label;
        public readonly List<Button> Parts = [];
        private int count;

        public int Births { get; private set; }

        public void CountUp() => Label!.Text = (++count).ToString();

        protected internal override void OnCreate() => Births++;
    }
}
