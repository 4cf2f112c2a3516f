namespace Tolvane.Engine.Animation;

/// What must hold for an animator to change its state: `When.Is("movement speed", 1)`.
public readonly record struct When
{
    enum Test : byte { Trigger, Equal, Different, Above, AtMost }

    readonly Test test;
    readonly float value;

    When(string parameter, Test test, float value)
    {
        Parameter = parameter;
        this.test = test;
        this.value = value;
    }

    public string Parameter { get; }

    /// Used up by the change that it allows.
    internal bool IsTrigger => test == Test.Trigger;

    public static When Triggered(string trigger) => new(trigger, Test.Trigger, 1);
    public static When On(string flag) => new(flag, Test.Different, 0);
    public static When Off(string flag) => new(flag, Test.Equal, 0);
    public static When Is(string integer, int value) => new(integer, Test.Equal, value);
    public static When Above(string number, float value) => new(number, Test.Above, value);
    public static When AtMost(string number, float value) => new(number, Test.AtMost, value);

    internal bool Holds(float now) => test switch
    {
        Test.Above => now > value,
        Test.AtMost => now <= value,
        Test.Different => now != value,
        _ => now == value,
    };
}
