using Lanternway.Client;

var options = Options.Parse(args);
return options == null ? 2 : Game.Run(options);
