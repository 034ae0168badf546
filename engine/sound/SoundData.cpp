/*
 * Turns encoded bytes or a file into a shared sound whose contents are filled in by a queued job.
 * The caller gets the object at once, and its other fields may be read only after the ready flag
 * is set. Sounds over ten seconds keep their encoded bytes and get only a length.
 */
#include "engine/sound/SoundData.h"

#include "engine/base/File.h"
#include "engine/base/Log.h"
#include "engine/sound/SampleReader.h"

namespace {
constexpr double LONG = 10;                                        // seconds
constexpr size_t LONGEST = size_t(SoundData::RATE) * 2 * 60 * 30;  // half an hour
}  // namespace

void SoundData::Decode(Bytes bytes) {
    SampleReader reader(bytes);
    if (reader.Length() > LONG) {
        m_Frames = int64_t(reader.Length() * RATE);
        m_Encoded = std::move(bytes);
        return;
    }
    while (reader.Next(m_Samples) && m_Samples.size() < LONGEST) {
    }
    m_Samples.shrink_to_fit();
    m_Frames = int64_t(m_Samples.size() / 2);
}

SoundDataPtr SoundData::Decode(Bytes bytes, std::string name) {
    constexpr size_t LARGE = 200'000;
    av_log_set_level(AV_LOG_QUIET);
    auto sound = std::make_shared<SoundData>();
    sound->m_Name = std::move(name);
    // Empty bytes mean that the job has to read the file first, so its size is unknown here. This
    // must be settled before the lambda takes the bytes.
    const auto kind = bytes.empty() || bytes.size() > LARGE ? eSoundWork::MUSIC : eSoundWork::EFFECT;
    AddSoundWork(kind, [sound, bytes = std::move(bytes)]() mutable {
        sound->Decode(bytes.empty() ? ReadFile(sound->m_Name).ValueOr({}) : std::move(bytes));
        if (sound->m_Frames == 0) LogWarning("no sound in " + sound->m_Name);
        // Comes last: the release pairs with the acquire in IsReady, so whoever sees true also
        // sees the finished fields.
        sound->m_Ready.store(true, std::memory_order_release);
    });
    return sound;
}

SoundDataPtr SoundData::Load(const std::string& path) { return Decode({}, path); }

SoundDataPtr SoundData::Make(std::vector<int16_t> samples) {
    auto sound = std::make_shared<SoundData>();
    samples.resize(samples.size() / 2 * 2);
    sound->m_Samples = std::move(samples);
    sound->m_Frames = int64_t(sound->m_Samples.size() / 2);
    sound->m_Ready = true;
    return sound;
}
