#pragma once
#include <atomic>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Bytes.h"

// Sound in memory: stereo, 48000 frames a second. Decoding runs on a worker; whoever plays it earlier waits silently.
// A long one stays encoded, and whoever plays it has a SoundStream.
class SoundData {
public:
    static constexpr int32_t RATE = 48000;

    // Any usual format. A sound that cannot be read is logged once and counts as ready with no length.
    static std::shared_ptr<const SoundData> Decode(Bytes bytes, std::string name);
    static std::shared_ptr<const SoundData> Load(const std::string& path);
    static std::shared_ptr<const SoundData> Make(std::vector<int16_t> samples);

    bool IsReady() const { return m_Ready.load(std::memory_order_acquire); }
    // Once ready:
    const std::vector<int16_t>& Samples() const { return m_Samples; }  // left, right, left ...; none of a long one
    bool IsStreamed() const { return !m_Encoded.empty(); }
    const Bytes& Encoded() const { return m_Encoded; }  // of a long one
    int64_t Frames() const { return m_Frames; }
    double Seconds() const { return double(Frames()) / RATE; }
    const std::string& Name() const { return m_Name; }

private:
    void Decode(Bytes bytes);
    std::vector<int16_t> m_Samples;
    Bytes m_Encoded;
    int64_t m_Frames = 0;
    std::string m_Name;
    std::atomic<bool> m_Ready = false;
};
using SoundDataPtr = std::shared_ptr<const SoundData>;
