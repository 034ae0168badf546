#pragma once
#include <deque>
#include <mutex>
#include <span>

#include "engine/sound/SoundData.h"

class SampleReader;

// A long sound that one voice plays: a worker decodes it a little ahead.
class SoundStream : public std::enable_shared_from_this<SoundStream> {
public:
    static std::shared_ptr<SoundStream> Start(SoundDataPtr sound, bool loop);
    SoundStream(SoundDataPtr sound, bool loop);
    ~SoundStream();

    // The next samples, at most so many frames, valid until the next call; none while they are still being decoded.
    std::span<const int16_t> Take(int64_t frames);
    bool HasEnded();  // and all was taken
    bool IsDecoding();

private:
    void FillUp();
    bool Fill();
    SoundDataPtr m_Sound;
    const bool m_Loop;
    std::unique_ptr<SampleReader> m_Reader;  // the worker's
    bool m_Heard = false;                    // since the reader began

    std::vector<int16_t> m_Now;  // the player's
    size_t m_Taken = 0;

    std::mutex m_Lock;
    std::deque<std::vector<int16_t>> m_Ahead;
    bool m_Filling = false, m_Over = false;
};
