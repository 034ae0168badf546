#pragma once
#include <atomic>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Bytes.h"

// Sound in memory: stereo, 48000 frames a second. Decoding runs on a worker; whoever plays it earlier waits silently.
class SoundData {
public:
    static constexpr int32_t RATE = 48000;

    // Any usual format. A sound that cannot be read is logged once and counts as ready with no length.
    static std::shared_ptr<const SoundData> Decode(Bytes bytes, std::string name);
    static std::shared_ptr<const SoundData> Load(const std::string& path);
    static std::shared_ptr<const SoundData> Make(std::vector<int16_t> samples);

    bool IsReady() const { return m_Ready.load(std::memory_order_acquire); }
    const std::vector<int16_t>& Samples() const { return m_Samples; }  // left, right, left ...; once ready
    int64_t Frames() const { return int64_t(m_Samples.size() / 2); }
    double Seconds() const { return double(Frames()) / RATE; }
    const std::string& Name() const { return m_Name; }

private:
    std::vector<int16_t> m_Samples;
    std::string m_Name;
    std::atomic<bool> m_Ready = false;
};
using SoundDataPtr = std::shared_ptr<const SoundData>;
