namespace Tolvane.Engine.Interface;

/// Shows of its children, and lets be touched, only what lies inside its own upright rectangle.
public sealed class Mask : Component;
