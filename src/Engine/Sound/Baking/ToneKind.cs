namespace Tolvane.Engine.Sound.Baking;

enum ToneKind { Sine, Tri, Saw, Square, Noise, Crackle, Bell, Pluck }
