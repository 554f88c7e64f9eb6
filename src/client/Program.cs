/*
 * Starts the game if the words make sense, else returns Parse's result.
 */
using Lanternway;
using Lanternway.Client;

PatientConsole.Use();
return Options.Parse<Options>(args, out var result) is { } options ? new Game(options).Run() : result;
