using Tolvane.DevTools;
using Tolvane.Services;
using Tolvane.Tests.Cloud;

namespace Tolvane.Tests.DevTools;

public sealed class TestAccountTests
{
    [Fact]
    public void The_cloud_test_signs_in_from_the_environment_and_logs_no_password()
    {
        using var cloud = new TemporaryFolder();
        using var device = new Device(cloud);
        var accounts = OutsideServices.Current.Accounts;
        var user = accounts.CurrentUser!.UserId;
        accounts.SignOut();
        Environment.SetEnvironmentVariable(FirebaseAuthenticator.EmailVariable, Device.Ana);
        Environment.SetEnvironmentVariable(FirebaseAuthenticator.PasswordVariable, Device.Password);
        try
        {
            device.Game.App.Add(new("cloud test") { Components = { new FirebaseAuthenticator() } });
            device.Game.Until(() => accounts.CurrentUser?.UserId == user, 5);
        }
        finally
        {
            Environment.SetEnvironmentVariable(FirebaseAuthenticator.EmailVariable, null);
            Environment.SetEnvironmentVariable(FirebaseAuthenticator.PasswordVariable, null);
        }
        Assert.DoesNotContain(device.Game.Lines, static line => line.Contains(Device.Password));
    }
}
