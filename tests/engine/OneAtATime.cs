// The engine is one running program: its clocks, scenes and log belong to all tests.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]
