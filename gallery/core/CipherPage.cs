/*
 * Shows a text written and read back by the game's ciphers, one panel for each, with separate keys
 * for writing and reading. Build makes a camera and a View; OnImmediate takes the three fields and
 * draws the results from them on every pass. Try uses the View's Back to check that equal keys
 * restore the text, then alters the reading key and expects only the keyless codes to survive.
 */
using System.Collections;
using System.Numerics;
using System.Security.Cryptography;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A text as the game's ciphers write it, and what each reads back with the key below.</summary>
sealed class CipherPage : GalleryPage
{
    sealed class View : Component
    {
        const float Left = 230, Width = 1010;

        static readonly Vector4 Panel = new(0.16f, 0.11f, 0.10f, 0.85f), Gold = new(0.95f, 0.78f, 0.42f, 1), Jade = new(0.56f, 0.85f, 0.74f, 1);

        /// <summary>
        /// Write takes the text and a key, Read takes what was written and a key. The last pair
        /// ignores the key, which the second check in Try relies on.
        /// </summary>
        static readonly (string Name, Func<string, string, string> Write, Func<string, string, string> Read)[] Ciphers =
        [
            ("RC4, Base64", RC4Crypto.RC4.Encrypt, RC4Crypto.RC4.Decrypt),
            ("RC4, hexadecimal", static (text, key) => RC4Crypto.RC4.Encrypt(text, key, CryptoBase.EncoderMode.HexEncoder),
                static (text, key) => RC4Crypto.RC4.Decrypt(text, key, CryptoBase.EncoderMode.HexEncoder)),
            ("Triple DES, Base64", StringEncrypt.Encrypt, static (text, key) => StringEncrypt.Decrypt(text, key)),
            ("Codes, no cipher", static (text, _) => RC4Crypto.ConvertStringToHex(text, "-"), static (text, _) => RC4Crypto.ConvertHexToString(text, "-")),
        ];

        /// <summary>
        /// The keys start out equal, so every row restores the text at first. Try repeats this text
        /// in its checks; change them together.
        /// </summary>
        string _text = "燈亮了，船就認得路。", _key = "lantern", _otherKey = "lantern";

        /// <summary>What each cipher reads back.</summary>
        public IEnumerable<string> Back => Ciphers.Select(cipher => Guard(() => cipher.Read(Guard(() => cipher.Write(_text, _key)), _otherKey)));

        protected override void OnImmediate()
        {
            Immediate.Box(Left, 20, Width, 170, Panel);
            Immediate.FontSize = 18;
            _text = Field("Text", 36, _text);
            _key = Field("Key to write", 86, _key);
            _otherKey = Field("Key to read", 136, _otherKey);
            var y = 210f;
            // Back follows the order of Ciphers, which is what lets Zip pair each row with its own
            // result. It is computed afresh from the fields whenever it is walked through.
            foreach (var ((name, write, _), back) in Ciphers.Zip(Back))
            {
                Immediate.Box(Left, y, Width, 100, Panel);
                Immediate.FontSize = 18;
                Labelled(Gold, Left + 16, y + 10, name);
                Immediate.FontSize = 15;
                Labelled(Vector4.One, Left + 16, y + 42, Short(Guard(() => write(_text, _key))));
                Labelled(Jade, Left + 16, y + 68, Short(back));
                y += 112;
            }
        }

        static string Field(string name, float y, string text)
        {
            Labelled(Gold, Left + 16, y + 4, name);
            return Immediate.TextField(name, Left + 150, y, 500, text);
        }

        /// <summary>
        /// The colour is shared by everything drawn, so the old one is kept and put back. The right
        /// side is read before anything is assigned, hence before holds the old colour.
        /// </summary>
        static void Labelled(Vector4 color, float x, float y, string text)
        {
            (Immediate.Color, var before) = (color, Immediate.Color);
            Immediate.Label(x, y, text);
            Immediate.Color = before;
        }

        /// <summary>
        /// Cuts for display only; the checks in Try compare the full text.
        /// </summary>
        static string Short(string text) => text.Length > 110 ? text[..110] + "…" : text;

        /// <summary>
        /// A wrong key can end in bad padding or unreadable input, which is a result to show here;
        /// other exceptions pass through.
        /// </summary>
        static string Guard(Func<string> work)
        {
            try { return work(); }
            catch (Exception e) when (e is CryptographicException or FormatException or ArgumentException) { return $"({e.Message})"; }
        }
    }

    public override string Name => "Ciphers";
    public override string Group => "Core";

    public override void Build()
    {
        var node = new Node("ciphers");
        node.Add(new Camera { Clear = CameraClear.Color, Background = new(0.13f, 0.18f, 0.22f, 1) });
        node.Add<View>();
    }

    public override IEnumerator Try(Hand hand)
    {
        var view = Scenes.Find("ciphers")!.Get<View>()!;
        hand.Check(view.Back.All(static text => text == "燈亮了，船就認得路。"), "each cipher reads what it wrote");
        yield return hand.Picture("ciphers");
        // Lands in the field for the reading key: it begins 136 below the top edge and spans x
        // from 380 to 880, so 152 is 16 inside it.
        yield return hand.Click(new Vector2(500, Display.Height - 152));
        yield return hand.Type("s");
        // One frame for OnImmediate to store the typed letter in _otherKey, or the check would
        // still see the old key.
        yield return null;
        hand.Check(view.Back.Count(static text => text == "燈亮了，船就認得路。") == 1, "with another key only the plain codes can be read");
    }
}
