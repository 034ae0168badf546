/*
 * Mixes all playing voices into one stereo stream. Play adds a voice under the lock, and Mix moves
 * the voices on and removes those that have ended. Mix is driven by the SDL callback when a device
 * is open, by Frame with no output when there is none, or by Listen, which returns the samples.
 * The other calls find a voice by its id, and an id whose voice is gone is simply ignored.
 */
#include "engine/sound/SoundMixer.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <mutex>
#include <thread>

#include "engine/sound/SoundStream.h"

namespace {
struct Voice {
    SoundId id;  // 0: stopped, and fades out for a moment
    SoundDataPtr sound;
    float volume, heard;  // `heard` follows `volume` without clicks
    bool loop, paused;
    int64_t at = 0, played = 0;
    std::shared_ptr<SoundStream> stream = nullptr;  // of a long sound, from the first moment on

    // The next samples, at most so many frames; none while they are still being decoded.
    std::span<const int16_t> Next(int64_t frames) {
        if (stream) return stream->Take(frames);
        return std::span(sound->Samples()).subspan(size_t(at) * 2, size_t(frames) * 2);
    }
};

// Guards the voices, the begun names, the last id and the pause flag, which the audio callback
// shares with the callers. It is not recursive, so nothing called under it may take it again.
std::mutex g_Lock;
std::vector<Voice> g_Voices;
SoundId g_Last = 0;
SDL_AudioDeviceID g_Device = 0;
bool g_AllPaused = false;
bool g_Started = false;
double g_Owed = 0;
std::vector<std::string> g_Begun;  // the names of the latest sounds
void NoteBegun(const SoundData& sound) {
    constexpr size_t MOST = 64;
    if (g_Begun.size() == MOST) g_Begun.erase(g_Begun.begin());
    g_Begun.push_back(sound.Name());
}

// `out` may be none: then time passes without sound.
void Mix(float* out, int64_t frames) {
    std::lock_guard lock(g_Lock);
    if (g_AllPaused) return;
    for (auto& voice : g_Voices) {
        if (voice.paused || !voice.sound->IsReady()) continue;
        const int64_t length = voice.sound->Frames();
        if (out && voice.sound->IsStreamed() && !voice.stream)
            voice.stream = SoundStream::Start(voice.sound, voice.loop);
        // One pass may wrap several times: a decoded loop of 300 frames standing at 200 fills 512
        // frames as 100, 300 and 112.
        for (int64_t done = 0; done < frames && length > 0;) {
            int64_t count = std::min(frames - done, length - voice.at);
            if (out) {
                const auto from = voice.Next(count);
                // Only a stream can give nothing, as count is at least 1. If it is merely late,
                // the voice keeps its place and tries again at the next mix.
                if (from.empty()) {
                    if (voice.stream->HasEnded()) voice.at = length;
                    break;
                }
                count = int64_t(from.size() / 2);
                float* to = out + done * 2;
                for (int64_t i = 0; i < count; ++i) {
                    // Each frame closes 0.5 % of the gap, so a stopped voice falls from 1 to below
                    // 0.001 in about 1400 frames, some 29 ms.
                    voice.heard += (voice.volume - voice.heard) * 0.005f;
                    to[i * 2] += float(from[size_t(i) * 2]) * voice.heard;
                    to[i * 2 + 1] += float(from[size_t(i) * 2 + 1]) * voice.heard;
                }
            }
            done += count;
            voice.at += count;
            voice.played += count;
            if (voice.at < length) continue;
            if (!voice.loop) break;
            voice.at = 0;
        }
    }
    std::erase_if(g_Voices, [out](const Voice& voice) {
        // Without output `heard` does not move, so a stopped voice goes at once instead of waiting
        // for its fade.
        if (voice.id == 0 && (!out || voice.heard < 0.001f)) return true;
        return voice.sound->IsReady() && (voice.sound->Frames() == 0 || voice.at >= voice.sound->Frames());
    });
}

void Fill(float* out, int64_t count) {
    constexpr float BEND = 0.8f;
    std::fill(out, out + count, 0.0f);
    Mix(out, count / 2);
    for (int64_t i = 0; i < count; ++i) {
        // Loud passages bend instead of breaking.
        float x = out[i] / 32768.0f, over = std::abs(x) - BEND;
        out[i] = over <= 0 ? x : std::copysign(BEND + (1 - BEND) * std::tanh(over / (1 - BEND)), x);
    }
}
void FillDevice(void*, Uint8* stream, int bytes) {
    Fill(reinterpret_cast<float*>(stream), bytes / int64_t(sizeof(float)));
}

template <class F>
void With(SoundId id, F action) {
    // Stopped voices that still fade carry id 0, so without this check an id of 0 would find one
    // of them.
    if (id == 0) return;
    std::lock_guard lock(g_Lock);
    for (auto& voice : g_Voices)
        if (voice.id == id) return action(voice);
}
}  // namespace

