#pragma once
#include "devtools/samples/SpriteScreen.h"
#include "framework/layout/SwfSprite.h"
#include "framework/layout/WyxSprite.h"
#include "framework/sys/ILoader.h"
#include "game/MainSceneBase.h"

class GuiRows;
class WyxMeshSpriteManager;

// One sprite with all that can be set about it, and two thousand at once.
class SampleSprite : public MainSceneBase {
public:
    ENUM(Mode, Main, Default, Tile);
    void DoAwake() override;
    void DoUpdateMain() override;
    void DoOnGUI() override;

    // A row with buttons and fields for a value, which turns round at the ends of its range.
    static void EditableParam(GuiRows& rows, const std::string& title, int32_t& value, int32_t min, int32_t max);
    static void EditableParam(GuiRows& rows, const std::string& title, Vec2& value, Vec2 min, Vec2 max);
    static void EditableParam(GuiRows& rows, const std::string& title, Color& value, const Color& min,
                              const Color& max);

    TexturePtr texture, tileTexture;
    Vec2 position{760, 300}, size{300, 180}, center{0.5f, 0.5f};
    Color baseColor;
    int32_t rotationZ = 0;
    bool isMonochrome = false;

private:
    void UpdateDefault();
    void DrawDefault();
    void InitializeTile();
    void ReleaseTile() { mTileSpriteList.clear(); }
    Mode mMode = Mode::Main;
    Ptr<WyxSprite> mSprite;
    std::vector<Ptr<WyxSprite>> mTileSpriteList;
    std::optional<SpriteScreen> m_Screen;
};

// Sprites that are drawn as a few meshes, and the order in which they lie on each other.
class SampleMeshSprite : public MainSceneBase {
public:
    ENUM(TestMode, Queue, Tile);
    struct SpriteInfo {
        Ptr<WyxSprite> sprite = New<WyxSprite>();
        Vec3 position;
        Color color;
        float rotZ = 0;
        int32_t renderQueue = sprite->renderQueue();
    };
    void DoAwake() override;
    void DoUpdateMain() override;
    void DoOnGUI() override;
    void OnDestroy() override;
    void BeginTestQueue();
    void BeginTestTile();
    const std::vector<SpriteInfo>& Sprites() const { return mSpriteList; }

    std::vector<TexturePtr> m_Texture;
    std::string mSpriteCount = "4";

private:
    void GuiUnCreated();
    void GuiCreated();
    void End();
    std::vector<SpriteInfo> mSpriteList;
    TestMode mTestMode = TestMode::Queue;
    bool mIsCreated = false, mDisplayGUI = true;
    Vec2 mScrollPosition;
    Ref<WyxMeshSpriteManager> m_SpriteMan;
};

// Every way to play a sprite animation.
class SampleSwf : public MainSceneBase {
public:
    void DoAwake() override;
    void DoUpdateMain() override { (this->*mUpdate)(); }
    void DoOnGUI() override;
    bool LoadedSwf(FileResultObject& result);
    bool LoadedTexture(FileResultObject& result);
    // Whether the row's buttons or field have changed the value. `loop`: beyond an end it goes on at the other.
    static bool NumberInput(GuiRows& rows, const std::string& title, const std::string& unit, int32_t& value,
                            int32_t min, int32_t max, int32_t scaleDelta, bool loop = false);
    static int32_t Limit(int32_t value, int32_t min, int32_t max, bool loop);

    std::string resSwfName = "SWF/g_ef_bill", resTextureName = "SWF/g_ef_bill_pack";
    std::string fileSwfName, fileTextureName, storageSwfName, storageTextureName;

private:
    void Update_Play();
    void Update_LoadFromResources();
    void Update_LoadFromFile();
    void Loaded();
    void Load(ILoader& loader, const std::string& swf, const std::string& picture);
    void DrawLoad(GuiRows& rows);
    void DrawPlayer(GuiRows& rows);
    void DrawPlays(GuiRows& rows);
    void DrawLabelWindow();
    void EndFrameCallback(SwfBase&) {}

    Ptr<SwfSprite> mSwf;
    bool mLoaded = false, mDisplayLabel = false;
    int32_t mSpeed = 100, mBeginFrame = 0, mEndFrame = 0, mRotationZ = 0, mScaleX = 100, mScaleY = 100;
    std::string mBeginLabel, mEndLabel, m_Error;
    Rect mLabelWindowRect{100, 50, 200, 300};
    Vec2 mWindowScrollPosition;
    void (SampleSwf::*mUpdate)() = &SampleSwf::Update_Play;
    std::optional<SpriteScreen> m_Screen;
};
