#pragma once
#include "engine/scene/Listeners.h"
#include "engine/sound/SoundMixer.h"

struct MovieWork;

// Shows a movie file on the image beside it. The file's chapters are its cue points, named by their titles.
class MovieImage : public Component {
public:
    MovieImage();
    MovieImage(const MovieImage& other);
    ~MovieImage() override;

    // False, with a log line, when it is no movie; what played before has ended then.
    bool Open(const std::string& path);
    void Play();  // from where it stands
    void Pause();
    void Stop();             // hides the picture
    bool IsPlaying() const;  // also while paused
    bool IsPaused() const { return m_Paused; }
    double Length() const;  // seconds; 0 = none is open
    double Time() const { return m_Time; }

    float m_Volume = 1, m_Speed = 1;
    Listeners<const std::string&> m_CuePoint;

    void Update() override;
    void OnDestroy() override;

private:
    std::unique_ptr<MovieWork> m_Work;
    double m_Time = 0;
    bool m_Playing = false, m_Paused = false;
};
