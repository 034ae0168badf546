/*
 * Plays a movie by keeping its picture, sound and cue points in step with m_Time. Open builds a
 * MovieWork that owns everything belonging to one file, and Play starts the sound and the clock.
 * Each Update moves the time on, has Advance decode up to it, hands the texture to the image and
 * calls the listeners of the chapters passed. m_Playing is true only while m_Work exists, which
 * lets Pause and Update use it without a test. Stop throws the work away, so a movie has to be
 * opened again before it can play again.
 */
#include "engine/sound/MovieImage.h"

#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/AvFile.h"

struct MovieWork {
    explicit MovieWork(Bytes data) : bytes(std::move(data)), file(bytes, AVMEDIA_TYPE_VIDEO) {}
    ~MovieWork() {
        SoundMixer::Stop(playback);
        sws_freeContext(scale);
    }

    // Brings the picture up to the time. False at the end.
    bool Advance(double time) {
        // `shown` is the time of the last decoded frame. Without a texture the loop goes on even
        // at time 0, so that the first picture appears.
        while (shown < time || !texture) {
            AVFrame* frame = file.Next();
            // The pictures may end before the file does, for example when its sound is longer. The
            // last one then stays until the full length is reached.
            if (!frame) return time < file.Length();
            shown = file.Time(frame);
            // At time 3.0 a frame of 2.7 is passed over and one of 2.85 is converted. Those passed
            // over are still decoded, since later frames may build on them.
            if (shown + 0.2 < time) continue;  // too late to be worth converting
            Show(*frame);
        }
        return true;
    }
    void Show(const AVFrame& frame) {
        // Makes a new converter only when the size or the format of the frames has changed.
        scale = sws_getCachedContext(scale, frame.width, frame.height, AVPixelFormat(frame.format), frame.width,
                                     frame.height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
        std::vector<Color32> pixels(size_t(frame.width) * size_t(frame.height));
        int stride = frame.width * 4;
        // From the bottom up.
        uint8_t* rows[4] = {reinterpret_cast<uint8_t*>(pixels.data()) + size_t(stride) * size_t(frame.height - 1)};
        int strides[4] = {-stride};
        sws_scale(scale, frame.data, frame.linesize, 0, frame.height, rows, strides);
        if (!texture || texture->Width() != frame.width || texture->Height() != frame.height)
            texture = std::make_shared<Texture>(frame.width, frame.height);
        texture->SetPixels(std::move(pixels));
    }

    // Must stand before `file`, which refers to it: members are built in this order and destroyed
    // in reverse.
    Bytes bytes;
    AvFile file;
    SwsContext* scale = nullptr;
    TexturePtr texture;
    double shown = -1;
    size_t nextCue = 0;
    SoundDataPtr sound;
    SoundId playback = 0;
};

MovieImage::MovieImage() = default;
// The copy takes the settings and listeners but no open movie; it needs an Open of its own.
MovieImage::MovieImage(const MovieImage& other)
    : Component(other), m_Volume(other.m_Volume), m_Speed(other.m_Speed), m_CuePoint(other.m_CuePoint) {}
// Stands here because the unique_ptr can delete a MovieWork only where that type is complete.
MovieImage::~MovieImage() = default;

bool MovieImage::Open(const std::string& path) {
    Stop();
    auto bytes = ReadFile(path);
    if (!bytes) {
        LogWarning(bytes.Error());
        return false;
    }
    av_log_set_level(AV_LOG_QUIET);
    auto work = std::make_unique<MovieWork>(std::move(*bytes));
    if (!work->file.IsOpen()) {
        LogWarning("no movie: " + path);
        return false;
    }
    if (av_find_best_stream(work->file.Format(), AVMEDIA_TYPE_AUDIO, -1, -1, nullptr, 0) >= 0)
        work->sound = SoundData::Decode(work->bytes, path);
    // Set only after all has worked, so a failed Open leaves no movie behind.
    m_Work = std::move(work);
    return true;
}

void MovieImage::Play() {
    if (!m_Work) return;
    m_Playing = true;
    m_Paused = false;
    // A playback that exists already is kept, so Play after Pause goes on with the same sound.
    if (m_Work->sound && !m_Work->playback) m_Work->playback = SoundMixer::Play(m_Work->sound, m_Volume);
    SoundMixer::SetPaused(m_Work->playback, false);
    Update();
}

void MovieImage::Pause() {
    if (!m_Playing) return;
    m_Paused = true;
    SoundMixer::SetPaused(m_Work->playback, true);
}

void MovieImage::Stop() {
    m_Playing = m_Paused = false;
    m_Time = 0;
    m_Work.reset();
    if (auto* image = Owner() ? Get<ImageBase>() : nullptr) image->SetEnabled(false);
}

bool MovieImage::IsPlaying() const { return m_Playing; }
double MovieImage::Length() const { return m_Work ? m_Work->file.Length() : 0; }

void MovieImage::Update() {
    if (!m_Playing || m_Paused) return;
    auto* image = Get<RawImageEx>();
    bool first = !m_Work->texture;
    // The clock stands still until the first picture is there, so the movie starts at 0.
    if (!first) m_Time += Clock::FrameSeconds() * m_Speed;
    bool goesOn = m_Work->Advance(m_Time);
    SoundMixer::SetVolume(m_Work->playback, m_Volume);
    if (image && m_Work->texture) {
        image->SetEnabled(true);
        image->SetTexture(m_Work->texture);
    }
    // A listener may destroy this component, so `self` is tested again before members are used.
    Ref<MovieImage> self = this;
    const AVFormatContext* format = m_Work->file.Format();
    while (self && m_Work && m_Work->nextCue < format->nb_chapters) {
        const AVChapter* chapter = format->chapters[m_Work->nextCue];
        if (double(chapter->start) * av_q2d(chapter->time_base) > m_Time) break;
        // Counted before the call, so that a listener that gets back into Update does not hear the
        // same cue twice.
        ++m_Work->nextCue;
        const AVDictionaryEntry* title = av_dict_get(chapter->metadata, "title", nullptr, 0);
        m_CuePoint.Call(title ? title->value : "");  // may stop the movie
    }
    // Comes after the cues, so those at the very end are still told.
    if (self && m_Work && !goesOn) Stop();
}

void MovieImage::OnDestroy() {
    m_Playing = false;
    m_Work.reset();
}
