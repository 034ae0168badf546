/*
 * Three scenes that show the sprite classes: single and tiled sprites, sprites as meshes, and a
 * sprite animation. The first and the last draw through a SpriteScreen, which is given its sprites
 * anew each frame after NextFrame; the mesh scene hands its sprites to a WyxMeshSpriteManager
 * instead. In the two sprite scenes the GUI edits fields, and the next update carries them over to
 * the sprites. SampleSwf keeps its state in mUpdate: a load sets a waiting step, and when the
 * loader is idle, Loaded checks the result and goes on to Update_Play.
 */
#include "devtools/samples/SpriteSamples.h"

#include "devtools/DevScene.h"
#include "devtools/samples/SampleFiles.h"
#include "engine/base/Number.h"
#include "engine/render/Camera.h"
#include "engine/scene/AssetBundle.h"
#include "framework/layout/WyxMeshSpriteManager.h"
#include "framework/sys/ResourcesManager.h"
#include "framework/sys/SystemManager.h"
#include "framework/util/Curves.h"
#include "net/web/FileLoader.h"

// The camera sees no layer and clears nothing, so what was drawn before stays. It is there for the
// OnPostRenderer on the same object, which takes the sprites.
SpriteScreen::SpriteScreen() {
    auto* eye = SceneObject::Create("SpriteScreen");
    eye->Add<Camera>([](Camera& camera) {
        camera.m_Depth = 5;
        camera.m_Clear = eCameraClear::NOTHING;
        camera.m_CullingMask = 0;
        camera.m_Orthographic = true;
    });
    m_Renderer = eye->Add<OnPostRenderer>();
}
SpriteScreen::~SpriteScreen() {
    // The object may be gone before this; otherwise it goes together with its camera and renderer.
    if (m_Renderer) m_Renderer->Owner()->Destroy();
}

namespace {
constexpr float DEGREE = 0.017453292f, ROW = 40;
}

// --- SampleSprite

void SampleSprite::DoAwake() {
    m_Screen.emplace();
    if (!texture) texture = SampleFiles::Picture("samples/numbers");
    if (!tileTexture) tileTexture = SampleFiles::Picture("samples/ring");
    mSprite = New<WyxSprite>();
}

void SampleSprite::DoUpdateMain() {
    // Sprites are added again each frame, after NextFrame. In Mode::Main there are none, and the
    // tiles are added just as InitializeTile left them, without a further Update.
    m_Screen->NextFrame();
    if (mMode == Mode::Default) UpdateDefault();
    if (mMode == Mode::Tile)
        for (auto& sprite : mTileSpriteList) m_Screen->Add(sprite);
}
// Every setting is carried over each frame, so the edits of DrawDefault need no signal of their
// own. Update comes after the setters and before Add, and takes the angle in radians.
void SampleSprite::UpdateDefault() {
    Matrix23 place;
    place.TransRot(Vec3(position), static_cast<float>(rotationZ) * DEGREE);
    mSprite->renderType = isMonochrome ? WyxSpriteRenderType::Monochrome : WyxSpriteRenderType::Default;
    mSprite->SetTexture(texture);
    mSprite->SetBaseColor(baseColor);
    mSprite->SetSize(size);
    mSprite->SetCenter(center);
    mSprite->Update(place);
    m_Screen->Add(mSprite);
}

void SampleSprite::DoOnGUI() {
    if (mMode == Mode::Default) return DrawDefault();
    if (mMode == Mode::Tile) {
        if (!PercentGUI::Button({0, 0, 15, 10}, "Back")) return;
        ReleaseTile();
        mMode = Mode::Main;
        return;
    }
    if (PercentGUI::Button({0, 0, 15, 10}, "Default")) mMode = Mode::Default;
    if (PercentGUI::Button({15, 0, 15, 10}, "Tile")) {
        InitializeTile();
        mMode = Mode::Tile;
    }
}
void SampleSprite::DrawDefault() {
    GuiRows rows({4, 4});
    if (ImmediateGui::Button(rows.Row(100, ROW), "Back")) {
        mMode = Mode::Main;
        return;
    }
    EditableParam(rows, "RotZ", rotationZ, 0, 360);
    EditableParam(rows, "Position", position, {-1000, -1000}, SystemManager::BaseScreenSize * 2);
    EditableParam(rows, "Center", center, {0, 0}, {1, 1});
    EditableParam(rows, "Size", size, {0, 0}, {512, 512});
    EditableParam(rows, "Color", baseColor, {0, 0, 0, 0}, {1, 1, 1, 1});
    isMonochrome = ImmediateGui::Toggle(rows.Row(200, ROW), isMonochrome, "Monochrome");
}

