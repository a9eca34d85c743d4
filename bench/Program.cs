using System;
using System.Collections.Generic;
using System.Globalization;
using Bench;

// As in the game itself, some of whose numbers travel as text.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

// These play the game itself, for minutes, and are only run by name.
var plays = new Dictionary<string, Func<string[], int>>(StringComparer.OrdinalIgnoreCase)
{
    ["battle"] = BattleBench.Run,
    ["campaign"] = CampaignBench.Run,
    ["soak"] = SoakBench.Run,
    ["survival"] = SurvivalBench.Run,
};
if (args.Length > 0 && plays.TryGetValue(args[0], out var play))
    return play(args[1..]);

// Each bench prints ratios measured in one run: machines differ, ratios hardly do.
var benches = new Dictionary<string, Action>(StringComparer.OrdinalIgnoreCase)
{
    ["drawing"] = DrawingBench.Run,
    ["flow"] = FlowBench.Run,
    ["formats"] = FormatsBench.Run,
    ["garbage"] = GarbageBench.Run,
    ["interface"] = InterfaceBench.Run,
    ["lobby"] = LobbyBench.Run,
    ["loop"] = LoopBench.Run,
    ["physics"] = PhysicsBench.Run,
    ["server"] = () => GameServerBench.Run().GetAwaiter().GetResult(),
    ["services"] = ServicesBench.Run,
    ["tables"] = TableBench.Run,
};

if (args.Length > 0 && !benches.ContainsKey(args[0]))
{
    Console.Error.WriteLine($"There is no bench '{args[0]}'; choose from {string.Join(", ", [.. benches.Keys, .. plays.Keys])}, or none for all.");
    return 1;
}

foreach (var (name, run) in benches)
{
    if (args.Length > 0 && !name.Equals(args[0], StringComparison.OrdinalIgnoreCase))
        continue;
    Console.WriteLine($"# {name}");
    run();
}
return 0;
