namespace Lanternway.Messages;

static class Hex
{
    public static byte[] Parse(string text, string what)
    {
        try
        {
            return Convert.FromHexString(text);
        }
        catch (FormatException e)
        {
            throw new FormatException($"{what} is not in hex", e);
        }
    }
}
