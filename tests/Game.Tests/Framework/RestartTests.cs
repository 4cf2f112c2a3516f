using System.Collections;
using System.Reflection;
using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Menus;

namespace Tolvane.Tests.Framework;

public sealed class RestartTests
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    [Fact]
    public void No_restart_adds_listeners()
    {
        using var game = new RunningGame(save: PreparedSave.Mid);
        var first = CountAfterRestart(game);
        var second = CountAfterRestart(game);
        Assert.Contains(first, static holder => holder.Key.Contains("StateChanged", StringComparison.Ordinal));
        string[] grown = [.. second.Where(holder => holder.Value > first.GetValueOrDefault(holder.Key))
            .Select(holder => $"{holder.Key}: {first.GetValueOrDefault(holder.Key)} became {holder.Value}")];
        Assert.True(grown.Length == 0, string.Join('\n', grown));
    }

    static Dictionary<string, int> CountAfterRestart(RunningGame game)
    {
        foreach (var scene in (string[])[GlobalConstants.SCENE_NAME_OVERWORLD, "1-1"])
        {
            game.Open(scene);
            game.Until(static () => !LoadingScreen.IsVisible, 10);
            game.Run(1);
        }
        game.App.Restart(GlobalConstants.SCENE_NAME_INITIALIZATION);
        game.Run(0.1);
        game.Until(() => game.App.Scenes.Active.Name == GlobalConstants.SCENE_NAME_TITLESCREEN && !LoadingScreen.IsVisible, 10);
        game.Run(2);
        return CountListeners(game.App);
    }

    /// By the member that holds them, for everything that the game can still reach.
    static Dictionary<string, int> CountListeners(App app)
    {
        Dictionary<string, int> counts = [];
        HashSet<object> seen = new(ReferenceEqualityComparer.Instance);
        Stack<(object Holder, string Name)> open = new([(app, "")]);
        while (open.TryPop(out var next))
        {
            var (holder, name) = next;
            if (holder is Delegate listeners) counts[name] = counts.GetValueOrDefault(name) + listeners.GetInvocationList().Length;
            else if (!seen.Add(holder)) continue;
            else if (holder is IDictionary map) Push(map.Values);
            else if (holder is IEnumerable list && (holder is Array || IsOf(holder, "System"))) Push(list);
            else if (IsOf(holder, "Tolvane"))
                for (var type = holder.GetType(); type != null; type = type.BaseType)
                    foreach (var field in type.GetFields(Own))
                        if (!field.FieldType.IsPrimitive && !field.FieldType.IsPointer && field.GetValue(holder) is { } value and not string)
                            open.Push((value, $"{type.Name}.{field.Name}"));

            void Push(IEnumerable entries)
            {
                foreach (var entry in entries)
                    if (entry is string || entry?.GetType().IsPrimitive == true) break;
                    else if (entry != null) open.Push((entry, name));
            }
        }
        return counts;
    }

    static bool IsOf(object holder, string origin) => holder.GetType().Assembly.FullName!.StartsWith($"{origin}.", StringComparison.Ordinal);
}
