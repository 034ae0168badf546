#pragma once
#include <map>

#include "engine/base/Base.h"
#include "engine/base/Bytes.h"

// One layer of an instrument: a wave, how it swells and dies away, and its colour. Times are seconds, pitches
// semitones.
struct SynthLayer {
    ENUM(eWave, SINE, TRIANGLE, SAW, PULSE, FM, PLUCK, NOISE, VOICE);
    eWave wave = eWave::SINE;
    float volume = 1, transpose = 0, detune = 0;  // detune: cents between left and right
    float attack = 0.004f, decay = 0.3f, sustain = 0, release = 0.1f;
    float ratio = 1, index = 1, indexdecay = 0.3f;         // FM: the modulator
    float width = 0.5f;                                    // PULSE
    float damp = 0.5f;                                     // PLUCK: how soon it turns dull
    float cutoff = 0, track = 0;                           // low-pass: Hz, or times the tone's own frequency; 0 = none
    float sweep = 0, sweepdecay = 0.1f, resonance = 0.2f;  // opens it by so many octaves at first
    float highpass = 0;
    float drop = 0, droptime = 0.05f;  // begins so much higher
    float vibrato = 0, vibratorate = 5.5f;
};
using SynthInstrument = std::vector<SynthLayer>;

struct SynthNote {
    const SynthInstrument* instrument = nullptr;
    float pitch = 69, end = 69;  // 69 = a4 = 440 Hz; slides from one to the other
    double start = 0, length = 1;
    float volume = 1, pan = 0, reverb = 0, echo = 0;  // pan: -1 left, 1 right
    char vowel = 'a';
};

// Makes samples of notes: left, right, left ..., SoundData::RATE frames a second.
class Synth {
public:
    // What rings on after `seconds` is heard at the start, so that the piece can be repeated without a seam. 0 = once,
    // and as long as it rings.
    static std::vector<float> Render(const std::vector<SynthNote>& notes, double seconds = 0, double echoSeconds = 0.3);
    // To a loudness (the middle level of its loudest moments), and softly below a highest level.
    static void Level(std::vector<float>& samples, float loudness, float highest);
    static float Loudness(const std::vector<float>& samples);
    static float Peak(const std::vector<float>& samples);
    // As a small sound file.
    static Bytes Encode(const std::vector<float>& samples, int32_t channels, int32_t bitsPerSecond);
};
