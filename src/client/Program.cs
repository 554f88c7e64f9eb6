using Lanternway.Client;

var options = Options.Parse<Options>(args);
return options == null ? 2 : new Game(options).Run();
