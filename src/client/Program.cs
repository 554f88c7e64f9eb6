using Lanternway;
using Lanternway.Client;

PatientConsole.Use();
var options = Options.Parse<Options>(args);
return options == null ? 2 : new Game(options).Run();
