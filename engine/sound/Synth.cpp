/*
 * Turns notes into interleaved stereo samples, brings them to a loudness and packs them as Opus in
 * an Ogg file. Render has each different note played once, layer by layer, and mixes the result
 * wherever the note recurs; reverb and echo are fed by two mono sums and added at the end. Level
 * and Encode then work on such a finished buffer. No state outlives a call, and the noise is
 * seeded from the note, so equal notes give equal samples.
 */
#include "engine/sound/Synth.h"

#include <array>
#include <cmath>
#include <numbers>
#include <numeric>

#include "engine/base/Error.h"
#include "engine/sound/AvFile.h"
#include "engine/sound/SoundData.h"

namespace {
// After 5.5 time constants an exponential fall is at exp(-5.5), about 0.4 percent of where it
// began.
constexpr float RATE = SoundData::RATE, TURN = 2 * std::numbers::pi_v<float>,
                SILENCE = 5.5f;  // time constants until nothing is heard

using Channel = std::vector<float>;

// Twelve semitones double the frequency: 69 gives 440 Hz, 81 gives 880.
float Frequency(float pitch) { return 440 * std::exp2((pitch - 69) / 12); }

// A linear congruential generator: the state wraps at 32 bits, and read as a signed number it
// yields values from -1 to 1. The same seed gives the same noise.
struct Random {
    uint32_t state = 1;
    float Next() { return float(int32_t(state = state * 1664525u + 1013904223u)) / 2147483648.0f; }
};

// A state-variable filter.
struct Filter {
    // low and band carry the signal from sample to sample, the others come from Set. Before Set, a
    // is 0, so Low and Band give silence and High lets the input through.
    float low = 0, band = 0, g = 0, k = 1, a = 0;
    void Set(float frequency, float resonance) {
        // The clamp keeps the tangent's argument below a quarter turn, where it would run to
        // infinity.
        g = std::tan(std::numbers::pi_v<float> * std::clamp(frequency, 20.0f, RATE * 0.45f) / RATE);
        // Less k means a sharper peak: resonance 0 gives 2, resonance 1 gives 0.1. Above about
        // 1.05 it would turn negative and the filter would swell without end.
        k = 2 - 1.9f * resonance;
        a = 1 / (1 + g * (g + k));
    }
    // Low, Band and High all advance the same state by one sample, so a filter must serve one of
    // them, once a sample.
    float Low(float in) {
        float v1 = a * (band + g * (in - low)), v2 = low + g * v1;
        band = 2 * v1 - band, low = 2 * v2 - low;
        return v2;
    }
    float Band(float in) {
        float v1 = a * (band + g * (in - low)), v2 = low + g * v1;
        band = 2 * v1 - band, low = 2 * v2 - low;
        // The factor k holds the gain at the centre frequency at 1, however sharp the resonance
        // is.
        return v1 * k;
    }
    float High(float in) {
        float v1 = a * (band + g * (in - low)), v2 = low + g * v1;
        band = 2 * v1 - band, low = 2 * v2 - low;
        return in - k * v1 - v2;
    }
};

// Rounds the corner of a jump, which would ring otherwise.
float Corner(float phase, float step) {
    // Works within one sample on either side of the jump. At phase 0 it gives -1, so that Saw
    // yields -1 + 1 = 0, the middle of the jump. The two sides must not overlap, hence step has to
    // stay below a half.
    if (phase < step) return phase /= step, phase + phase - phase * phase - 1;
    if (phase > 1 - step) return phase = (phase - 1) / step, phase * phase + phase + phase + 1;
    return 0;
}
float Saw(float phase, float step) { return 2 * phase - 1 - Corner(phase, step); }

struct Vowel {
    char name;
    std::array<float, 3> formants;
};
// The frequencies are in Hz and are multiplied by the layer's ratio before use.
constexpr Vowel VOWELS[] = {{'a', {800, 1250, 2800}}, {'e', {480, 1950, 2700}}, {'i', {300, 2300, 3100}},
                            {'o', {480, 850, 2600}},  {'u', {330, 1150, 2400}}, {'n', {250, 1000, 2200}}};

// Until it can no longer be heard.
float Span(const SynthLayer& layer, double length) {
    // The release begins at the note's end and is followed until it is silent.
    float held = float(length) + layer.release * SILENCE;
    // Without sustain the decay alone reaches silence, so a long note may stop early. With attack
    // 0.004, decay 0.3 and release 0.1, a note of 4 seconds needs 1.654 seconds instead of 4.55.
    return layer.sustain > 0 ? held : std::min(held, layer.attack + layer.decay * SILENCE);
}

// One channel of a layer; side: -1 left, 1 right.
void Play(Channel& out, const SynthLayer& layer, const SynthNote& note, float side) {
    // Half the detune goes to each side, in semitones: 10 cents give -0.05 left and +0.05 right.
    const float length = float(note.length), shift = layer.transpose + side * layer.detune / 200;
    const auto count = size_t(Span(layer, note.length) * RATE);
    // The layers are added into the same channel, so it grows to the longest of them and is not
    // cleared.
    if (out.size() < count) out.resize(count);
    // Another seed for the right side makes noise differ between the ears.
    Random random{uint32_t(note.pitch * 97) + (side > 0 ? 77u : 5u)};
    Filter low, high, formants[3];
    if (layer.highpass > 0) high.Set(layer.highpass, 0);
    // A vowel that is not in the table leaves the three filters unset, and the voice stays silent.
    if (layer.wave == SynthLayer::eWave::VOICE)
        for (auto& vowel : VOWELS)
            for (size_t i = 0; i < 3 && vowel.name == note.vowel; ++i)
                formants[i].Set(vowel.formants[i] * layer.ratio, 0.9f);
    // The string's length is a whole number of samples; reading it a little faster or slower tunes it.
    std::vector<float> string;
    // plucked and before are the last two values read from the string, and position is the place
    // between them. It starts at 1 so that the first sample fetches a value.
    float plucked = 0, before = 0, position = 1, speed = 1;
    if (layer.wave == SynthLayer::eWave::PLUCK) {
        // The tone is fixed here once: slide, drop and vibrato do not bend a plucked string.
        const float tone = Frequency(note.pitch + shift);
        string.resize(size_t(RATE / tone) + 1);
        // Mixing in the next sample shortens a round by damp / 2 samples. If the tone needs 99.5
        // samples and damp is 0.5, the string has 100, a round takes 99.75 and the speed is 99.75
        // / 99.5, about 1.0025.
        speed = (float(string.size()) - layer.damp / 2) * tone / RATE;
        float last = 0;
        for (float& value : string) last = value = random.Next() * 0.6f + last * 0.4f;
        // Averaging neighbours does not wear down a constant offset, so the mean is taken out
        // before the string sounds.
        const float middle = std::accumulate(string.begin(), string.end(), 0.0f) / float(string.size());
        for (float& value : string) value -= middle;
    }
    float phase = 0, modulator = 0, frequency = 0, step = 0, gain = 0, gainStep = 0, index = 0;
    constexpr size_t FEW = 32;  // what changes slowly is worked out once for so many samples
    // A straight rise to 1, an exponential fall to the sustain level and, past the note's end, a
    // further fall on top. Attack may be 0, as the first branch is then not taken; decay and
    // release divide and must be above 0.
    auto envelope = [&](float time) {
        float value = time < layer.attack
                          ? time / layer.attack
                          : layer.sustain + (1 - layer.sustain) * std::exp((layer.attack - time) / layer.decay);
        return time > length ? value * std::exp((length - time) / layer.release) : value;
    };
    for (size_t i = 0, at = 0; i < count; ++i) {
        if (i % FEW == 0) {
            // The slide reaches its end with the note's length and stays there; a note without
            // length starts at the end pitch.
            const float time = float(i) / RATE, part = length > 0 ? std::min(time / length, 1.0f) : 1;
            float pitch =
                note.pitch + (note.end - note.pitch) * part + shift + layer.drop * std::exp(-time / layer.droptime);
            // Vibrato is given in cents and grows to its full depth over the first half second.
            if (layer.vibrato > 0)
                pitch += layer.vibrato / 100 * std::min(time * 2, 1.0f) * std::sin(TURN * layer.vibratorate * time);
            // The cap keeps the tone below half the sample rate and the step small enough for
            // Corner.
            frequency = Frequency(pitch), step = std::min(frequency / RATE, 0.45f);
            index = layer.index * std::exp(-time / layer.indexdecay);
            gain = envelope(time);
            // The gain moves in a straight line to its value 32 samples later, as a jump at each
            // block would be heard as a buzz.
            gainStep = (envelope(time + FEW / RATE) - gain) / FEW;
            // A cutoff in Hz goes before one that follows the tone. A sweep of 2 opens the filter
            // two octaves higher, at four times the cutoff, and lets it sink back.
            float cutoff = layer.cutoff > 0 ? layer.cutoff : layer.track * frequency;
            if (cutoff > 0)
                low.Set(cutoff * std::exp2(layer.sweep * std::exp(-time / layer.sweepdecay)), layer.resonance);
        }
        float value = 0;
        switch (layer.wave) {
            case SynthLayer::eWave::SINE:
                value = std::sin(TURN * phase);
                break;
            case SynthLayer::eWave::TRIANGLE:
                value = 4 * std::abs(phase - 0.5f) - 1;
                break;
            case SynthLayer::eWave::SAW:
                value = Saw(phase, step);
                break;
            case SynthLayer::eWave::PULSE: {
                // The difference of two shifted saws is a pulse whose two edges are both rounded.
                // At width 0.5 it jumps between -1 and 1, at 0.25 between -0.5 and 1.5; its mean
                // stays 0.
                float other = phase + layer.width;
                value = (Saw(phase, step) - Saw(other >= 1 ? other - 1 : other, step)) * 0.7f;
                break;
            }
            case SynthLayer::eWave::FM:
                value = std::sin(TURN * phase + index * std::sin(TURN * modulator));
                break;
            case SynthLayer::eWave::PLUCK:
                // Takes as many values from the string as position has passed, often one and at
                // times none or two, and leaves position below 1 for the interpolation.
                for (; position >= 1; position -= 1) {
                    size_t next = at + 1 == string.size() ? 0 : at + 1;
                    before = std::exchange(plucked, string[at]);
                    // Each value read is written back a little weaker and mixed with its
                    // neighbour, so high partials die first; more damp dulls the string sooner.
                    string[at] = (string[at] * (1 - layer.damp / 2) + string[next] * layer.damp / 2) * 0.9985f;
                    at = next;
                }
                value = before + (plucked - before) * position;
                position += speed;
                break;
            case SynthLayer::eWave::NOISE:
                value = random.Next();
                break;
            case SynthLayer::eWave::VOICE: {
                // A little noise in the saw gives the voice breath; the three formants then shape
                // both.
                float source = Saw(phase, step) + random.Next() * 0.06f;
                for (size_t f = 0; f < 3; ++f)
                    value += formants[f].Band(source) * (f == 0 ? 2.0f : f == 1 ? 1.3f : 0.6f);
                break;
            }
        }
        phase += step;
        if (phase >= 1) phase -= 1;
        modulator += step * layer.ratio;
        // The ratio may carry the modulator over several turns in one sample, so whole turns are
        // removed, while phase moves by 0.45 at most and needs one subtraction.
        if (modulator >= 1) modulator -= std::floor(modulator);
        // The condition matches the one under which the filter is set; an unset one would silence
        // the layer.
        if (layer.cutoff > 0 || layer.track > 0) value = low.Low(value);
        if (layer.highpass > 0) value = high.High(value);
        out[i] += value * gain * layer.volume;
        gain += gainStep;
    }
}

struct Rendered {
    Channel left, right;  // right may be empty: the same
};
Rendered Play(const SynthNote& note) {
    Rendered out;
    // One detuned layer is enough to play the whole instrument twice, as the right channel must
    // hold its other layers too.
    bool wide = std::ranges::any_of(*note.instrument, [](auto& layer) { return layer.detune != 0; });
    for (auto& layer : *note.instrument) {
        Play(out.left, layer, note, -1);
        if (wide) Play(out.right, layer, note, 1);
    }
    return out;
}

// Four crossing delay lines after two that blur the start.
struct Reverb {
    // A ring buffer: at is the oldest value. Read has to come before Write, which replaces that
    // value and moves on, so the delay equals the length.
    struct Line {
        Channel data;
        size_t at = 0;
        explicit Line(size_t length) : data(length) {}
        float Read() const { return data[at]; }
        void Write(float value) {
            data[at] = value;
            if (++at == data.size()) at = 0;
        }
    };
    // The lengths are unlike each other so that the echoes of the lines seldom fall together.
    Line blur[2] = {Line(341), Line(613)}, lines[4] = {Line(1687), Line(2053), Line(2389), Line(2819)};
    float dull[4] = {};
    void Next(float in, float& left, float& right) {
        for (auto& line : blur) {
            // An all-pass step: it smears a click over time without favouring a frequency.
            float old = line.Read(), value = in - old * 0.6f;
            line.Write(value);
            in = old + value * 0.6f;
        }
        float out[4], sum = 0;
        // Each line is dulled by a one-pole low-pass, so the high part of the reverb fades sooner.
        // The sum needs all four lines, hence the second loop for writing.
        for (int i = 0; i < 4; ++i) sum += out[i] = dull[i] += (lines[i].Read() - dull[i]) * 0.55f;
        // Taking away half the sum crosses the lines without changing their total energy; the
        // factor 0.86 alone makes the reverb die away and must stay below 1.
        for (int i = 0; i < 4; ++i) lines[i].Write(in + (out[i] - sum * 0.5f) * 0.86f);
        left += out[0] + out[2], right += out[1] + out[3];
    }
};
}  // namespace

