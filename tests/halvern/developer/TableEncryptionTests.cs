/*
 * Enciphers a table with the developer's tool and reads it back through the cipher the game uses,
 * then asks for a table that doesn't exist.
 */
using System.IO;
using System.Linq;
using Engine;
using Ferro.Util;
using Halvern;
using Xunit;

namespace Tests;

public sealed class TableEncryptionTests : EngineTest
{
    /// <summary>
    /// Points the tool at the test's own folder.
    /// </summary>
    protected override Platform Platform => new() { DataFolder = Folder };

    [Fact]
    public void A_table_enciphered_by_hand_can_be_read_by_the_game()
    {
        // The Korean letter shows that text beyond ASCII survives the round trip.
        const string table = "UniqueId\tName\n배\t1\n";
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(Folder, "Tables")).FullName, "Cargo.tsv"), table);
        Scenes.Load("TableEncryption");
        Tick();

        var tool = Scenes.Find<csFile_Encrypted>()!;
        tool.File_Encrypted_All();
        Assert.Equal(table, EncrypManager.Instance.AES256.DecryptStringFromFile(Path.Combine(Folder, "TablesEncrypted", "Cargo.bytes")));
        tool.File_Decrypted_All();

        // A missing table gives false and a log entry, not an exception.
        Assert.False(tool.File_Encrypted("Crew", "Tables/", Folder + "/"));
        Assert.Equal("File_Encrypted : Tables/Crew Not Find", Entries.Last().Text);
    }
}
