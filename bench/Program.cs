using Bench;

await GameServerBench.Run();
