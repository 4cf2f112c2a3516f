using Tolvane.Engine;

namespace Tolvane.Fight.Stages;

public sealed partial class Stage
{
    /// <summary>All components of one type in the game. Reading the list builds it again if it is older than `_updateInterval` seconds.</summary>
    public sealed class Pool<T>(float _updateInterval) where T : class
    {
        readonly List<T> _components = [];
        double _lastUpdateTime = double.MinValue;

        public IReadOnlyList<T> components
        {
            get
            {
                var app = App.Current;
                if (app.Time.Now < _lastUpdateTime + _updateInterval) return _components;
                _lastUpdateTime = app.Time.Now;
                _components.Clear();
                app.FindAll(_components);
                return _components;
            }
        }
    }
}
