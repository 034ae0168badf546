#include "devtools/tests/MediaTests.h"

#include "devtools/samples/SampleFiles.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/ImmediateGui.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/sound/MovieImage.h"

void TestMovie::Start() {
    moviePlayer = Owner()->GetOrAdd<MovieImage>();
    moviePlayer->m_CuePoint.Add(Late(this, &TestMovie::CuePointCallback));
}
void TestMovie::Update() {
    if (std::exchange(m_Ready, false)) moviePlayer->Play();
}
std::optional<float> TestMovie::SpeedOf(const std::string& text) {
    const auto speed = ParseFloat(text);
    return speed ? std::optional(std::clamp(*speed, 0.5f, 3.0f)) : std::nullopt;
}
void TestMovie::LateUpdate() {
    constexpr int32_t FILMS = 6;
    str_spd = ImmediateGui::TextField({10, 10, 100, 20}, str_spd);
    const auto speed = SpeedOf(str_spd);
    if (!speed) return;
    ImmediateGui::Label({10, 30, 100, 20}, str_cue);
    for (int32_t i = 1; i <= FILMS; ++i) {
        if (!ImmediateGui::Button({10, 30 + 20 * static_cast<float>(i), 100, 20}, "Movie" + ToText(i))) continue;
        m_Ready = moviePlayer->Open(SampleFiles::Path("movie_0" + ToText(i) + ".usm"));
        moviePlayer->m_Speed = *speed;
    }
}
// A film's cue is its name and, behind a space, its parameter.
void TestMovie::CuePointCallback(const std::string& cue) {
    const size_t space = std::min(cue.find(' '), cue.size());
    str_cue = cue.substr(0, space) + ":0:" + (space < cue.size() ? cue.substr(space + 1) : "");
}

void AutoStartScene::Update() { ScenePlayer::Load("Boot"); }
