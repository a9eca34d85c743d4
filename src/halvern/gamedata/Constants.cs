/*
 * Gives the folder prefixes for resource paths and the reference size of the interface. Each
 * prefix ends in "/" because callers append to it with a plain +: EnemyRoot and "Scout" make
 * "Enemies/Scout".
 */
using System.Numerics;

namespace Halvern;

using Engine;

/// <summary>Where resources lie, and the size that the interface is drawn for.</summary>
public static class Constants
{
    /// <summary>
    /// Plain tables, which csFile_Encrypted looks for below the data folder; Table.Load reads the
    /// enciphered ones from EncryptTableRoot.
    /// </summary>
    public const string TableRoot = "Tables/";
    public const string EncryptTableRoot = "EncryptTables/";
    public const string MusicRoot = "Musics/";
    public const string SoundRoot = "Sounds/";
    public const string EffectRoot = "Effects/";
    public const string BattleshipRoot = "Battleships/";
    public const string BattleshipImageRoot = "BattleshipImages/";
    public const string BattleshipModelRoot = "BattleshipModels/";
    public const string BattleshipEnhanceModelRoot = "BattleshipEnhanceModels/";
    public const string BattleshipEnhanceThumbnailRoot = "BattleshipEnhanceThumbnails/";
    public const string TurretRoot = "Turrets/";
    public const string TurretImageRoot = "TurretImages/";
    public const string TurretPortraitRoot = "TurretPortraits/";
    public const string TurretModelRoot = "TurretModels/";
    public const string ProjectileRoot = "Projectiles/";
    public const string SkillModelRoot = "SkillModels/";
    public const string SkillThumbnailRoot = "SkillThumbnails/";
    public const string EnemyRoot = "Enemies/";
    public const string WarshipRoot = "Warships/";
    public const string DialoguePortraitRoot = "DialoguePortraits/";
    public const string UnlockPortraitRoot = "UnlockPortraits/";
    public const string VoiceRoot = "Voice/";
    public const string ChapterThumbnailRoot = "ChapterThumbnails/";
    public const string MissionDescriptionPortraitRoot = "MissionDescriptionPortraits/";

    /// <summary>
    /// Read once, when the class is initialised; a later change of the view size doesn't reach it.
    /// </summary>
    public static readonly Vector2 CanvasReferenceResolution = Camera.ViewSize;
    /// <summary>
    /// Must stay below the resolution: static fields are initialised in textual order, and above it
    /// this would divide 0 by 0 and hold NaN.
    /// </summary>
    public static readonly float CanvasReferenceAspect = CanvasReferenceResolution.X / CanvasReferenceResolution.Y;
}