// Lays 2048 sprites in 8 layers of 16 by 16, each layer shifted by 10 both ways from the last and
// half transparent, so that the layers show through. Sprite 300 is in layer 1, column 12, row 2: x
// = 12 * 30 + 20 = 380, y = 2 * 30 + 20 = 80.
void SampleSprite::InitializeTile() {
    constexpr int32_t COUNT = 2048, SIDE = 16;
    constexpr float SIZE = 30, SHIFT = 10;
    ReleaseTile();
    for (int32_t i = 0; i < COUNT; ++i) {
        auto& sprite = mTileSpriteList.emplace_back(New<WyxSprite>());
        sprite->SetTexture(tileTexture);
        sprite->SetSize(SIZE, SIZE);
        sprite->SetUVPos(0, 0);
        sprite->SetUVSize(static_cast<float>(tileTexture->Width()), static_cast<float>(tileTexture->Height()));
        sprite->SetBaseColor(1, 1, 1, 0.5f);
        const float shift = SHIFT + static_cast<float>(i / (SIDE * SIDE)) * SHIFT;
        sprite->Update(static_cast<float>(i % SIDE) * SIZE + shift, static_cast<float>(i / SIDE % SIDE) * SIZE + shift);
    }
}

namespace {
void Title(GuiRows& rows, const std::string& title) { ImmediateGui::Label(rows.Next(80, ROW), title); }
void EditPart(GuiRows& rows, float& value, float min, float max) {
    value = ParseFloat(ImmediateGui::TextField(rows.Next(76, ROW), ToTextFixed(value, 2)), 0);
    value = Math::Repeat(value, min, max);
}
}  // namespace
// The step of "<" shows in the field at once, that of ">" on the next pass. Repeat comes last, so
// that it covers the steps as well as typed numbers.
void SampleSprite::EditableParam(GuiRows& rows, const std::string& title, int32_t& value, int32_t min, int32_t max) {
    Title(rows, title);
    if (ImmediateGui::RepeatButton(rows.Next(50, ROW), "<")) --value;
    value = ParseInt(ImmediateGui::TextField(rows.Next(100, ROW), ToText(value)), 0);
    if (ImmediateGui::RepeatButton(rows.Next(50, ROW), ">")) ++value;
    rows.NextRow();
    value = Math::Repeat(value, min, max);
}
void SampleSprite::EditableParam(GuiRows& rows, const std::string& title, Vec2& value, Vec2 min, Vec2 max) {
    Title(rows, title);
    EditPart(rows, value.x, min.x, max.x);
    EditPart(rows, value.y, min.y, max.y);
    rows.NextRow();
}
void SampleSprite::EditableParam(GuiRows& rows, const std::string& title, Color& value, const Color& min,
                                 const Color& max) {
    Title(rows, title);
    for (float Color::*part : {&Color::r, &Color::g, &Color::b, &Color::a})
        EditPart(rows, value.*part, min.*part, max.*part);
    rows.NextRow();
}

// --- SampleMeshSprite

void SampleMeshSprite::DoAwake() {
    // The list must not be empty: the tests use its first texture or pick one by the remainder of
    // its size.
    if (m_Texture.empty()) m_Texture = {SampleFiles::Picture("samples/numbers"), SampleFiles::Picture("samples/ring")};
    auto* eye = SceneObject::Create("MeshSprites");
    eye->SetLocalPosition({0, 0, -10});
    eye->Add<Camera>([](Camera& camera) {
        // Draws after cameras of lower depth and clears the depth alone, so the meshes lie over
        // the picture that is already there.
        camera.m_Depth = 5;
        camera.m_Clear = eCameraClear::DEPTH;
    });
    m_SpriteMan = eye->Add<WyxMeshSpriteManager>();
    m_SpriteMan->SetGameObjectLayerNumber(SystemConst::Layer::UserMeshSprite);
}
void SampleMeshSprite::OnDestroy() {
    MainSceneBase::OnDestroy();
    if (!m_SpriteMan) return;
    if (m_SpriteMan->mObjectRoot) m_SpriteMan->mObjectRoot->Destroy();
    m_SpriteMan->Owner()->Destroy();
}

