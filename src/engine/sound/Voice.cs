namespace Lanternway.Engine;

/// <summary>One clip being played, as the mixer sees it. The game's thread sets the levels, the sound thread moves on.</summary>
sealed class Voice
{
    public volatile float Left, Right;

    public SoundClip Clip { get; private set; } = null!;

    /// <summary>Fades out with the next stretch, which is its last.</summary>
    public volatile bool IsOver;

    bool _isLooped;
    float _speed, _left, _right;
    double _at; // in samples of one channel

    /// <summary>The sound thread must wait meanwhile.</summary>
    /// <param name="at">In samples of one channel.</param>
    public void Begin(SoundClip clip, bool isLooped, float speed, double at)
    {
        (Clip, _isLooped, _speed, _at, _left, _right) = (clip, isLooped, speed, at, 0, 0);
        IsOver = false;
    }

    /// <summary>Adds this voice to a stretch of stereo sound.</summary>
    public void Mix(Span<float> stereo, int rate)
    {
        var samples = Clip.Samples;
        var channels = Clip.Channels;
        var length = samples.Length / channels;
        var (toLeft, toRight) = IsOver ? (0, 0) : (Left, Right);
        var step = (double)Clip.SampleRate / rate * _speed;
        // A number that is none would silence all others, too.
        if (length == 0 || !double.IsFinite(step + toLeft + toRight)) { IsOver = true; return; }
        var frames = stereo.Length / 2;
        // Levels glide over the stretch: a jump would click.
        var (glideLeft, glideRight) = ((toLeft - _left) / frames, (toRight - _right) / frames);
        for (var i = 0; i < frames; i++)
        {
            if (_at >= length)
            {
                if (!_isLooped) { IsOver = true; break; }
                _at %= length;
            }
            var index = (int)_at;
            var next = index + 1 < length ? index + 1 : _isLooped ? 0 : index;
            var share = (float)(_at - index);
            _left += glideLeft;
            _right += glideRight;
            stereo[i * 2] += Between(samples[index * channels], samples[next * channels], share) * _left;
            stereo[i * 2 + 1] += Between(samples[index * channels + channels - 1], samples[next * channels + channels - 1], share) * _right;
            _at += step;
        }
        (_left, _right) = (toLeft, toRight);
    }

    static float Between(short a, short b, float share) => (a + (b - a) * share) / 32768f;
}
