#pragma once
#include "assets/UiDLTexture.h"
#include "data/master/GameParamEnums.h"
#include "presentation/CardGageLayout.h"
#include "presentation/CardLEffect.h"

class GameUiSpine;
class ParamChara;
class UiEventBoostLayout;

// The face of a character's large card, which screens have in two kinds: the model in its frame, with names and marks.
class CardLLayoutBase {
public:
    static constexpr const char* LAYOUT_PATH = "Layout/res_card/Resources/sub_res_card_l_layout_root";
    // Behind a character without a background of its own, by attribute.
    static constexpr int32_t UNIT_BG_GENERAL_PURPOSE[] = {10000, 20000, 30000, 40000, 50000};

    GameUiObject* RootLayout() const { return m_RootLayout; }
    // Off, it also leaves its place in the shared texture to others.
    void SetVisible(bool flg);
    GameUiObject* GageLayout() const { return m_GageLayout ? m_GageLayout->RootLayout() : nullptr; }

    Ref<RawImageEx> m_Image, m_BgImage, m_NameImage;
    Ptr<GameUiObject> m_RootLayout;
    Ptr<CardGageLayout> m_GageLayout;
    Ptr<GameUiSpine> m_SpineObj;
    Ptr<CardLEffect> m_Effect;
    Ptr<UiDLTexture> m_BgTexture = New<UiDLTexture>(), m_NameTexture = New<UiDLTexture>();
    Ptr<UiEventBoostLayout> m_BoostIcon;
    int32_t m_UnitId = -1, m_SpineIdData = -1;
    float m_UiCardLongPressTimer = 0;
    bool m_SpineIsReady = false, m_TouchCharaStatusOpen = false;

protected:
    struct View {
        const ParamChara& chara;
        int32_t stars = 0;
        bool bossSkill = false, isEvent = false, eventIcon = false, nameImage = true, raid = false, tower = false;
    };
    void BindFace(RenderTextureMan::TYPE type);
    void MakeLargeBoost();
    void LoadModel(const ParamChara& chara);
    void Draw(const View& view, GameUiObject* boost);
    // One step of the model; true in the frame in which it takes its place.
    bool StepModel(GameParamEnums::eSpineAnimType use, std::function<void()> shown);
    void ReleaseFace();
    ~CardLLayoutBase();

private:
    void LoadBackground(const ParamChara& chara);
    void LoadNameImage(bool shown);
    RenderTextureMan::TYPE m_Slot = RenderTextureMan::TYPE::NONE;
};