std::vector<float> Synth::Render(const std::vector<SynthNote>& notes, double seconds, double echoSeconds) {
    const bool loops = seconds > 0;
    // Played once, the piece lasts until its last layer is silent, with 0.8 seconds more for a
    // note with reverb. Echoes do not lengthen it.
    if (!loops)
        for (auto& note : notes)
            for (auto& layer : *note.instrument)
                seconds =
                    std::max(seconds, note.start + double(Span(layer, note.length)) + (note.reverb > 0 ? 0.8 : 0));
    const auto frames = size_t(seconds * double(RATE));
    std::vector<float> out(frames * 2);
    Channel wet(frames), echo(frames);
    using Key = std::tuple<const SynthInstrument*, float, float, int64_t, char>;
    // The key holds what shapes the samples, with the length in tenths of a millisecond. Start,
    // volume, pan and the effect amounts are applied while mixing and may differ between notes
    // that share an entry.
    std::map<Key, Rendered> known;  // pieces repeat their notes
    for (auto& note : notes) {
        auto [found, added] =
            known.try_emplace({note.instrument, note.pitch, note.end, int64_t(note.length * 10000), note.vowel});
        if (added) found->second = Play(note);
        const Channel &left = found->second.left, &right = found->second.right.empty() ? left : found->second.right;
        // In the middle both sides are at full volume; a pan of 0.5 halves the left and leaves the
        // right as it is.
        const float toLeft = note.volume * std::min(1.0f, 1 - note.pan),
                    toRight = note.volume * std::min(1.0f, 1 + note.pan);
        size_t at = size_t(note.start * double(RATE));
        for (size_t i = 0; i < left.size(); ++i, ++at) {
            // A single play drops what lies past the end; a loop carries it round to the start,
            // several times if the note rings longer than the piece.
            if (at >= frames && !loops) break;
            while (at >= frames) at -= frames;
            out[at * 2] += left[i] * toLeft, out[at * 2 + 1] += right[i] * toRight;
            // The effects are fed from the left channel alone and before panning.
            wet[at] += left[i] * note.volume * note.reverb, echo[at] += left[i] * note.volume * note.echo;
        }
    }
    // A second round begins with what the first has left behind.
    Reverb reverb;
    // At least one frame and less than the whole piece, so that the wrapped index below stays
    // inside the buffer. The 2 keeps the upper bound from falling under the lower one.
    const auto delay = std::clamp<size_t>(size_t(echoSeconds * double(RATE)), 1, std::max<size_t>(frames, 2) - 1);
    Channel repeats(frames);
    // For a loop, round 0 only fills the reverb and the repeats, and round 1 adds them to the
    // output. A single play starts with round 1 and empty effects.
    for (int round = loops ? 0 : 1; round < 2; ++round) {
        for (size_t i = 0; i < frames; ++i) {
            if (i >= delay || loops) {
                size_t from = i >= delay ? i - delay : i + frames - delay;
                // The repeats feed themselves, each at 0.38 of the one before: 0.38, then about
                // 0.14, then 0.05.
                repeats[i] = (echo[from] + repeats[from]) * 0.38f;
            }
            float left = 0, right = 0;
            reverb.Next(wet[i] + repeats[i] * 0.3f, left, right);
            if (round == 0) continue;
            // The louder side changes with every delay's length, counted from the start of the
            // piece, so the repeats swing from side to side.
            const bool odd = i / delay % 2;
            out[i * 2] += left * 0.35f + repeats[i] * (odd ? 1 : 0.5f),
                out[i * 2 + 1] += right * 0.35f + repeats[i] * (odd ? 0.5f : 1);
        }
    }
    if (!loops) {
        size_t end = out.size();
        // Frames at the end with both sides below 1.2 percent of the peak are cut off. In pure
        // silence the limit is 0 and nothing is cut.
        const float least = Peak(out) * 0.012f;
        while (end > 2 && std::abs(out[end - 1]) < least && std::abs(out[end - 2]) < least) end -= 2;
        out.resize(end);
        // Up to 480 frames fade out, walking back from the end: the last frame is multiplied by 0,
        // the one 240 before it by a half.
        const size_t fade = std::min<size_t>(end / 2, 480);
        for (size_t i = 0; i < fade; ++i) {
            float part = float(i) / float(fade);
            out[end - 1 - i * 2] *= part, out[end - 2 - i * 2] *= part;
        }
    }
    return out;
}

