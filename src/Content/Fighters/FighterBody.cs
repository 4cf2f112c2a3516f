using Tolvane.Combat;
using Tolvane.Content.Combat;
using Tolvane.Core;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Physics;
using Tolvane.Engine.Puppets;
using Tolvane.Stages;

namespace Tolvane.Content.Fighters;

/// The parts of a fighter, linked with each other. Its node stands on the floor and carries the rules; the drawn body hangs on a
/// node of its own, which blows throw into the air.
sealed class FighterBody
{
    /// Where sparks fly, above the feet.
    const float ChestHeight = 1;

    public required string Name { get; init; }

    /// The drawing; the name when none is given.
    public string Figure { get => field ?? Name; init; }
    public string Skin { get; init; } = "";
    public string Views { get; init; } = "whole";
    public required string Tag { get; init; }
    public required Character Character { get; init; }
    public required CharacterAction Action { get; init; }
    public required CharacterMovement Movement { get; init; }
    public required AnimationController Driver { get; init; }
    public required Vital Hp { get; init; }
    public required AnimationGraph Graph { get; init; }
    public HitBox HitBox { get; init; } = new();

    /// What its clips name, besides sounds.
    public AssetTable Moves { get; } = new(App.Current.State<FighterSounds>().Table);

    public Figure Drawing => App.Current.State<ArtLibrary>().Figure(Figure);

    /// A template. More components may be added to it.
    public SceneNode Build()
    {
        var (dust, blows) = (App.Current.State<Dust>(), App.Current.State<Blows>());
        var body = new Body();
        var shape = new BoxCollider { Size = new(0.8f, 0.4f) };
        var animator = new Animator { Graph = Graph, assets = Moves };
        var puppet = new PuppetRenderer { figure = Figure, skin = Skin, views = Views };
        var paperdoll = new Paperdoll { character = Character };
        Character.itemPaperdoll = paperdoll;
        var chest = new SceneNode("chest") { Position = new(0, ChestHeight) };
        var height = new SceneNode("height")
        {
            Children =
            {
                new("figure") { Components = { puppet, animator, Driver, new BodyFeedback { character = Character }, paperdoll } }, chest,
            },
        };
        var knockUp = new KnockUpController { character = Character, animationController = Driver, knockUpTransform = height };
        var hitBox = HitBox;
        hitBox.character = Character;
        var bounds = Character is Enemy ? new EnemyBoundsController() : new CharacterBoundsController();
        bounds._collider = shape;
        var root = new SceneNode(Name)
        {
            Tag = Tag,
            Layer = Layers.Characters,
            Components = { body, shape, hitBox, Character, Hp, Action, Movement, knockUp, bounds },
            Children = { height },
        };
        root.Components.Add(new CharacterZSorter { baseTransform = root });
        root.Components.Add(new FloorDust { character = Character, step = dust.Step, fall = dust.Fall });
        puppet.floor = root;

        (Character.action, Character.movement, Character.hitBox, Character.hpVital) = (Action, Movement, hitBox, Hp);
        Character.onHitTransformPosition = chest;
        Character.redArmorOnHit = Character.yellowArmorOnHit = blows.ArmorHit;
        Character.yellowArmorOnBreak = blows.ArmorBreak;
        (Action.animationController, Action.knockUpController) = (Driver, knockUp);
        (Driver.characterAction, Driver.characterMovement, Driver.animator) = (Action, Movement, animator);
        (Movement.rb, Movement.animationController, Movement.knockUpController, Movement.hitboxCollider) = (body, Driver, knockUp, shape);
        SetClips();
        return root;
    }

    void SetClips()
    {
        var drawing = Drawing;
        (Movement.jumpClip, Movement.dodgeRollClip) = (drawing.FindClip("jump"), drawing.FindClip("dodgeRoll"));
        var clips = Action.actionClips;
        clips.groundAttackClip = drawing.FindClip("groundAttack");
        clips.itemAttackClip = drawing.FindClip("itemAttack");
        clips.jumpAttackClip = drawing.FindClip("jumpAttack");
        clips.chargeAttackClip = drawing.FindClip("chargeAttack");
        clips.dashAttackClip = drawing.FindClip("dashAttack");
        clips.grabAttackClip = drawing.FindClip("grabAttack");
        clips.grabThrowClip = drawing.FindClip("grabThrow");
        clips.pickUpClip = drawing.FindClip("pickUp");
        clips.throwItemClip = drawing.FindClip("throwItem");
        clips.getUpClip = drawing.FindClip("getUp");
        clips.jumpBackClip = drawing.FindClip("jumpBack");
        clips.mDownClip.animationClip = drawing.FindClip("down");
    }
}
