/*
 * Decodes a long sound in blocks on a worker and hands them to one player through a locked queue.
 * Take moves on to the next block when the current one is used up and asks for more, while the
 * worker stops once four blocks are ahead or the sound is over.
 */
#include "engine/sound/SoundStream.h"

#include "engine/sound/SampleReader.h"

namespace {
constexpr size_t BLOCK = SoundData::RATE / 2 * 2, BLOCKS = 4;  // half a second each
}

std::shared_ptr<SoundStream> SoundStream::Start(SoundDataPtr sound, bool loop) {
    auto stream = std::make_shared<SoundStream>(std::move(sound), loop);
    // Not done in the constructor, where weak_from_this would still be empty.
    stream->FillUp();
    return stream;
}
SoundStream::SoundStream(SoundDataPtr sound, bool loop) : m_Sound(std::move(sound)), m_Loop(loop) {}
SoundStream::~SoundStream() = default;

std::span<const int16_t> SoundStream::Take(int64_t frames) {
    if (m_Taken == m_Now.size()) {
        m_Now.clear(), m_Taken = 0;
        {
            std::lock_guard lock(m_Lock);
            if (!m_Ahead.empty()) m_Now = std::move(m_Ahead.front()), m_Ahead.pop_front();
        }
        FillUp();
    }
    const size_t count = std::min(size_t(frames) * 2, m_Now.size() - m_Taken);
    m_Taken += count;
    return std::span(m_Now).subspan(m_Taken - count, count);
}

bool SoundStream::HasEnded() {
    std::lock_guard lock(m_Lock);
    return m_Over && m_Ahead.empty() && m_Taken == m_Now.size();
}

bool SoundStream::IsDecoding() {
    std::lock_guard lock(m_Lock);
    return m_Filling;
}

void SoundStream::FillUp() {
    {
        std::lock_guard lock(m_Lock);
        if (m_Filling || m_Over || m_Ahead.size() >= BLOCKS) return;
        m_Filling = true;
    }
    // Held weakly, so that a waiting job does not keep a stream alive that its player has dropped.
    AddSoundWork(eSoundWork::MUSIC, [stream = weak_from_this()] {
        for (auto open = stream.lock(); open && open->Fill();) {
        }
    });
}

// Decodes a block; false when that is enough for now.
bool SoundStream::Fill() {
    std::vector<int16_t> block;
    block.reserve(BLOCK + BLOCK / 4);
    bool over = false;
    while (block.size() < BLOCK && !over) {
        if (!m_Reader) m_Reader = std::make_unique<SampleReader>(m_Sound->Encoded()), m_Heard = false;
        const size_t before = block.size();
        const bool more = m_Reader->Next(block);
        m_Heard |= block.size() > before;
        if (more) continue;
        m_Reader = nullptr;
        // A loop that gave no samples in a whole pass ends too, or this would start over forever.
        over = !m_Loop || !m_Heard;
    }
    std::lock_guard lock(m_Lock);
    if (!block.empty()) m_Ahead.push_back(std::move(block));
    m_Over = over;
    // Cleared under the same lock that FillUp checks, so only one job at a time uses the reader.
    return m_Filling = !over && m_Ahead.size() < BLOCKS;
}
