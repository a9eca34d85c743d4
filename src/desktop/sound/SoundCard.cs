using System;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading;
using Engine;
using Raylib_cs;

namespace Desktop.Sound;

/// <summary>Plays the mixer's sound as one endless stream. A machine without a sound card stays silent.</summary>
internal sealed class SoundCard : ISoundOutput, IDisposable
{
    private const int Rate = 48000;

    // The card's own thread calls a static function.
    private static VoiceMixer? _mixer;

    private AudioStream _stream;

    public unsafe bool Open(VoiceMixer mixer)
    {
        HushAlsa();
        if (!Raylib.IsAudioDeviceReady())
            Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return false;

        _mixer = mixer;
        _stream = Raylib.LoadAudioStream(Rate, 32, 2);
        Raylib.SetAudioStreamCallback(_stream, &Fill);
        Raylib.PlayAudioStream(_stream);
        return true;
    }

    public void Dispose()
    {
        if (!Raylib.IsAudioDeviceReady())
            return;
        Raylib.UnloadAudioStream(_stream);
        // The library waits until the sound server asks for more. One that has gone, restarted or fallen asleep never does.
        var closing = new Thread(Raylib.CloseAudioDevice) { IsBackground = true };
        closing.Start();
        closing.Join(TimeSpan.FromSeconds(0.5));
        _mixer = null;
    }

    /// <summary>It writes a page about each device that it doesn't find; the library says once that there is none.</summary>
    private static unsafe void HushAlsa()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libasound.so.2", out _))
            SetAlsaErrorHandler(&Ignore);
    }

    [DllImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static extern unsafe int SetAlsaErrorHandler(delegate* unmanaged[Cdecl]<void> handler);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore() { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe void Fill(void* target, uint pairs) => _mixer?.Mix(new(target, (int)pairs * 2), Rate);
}
