#pragma once
// For .cpp files of this folder only.
#include <functional>

#include "engine/sound/AvFile.h"

// Decodes a sound piece by piece: stereo, as many frames a second as SoundData has.
class SampleReader {
public:
    explicit SampleReader(const Bytes& bytes) : m_File(bytes, AVMEDIA_TYPE_AUDIO) {}
    ~SampleReader() { swr_free(&m_Convert); }
    SampleReader(const SampleReader&) = delete;

    double Length() const { return m_File.IsOpen() ? m_File.Length() : 0; }  // seconds; 0 where the file does not say
    bool Next(std::vector<int16_t>& samples);  // appends some; false at the end, or at damaged data

private:
    bool Begin(AVFrame& frame);
    void Take(const AVFrame* frame, std::vector<int16_t>& samples);
    void End(std::vector<int16_t>& samples);
    AvFile m_File;
    SwrContext* m_Convert = nullptr;  // for frames of this form:
    int m_Rate = 0, m_Format = -1, m_Channels = 0;
};

// Done by a worker, one after the other; a click does not wait until a piece of music is ready.
enum class eSoundWork { MUSIC, EFFECT };
void AddSoundWork(eSoundWork kind, std::function<void()> work);
