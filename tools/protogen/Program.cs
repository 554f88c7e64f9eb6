return Lanternway.Protogen.Generator.Run(args);
