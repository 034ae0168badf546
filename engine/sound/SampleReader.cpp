/*
 * Turns the frames of a sound file into interleaved 16-bit stereo at SoundData's rate, and runs
 * sound work on background threads. Next fetches a frame, lets Begin set up a converter when there
 * is none for its form, and has Take append the result. When the form changes or the frames end,
 * End first empties the old converter. Separately, AddSoundWork gives each of the two kinds of
 * work its own Worker with a queue and a thread.
 */
#include "engine/sound/SampleReader.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/sound/SoundData.h"

bool SampleReader::Begin(AVFrame& frame) {
    constexpr int LOWEST_RATE = 4000;  // a short file that claims less would become hours
    AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
    if (!frame.ch_layout.nb_channels || frame.sample_rate < LOWEST_RATE) return false;
    // Such a frame gives a number of channels but not their places, so the usual layout for that
    // number is assumed.
    if (frame.ch_layout.order == AV_CHANNEL_ORDER_UNSPEC)
        av_channel_layout_default(&frame.ch_layout, frame.ch_layout.nb_channels);
    swr_alloc_set_opts2(&m_Convert, &stereo, AV_SAMPLE_FMT_S16, SoundData::RATE, &frame.ch_layout,
                        AVSampleFormat(frame.format), frame.sample_rate, 0, nullptr);
    // Has to be set before swr_init; the converter's own mix would make a single channel quieter.
    const double both[] = {1, 1};  // a single channel keeps its level on both sides
    if (m_Convert && frame.ch_layout.nb_channels == 1) swr_set_matrix(m_Convert, both, 1);
    m_Rate = frame.sample_rate, m_Format = frame.format, m_Channels = frame.ch_layout.nb_channels;
    if (m_Convert && swr_init(m_Convert) >= 0) return true;
    swr_free(&m_Convert);
    return false;
}

void SampleReader::Take(const AVFrame* frame, std::vector<int16_t>& samples) {
    // An upper bound that includes what the converter has kept. Each sample takes two values, left
    // and right; the surplus is cut off below, and an error appends nothing.
    const int room = std::max(swr_get_out_samples(m_Convert, frame ? frame->nb_samples : 0), 0);
    const size_t before = samples.size();
    samples.resize(before + size_t(room) * 2);
    auto* to = reinterpret_cast<uint8_t*>(samples.data() + before);
    const int count =
        swr_convert(m_Convert, &to, room, frame ? const_cast<const uint8_t**>(frame->extended_data) : nullptr,
                    frame ? frame->nb_samples : 0);
    samples.resize(before + size_t(std::max(count, 0)) * 2);
}

// With what it has kept back.
void SampleReader::End(std::vector<int16_t>& samples) {
    if (m_Convert) Take(nullptr, samples);
    swr_free(&m_Convert);
}

bool SampleReader::Next(std::vector<int16_t>& samples) {
    // The first frame differs from the initial form too, but End does nothing without a converter.
    // At the end of the file End may still append samples though Next returns false, so the caller
    // has to use them.
    AVFrame* frame = m_File.IsOpen() ? m_File.Next() : nullptr;
    // A file may go on in another form than it began.
    if (!frame || frame->sample_rate != m_Rate || frame->format != m_Format ||
        frame->ch_layout.nb_channels != m_Channels)
        End(samples);
    if (!frame || !(m_Convert || Begin(*frame))) return false;
    Take(frame, samples);
    return true;
}

namespace {
class Worker {
public:
    Worker() : m_Thread([this] { Run(); }) {}
    ~Worker() {
        {
            // Set under the lock, so that the thread cannot miss it between its test and its
            // sleep. Work that is running is finished; what still waits is dropped.
            std::lock_guard lock(m_Lock);
            m_Stop = true;
        }
        m_Wake.notify_one();
        m_Thread.join();
    }
    void Add(std::function<void()> work) {
        std::lock_guard lock(m_Lock);
        m_Work.push_back(std::move(work));
        m_Wake.notify_one();
    }

private:
    void Run() {
        std::unique_lock lock(m_Lock);
        while (true) {
            m_Wake.wait(lock, [this] { return m_Stop || !m_Work.empty(); });
            if (m_Stop) return;
            auto work = std::move(m_Work.front());
            m_Work.pop_front();
            // Unlocked while it works, so that Add does not have to wait. An exception from the
            // work would end the program.
            lock.unlock();
            work();
            // Frees what the function holds before the lock is taken again.
            work = nullptr;
            lock.lock();
        }
    }
    std::mutex m_Lock;
    std::condition_variable m_Wake;
    std::deque<std::function<void()>> m_Work;
    bool m_Stop = false;
    // Stands last, because Run starts at once and uses all the members above.
    std::thread m_Thread;
};
}  // namespace

void AddSoundWork(eSoundWork kind, std::function<void()> work) {
    // Both threads start with the first call, whatever its kind, and are joined when the program
    // ends.
    static Worker music, effects;
    (kind == eSoundWork::MUSIC ? music : effects).Add(std::move(work));
}
