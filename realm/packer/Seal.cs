using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Lanternway.Packer;

/// <summary>Signs what the realm serves. A signature says what it is for: the version, then the signed name, version and content. So
/// nobody passes an old list off as the new one, or one for another.</summary>
public static class Seal
{
    /// <summary>The key of this copy of the game, made when it is first asked for. One that is damaged is put aside: clients get the
    /// new one with their package.</summary>
    public static ECDsa Key(string file)
    {
        var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        if (File.Exists(file))
        {
            try
            {
                key.ImportFromPem(File.ReadAllText(file));
                key.SignData([], HashAlgorithmName.SHA256); // a public key can't
                return key;
            }
            catch (Exception error) when (error is ArgumentException or CryptographicException)
            {
                File.Move(file, file + ".broken", overwrite: true);
                Console.WriteLine($"{file} holds no key, so it is put aside and a new one made");
                key.Dispose();
                key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
            }
        }
        WholeFile.Write(file, Encoding.ASCII.GetBytes(key.ExportPkcs8PrivateKeyPem()), isSecret: true);
        return key;
    }

    public static byte[] Sign(ECDsa key, string name, long version, ReadOnlySpan<byte> content)
    {
        var number = new byte[sizeof(long)];
        BinaryPrimitives.WriteInt64LittleEndian(number, version);
        return [.. number, .. key.SignHash(Digest(name, version, content))];
    }

    public static bool Fits(ECDsa key, string name, long version, ReadOnlySpan<byte> content, ReadOnlySpan<byte> signature) =>
        signature.Length > sizeof(long) && BinaryPrimitives.ReadInt64LittleEndian(signature) == version
        && key.VerifyHash(Digest(name, version, content), signature[sizeof(long)..]);

    static byte[] Digest(string name, long version, ReadOnlySpan<byte> content)
    {
        using var digest = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        digest.AppendData(Encoding.UTF8.GetBytes($"{name}\n{version}\n"));
        digest.AppendData(content);
        return digest.GetHashAndReset();
    }
}