float Synth::Loudness(const std::vector<float>& samples) {
    // A tenth of a second, counted in values of both channels.
    constexpr size_t WINDOW = SoundData::RATE / 10 * 2;
    std::vector<float> levels;
    for (size_t at = 0; at < samples.size(); at += WINDOW) {
        double sum = 0;
        for (size_t i = at; i < std::min(at + WINDOW, samples.size()); ++i)
            sum += double(samples[i]) * double(samples[i]);
        // Divided by a full window even when the last one is shorter, so a short rest cannot pass
        // for a loud moment.
        levels.push_back(float(std::sqrt(sum / double(WINDOW))));
    }
    std::ranges::sort(levels, std::greater());
    // Keeps the loudest quarter, rounded up: 3 of 10 windows, 1 of 1. Quiet passages thus do not
    // lower the result.
    levels.resize((levels.size() + 3) / 4);
    double sum = 0;
    for (float level : levels) sum += double(level);
    return levels.empty() ? 0 : float(sum / double(levels.size()));
}

float Synth::Peak(const std::vector<float>& samples) {
    float peak = 0;
    for (float value : samples) peak = std::max(peak, std::abs(value));
    return peak;
}

void Synth::Level(std::vector<float>& samples, float loudness, float highest) {
    // Below 70 percent of the highest level samples are only scaled; above it tanh bends them so
    // that they approach the highest without passing it. With a highest of 1, a scaled value of
    // 1.0 becomes 0.7 + 0.3 * tanh(1), about 0.93.
    const float bend = highest * 0.7f, level = Loudness(samples);
    // Silence has no level to scale from and would divide by zero.
    if (level <= 0) return;
    for (float& value : samples) {
        value *= loudness / level;
        if (float over = std::abs(value) - bend; over > 0)
            value = std::copysign(bend + (highest - bend) * std::tanh(over / (highest - bend)), value);
    }
}

