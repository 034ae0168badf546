/*
 * Measures a whole game frame, without drawing, while every place of the shared texture from the
 * first battle card to the full one holds an animated character. The game's managers are started
 * on sample data, and an empty frame is timed first for comparison. Then one loaded model is
 * placed in each slot and the same frame is timed again. At the end the loop, scene and clock are
 * put back, as other figures run in the same process.
 */
#include <filesystem>

#include "data/source/SampleData.h"
#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/device/GameLoop.h"
#include "engine/scene/AssetBundle.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/skeleton/SkelPlayer.h"
#include "framework/shell/GameManager.h"
#include "framework/shell/GameUpdate.h"
#include "framework/sys/SystemManager.h"
#include "presentation/ModSpine.h"
#include "presentation/RenderTextureMan.h"
#include "tools/bench/Bench.h"

namespace {
// A playing character in every place of the shared texture, whoever else uses that place.
Figure::Result Measure() {
    Folders().shipped = "content";
    ReadSampleData();
    Clock::FollowFrames(DateTime(2026, 1, 1));
    SystemManager::Create();
    GameManager::Create();
    GameUpdate::Create();
    auto frame = [] { GameLoop::Frame(1 / 30.0, GameLoop::eDrawing::SKIP); };
    frame();
    // Has to come before any character is made, as it is the cost of the bare frame that the text
    // reports.
    const double before = Microseconds(frame) / 1000;
    auto content = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
    auto bundle = AssetBundle::FromBytes(*ReadFile(content / "data/Assets/And/spn1300001_set"), "figure");
    SceneObject* figure = bundle->Load("spn1300001").Template();
    auto* places = RenderTextureMan::Instance();
    int32_t count = 0;
    Ref<SkelPlayer> last;
    for (int32_t slot = RenderTextureMan::TYPE::BATTLE_CARD0; slot <= RenderTextureMan::TYPE::FULL; ++slot, ++count) {
        // Enables the slot and yields where its character belongs: x, y and z are the position, w
        // is the scale.
        Vec4 place = places->EnableDrawRect(static_cast<RenderTextureMan::TYPE>(slot));
        auto* model =
            ModSpine::Create(figure, {place.x, place.y, place.z}, {}, false, nullptr, ModSpine::eCategory::Scene);
        model->SetLocalScale({place.w, place.w, place.w});
        model->SetLayer(16);
        model->SetActive(true);
        model->SetAnimation("00_wait", true, "00_nml");
        last = model->SkAnime();
    }
    double time = Microseconds(frame) / 1000;
    // The timing above ran 1 + 15 * 20 = 301 frames of 1/30 s, about ten seconds. An animation
    // that is missing or has not reached 1 by then would make the frame look cheap, so the figure
    // is made to miss its goal.
    if (!last || !last->Now() || last->Now()->time < 1) time = 1e9;  // nobody moves
    GameLoop::Shutdown();
    ScenePlayer::Reset();
    Clock::Reset();
    return {time, ToText(count) + " characters; without them " + ToText(before) + " ms"};
}

const Figure g_Cards{"a frame with all places of the shared texture filled, ms", "under 4 ms, drawing not counted", 4,
                     &Measure};
}  // namespace
