using System.Numerics;
using Whistlemark.Art.Bodies;
using Whistlemark.Art.Kits;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Bench.Scenes;

/// <summary>People in a row: from the front and from behind, by day and under floodlights, and one face close by.</summary>
public static class BodiesDemo
{
    private const string Poses = """
        pose stand: aLo=9 aRo=9 aLf=4 aRf=4 eL=18 eR=18 lLo=5 lRo=5 lLf=3 lRf=3 kL=6 kR=6 fL=-3 fR=-3 lLt=-8 lRt=8
        clip "Stand" 1 loop
        0 @stand
        clip "ArmUp" 1 loop
        0 @stand aRf=172 eR=6
        clip "Stretch" 1 loop
        0 @stand aLo=150 aRo=95 lRf=70 kR=95 eL=10 eR=4
        """;

    public static readonly SceneDefinition[] Definitions =
    [
        new("Bodies", static _ => Build(new Vector3(0f, 1.25f, 7.5f), 26f, night: false)),
        new("BodiesNight", static _ => Build(new Vector3(0f, 1.25f, 7.5f), 26f, night: true)),
        new("BodiesFar", static _ => Build(new Vector3(-14f, 12f, 32f), 14f, night: false)),
        new("BodiesClose", static _ => Build(new Vector3(0.15f, 1.72f, 2.2f), 36f, night: false)),
        new("BodiesBack", static _ => Build(new Vector3(0f, 1.25f, 7.5f), 26f, night: false, turn: 180f)),
    ];

    private static void Build(Vector3 eye, float fieldOfView, bool night, float turn = 0f)
    {
        var camera = new SceneObject("Camera");
        camera.Transform.SetPose(eye, Rotations.Look(new Vector3(0f, eye.Y < 1.5f ? 0.95f : eye.Y < 3f ? 1.62f : 0.9f, 0f) - eye));
        camera.Add(new Camera { FieldOfView = fieldOfView });
        if (night) BuildNight();

        var grass = new MeshData();
        grass.AddQuad(new(-40f, 0f, -40f), new(-40f, 0f, 40f), new(40f, 0f, 40f), new(40f, 0f, -40f), Colour.White);
        new SceneObject("Lawn").Add(new MeshRenderer
        {
            Mesh = new Mesh("Lawn", grass), CatchesShadows = true,
            SharedMaterial = new Material("Lawn", ShaderProgram.Ground) { Queue = RenderQueue.Ground, Colour = Colour.Hex("#4C7F33") },
        });

        string[] names = ["Marlow", "Oduya", "Kestrel", "Vanti", "Sorell", "Brisk", "Halden", "Imrek", "Tovar"];
        Outfit[] special = [Outfit.GoalkeeperA, Outfit.Referee, Outfit.FourthOfficial, Outfit.Coach, Outfit.Medic];
        var clubs = Clubs.Of(0).ToArray();
        for (int i = 0; i < 9; i++)
            AddPerson(names[i], Outfit.Of(clubs[i]), i + 2, new Vector3((i - 4f) * 0.78f, 0f, 0f), turn, i == 3 ? "ArmUp" : i == 6 ? "Stretch" : "Stand");
        for (int i = 0; i < 5; i++) AddPerson($"Official {i}", special[i], 0, new Vector3((i - 2f) * 1.3f, 0f, -2.2f), turn, "Stand");
    }

    private static void AddPerson(string name, Outfit outfit, int number, Vector3 place, float turn, string pose)
    {
        var person = new SceneObject(name);
        person.Transform.SetPose(place, Rotations.Euler(0f, turn, 0f));
        var body = Footballer.AddTo(person, Person.Named(name), outfit);
        body.Animator.Controller = ControllerFor(pose);
        if (number == 0) return;
        var printed = JerseyTextureGenerator.GetOrCreate().Generate(outfit.Picture, name, number, JerseyStyles.ForMatch(), outfit.Name);
        foreach (string part in (ReadOnlySpan<string>)["Kit_Shirt", "Kit_Shorts"])
            person.Child($"Divere/{part}")!.Get<Renderer>()!.Overrides.SetTexture("_MainTex", printed);
    }

    private static AnimatorController ControllerFor(string pose)
    {
        var text = new ClipText();
        text.Read("Bodies", Poses);
        var controller = new AnimatorController(pose);
        controller.AddLayer("Base Layer").Add(pose, text.Build()[pose]);
        return controller;
    }

    private static void BuildNight()
    {
        new SceneObject("Night").Add(new Atmosphere
        {
            SkyLight = new(0.34f, 0.38f, 0.46f), GroundLight = new(0.16f, 0.19f, 0.13f), FogColour = new(0.03f, 0.04f, 0.07f),
        });
        foreach (float x in (ReadOnlySpan<float>)[-35f, 35f])
        {
            foreach (float z in (ReadOnlySpan<float>)[-50f, 50f])
            {
                var mast = new SceneObject("Floodlight");
                mast.Transform.Position = new Vector3(x, 32f, z);
                mast.Add(new Light { Kind = LightKind.Floodlight, Colour = new Vector3(0.36f, 0.37f, 0.38f) });
            }
        }
    }
}
