using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Halvern.Battle;

using Engine;
using Tarn;
using Tarn.ExtensionMethods;

/// <summary>
/// Hands out the battle's effects by their id in the effect table: to play once and go back by themselves, or to an
/// owner who gives them back.
/// </summary>
public sealed class EffectManager : ComponentSingleton<EffectManager>
{
    private static readonly EffectData Silent = new("", "", "", 0);

    // These go back to their pools when they have stopped.
    private readonly List<Effect> _managedEffects = [];
    private Dictionary<string, (EffectData Data, Template Template)> _templates = [];
    private bool _isInitialized;

    public override bool IsGlobal => false;

    /// <summary>Loads and pools the templates of all rows; nothing can be played before.</summary>
    public Promise<NoValue> Init()
    {
        if (_isInitialized)
            throw new InvalidOperationException("초기화된 상태에서 다시 호출할 수 없습니다.");
        return Promise.CreateFromFrameTask(this, LoadTemplates());
    }

    /// <summary>Has so many of an effect ready.</summary>
    public void Stock(string uniqueId, int count) => PoolManager.Instance.Stock(_templates[uniqueId].Template, count);

    /// <summary>An effect for the caller to bind, play and give back.</summary>
    public Effect Spawn(string uniqueId)
    {
        var (data, template) = Find(uniqueId)
            ?? throw new KeyNotFoundException($"uniqueId: {uniqueId}과 일치하는 Effect 테이블 레코드가 없습니다.");
        var effect = PoolManager.Instance.Spawn<Effect>(template);
        effect.Init(data);
        return effect;
    }

    public void Play(string uniqueId, Vector3 position, Quaternion rotation) => Play(uniqueId, position, rotation, Vector3.One);

    /// <summary>Plays an effect that goes back to its pool by itself.</summary>
    public void Play(string uniqueId, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var (data, template) = Find(uniqueId)
            ?? throw new ArgumentException($"{uniqueId}는 Effect 테이블에 존재하는 아이디가 아닙니다.", nameof(uniqueId));
        var effect = PoolManager.Instance.Spawn<Effect>(template, position, rotation);
        effect.Transform.LocalScale = scale;
        effect.Init(data);
        _managedEffects.Add(effect);
        effect.Play();
    }

    public void PlayHitFX(string uniqueId, Vector3 position, Quaternion rotation) =>
        Play(uniqueId, position with { Z = Depths.Hits }, rotation);

    /// <summary>Takes an effect back from its owner and lets it run out where it is.</summary>
    public void Despawn(Effect? effect)
    {
        if (effect is null || _managedEffects.Contains(effect))
            return;

        effect.Binder = null;
        effect.Stop();
        _managedEffects.Add(effect);
    }

    public void DespawnImmediate(Effect? effect)
    {
        if (effect is null)
            return;

        effect.Binder = null;
        effect.StopImmediate();
        _managedEffects.RemoveSwap(effect);
        PoolManager.Instance.Despawn(effect);
    }

    protected override void OnLateFrame(float seconds)
    {
        for (var i = _managedEffects.Count - 1; i >= 0; i--)
        {
            var effect = _managedEffects[i];
            if (effect.IsPlaying)
                continue;
            _managedEffects.RemoveAtSwap(i);
            PoolManager.Instance.Despawn(effect);
        }
    }

    private IEnumerator LoadTemplates()
    {
        // All load beside each other; in their order it shows which one is missing.
        var loads = EffectTable.Instance.Select(data => (Data: data, Request: Resources.LoadLater<Template>(data.TemplatePath))).ToArray();
        var templates = new Dictionary<string, (EffectData, Template)>();
        foreach (var (data, request) in loads)
        {
            if (!request.IsDone)
                yield return request;
            var template = request.Asset ?? throw GameResources.Missing(data.TemplatePath);
            if (template.Sample.Find<Effect>() is null)
                throw new ArgumentException($"{data.TemplatePath}는 Effect 컴포넌트를 가지고 있지 않습니다.");

            PoolManager.Instance.CreatePool(template);
            templates.Add(data.UniqueId, (data, template));
            WarmUp(template);
        }
        yield return StageManager.WarmUpSeconds;
        _templates = templates;
        _isInitialized = true;
    }

    /// <summary>Plays a copy behind the cover, so that the first real one finds its code and pictures ready.</summary>
    private static void WarmUp(Template template)
    {
        var effect = template.Spawn().Require<Effect>();
        effect.Init(Silent);
        effect.Play();
        effect.SceneObject.Destroy(StageManager.WarmUpSeconds);
    }

    private (EffectData Data, Template Template)? Find(string uniqueId)
    {
        if (string.IsNullOrEmpty(uniqueId))
            throw new ArgumentException("uniqueId는 빈 문자열일 수 없습니다.", nameof(uniqueId));
        return _templates.TryGetValue(uniqueId, out var found) ? found : null;
    }
}
