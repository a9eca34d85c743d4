namespace Halvern;

using Engine;
using Tarn;

/// <summary>Asks whether to take over the captain that the player's account has already.</summary>
public sealed class LoginAuthenticationWindow : Component
{
    internal Text _title = null!;
    internal Text _description = null!;
    internal Text _okText = null!;
    internal Text _cancelText = null!;

    private ModalWindow _modalWindow = null!;

    /// <param name="uId">The name that the player has there.</param>
    public void Init(string uId)
    {
        _title.Value = StringTable.GetText("AccountNoticeWindow_Title");
        _description.Value = StringTable.GetText("AccountNoticeWindow_Description", uId);
        _okText.Value = StringTable.GetText("MessageBox_OK");
        _cancelText.Value = StringTable.GetText("MessageBox_Cancel");
    }

    public Promise<NoValue> Show() => _modalWindow.Show();

    protected override void OnCreated() => _modalWindow = Require<ModalWindow>();
}