void SampleMeshSprite::DoUpdateMain() {
    if (!mIsCreated) return;
    for (auto& info : mSpriteList) {
        info.sprite->SetRenderQueue(info.renderQueue);
        info.sprite->SetBaseColor(info.color);
        info.sprite->Update(info.position.x, info.position.y, info.position.z, info.rotZ);
        m_SpriteMan->AddSprite(*info.sprite);
    }
}
void SampleMeshSprite::DoOnGUI() { mIsCreated ? GuiCreated() : GuiUnCreated(); }

void SampleMeshSprite::GuiUnCreated() {
    // The count stays text until a test begins. One that parses to 0 still leads to the created
    // state, with an empty list.
    mSpriteCount = PercentGUI::TextField({0, 0, 10, 5}, mSpriteCount);
    if (PercentGUI::Button({0, 10, 10, 5}, "Queue")) {
        BeginTestQueue();
        mIsCreated = true;
    }
    if (PercentGUI::Button({10, 10, 10, 5}, "Tile")) {
        BeginTestTile();
        mIsCreated = true;
    }
}
// Puts sprites of size 100 on a diagonal in steps of 50, so that neighbours overlap and the order
// of the render queues can be seen. Texture places count from the lower edge: with the sample
// picture, 300 high, sprite 7 takes (200, 300 - 200) = (200, 100), the cell with the number 7, and
// lies at (450, 450).
void SampleMeshSprite::BeginTestQueue() {
    constexpr int32_t COLUMNS = 5;
    constexpr float CELL = 100, STEP = 50;
    mTestMode = TestMode::Queue;
    mSpriteList.clear();
    for (int32_t i = 0, count = ParseInt(mSpriteCount, 0); i < count; ++i) {
        auto& info = mSpriteList.emplace_back();
        const auto height = static_cast<float>(m_Texture[0]->Height());
        info.sprite->SetTexture(m_Texture[0]);
        info.sprite->SetSize(CELL, CELL);
        info.sprite->SetUVPos(CELL * static_cast<float>(i % COLUMNS),
                              height - CELL * static_cast<float>(i / COLUMNS + 1));
        info.sprite->SetUVSize(CELL, CELL);
        info.position = Vec3(Vec2{1, 1} * (CELL + STEP * static_cast<float>(i)));
    }
}
// Blocks of 16 by 16, each shifted by 16 and taking the next texture in turn. Sprite 300 is number
// 44 of block 1, column 12, row 2: x = 116 + 384 = 500, y = 116 + 64 = 180.
void SampleMeshSprite::BeginTestTile() {
    constexpr int32_t BLOCK = 256, SIDE = 16;
    constexpr float SIZE = 32, SHIFT = 16, CELL = 100;
    mTestMode = TestMode::Tile;
    mSpriteList.clear();
    for (int32_t i = 0, count = ParseInt(mSpriteCount, 0); i < count; ++i) {
        const int32_t block = i / BLOCK, at = i % BLOCK;
        const TexturePtr& texture = m_Texture[static_cast<size_t>(block) % m_Texture.size()];
        auto& info = mSpriteList.emplace_back();
        info.sprite->SetTexture(texture);
        info.sprite->SetSize(SIZE, SIZE);
        info.sprite->SetUVPos(CELL * static_cast<float>(block), static_cast<float>(texture->Height()) - CELL);
        info.sprite->SetUVSize(CELL, CELL);
        const float first = CELL + SHIFT * static_cast<float>(block);
        info.position = {first + SIZE * static_cast<float>(at % SIDE), first + SIZE * static_cast<float>(at / SIDE), 0};
        info.color = {1, 1, 1, 0.5f};
    }
}

