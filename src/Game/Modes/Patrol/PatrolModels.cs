using Tolvane.Core;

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
    public Action<Dictionary<string, IGoldSource>>? onGoldSourcesChange { get; set; }
    public Action<int>? onHourlyGoldChange { get; set; }

    public Dictionary<string, IGoldSource> goldSources { get; set => Observed.Set(ref field, value, onGoldSourcesChange); } = [];
    public int hourlyGold { get; set => Observed.Set(ref field, value, onHourlyGoldChange); }
}

public sealed class EarningModel
{
    public Action<double>? onEarnedGoldChange { get; set; }
    public Action<int>? onMaxGoldChange { get; set; }
    public Action<TimeSpan>? onPatrolDurationChange { get; set; }

    /// Not yet claimed.
    public double earnedGold { get; set => Observed.Set(ref field, value, onEarnedGoldChange); }
    public int maxGold { get; set => Observed.Set(ref field, value, onMaxGoldChange); }
    public TimeSpan patrolDuration { get; set => Observed.Set(ref field, value, onPatrolDurationChange); }
    public DateTime startDate { get; set; }

    /// Time is credited up to this moment.
    public DateTime lastTickDate { get; set; }

    public bool isFull => patrolDuration.TotalHours >= Constants.MAX_HOURS;
    public bool IsClaimable => patrolDuration.TotalMinutes >= Constants.MIN_CLAIMABLE_MINUTES;
}

public sealed class GoldRateModelFactory
{
    readonly GoldRateComputationHandler _rateHandler = new();

    /// The model's rate follows its sources.
    public GoldRateModel Create(Dictionary<string, IGoldSource> goldSources)
    {
        var model = new GoldRateModel { goldSources = goldSources, hourlyGold = _rateHandler.ComputeHourlyGold(goldSources) };
        foreach (var source in goldSources.Values)
            source.onHourlyGoldChange += (_, _) => model.hourlyGold = _rateHandler.ComputeHourlyGold(goldSources);
        return model;
    }
}

public sealed class EarningModelFactory(GoldRateModel goldRateModel)
{
    readonly MaxGoldComputationHandler _maxGoldHandler = new(new());

    /// The cap follows the set of sources, not their rates: a level-up raises it only when the overworld next opens.
    public EarningModel Create()
    {
        var model = new EarningModel();
        DataToEarningConverter.SetModel(model, new PatrolDataLoadHandler().GetData());
        SetMaxGold(goldRateModel.goldSources);
        goldRateModel.onGoldSourcesChange += SetMaxGold;
        return model;

        void SetMaxGold(Dictionary<string, IGoldSource> sources) => model.maxGold = _maxGoldHandler.ComputeMaxGold(sources, isCapped: true);
    }
}

public sealed class PatrolModelFactory
{
    public BrawlerPatrolModel Create() => new() { hasStarted = new PatrolDataLoadHandler().GetData().startDate > 0 };
}
