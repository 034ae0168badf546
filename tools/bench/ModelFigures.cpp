/*
 * Measures skeleton animation, first as the bare pose of one model and then as a whole scene frame
 * with a model in each part of the shared texture. Both use the same generated skeleton, written
 * as JSON and read by the normal reader, so no content files are needed. The first figure advances
 * the player directly; the second goes through the clock and the scene, and so includes what the
 * scene does around the poses.
 */
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/skeleton/SkelPlayer.h"
#include "presentation/ModSpine.h"
#include "presentation/RenderTextureMan.h"
#include "tools/bench/Bench.h"

namespace {
constexpr int32_t BONES = 60;

// A chain of limbs, all of which turn and move all the time.
SkelDataPtr MakeModel() {
    std::string bones, slots, images, tracks;
    for (int32_t i = 0; i < BONES; ++i) {
        // Names are the bone numbers in quotes. The comma goes in front of every entry but the
        // first, as JSON allows none at the end.
        const std::string name = '"' + ToText(i) + '"', comma = i ? ", " : "";
        // The parent is i / 3 in whole numbers: bones 1 and 2 hang on 0, bones 3 to 5 on 1, and
        // bone 59 on 19. Bone 0 gets no parent, and a parent always stands before its children in
        // the list.
        bones += comma + R"({"name": )" + name + (i ? R"(, "parent": ")" + ToText(i / 3) + '"' : "") +
                 R"(, "x": 1, "rot": 5})";
        slots += comma + R"({"name": )" + name + R"(, "bone": )" + name + R"(, "key": "k"})";
        images += comma + name + R"(: {"k": {"image": "r"}})";
        // Two tracks for each bone, rotation and movement, make the 120 of the first figure. Both
        // end on the values they began with, so the repeated clip has no jump.
        tracks +=
            comma + name +
            R"(: {"rotate": [[0, 0], [0.3, 20], [0.6, -10], [1, 0]], "move": [[0, 0, 0], [0.5, 1, 1], [1, 0, 0]]})";
    }
    return SkelData::Read(R"({"size": [1, 1], "regions": {"r": [0, 0, 1, 1]}, "bones": [)" + bones +
                              R"(], "slots": [)" + slots + R"(], "skins": {"00_nml": {)" + images +
                              R"(}}, "clips": {"00_wait": {"length": 1, "bones": {)" + tracks + "}}}}",
                          nullptr, "bench");
}

const Figure g_Pose{"one pose of a skeleton of 60 bones, us", "at most 10 us", 10, [] {
                        auto data = MakeModel();
                        auto* object = SceneObject::Create("model");
                        auto* player = object->Add<SkelPlayer>([&](SkelPlayer& one) { one.m_Data = data; });
                        // Each of the 30 rounds advances 200 times, as a single pose is too short
                        // to time by itself. The result stays in microseconds, unlike that of the
                        // next figure.
                        const double time = Microseconds([&] { player->Advance(1 / 30.0f); }, 30, 200);
                        object->Destroy();
                        return Figure::Result{time, ToText(BONES) + " bones, 120 tracks"};
                    }};

// Everything that can stand in the shared texture moves at once.
const Figure g_Slots{"a frame with all 68 parts of the shared texture, ms", "under 4 ms, without drawing", 4, [] {
                         ScenePlayer::Reset();
                         auto* shared = SceneObject::Create("RenderTextureMan")->Add<RenderTextureMan>();
                         // The lambda keeps its own hold on the skeleton data, and every model
                         // made from the template is given that same data.
                         auto* prefab = TemplateStore::Make("model", [data = MakeModel()](SceneObject& root) {
                             root.Add<SkelPlayer>([&](SkelPlayer& one) { one.m_Data = data; });
                             root.Add<SkelRenderer>();
                         });
                         int32_t count = 0;
                         // Starts just after NONE and includes FULL, so count is the number of
                         // parts actually filled and follows the enum when it changes.
                         for (int32_t type = RenderTextureMan::TYPE::NONE + 1; type <= RenderTextureMan::TYPE::FULL;
                              ++type) {
                             const Vec4 place = shared->EnableDrawRect(static_cast<RenderTextureMan::TYPE>(type));
                             auto* model = ModSpine::Create(prefab, false);
                             model->SetPosition({place.x, place.y, place.z});
                             model->SetBlinkReq(500, 900, 100);
                             model->SetAnimation("00_wait", true, "00_nml");
                             ++count;
                         }
                         // The clock has to move on before the scene, which is then advanced by
                         // the seconds that the clock reports.
                         const double time = Microseconds([] {
                             Clock::NextFrame(1 / 30.0);
                             ScenePlayer::Frame(Clock::FrameSeconds());
                         });
                         // Done after the timing, so that the models do not burden the figures
                         // that follow.
                         ScenePlayer::Reset();
                         return Figure::Result{time / 1000, ToText(count) + " models of 60 bones"};
                     }};
}  // namespace
