using System.IO;

namespace Halvern;

using Engine;
using Ferro.Util;

/// <summary>
/// Enciphers tables for a game that is built already, and checks that enciphered ones can be read. Both kinds lie in
/// the player's data folder; the key is the game's own.
/// </summary>
public sealed class csFile_Encrypted : Component
{
    private const string PlainEnding = ".tsv";
    private const string Ending = ".bytes";

    private static string EncryptedFolder => Path.Combine(Application.DataFolder, "TablesEncrypted");

    private static Aes256 Cipher => EncrypManager.Instance.AES256;

    public void File_Encrypted_All()
    {
        Directory.CreateDirectory(EncryptedFolder);
        foreach (var table in Directory.EnumerateFiles(Path.Combine(Application.DataFolder, Constants.TableRoot), "*" + PlainEnding))
            File_Encrypted(Path.GetFileNameWithoutExtension(table), Constants.TableRoot, EncryptedFolder + "/");
    }

    /// <summary>Enciphers one table; answers whether it was there.</summary>
    /// <param name="strFileName">Its name without an ending.</param>
    /// <param name="strPath_1">The folder of the plain table below the data folder, with "/" at its end.</param>
    /// <param name="strPath_2">The folder that gets the new file, with "/" at its end.</param>
    public bool File_Encrypted(string strFileName, string strPath_1, string strPath_2)
    {
        var source = Path.Combine(Application.DataFolder, strPath_1 + strFileName + PlainEnding);
        if (!File.Exists(source))
        {
            Log.Warning($"File_Encrypted : {strPath_1}{strFileName} Not Find");
            return false;
        }

        var target = strPath_2 + strFileName + Ending;
        Log.Warning($"Create File_Encrypted : {target}");
        var plain = File.ReadAllBytes(source);
        Cipher.EncryptToFile(target, plain, 0, plain.Length);
        return true;
    }

    /// <summary>Fails at the first file that the game couldn't read.</summary>
    public void File_Decrypted_All()
    {
        foreach (var table in Directory.EnumerateFiles(EncryptedFolder, "*" + Ending))
            File_Decrypted(table);
    }

    public string File_Decrypted(string strPathName) => Cipher.DecryptStringFromFile(strPathName);
}
