/*
 * Reads a recipe into head settings, layers and a final mix. ReadLines cuts the file into lines,
 * and Read gives each one its meaning by what came before: the head lasts until the first "layer"
 * or "mix", and after that lines belong to the layer or mix that is open. Words in the table Units
 * make a unit, which Target puts into the right list. The lines of a used part run through the
 * same state. What concerns the recipe as a whole is checked once all lines are read.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Content.Sounds;

/// <summary>Sounds that are made alike: what plays, and all the lines that work on it.</summary>
internal sealed class Layer(Line line)
{
    /// <summary>
    /// The line that opened the layer; through it an error found later can still name that place.
    /// </summary>
    public Line Line { get; } = line;

    /// <summary>Work on each note.</summary>
    public List<Unit> Single { get; } = [];

    /// <summary>Work on all notes of the layer together.</summary>
    public List<Unit> Together { get; } = [];

    /// <summary>
    /// Null until a "notes" line comes; a second one replaces the first.
    /// </summary>
    public Notes? Notes { get; set; }

    /// <summary>The beat at which it begins.</summary>
    public double At { get; set; }

    /// <summary>How many beats it lasts; to the end without it.</summary>
    public double? For { get; set; }

    /// <summary>From -1, left, to 1, right.</summary>
    public double Pan { get; set; }

    /// <summary>How far single notes stand apart.</summary>
    public double Spread { get; set; }
}

/// <summary>A sound as it is written down; assets/README.md explains the language.</summary>
internal sealed class Recipe
{
    public const string Ending = ".recipe";
    public const string PartEnding = ".part";

    /// <summary>
    /// Each maker takes its words from the line while it runs. Arguments are evaluated from left to
    /// right, so their order here is the order of the words in the recipe: "echo 0.3 0.4" reads 0.3
    /// seconds, a share of 0.4 and, with no third word, the default of -6. Exchanging two arguments
    /// changes the language.
    /// </summary>
    private static readonly Dictionary<string, Func<Line, Unit>> Units = new()
    {
        ["sine"] = line => new Oscillator(Wave.Sine, line.Pitch("a pitch"), line.Value(0)),
        ["triangle"] = line => new Oscillator(Wave.Triangle, line.Pitch("a pitch"), line.Value(0)),
        ["saw"] = line => new Oscillator(Wave.Saw, line.Pitch("a pitch"), line.Value(0)),
        ["square"] = line => new Oscillator(Wave.Square, line.Pitch("a pitch"), line.Value(0)),
        ["bent"] = line => new BentSine(line.Pitch("a pitch"), line.Value("a ratio"), line.Value("a depth"), line.Value(0)),
        ["noise"] = line => new Noise(line.Value(0)),
        ["dust"] = line => new Dust(line.Value("clicks a second"), line.Value(0)),
        ["glass"] = line => Strike(Struck.Glass, line),
        ["metal"] = line => Strike(Struck.Metal, line),
        ["wood"] = line => Strike(Struck.Wood, line),
        ["bell"] = line => Strike(Struck.Bell, line),
        ["speech"] = line => new Speech(line.Pitch("a pitch"), line.Positive("letters a second"), line.Number("a range"), line.Rest("words")),
        ["attack"] = line => new Attack(line.Positive("seconds")),
        ["decay"] = line => new Decay(line.Positive("seconds")),
        ["release"] = line => new Release(line.Positive("seconds")),
        ["gain"] = line => new Volume(line.Value("decibels")),
        ["lowpass"] = line => new Filter(Band.Low, line.Pitch("a pitch"), line.Value(0.7)),
        ["highpass"] = line => new Filter(Band.High, line.Pitch("a pitch"), line.Value(0.7)),
        ["bandpass"] = line => new Filter(Band.Middle, line.Pitch("a pitch"), line.Value(1)),
        ["drive"] = line => new Drive(line.Value("decibels")),
        ["ring"] = line => new Ring(line.Pitch("a pitch")),
        ["crush"] = line => new Crush(line.Pitch("samples a second")),
        ["reverse"] = _ => new Reverse(),
        ["echo"] = line => new Echo(line.Positive("seconds"), line.Number("a share that comes back"), line.Value(-6)),
        ["reverb"] = line => new Reverb(line.Positive("seconds"), line.Value(-12)),
        ["chorus"] = line => new Chorus(line.Number(1)),
    };

    private readonly string _path;
    /// <summary>
    /// The parts being read at this moment, one inside the other, to catch a part that leads back
    /// to itself.
    /// </summary>
    private readonly HashSet<string> _open = [];
    /// <summary>
    /// Null in the head and in the mix alike; _isMix tells the two apart.
    /// </summary>
    private Layer? _layer;
    /// <summary>
    /// Set by "together" and cleared by the next "layer".
    /// </summary>
    private bool _isTogether;
    private bool _isMix;

    private Recipe(string path) => _path = path;

    /// <summary>Beats a minute; a beat is a second without it.</summary>
    public double Tempo { get; private set; } = 60;

    /// <summary>Beats in all; as long as it sounds without it.</summary>
    public double? Length { get; private set; }

    /// <summary>How loud its loudest moment is, in decibels below the loudest there can be.</summary>
    public double Level { get; private set; } = -20;

    /// <summary>Whether its end flows into its beginning.</summary>
    public bool Loops { get; private set; }

    public bool IsStereo { get; private set; }

    /// <summary>The harmony that notes can refer to, over and over.</summary>
    public Notes? Chords { get; private set; }

    public List<Layer> Layers { get; } = [];

    /// <summary>Work on everything in the end.</summary>
    public List<Unit> Mix { get; } = [];

    /// <summary>The file's name without its ending.</summary>
    public string Name => Path.GetFileNameWithoutExtension(_path);

    public static Recipe Read(string path)
    {
        var recipe = new Recipe(path);
        recipe.ReadLines(path);
        // Both checks wait for the last line, since layers may come from a part and "length" may
        // stand after "loop".
        if (recipe.Layers.Count == 0)
            throw recipe.Broken("there is no layer, so nothing sounds");
        if (recipe.Loops && recipe.Length is null)
            throw recipe.Broken("a sound that loops needs a 'length'");
        return recipe;
    }

    /// <summary>What is wrong with the whole of it.</summary>
    public BrokenSource Broken(string reason) => new(_path, 1, reason);

    private void ReadLines(string path)
    {
        // Counted anew for each file, so a part has its own line numbers and the recipe goes on
        // with its own after it.
        var number = 0;
        foreach (var text in File.ReadLines(path))
        {
            number++;
            // Only a "#" at the start of a word begins a comment: "notes F#3 # low" keeps "notes"
            // and "F#3".
            var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).TakeWhile(word => word[0] != '#').ToArray();
            if (words.Length == 0)
                continue;
            // Takes the path handed in and not _path, so that an error inside a part names the
            // part's file.
            var line = new Line(path, number, words);
            Read(line);
            // Whatever Read left untouched is an error: "reverse 2" fails here, as "reverse" takes
            // nothing.
            line.End();
        }
    }

    private void Read(Line line)
    {
        switch (line.Word)
        {
            case "layer":
                // Taken so that End finds nothing left over; a layer without a name is refused.
                line.Text("a name");
                (_layer, _isTogether, _isMix) = (new(line), false, false);
                Layers.Add(_layer);
                break;
            case "mix":
                (_layer, _isMix) = (null, true);
                break;
            case "use":
                Use(line);
                break;
            // Comes before the words of head and layer, so a unit named like one of them would
            // hide it.
            case var word when Units.TryGetValue(word, out var make):
                Target(line).Add(make(line));
                break;
            default:
                // Once a layer is open, head words such as "tempo" are refused by ReadPlace; in
                // the mix only units, parts and new layers are understood.
                if (_layer is not null)
                    ReadPlace(line, _layer);
                else if (!_isMix)
                    ReadHead(line);
                else
                    throw Unknown(line);
                break;
        }
    }

    private void ReadHead(Line line)
    {
        switch (line.Word)
        {
            case "tempo": Tempo = line.Positive("beats a minute"); break;
            case "length": Length = line.Positive("beats"); break;
            case "level": Level = line.Number("decibels"); break;
            case "loop": Loops = true; break;
            case "stereo": IsStereo = true; break;
            case "chords": Chords = new(line); break;
            default: throw Unknown(line);
        }
    }

    /// <summary>
    /// A repeated line overwrites the value before it.
    /// </summary>
    private void ReadPlace(Line line, Layer layer)
    {
        switch (line.Word)
        {
            case "notes": layer.Notes = new(line); break;
            // A beat below 0 counts as 0.
            case "at": layer.At = Math.Max(0, line.Number("a beat")); break;
            case "for": layer.For = line.Positive("beats"); break;
            case "pan": layer.Pan = line.Number("a side from -1 to 1"); break;
            case "spread": layer.Spread = line.Number("a width from 0 to 1"); break;
            // Affects only the units that follow: with "saw", "together", "reverb" the saw works
            // on each note and the reverb on the layer as a whole.
            case "together": _isTogether = true; break;
            default: throw Unknown(line);
        }
    }

    /// <summary>Reads the lines of a part as if they stood here.</summary>
    private void Use(Line line)
    {
        var name = line.Text("the name of a part");
        // Built from the recipe's folder even when a part uses another part, so names are relative
        // to the recipe.
        var part = Path.Combine(Path.GetDirectoryName(_path)!, name + PartEnding);
        if (!File.Exists(part))
            throw line.Broken($"there is no part '{name}' beside the recipe");
        // Without this a part that uses itself, directly or through others, would be read without
        // end.
        if (!_open.Add(part))
            throw line.Broken($"'{name}' uses itself");
        // The part works on the state of this recipe: a "layer" inside it stays open for the lines
        // after "use".
        ReadLines(part);
        // Lets the same part be used again further down.
        _open.Remove(part);
    }

    /// <summary>
    /// The mix is asked first, because there is no layer there either and the next test would take
    /// it for the head.
    /// </summary>
    private List<Unit> Target(Line line) =>
        _isMix ? Mix
        : _layer is null ? throw line.Broken($"'{line.Word}' stands before the first 'layer'")
        : _isTogether ? _layer.Together
        : _layer.Single;

    private static Unit Strike(double[] partials, Line line) =>
        new Struck(partials, line.Pitch("a pitch"), line.Positive("seconds"), line.Value(0));

    private static BrokenSource Unknown(Line line) => line.Broken($"'{line.Word}' has no meaning here");
}
