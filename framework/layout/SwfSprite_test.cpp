/*
 * Tests the sprite animation player, its manager and the mesh sprites beneath them. A small
 * builder writes an animation file in memory, so that a test can damage one value at a time.
 * Playback is driven by moving the clock by hand, which makes the frame reached depend on the
 * given seconds and not on real time.
 */
#include "framework/layout/SwfSprite.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Error.h"
#include "engine/render/Camera.h"
#include "framework/layout/SwfManager.h"
#include "framework/layout/WyxMeshSpriteManager.h"

namespace {

// Appends values as they lie in memory and returns itself, so that calls chain in file order.
class File {
public:
    File& Int(int32_t value) { return Raw(&value, 4); }
    File& Short(int16_t value) { return Raw(&value, 2); }
    File& Float(float value) { return Raw(&value, 4); }
    File& Text(std::string text, size_t width) {
        // Pads a short text with zero bytes, or cuts a long one, to fill the fixed field.
        text.resize(width);
        return Raw(text.data(), width);
    }
    Bytes m_Bytes;

private:
    File& Raw(const void* data, size_t size) {
        auto* from = static_cast<const uint8_t*>(data);
        m_Bytes.insert(m_Bytes.end(), from, from + size);
        return *this;
    }
};

// Ten frames, each with one slice that moves by a pixel; label "mid" on frame 5.
Bytes Animation(int32_t frames = 10, const char* word = "PvSwf", int32_t labels = 1) {
    File file;
    // Offsets are the sums of the sizes before them. The header takes 8 + 8 + 5 * 4 = 36 bytes, so
    // slices start at 84 and frames at 296. A field added below must be added here too.
    int32_t label = 36, slice = label + 16 + 32, anim = slice + 16 + 128 + 4 + 64;
    file.Text(word, 8).Text("Head", 8).Int(0).Int(1).Int(label).Int(slice).Int(anim);
    file.Text("Label", 8).Int(0).Int(labels).Int(5).Text("mid", 28);
    file.Text("Slice", 8).Int(1).Int(1).Text("pack/a", 128).Int(0);
    file.Text("star", 32).Int(0).Short(16).Short(16).Float(0).Float(0).Float(0.5f).Float(0.25f).Float(0).Float(0);
    file.Text("Anim", 8).Int(1).Int(frames);
    // Ten headers and ten records are written whatever frames says, which lets a test claim a
    // wrong count.
    for (int32_t i = 0; i < 10; ++i) file.Int(0).Int(1);
    for (int32_t i = 0; i < 10; ++i) {
        file.Int(0).Float(1).Float(0).Float(0).Float(1).Float(float(i)).Float(2);
        // The -1 is four bytes of 255, a base colour of all ones; offset colour and attribute are
        // zero.
        file.Int(-1).Int(0).Int(0);
    }
    return file.m_Bytes;
}
void Step(SwfBase& swf, double seconds) {
    // The clock has to move first, since the update depends on the time of the frame.
    Clock::NextFrame(seconds);
    swf.Update();
    swf.Render();
}
}  // namespace

TEST(SwfSprite, PlaysRangesAndLabels) {
    auto swf = New<SwfSprite>("star");
    EXPECT_THROW(swf->Update(), std::logic_error);
    swf->SetupSwf(Animation());
    swf->SetupTexture(std::make_shared<Texture>(64, 32));
    int ends = 0;
    swf->endFrameCallback = [&](SwfBase&) { ++ends; };
    swf->PlayOnce();
    // Twelve steps are more than the ten frames need, so the play must stop on frame 9 and report
    // its end just once.
    for (int i = 0; i < 12; ++i) Step(*swf, 1 / 29.9);
    EXPECT_EQ(swf->currentFrame, 9);
    EXPECT_EQ(ends, 1);
    // Frame 9 carries the translation (9, 2). The size is the slice's 0.5 by 0.25 of a 64 by 32
    // texture.
    EXPECT_EQ(swf->mSpriteList[0]->GetPosition(), (Vec2{9, 2}));
    EXPECT_EQ(swf->mSpriteList[0]->mSize, (Vec2{32, 8}));
    swf->PlayOnceByEndLabel("mid");
    for (int i = 0; i < 8; ++i) Step(*swf, 1 / 29.9);
    EXPECT_EQ(swf->currentFrame, 5);
    EXPECT_EQ(ends, 2) << "every play tells its end";
    swf->endFrameCallback = [](SwfBase& player) { player.PlayOnceByFrame(7, 9); };
    swf->PlayOnceByEndFrame(0);
    Step(*swf, 1.5 / 30);
    EXPECT_EQ(swf->currentFrame, 7) << "the end of one play may start the next";
    // A range given from high to low runs backwards, hence 6 after starting at 8.
    swf->PlayLoopByFrame(8, 2);
    Step(*swf, 1.5 / 30);
    EXPECT_EQ(swf->currentFrame, 6);
    swf->SetCurrentFrame(12);
    EXPECT_TRUE(swf->currentFrame == 2 && swf->isPaused);

    SwfManager manager;
    manager.Register(swf);
    EXPECT_EQ(manager.GetSwf("star"), swf.Get());
    EXPECT_THROW(manager.GetSwf("moon"), std::out_of_range);
}

