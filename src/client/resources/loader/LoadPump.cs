using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Keeps the loader going in every scene, whatever else is running there.</summary>
sealed class LoadPump : Component
{
    protected override void OnFixedStep()
    {
        LoadManager.getInstance().OnFrame();
        RetryPrompt.Show();
    }
}
