using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Roguelite;

namespace Tolvane.Content.Stages;

/// The question whether to continue the saved run.
static class ContinuePrompt
{
    public static SceneNode Build()
    {
        var prompt = new RogueSessionSaveManager();
        var run = Ui.Box("run", 480, 170).Holding(
            Ui.Shout("", 96).At(0, 10, 480, 110).Bind(out prompt.stageText),
            Ui.Sentence("").At(0, 122, 480, 40).Bind(out prompt.progressText));
        // No close button: declining gives the run up.
        return Ui.Layer(prompt).Named("continue run").Holding(
            Ui.Ask("CONTINUE_RUN", run, "CONTINUE_RUN_TEXT", onClose: null,
                    Ui.Button("CONTINUE_RUN_NO", Look.QuietTone, prompt.OnCancelLoadPrompt, 220, 66),
                    Ui.MainButton("CONTINUE_RUN_YES", prompt.OnLoadSessionData, 270, 76))
                .Hidden().Bind("sentence", out prompt.sessionPromptText).Bind(out prompt.loadSessionPrompt));
    }
}
