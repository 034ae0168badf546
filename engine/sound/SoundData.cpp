#include "engine/sound/SoundData.h"

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

#include "engine/base/File.h"
#include "engine/base/Log.h"
#include "engine/sound/AvFile.h"

namespace {
constexpr size_t LONGEST = size_t(SoundData::RATE) * 2 * 60 * 30;  // half an hour

std::vector<int16_t> DecodeAll(const Bytes& bytes) {
    std::vector<int16_t> samples;
    AvFile file(bytes, AVMEDIA_TYPE_AUDIO);
    if (!file.IsOpen()) return samples;
    SwrContext* convert = nullptr;
    auto take = [&](const AVFrame* frame) {
        int room = swr_get_out_samples(convert, frame ? frame->nb_samples : 0);
        size_t before = samples.size();
        samples.resize(before + size_t(std::max(room, 0)) * 2);
        auto* to = reinterpret_cast<uint8_t*>(samples.data() + before);
        int count = swr_convert(convert, &to, room, frame ? const_cast<const uint8_t**>(frame->extended_data) : nullptr,
                                frame ? frame->nb_samples : 0);
        samples.resize(before + size_t(std::max(count, 0)) * 2);
    };
    while (AVFrame* frame = file.Next()) {
        if (!convert) {
            AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
            if (!frame->ch_layout.nb_channels) break;
            if (frame->ch_layout.order == AV_CHANNEL_ORDER_UNSPEC)
                av_channel_layout_default(&frame->ch_layout, frame->ch_layout.nb_channels);
            swr_alloc_set_opts2(&convert, &stereo, AV_SAMPLE_FMT_S16, SoundData::RATE, &frame->ch_layout,
                                AVSampleFormat(frame->format), frame->sample_rate, 0, nullptr);
            const double both[] = {1, 1};  // a single channel keeps its level on both sides
            if (convert && frame->ch_layout.nb_channels == 1) swr_set_matrix(convert, both, 1);
            if (!convert || swr_init(convert) < 0) break;
        }
        take(frame);
        if (samples.size() > LONGEST) break;
    }
    if (convert) take(nullptr);
    swr_free(&convert);
    return samples;
}

// Decodes one sound after the other; a click does not wait until a piece of music is ready.
class Decoder {
public:
    static Decoder& Get(const Bytes& bytes) {
        constexpr size_t LONG = 200'000;
        static Decoder pieces, effects;
        return bytes.empty() || bytes.size() > LONG ? pieces : effects;
    }
    void Add(std::function<void()> work) {
        std::lock_guard lock(m_Lock);
        m_Work.push_back(std::move(work));
        m_Wake.notify_one();
    }

private:
    Decoder() : m_Thread([this] { Run(); }) {}
    ~Decoder() {
        {
            std::lock_guard lock(m_Lock);
            m_Stop = true;
        }
        m_Wake.notify_one();
        m_Thread.join();
    }
    void Run() {
        std::unique_lock lock(m_Lock);
        while (true) {
            m_Wake.wait(lock, [this] { return m_Stop || !m_Work.empty(); });
            if (m_Stop) return;
            auto work = std::move(m_Work.front());
            m_Work.pop_front();
            lock.unlock();
            work();
            lock.lock();
        }
    }
    std::mutex m_Lock;
    std::condition_variable m_Wake;
    std::deque<std::function<void()>> m_Work;
    bool m_Stop = false;
    std::thread m_Thread;
};
}  // namespace

SoundDataPtr SoundData::Decode(Bytes bytes, std::string name) {
    av_log_set_level(AV_LOG_QUIET);
    auto sound = std::make_shared<SoundData>();
    sound->m_Name = std::move(name);
    Decoder::Get(bytes).Add([sound, bytes = std::move(bytes)] {
        sound->m_Samples = DecodeAll(bytes.empty() ? ReadFile(sound->m_Name).ValueOr({}) : bytes);
        if (sound->m_Samples.empty()) LogWarning("no sound in " + sound->m_Name);
        sound->m_Ready.store(true, std::memory_order_release);
    });
    return sound;
}

SoundDataPtr SoundData::Load(const std::string& path) { return Decode({}, path); }

SoundDataPtr SoundData::Make(std::vector<int16_t> samples) {
    auto sound = std::make_shared<SoundData>();
    samples.resize(samples.size() / 2 * 2);
    sound->m_Samples = std::move(samples);
    sound->m_Ready = true;
    return sound;
}
