using Tolvane.Services;
using static Tolvane.DevTools.Legacy.StoredLogin;

namespace Tolvane.DevTools.Legacy;

public sealed partial class PlayFabLogin
{
    static IFacebookLogin Facebook => ExternalServices.Current.Facebook;

    // Facebook login

    public static void TryLoginFacebook()
    {
        if (isLoggingIn) return;
        if (!CheckInternet())
        {
            OnLoginFacebookFailed(null);
            return;
        }
        State.isLoggingIn = true;
        if (Facebook.IsLoggedIn) LoginFacebook();
        else AskFacebook(ProceedToLoginFacebook);
    }

    public static void ProceedToLoginFacebook(bool success)
    {
        if (success) LoginFacebook();
        else GiveUpLogin("Failed To Login facebook");
    }

    public static void LoginFacebook() => Backend.LoginWithFacebook(Facebook.AccessToken, OnLoginFacebookSuccess, OnLoginFacebookFailed);

    public static void OnLoginFacebookSuccess(BackendLoginResult result)
    {
        SaveStoredLogin(LoginType.FACEBOOK);
        Accept(result);
        Toast("Login successful");
        Report(ref State.onLoginEvent, true, "login success");
    }

    public static void OnLoginFacebookFailed(CloudException? error)
    {
        Toast(WithDetail("Facebook Login failed", error?.Error));
        State.isLoggingIn = false;
        DeleteStoredLogin();
        Report(ref State.onLoginEvent, false, WithDetail("Login failed", error?.Message));
    }

    // Facebook link

    public static void TryLinkFacebook()
    {
        if (!CheckInternet()) OnLinkFacebookFail(null);
        else if (!Backend.IsClientLoggedIn) LogInAsGuestThen(TryLinkFacebook);
        else if (Facebook.IsLoggedIn) LinkFacebook();
        else AskFacebook(ProceedToLinkFacebook);
    }

    public static void ProceedToLinkFacebook(bool success)
    {
        if (success) LinkFacebook();
        else GiveUpLink("Failed To link Facebook");
    }

    public static void LinkFacebook() => Backend.LinkFacebookAccount(Facebook.AccessToken, OnLinkFacebookSuccess, OnLinkFacebookFail);

    public static void OnLinkFacebookSuccess()
    {
        SaveStoredLogin(LoginType.FACEBOOK);
        Toast("Link successful");
        GetAccountInfo();
        Report(ref State.onLinkEvent, true, "Link success");
    }

    public static void OnLinkFacebookFail(CloudException? error)
    {
        Toast("Facebook Link failed");
        GiveUpLink($"Link failed, {error?.Message}");
    }

    static void AskFacebook(Action<bool> onAnswer)
    {
        FBPlayfabLogin.onLogin += onAnswer;
        FBPlayfabLogin.Instance.Login();
    }

    // Google login and link. Only the failures are handled: while the network is reachable, no login and no link is started.

    public static void TryGoogleLogin()
    {
        if (!isLoggingIn && !CheckInternet()) OnGoogleLoginFail(null);
    }

    public static void OnGoogleLoginFail(CloudException? error)
    {
        Toast(WithDetail("Google Login Failed", error?.Error));
        State.isLoggingIn = false;
        Report(ref State.onLoginEvent, false, WithDetail("Google login failed", error?.Message));
    }

    public static void TryLinkGoogle()
    {
        if (CheckInternet() && !Backend.IsClientLoggedIn) LogInAsGuestThen(TryLinkGoogle);
    }

    // Not used by the game itself

    public static void ProceedToLoginGoogle(bool success)
    {
        if (!success) GiveUpLogin("Failed To Login google");
    }

    public static void OnLinkGoogleFail(CloudException? error)
    {
        if (error == null) return;
        var message = $"Link failed, {error.Message}";
        Toast(message);
        GiveUpLink(message);
    }

    public static void ProceedToLinkGoogle(bool success)
    {
        if (!success) GiveUpLink("Failed To link google");
    }

    // These methods do nothing.
    public static void LoginWithGoogle() { }
    public static void OnGoogleLoginSuccess(BackendLoginResult result) { }
    public static void LinkGoogle() { }
    public static void OnLinkGoogleSuccess() { }
}