void SoundMixer::Start(eOutput output) {
    g_Started = true;
    if (g_Device || output == eOutput::SILENT) return;
    SDL_AudioSpec want{}, have{};
    want.freq = SoundData::RATE;
    want.format = AUDIO_F32SYS;
    want.channels = 2;
    want.samples = 1024;
    want.callback = FillDevice;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) g_Device = SDL_OpenAudioDevice(nullptr, 0, &want, &have, 0);
    if (g_Device)
        SDL_PauseAudioDevice(g_Device, 0);
    else
        LogWarning(std::string("no sound: ") + SDL_GetError());
}

void SoundMixer::End() {
    // Closed before the lock is taken: SDL waits for a running callback, and that callback needs
    // the lock to finish.
    if (g_Device) SDL_CloseAudioDevice(g_Device);
    g_Device = 0;
    g_Started = false;
    std::lock_guard lock(g_Lock);
    g_Voices.clear();
    g_Begun.clear();
}

bool SoundMixer::IsStarted() { return g_Started; }

std::vector<float> SoundMixer::Listen(double seconds) {
    constexpr int64_t PART = SoundData::RATE / 4 * 2;  // less than a stream has ahead
    auto decodes = [] {
        std::lock_guard lock(g_Lock);
        return std::ranges::any_of(g_Voices, [](auto& voice) { return voice.stream && voice.stream->IsDecoding(); });
    };
    std::vector<float> out(size_t(seconds * SoundData::RATE) * 2);
    // The wait below sees only voices that already have a stream, so without this empty mix it
    // would pass before decoding had begun.
    Fill(out.data(), 0);  // begins the streams
    for (int64_t at = 0; at < int64_t(out.size()); at += PART) {
        while (decodes()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Fill(out.data() + at, std::min(PART, int64_t(out.size()) - at));
    }
    return out;
}

bool SoundMixer::HasBegun(std::string_view name) {
    std::lock_guard lock(g_Lock);
    for (size_t i = 0; i < g_Begun.size(); ++i) {
        if (g_Begun[i].find(name) == std::string::npos) continue;
        // Older names go along with the found one: after a, b, c have begun, asking for b leaves
        // only c.
        g_Begun.erase(g_Begun.begin(), g_Begun.begin() + int64_t(i) + 1);
        return true;
    }
    return false;
}

void SoundMixer::Frame(double seconds) {
    if (g_Device) return;
    // The fraction of a frame is carried over: 1/144 s is 333.33 frames, so 333 pass now and a
    // third is kept for the next call.
    g_Owed += seconds * SoundData::RATE;
    int64_t frames = int64_t(g_Owed);
    g_Owed -= double(frames);
    Mix(nullptr, frames);
}

SoundId SoundMixer::Play(SoundDataPtr sound, float volume, bool loop, bool paused) {
    if (!sound) return 0;
    std::lock_guard lock(g_Lock);
    if (++g_Last == 0) ++g_Last;
    // A sound added paused has not begun yet; SetPaused notes its name when it is resumed.
    if (!paused) NoteBegun(*sound);
    g_Voices.push_back({g_Last, std::move(sound), volume, volume, loop, paused});
    return g_Last;
}

eSoundState SoundMixer::State(SoundId id) {
    eSoundState state = eSoundState::REMOVED;
    With(id, [&](Voice& voice) { state = voice.sound->IsReady() ? eSoundState::PLAYING : eSoundState::PREPARING; });
    return state;
}

void SoundMixer::SetVolume(SoundId id, float volume) {
    With(id, [&](Voice& voice) { voice.volume = volume; });
}

void SoundMixer::SetPaused(SoundId id, bool paused) {
    With(id, [&](Voice& voice) {
        if (std::exchange(voice.paused, paused) && !paused) NoteBegun(*voice.sound);
    });
}

void SoundMixer::Stop(SoundId id) {
    With(id, [&](Voice& voice) { voice.id = 0, voice.volume = 0; });
    std::lock_guard lock(g_Lock);
    // Mix skips paused and undecoded voices, so these would never fade out and have to be removed
    // here.
    std::erase_if(g_Voices,
                  [](const Voice& voice) { return voice.id == 0 && (voice.paused || !voice.sound->IsReady()); });
}

double SoundMixer::Seconds(SoundId id) {
    double seconds = 0;
    With(id, [&](Voice& voice) { seconds = double(voice.played) / SoundData::RATE; });
    return seconds;
}

void SoundMixer::SetAllPaused(bool paused) {
    std::lock_guard lock(g_Lock);
    g_AllPaused = paused;
}
