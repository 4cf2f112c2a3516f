using Tolvane.Engine;

namespace Tolvane.Modes;

public static class Constants
{
    /// Of the patrol's record and of quick patrol's.
    public const string DATA_ID = "patrol_data_0";
    public const int HOURLY_GOLD_PER_LEVEL = 1;
    public const int HOURLY_GOLD_PER_STAR = 5;
    public const int HOURLY_GOLD_CAP = 1750;
    public const int MAX_GOLD_CAP = 17500;
    public const double MAX_HOURS = 10;
    public const double MIN_CLAIMABLE_MINUTES = 10;
}

/// What the patrol shares through the model store. All its models raise their callbacks at every set, changed or not.
public sealed class BrawlerPatrolModel
{
    public EarningModel earningModel { get; set; } = null!;
    public GoldRateModel goldRateModel { get; set; } = null!;

    /// A patrol has been started at least once.
    public bool hasStarted { get; set; }
}

public sealed class GoldRateModel
{
    public Reactive<Dictionary<string, IGoldSource>> onGoldSourcesChange { get; } = new([]);
    public Reactive<int> onHourlyGoldChange { get; } = new();

    public Dictionary<string, IGoldSource> goldSources { get => onGoldSourcesChange.Value; set => onGoldSourcesChange.Value = value; }
    public int hourlyGold { get => onHourlyGoldChange.Value; set => onHourlyGoldChange.Value = value; }
}

public sealed class EarningModel
{
    public Reactive<double> onEarnedGoldChange { get; } = new();
    public Reactive<int> onMaxGoldChange { get; } = new();
    public Reactive<TimeSpan> onPatrolDurationChange { get; } = new();

    /// Not yet claimed.
    public double earnedGold { get => onEarnedGoldChange.Value; set => onEarnedGoldChange.Value = value; }
    public int maxGold { get => onMaxGoldChange.Value; set => onMaxGoldChange.Value = value; }
    public TimeSpan patrolDuration { get => onPatrolDurationChange.Value; set => onPatrolDurationChange.Value = value; }
    public DateTime startDate { get; set; }

    /// Time is credited up to this moment.
    public DateTime lastTickDate { get; set; }

    public bool isFull => patrolDuration.TotalHours >= Constants.MAX_HOURS;
    public bool IsClaimable => patrolDuration.TotalMinutes >= Constants.MIN_CLAIMABLE_MINUTES;
}

public sealed class GoldRateModelFactory
{
    readonly GoldRateComputationHandler rateHandler = new();

    /// The model's rate follows its sources.
    public GoldRateModel Create(Dictionary<string, IGoldSource> goldSources)
    {
        var model = new GoldRateModel { goldSources = goldSources, hourlyGold = rateHandler.ComputeHourlyGold(goldSources) };
        foreach (var source in goldSources.Values)
            source.onHourlyGoldChange += (_, _) => model.hourlyGold = rateHandler.ComputeHourlyGold(goldSources);
        return model;
    }
}

public sealed class EarningModelFactory(GoldRateModel goldRateModel)
{
    readonly MaxGoldComputationHandler maxGoldHandler = new(new());

    /// The cap follows the set of sources, not their rates: a level-up raises it only when the overworld next opens.
    public EarningModel Create()
    {
        var model = new EarningModel();
        DataToEarningConverter.SetModel(model, new PatrolDataLoadHandler().GetData());
        SetMaxGold(goldRateModel.goldSources);
        goldRateModel.onGoldSourcesChange.OnValueChange += SetMaxGold;
        return model;

        void SetMaxGold(Dictionary<string, IGoldSource> sources) => model.maxGold = maxGoldHandler.ComputeMaxGold(sources, isCapped: true);
    }
}

public sealed class PatrolModelFactory
{
    public BrawlerPatrolModel Create() => new() { hasStarted = new PatrolDataLoadHandler().GetData().startDate > 0 };
}