// The samples must be stereo whatever channels says; for one channel the two sides are averaged.
// What FFmpeg reports as an error is thrown as a FormatError.
Bytes Synth::Encode(const std::vector<float>& samples, int32_t channels, int32_t bitsPerSecond) {
    auto check = [](int result) {
        if (result < 0) throw FormatError("a sound cannot be encoded");
    };
    const AVCodec* codec = avcodec_find_encoder_by_name("libopus");
    if (!codec) throw FormatError("there is no encoder for sounds");
    AVFormatContext* file = nullptr;
    check(avformat_alloc_output_context2(&file, nullptr, "ogg", nullptr));
    AVCodecContext* context = avcodec_alloc_context3(codec);
    context->sample_rate = SoundData::RATE;
    context->sample_fmt = AV_SAMPLE_FMT_FLT;
    av_channel_layout_default(&context->ch_layout, channels);
    context->bit_rate = bitsPerSecond;
    context->flags |= AV_CODEC_FLAG_BITEXACT;
    // The mode for speech, which it would choose for simple tones, comes back many times too loud.
    av_opt_set(context->priv_data, "application", "lowdelay", 0);
    file->flags |= AVFMT_FLAG_BITEXACT;
    // Opening the encoder settles its frame size and header data, so it has to come before the
    // parameters are copied to the stream.
    check(avcodec_open2(context, codec, nullptr));
    AVStream* stream = avformat_new_stream(file, nullptr);
    check(avcodec_parameters_from_context(stream->codecpar, context));
    stream->time_base = {1, SoundData::RATE};
    check(avio_open_dyn_buf(&file->pb));
    check(avformat_write_header(file, nullptr));
    AVPacket* packet = av_packet_alloc();
    AVFrame* frame = av_frame_alloc();
    // A frame may yield no packet or several, so it reads until the encoder has none left. Writing
    // the header may have changed the stream's time base, hence the rescaling.
    auto drain = [&] {
        while (avcodec_receive_packet(context, packet) == 0) {
            av_packet_rescale_ts(packet, {1, SoundData::RATE}, stream->time_base);
            check(av_write_frame(file, packet));
            av_packet_unref(packet);
        }
    };
    const auto frames = int64_t(samples.size() / 2);
    for (int64_t at = 0; at < frames; at += context->frame_size) {
        // The encoder takes frames of a fixed size; the last one may be shorter.
        frame->nb_samples = int(std::min<int64_t>(context->frame_size, frames - at));
        frame->format = context->sample_fmt;
        frame->sample_rate = SoundData::RATE;
        frame->pts = at;
        check(av_channel_layout_copy(&frame->ch_layout, &context->ch_layout));
        // The buffer's size follows from the sample count, format and layout, which must be set
        // before. The unref at the end of the round clears them, so they are set anew each time.
        check(av_frame_get_buffer(frame, 0));
        auto* to = reinterpret_cast<float*>(frame->data[0]);
        for (int64_t i = 0; i < frame->nb_samples; ++i) {
            const float* from = &samples[size_t(at + i) * 2];
            if (channels == 2)
                *to++ = from[0], *to++ = from[1];
            else
                *to++ = (from[0] + from[1]) / 2;
        }
        check(avcodec_send_frame(context, frame));
        drain();
        av_frame_unref(frame);
    }
    // An empty frame tells the encoder that the end has come; the packets it still holds must be
    // written before the trailer.
    check(avcodec_send_frame(context, nullptr));
    drain();
    check(av_write_trailer(file));
    uint8_t* data = nullptr;
    // Closing the memory file hands its buffer over to this method, which copies it and frees it.
    int size = avio_close_dyn_buf(file->pb, &data);
    Bytes bytes(data, data + size);
    av_free(data);
    av_frame_free(&frame);
    av_packet_free(&packet);
    avcodec_free_context(&context);
    avformat_free_context(file);
    return bytes;
}