void SampleMeshSprite::GuiCreated() {
    if (PercentGUI::Button({0, 0, 10, 5}, "Back")) return End();
    if (PercentGUI::Button({10, 0, 10, 5}, mDisplayGUI ? "ON" : "OFF")) mDisplayGUI = !mDisplayGUI;
    // Returns before the scroll view begins, so that its begin and end stay paired.
    if (!mDisplayGUI || mTestMode != TestMode::Queue) return;
    const auto count = static_cast<float>(mSpriteList.size());
    mScrollPosition = ImmediateGui::BeginScrollView(PercentGUI::At({0, 40, 100, 50}), mScrollPosition,
                                                    PercentGUI::At({0, 0, 100, 5 * count}));
    float y = 0;
    for (auto& info : mSpriteList) {
        PercentGUI::Label({0, y, 10, 5}, ToText(ToInt(y / 5)) + " : ");
        GUIUtil::IntText(PercentGUI::TextField({10, y, 20, 5}, ToText(info.renderQueue)), info.renderQueue);
        y += 5;
    }
    ImmediateGui::EndScrollView();
}
void SampleMeshSprite::End() {
    // The sprites are cleared while the list still holds them, then the manager; with mIsCreated
    // false DoUpdateMain adds no more.
    for (auto& info : mSpriteList) info.sprite->Clear();
    mSpriteList.clear();
    m_SpriteMan->Clear();
    mIsCreated = false;
}

// --- SampleSwf

void SampleSwf::DoAwake() {
    m_Screen.emplace();
    mSwf = New<SwfSprite>();
    if (fileSwfName.empty()) fileSwfName = SampleFiles::Address("g_ef_bill.bytes");
    if (fileTextureName.empty()) fileTextureName = SampleFiles::Address("g_ef_bill_pack.png");
}

// Speed and scale are percentages, 150 becoming 1.5, while the rotation is passed on as it is.
// NextFrame runs even with nothing loaded.
void SampleSwf::Update_Play() {
    m_Screen->NextFrame();
    if (!mLoaded) return;
    mSwf->SetPlaySpeed(static_cast<float>(mSpeed) / 100);
    mSwf->SetRotation(static_cast<float>(mRotationZ));
    mSwf->SetScale(static_cast<float>(mScaleX) / 100, static_cast<float>(mScaleY) / 100);
    mSwf->Update();
    mSwf->Render();
    // Update and Render have run for a hidden animation too; it just isn't added. Of a shown one,
    // as many sprites as the rendered frame has are taken from the front of the list.
    if (!mSwf->enabled) return;
    for (int32_t i = 0; i < mSwf->mSwfAnim.GetFrameDataCount(mSwf->renderingFrame); ++i)
        m_Screen->Add(mSwf->mSpriteList.at(i));
}
void SampleSwf::Update_LoadFromResources() {
    if (!ResourcesManager::Instance()->isLoading()) Loaded();
}
void SampleSwf::Update_LoadFromFile() {
    if (!FileLoader::Instance()->isLoading()) Loaded();
}
// Without an animation there is nothing to play.
void SampleSwf::Loaded() {
    // Both halves have to be there. A message from the callbacks is kept over the general one, and
    // a half that did load is released. Update_Play follows either way and stops early while
    // mLoaded is false.
    mLoaded = mSwf->setupSwf && mSwf->setupTexture;
    if (!mLoaded) {
        if (m_Error.empty()) m_Error = "SwfBase.Update : SWF data isn't set";
        mSwf->Release();
    }
    mUpdate = &SampleSwf::Update_Play;
}

bool SampleSwf::LoadedSwf(FileResultObject& result) {
    // The data comes either as a loaded object or as plain bytes. The exception is caught in
    // Load's wrapper and shown as m_Error.
    auto bytes = result.engineObject ? result.engineObject.As<Bytes>() : result.bytes;
    if (!bytes) throw std::invalid_argument("LoadedSwf : Illegal data");
    mSwf->SetupSwf(*bytes);
    mSwf->endFrameCallback = Late(this, &SampleSwf::EndFrameCallback);
    mEndFrame = mSwf->GetEndFrame();
    return true;
}
bool SampleSwf::LoadedTexture(FileResultObject& result) {
    TexturePtr picture = result.engineObject ? result.engineObject.As<Texture>() : result.texture;
    // The third source is an asset bundle, of which the first entry is taken.
    if (!picture && result.assetBundle && !result.assetBundle->Names().empty())
        picture = result.assetBundle->Load(result.assetBundle->Names()[0]).As<Texture>();
    if (!picture) throw std::invalid_argument("LoadedTexture : Illegal data");
    mSwf->SetupTexture(picture);
    return true;
}
void SampleSwf::Load(ILoader& loader, const std::string& swf, const std::string& picture) {
    m_Error.clear();
    // Wraps a method as a callback that turns an exception into m_Error and answers true in either
    // case. The method pointer is copied into the inner function, since take has returned by the
    // time that runs.
    const auto take = [this](bool (SampleSwf::*with)(FileResultObject&)) {
        return Late(this, [this, with](FileResultObject& result) {
            try {
                (this->*with)(result);
            } catch (const std::exception& error) {
                m_Error = error.what();
            }
            return true;
        });
    };
    loader.Load(swf, take(&SampleSwf::LoadedSwf));
    loader.Load(picture, take(&SampleSwf::LoadedTexture));
}

