/*
 * Checks posing, clip ends, blending and the refusal of damaged models on one small skeleton. The
 * tests call Advance with fixed steps instead of waiting for frames, so the expected angles and
 * places can be worked out by hand.
 */
#include <gtest/gtest.h>

#include <chrono>

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/skeleton/SkelPlayer.h"

namespace {
// The skin 00_nml has only the mouth, so the body must come from the default skin. The clip 10_atk
// leaves the arm unkeyed, which gives the blend test a bone that returns to setup.
const std::string MODEL = R"({"size": [100, 200],
 "bones": [{"name": "root"}, {"name": "arm", "parent": "root", "x": 10, "rot": 90}, {"name": "hand", "parent": "arm", "x": 5}],
 "slots": [{"name": "body", "bone": "root", "key": "b"}, {"name": "mouth", "bone": "hand", "key": "m"}, {"name": "00_clo", "bone": "root", "color": [1, 1, 1, 0]}],
 "regions": {"b": [0, 0, 10, 10], "m": [10, 0, 4, 4]},
 "skins": {"default": {"body": {"b": {"image": "b"}}},
           "00_nml": {"mouth": {"m": {"image": "m", "mesh": {"vertices": [[0, 0, 0, 0], [1, 0, 2, 0], [0, 1, "hand", 0, 2, 0.5, "root", 0, 2, 0.5]], "triangles": [0, 1, 2]}}}},
           "10_sml": {}},
 "clips": {"00_wait": {"length": 1, "bones": {"arm": {"rotate": [[0, 0], [1, 90]]}}},
           "10_atk": {"length": 0.5, "bones": {"hand": {"move": [[0, 1, 0], [0.5, 3, 0, true]]}}, "slots": {"mouth": {"image": [[0, ""]]}}}}})";

struct Model {
    Model() {
        SkelDataPtr data = SkelData::Read(MODEL, Texture::White(), "model");
        object = SceneObject::Create("model");
        // Awake has already run when Add returns, so each test starts with 00_wait posed at time
        // 0.
        player = object->Add<SkelPlayer>([&](SkelPlayer& p) { p.m_Data = data; });
    }
    ~Model() { object->Destroy(); }
    Ref<SceneObject> object;
    Ref<SkelPlayer> player;
};

TEST(Skeleton, PosesBonesAndLetsCodeTurnThem) {
    Model model;
    SkelPose& pose = *model.player->Pose();
    EXPECT_EQ(pose.Skin(), "00_nml");
    EXPECT_NEAR(pose.FindBone("hand")->worldY, 5, 1e-4);  // the arm points up
    model.player->Advance(0.5f);
    // The setup turn of 90 plus half of the keyed 90.
    EXPECT_NEAR(pose.FindBone("arm")->worldRot, 135, 1e-3);
    model.player->m_Posed.Add([&] { pose.FindBone("arm")->rot = 0; });
    model.player->Advance(0.1f);
    // With the arm laid flat by the listener the hand stands at 10 + 5, although the clip alone
    // would turn the arm to 144.
    EXPECT_NEAR(pose.FindBone("hand")->worldX, 15, 1e-4);
    EXPECT_NE(pose.MeshCentre(*pose.FindSlot("mouth")), Vec2());
    EXPECT_EQ(pose.MeshCentre(*pose.FindSlot("body")), Vec2());
}

TEST(Skeleton, FinishesOnceALoopAndBlendsIntoTheNextClip) {
    Model model;
    std::vector<std::string> finished;
    model.player->m_Finished.Add([&](const SkelPlaying& p) { finished.push_back(p.clip->name); });
    for (int i = 0; i < 9; ++i) model.player->Advance(0.25f);
    // Nine steps reach 2.25, past the ends at 1 and 2.
    EXPECT_EQ(finished.size(), 2u);
    EXPECT_EQ(model.player->Play("unknown", false), nullptr);
    EXPECT_EQ(model.player->Now()->clip->name, "00_wait");

    SkelPose& pose = *model.player->Pose();
    float turned = pose.FindBone("arm")->rot;
    // A quarter into the third loop the arm stands at 90 + 22.5.
    EXPECT_GT(turned, 100);
    model.player->SetBlend("00_wait", "10_atk", 0.2f);
    model.player->Play("10_atk", false);
    model.player->Advance(0.1f);
    EXPECT_NEAR(pose.FindBone("arm")->rot, (turned + 90) / 2, 1e-3);  // half way back to the setup pose
    EXPECT_EQ(pose.FindSlot("mouth")->image, nullptr);
    model.player->Advance(1);
    // The first long step ends the clip and the blend; this one must not report the end again.
    model.player->Advance(1);
    EXPECT_EQ(finished.size(), 3u);
    // The last key is held: setup 5 plus 3.
    EXPECT_FLOAT_EQ(pose.FindBone("hand")->x, 8);
    pose.FindBone("arm")->rot = 7;  // nobody's clip keys it any more
    model.player->Play("10_atk", false)->blendLength = 0;
    model.player->Advance(0.1f);
    EXPECT_FLOAT_EQ(pose.FindBone("arm")->rot, 7);
}

TEST(Skeleton, RefusesWhatDoesNotFit) {
    // In turn: a parent that stands later, a vertex index out of range, an unknown picture region,
    // a key without its value, and no size.
    for (auto [from, to] : {std::pair{"\"parent\": \"root\"", "\"parent\": \"hand\""},
                            {"[0, 1, 2]", "[0, 1, 3]"},
                            {"\"image\": \"b\"", "\"image\": \"x\""},
                            {"[1, 90]", "[1]"},
                            {"\"size\": [100, 200],", ""}}) {
        std::string text = MODEL;
        // Makes sure the damage really happens; otherwise the whole model would be read.
        ASSERT_NE(text.find(from), text.npos);
        text.replace(text.find(from), std::string(from).size(), to);
        LogCapture log;
        EXPECT_EQ(SkelData::Read(text, nullptr, "damaged"), nullptr) << from;
        EXPECT_TRUE(log.Has("damaged")) << from;
    }
    LogCapture log;
    // Cuts the text off in the middle, so the JSON never closes.
    EXPECT_EQ(SkelData::Read(MODEL.substr(0, 300), nullptr, "cut"), nullptr);
}
}  // namespace
