using System;
using System.Linq;
using System.Reflection;

namespace Halvern.Battle.StageControllers;

using Engine;

/// <summary>Asks whether the player likes the game, and leads to its store page or to a letter.</summary>
public sealed record ReviewPrompt(string SupportAddress, string StorePage)
{
    /// <summary>With the two properties of the project file that bear these names.</summary>
    public static ReviewPrompt OfThisBuild { get; } = new(BuildSetting(nameof(SupportAddress)), BuildSetting(nameof(StorePage)));

    /// <summary>Only when both answers lead somewhere.</summary>
    public bool IsOffered => SupportAddress.Length > 0 && StorePage.Length > 0;

    private string SupportMail =>
        $"mailto:{SupportAddress}?subject=Nimbrel%20{Uri.EscapeDataString(Application.PlatformName)}%20v{Application.Version}";

    public void Show() => Ask(
        "Review_Question",
        ("Review_Button_Not_Really", () => Offer("Review_Negative_Question", SupportMail)),
        ("Review_Button_Yes", () => Offer("Review_Positive_Question", StorePage)));

    private static void Offer(string question, string link)
    {
        Ask(question, ("Review_Button_No_Thanks", null), ("Review_Button_OK_Sure", Accept));

        void Accept()
        {
            Application.OpenLink(link);
            ServerManager.Instance.ReviewComplete();
        }
    }

    private static void Ask(string question, (string Text, Action? Action) no, (string Text, Action Action) yes) =>
        SelectWindow.Instance.Show("", StringTable.GetText(question), (StringTable.GetText(no.Text), no.Action), (StringTable.GetText(yes.Text), yes.Action)).Done();

    private static string BuildSetting(string name) =>
        typeof(ReviewPrompt).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(setting => setting.Key == name)?.Value ?? "";
}