void SampleSwf::DoOnGUI() {
    GuiRows rows({4, 4}, 2);
    mLoaded ? DrawPlayer(rows) : DrawLoad(rows);
}
// A press loads with the names as they stood after the last pass, since the fields follow their
// button. File and storage both go through FileLoader and so share one waiting step.
void SampleSwf::DrawLoad(GuiRows& rows) {
    constexpr float BUTTON = 220, FIELD = 700, HEIGHT = 28, GAP = 30;
    const auto fields = [&](std::string& swf, std::string& picture, float height) {
        for (auto* name : {&swf, &picture}) *name = ImmediateGui::TextField(rows.Row(FIELD, height), *name);
        rows.Space(GAP);
    };
    if (ImmediateGui::Button(rows.Row(BUTTON, HEIGHT), "Load from Resources")) {
        Load(*ResourcesManager::Instance(), resSwfName, resTextureName);
        mUpdate = &SampleSwf::Update_LoadFromResources;
    }
    fields(resSwfName, resTextureName, HEIGHT);
    if (ImmediateGui::Button(rows.Row(BUTTON, HEIGHT), "Load from File")) {
        Load(*FileLoader::Instance(), fileSwfName, fileTextureName);
        mUpdate = &SampleSwf::Update_LoadFromFile;
    }
    fields(fileSwfName, fileTextureName, HEIGHT);
    if (ImmediateGui::Button(rows.Row(BUTTON, 60), "Load from Storage")) {
        Load(*FileLoader::Instance(), storageSwfName, storageTextureName);
        mUpdate = &SampleSwf::Update_LoadFromFile;
    }
    fields(storageSwfName, storageTextureName, 60);
    ImmediateGui::Label(rows.Row(FIELD, HEIGHT), m_Error);
}

namespace {
constexpr float LINE = 27;
bool Press(GuiRows& rows, const char* caption, float width = 300) {
    return ImmediateGui::Button(rows.Row(width, LINE), caption);
}
void TextInput(GuiRows& rows, const std::string& title, std::string& text) {
    ImmediateGui::Label(rows.Next(150, LINE), title);
    text = ImmediateGui::TextField(rows.Next(100, LINE), text);
    rows.NextRow();
}
}  // namespace

