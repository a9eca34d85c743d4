/*
 * Builds a developer's scene with two buttons that call the methods of a csFile_Encrypted.
 */
using System.Collections.Generic;

namespace Halvern.Templates;

using Engine;

/// <summary>A developer's screen that enciphers tables.</summary>
internal static class TableEncryptionScreen
{
    [Scene("TableEncryption")]
    private static IReadOnlyList<SceneObject> Scene()
    {
        // This one instance is both a component of the screen and the target of both buttons, so
        // the clicks act on the object that is in the scene.
        var tables = new csFile_Encrypted();
        return
        [
            new("TableEncryption", Place.Screen(), new Canvas(), tables)
            {
                Children =
                [
                    Buttons.Glass("Encrypted", Place.TopLeft(48, 48, 480, 64), tables.File_Encrypted_All),
                    Buttons.Glass("Decrypted", Place.TopLeft(48, 128, 480, 64), tables.File_Decrypted_All),
                ],
            },
        ];
    }
}
