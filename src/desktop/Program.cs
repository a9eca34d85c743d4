System.Console.WriteLine("Nimbrel");
