using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Services;

namespace Tolvane.Modes;

/// The message is a term, and empty when valid.
public readonly record struct ValidationResult(bool isValid, string message)
{
    public const string LimitReached = "Daily limit reached.", NoTickets = "Not enough ticket.";

    public static ValidationResult Of(string message) => new(message.Length == 0, message);
}

public sealed class QuickPatrolEarningCalculationHandler(GoldRateModel goldRateModel, QuickPatrolModel model)
{
    public int Execute() => goldRateModel.hourlyGold * model.equivalentHours;
}

/// Pays one use at the present rate and shows it.
public abstract class QuickPatrolEarningHandler(QuickPatrolEarningCalculationHandler calculationHandler)
{
    public int Execute()
    {
        var gold = calculationHandler.Execute();
        PatrolGold.Pay(gold);
        return gold;
    }
}

public sealed class QuickPatrolWatchAdEarningHandler(QuickPatrolEarningCalculationHandler handler) : QuickPatrolEarningHandler(handler);

public sealed class QuickPatrolTicketEarningHandler(QuickPatrolEarningCalculationHandler handler) : QuickPatrolEarningHandler(handler);

public sealed class QuickPatrolWatchAdValidationHandler(QuickPatrolModel model)
{
    public ValidationResult Execute() => ValidationResult.Of(model.remainingWatchAd == 0 ? ValidationResult.LimitReached : "");
}

public sealed class QuickPatrolTicketValidationHandler(QuickPatrolModel model)
{
    public ValidationResult Execute()
    {
        var limit = model.remainingUseTicket == 0 ? ValidationResult.LimitReached : "";
        var tickets = SkipTicketSystem.Instance.ticket < model.ticketCost ? ValidationResult.NoTickets : "";
        return ValidationResult.Of(limit + tickets);
    }
}

public sealed class QuickPatrolResetValidationHandler(QuickPatrolModel model)
{
    public bool Execute() => model.startDate.Date < App.Current.Clock.Now.Date;
}

public sealed class QuickPatrolResetHandler(QuickPatrolModel model) : QuickPatrolDataHandler
{
    public void Execute()
    {
        model.startDate = App.Current.Clock.Now;
        model.remainingWatchAd = model.watchAdLimit;
        model.remainingUseTicket = model.useTicketLimit;
        Store(model);
    }
}

public sealed class QuickPatrolViaWatchAdHandler(
    QuickPatrolWatchAdEarningHandler earningHandler, QuickPatrolWatchAdValidationHandler validationHandler) : QuickPatrolDataHandler
{
    public const string AdFailed = "Please try again later.";

    Action? _successCallback;
    Action<string>? _failCallback;

    public void Execute(Action? onSuccess, Action<string>? onFail)
    {
        _successCallback = onSuccess;
        _failCallback = onFail;
        if (!Validate()) return;
        if (GlobalSettings.NoRewardedAds) OnAdSuccess();
        else RewardedAdController.Show(RewardAdPlacement.AWAY_REWARDS, onOpen: null, OnAdSuccess, OnAdFail);
    }

    public void OnAdSuccess()
    {
        // Another ad may have taken the last use while this one loaded.
        if (!Validate()) return;
        var model = SharedModel;
        earningHandler.Execute();
        model.remainingWatchAd--;
        Store(model);
        _successCallback?.Invoke();
    }

    public void OnAdFail() => _failCallback?.Invoke(AdFailed);

    bool Validate()
    {
        var result = validationHandler.Execute();
        if (!result.isValid) _failCallback?.Invoke(result.message);
        return result.isValid;
    }
}

public sealed class QuickPatrolViaTicketHandler(
    QuickPatrolTicketEarningHandler earningHandler, QuickPatrolTicketValidationHandler validationHandler) : QuickPatrolDataHandler
{
    public void Execute(Action? onSuccess, Action<string>? onFail)
    {
        if (validationHandler.Execute() is { isValid: false, message: var message })
        {
            onFail?.Invoke(message);
            return;
        }
        earningHandler.Execute();
        var model = SharedModel;
        SkipTicketSystem.Instance.ConsumeTicket(model.ticketCost);
        model.remainingUseTicket--;
        Store(model);
        onSuccess?.Invoke();
    }
}
