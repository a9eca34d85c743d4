using System;
using System.IO;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>Keeps bytes under a name in a saved game of the game services, and gives them back.</summary>
public sealed class CloudSaveHelper : ComponentSingleton<CloudSaveHelper>
{
    private ICloudSaveHelperImplementation _implementation = null!;

    public interface ICloudSaveHelperImplementation
    {
        Promise<NoValue> Save(string filename, byte[] bytes);

        Promise<byte[]?> Load(string filename);
    }

    public override bool IsGlobal => true;

    /// <returns>Fulfilled when the bytes are stored.</returns>
    public Promise<NoValue> Save(string filename, byte[] bytes) => _implementation.Save(filename, bytes);

    /// <returns>The stored bytes; empty or none when nothing was saved under the name.</returns>
    public Promise<byte[]?> Load(string filename) => _implementation.Load(filename);

    protected override void OnCreated()
    {
        base.OnCreated();
        _implementation = new GameServicesImplementation(this, new FileSavedGameClient(Path.Combine(Application.DataFolder, "SavedGames")));
    }

    /// <summary>Opens the saved game, then reads or commits. A failure rejects with the name of the service's status.</summary>
    public sealed class GameServicesImplementation(Component owner, ISavedGameClient client) : ICloudSaveHelperImplementation
    {
        private readonly Component _owner = owner ?? throw new ArgumentNullException(nameof(owner));

        public Promise<NoValue> Save(string filename, byte[] bytes) => OpenSavedGame(filename)
            .ThenPromise(game => Ask<NoValue>(answer => client.Commit(game, new(), bytes, (status, _) => answer(status, default))));

        public Promise<byte[]?> Load(string filename) => OpenSavedGame(filename)
            .ThenPromise(game => Ask<byte[]?>(answer => client.Read(game, answer)));

        private Promise<SavedGameMetadata> OpenSavedGame(string filename) => Ask<SavedGameMetadata>(
            answer => client.Open(filename, SavedGameSource.CacheOrNetwork, SavedGameConflictRule.LongestPlayTime, answer));

        private Promise<T> Ask<T>(Action<Action<SavedGameRequestStatus, T?>> request) =>
            Promise.Create<T>(_owner, (resolve, reject) => request((status, value) =>
            {
                if (status == SavedGameRequestStatus.Success)
                    resolve(value!);
                else
                    reject(new IOException(status.ToString()));
            }));
    }

    /// <summary>For developers: plain files that answer as late as a network would.</summary>
    public sealed class DummyCloudSaveHelperImplementation(Component owner) : ICloudSaveHelperImplementation
    {
        public Promise<NoValue> Save(string filename, byte[] bytes)
        {
            var path = PathOf(filename);
            ArgumentNullException.ThrowIfNull(bytes);
            return Later<NoValue>(() =>
            {
                SafeFile.Write(path, bytes);
                return default;
            });
        }

        public Promise<byte[]?> Load(string filename)
        {
            var path = PathOf(filename);
            return Later(() => File.Exists(path) ? File.ReadAllBytes(path) : null);
        }

        private static string PathOf(string filename) => FileSavedGameClient.IsPlainName(Argument.NotEmpty(filename))
            ? Path.Combine(Application.DataFolder, nameof(DummyCloudSaveHelperImplementation), filename)
            : throw new ArgumentException($"'{filename}' is no plain name.", nameof(filename));

        private Promise<T> Later<T>(Func<T> work) => Promise.Create<T>(owner, (resolve, reject) =>
        {
            FrameTasks.Start(FrameTasks.Delay(Answer, Chance.Between(0.016f, 1), ignoreTimeScale: true), owner);

            void Answer()
            {
                try
                {
                    resolve(work());
                }
                catch (Exception error)
                {
                    reject(error);
                }
            }
        });
    }
}