void SampleSwf::DrawPlayer(GuiRows& rows) {
    // The rest of the page needs a loaded animation, hence the return; with mLoaded false the next
    // pass draws the loading page. The sprite lets go first, so that its assets can count as
    // unused.
    if (Press(rows, "Release")) {
        mSwf->Release();
        ResourcesManager::Instance()->UnloadUnusedAssets();
        mLoaded = false;
        return;
    }
    rows.Space(8);
    if (mSwf->isPlaying) {
        if (Press(rows, "Stop")) mSwf->Stop();
        if (Press(rows, mSwf->isPaused ? "Continue" : "Pause")) mSwf->isPaused ? mSwf->Continue() : mSwf->Pause();
    } else {
        DrawPlays(rows);
    }
    mSwf->enabled = ImmediateGui::Toggle(rows.Row(200, LINE), mSwf->enabled, "Enabled");
    NumberInput(rows, "Speed", "%", mSpeed, 0, 200, 10);
    if (mDisplayLabel)
        DrawLabelWindow();
    else if (Press(rows, "Label"))
        mDisplayLabel = true;
    NumberInput(rows, "Rotation", "Deg", mRotationZ, 0, 360, 10);
    NumberInput(rows, "Scale X", "%", mScaleX, 0, 300, 10);
    NumberInput(rows, "Scale Y", "%", mScaleY, 0, 300, 10);
    // A copy is edited, and the frame is set only when the input changed it; otherwise each pass
    // would set the frame while the animation plays.
    int32_t frame = mSwf->currentFrame;
    if (NumberInput(rows, "Frame", "frm", frame, 0, mSwf->GetEndFrame(), 10, true)) mSwf->SetCurrentFrame(frame);
}
void SampleSwf::DrawPlays(GuiRows& rows) {
    if (Press(rows, "PlayOnce")) mSwf->PlayOnce();
    if (Press(rows, "PlayLoop")) mSwf->PlayLoop();
    const int32_t last = mSwf->GetEndFrame();
    NumberInput(rows, "Begin", "frm", mBeginFrame, 0, last, 10);
    NumberInput(rows, "End", "frm", mEndFrame, 0, last, 10);
    if (Press(rows, "PlayOnceByFrame")) mSwf->PlayOnceByFrame(mBeginFrame, mEndFrame);
    if (Press(rows, "PlayLoopByFrame")) mSwf->PlayLoopByFrame(mBeginFrame, mEndFrame);
    TextInput(rows, "Begin Label", mBeginLabel);
    TextInput(rows, "End Label", mEndLabel);
    if (Press(rows, "PlayOnceByLabel")) mSwf->PlayOnceByLabel(mBeginLabel, mEndLabel);
    if (Press(rows, "PlayOnceByEndLabel")) mSwf->PlayOnceByEndLabel(mEndLabel);
    if (Press(rows, "PlayLoopByLabel")) mSwf->PlayLoopByLabel(mBeginLabel, mEndLabel);
    if (Press(rows, "PlayLoopByEndLabel")) mSwf->PlayLoopByEndLabel(mEndLabel);
}

// With loop a value past one end lands on the other, however far it went: in 0 to 29 both 30 and
// 35 give 0, and -1 gives 29. Without loop they give 29 and 0.
int32_t SampleSwf::Limit(int32_t value, int32_t min, int32_t max, bool loop) {
    if (value < min) value = loop ? max : min;
    if (value > max) value = loop ? min : max;
    return value;
}
bool SampleSwf::NumberInput(GuiRows& rows, const std::string& title, const std::string& unit, int32_t& value,
                            int32_t min, int32_t max, int32_t scaleDelta, bool loop) {
    // Compared after the limits, so a press without effect reports no change: 200 with ">>" and a
    // maximum of 200 becomes 210, then 200 again, and the result is false.
    const int32_t before = value;
    const auto step = [&](const char* caption, int32_t by) {
        if (ImmediateGui::Button(rows.Next(30, LINE), caption)) value += by;
    };
    step("<<", -scaleDelta);
    step("<", -1);
    ImmediateGui::Label(rows.Next(80, LINE), title);
    value = ParseInt(ImmediateGui::TextField(rows.Next(50, LINE), ToText(value)), 0);
    ImmediateGui::Label(rows.Next(40, LINE), unit);
    step(">", 1);
    step(">>", scaleDelta);
    rows.NextRow();
    value = Limit(value, min, max, loop);
    return value != before;
}

void SampleSwf::DrawLabelWindow() {
    constexpr float TITLE = 32;
    mLabelWindowRect = ImmediateGui::BeginWindow(mLabelWindowRect, "Label");
    const float width = mLabelWindowRect.width, height = mLabelWindowRect.height;
    // Places inside the window count from its corner. A press on Close hides the window from the
    // next pass on; this pass still draws to the end, so that the scroll view and the group are
    // closed.
    if (ImmediateGui::Button({4, TITLE, width - 8, LINE}, "Close")) mDisplayLabel = false;
    const float top = TITLE + LINE + 4;
    const int32_t count = mSwf->GetLabelCount();
    mWindowScrollPosition = ImmediateGui::BeginScrollView({4, top, width - 8, height - top - 4}, mWindowScrollPosition,
                                                          {0, 0, width - 30, LINE * static_cast<float>(count)});
    for (int32_t i = 0; i < count; ++i) {
        const std::string name = mSwf->GetLabelName(i);
        ImmediateGui::Label({0, LINE * static_cast<float>(i), width, LINE},
                            ToText(i) + " : [" + ToTextPadded(mSwf->GetFrameByLabel(name), 3) + "] " + name);
    }
    ImmediateGui::EndScrollView();
    ImmediateGui::EndGroup();
}