TEST(SwfSprite, RefusesDamagedFiles) {
    auto whole = Animation();
    // With eleven frames claimed, the first data record is read as a header: its slice id 0
    // becomes the index and the bits of the float 1 become a count of 1065353216, far above the
    // one sprite allowed. Cutting the last byte leaves the final attribute incomplete.
    for (auto& bytes : {Animation(10, "Other"), Animation(10, "PvSwf", 1000000), Animation(11), Animation(-1),
                        Bytes(whole.begin(), whole.end() - 1), Bytes()})
        EXPECT_THROW(New<SwfSprite>()->SetupSwf(bytes), FormatError);
}

TEST(WyxMeshSpriteManager, GroupsSpritesThatLookAlike) {
    Ref<SceneObject> object = SceneObject::Create("sprites");
    LogCapture log;
    SceneObject::Create("none", object)->Add<WyxMeshSpriteManager>()->Update();
    EXPECT_TRUE(log.Has("Camera component isn't exist"));
    object->Add<Camera>();
    auto* manager = object->Add<WyxMeshSpriteManager>();
    auto texture = std::make_shared<Texture>(8, 8);
    auto one = New<WyxSprite>(), other = New<WyxSprite>(), bright = New<WyxSprite>();
    for (auto* sprite : {one.Get(), other.Get(), bright.Get()}) sprite->SetTexture(texture);
    // Same texture but another render type, so this sprite can't share a group with the other two.
    bright->renderType = WyxSpriteRenderType::Add;
    for (auto* sprite : {one.Get(), other.Get(), bright.Get()}) manager->AddSprite(*sprite);
    // Four vertices for each sprite: two sprites in the first group, one in the second.
    EXPECT_EQ(manager->mObjList[0].meshSprite->GetVertexCount(), 8);
    EXPECT_EQ(manager->mObjList[1].meshSprite->GetVertexCount(), 4);
    // A group of its own is made at index 16, although the first group already suits this sprite.
    manager->AddSpriteNewGroup(*one);
    ASSERT_EQ(manager->mObjList.size(), 17u);
    EXPECT_EQ(manager->mObjList[16].meshSprite->GetMaterial()->MainTexture(), texture);
    manager->mObjectRoot->Destroy();
    object->Destroy();
}

TEST(WyxSprite, PlacesItsRectangle) {
    auto sprite = New<WyxSprite>(std::make_shared<Material>());
    sprite->SetCenter(0.5f, 0.5f);
    sprite->Update(100, 50);
    // The size is 64 by 64 here, so centred on (100, 50) it reaches from (68, 18) to (132, 82).
    EXPECT_TRUE(sprite->IsHit(68, 18) && sprite->IsHit(132, 82) && !sprite->IsHit(133, 50));
    sprite->SetUVPos(4, 4);  // without a texture nothing happens
    EXPECT_EQ(sprite->GetUVPos(), Vec2());
    sprite->SetTexture(std::make_shared<Texture>(256, 256));
    sprite->SetUVPos(0, 0);
    sprite->SetUVSize(256, 256);
    EXPECT_FLOAT_EQ(sprite->GetUVPos().x + sprite->GetUVSize().x, 1);
    sprite->SetCenter(0, 0);
    // From x = -10 the 64 wide sprite ends at 54; cut to the group's 0..50 it is 50 wide, and its
    // height of 64 fits.
    sprite->UpdateInGroupRect({0, 0, 50, 100}, Matrix23(-10, 0), {64, 64}, {0, 0}, {1, 1}, {256, 256});
    EXPECT_EQ(sprite->mSize, (Vec2{50, 64}));
    // Now it spans -100 to -36, wholly outside the group, and isn't drawn.
    sprite->UpdateInGroupRect({0, 0, 50, 100}, Matrix23(-100, 0), {64, 64}, {0, 0}, {1, 1}, {256, 256});
    EXPECT_FALSE(sprite->isDraw);
}
