#pragma once
#include <array>

#include "assets/CriFiles.h"
#include "framework/screen/ResBase.h"

class AssetBundleHandle;
class CardILayout;
class GameUiFontData;
class GameUiObject;
class Texture;
class UiDLTexture;

// All layouts, backgrounds, captions and films of a battle's panels. They are made before the fight begins and live as
// long as its screen.
class BtlResUiMain : public ResBase {
public:
    ENUM(eStepInit, START, WAIT_LOAD_ASSET, INIT_LAYOUT, WAIT, WAIT_LOAD_CHARA, WAIT_LOAD_CRI, INIT_BOSS_BANNER,
         WAIT_BOSS_BANNER, COMPLETE, NUM);
    ENUM(eQteItem, HEAT_MAIN_CC, HEAT_MAIN_BR, HEAT_MAIN_BR2, HEAT_SUB, HEAT_TEXT);  // of m_UiSkillQteObject
    ENUM(eSkillAttackPosType, CENTER, LEFT, RIGHT);                                  // of m_UiSkillAttackTextSubObject
    static constexpr int32_t EFFECT_DAMAGE_MAX = 15, EFFECT_STAT_DISP_MAX = 10, TEXTURE_BG_MAX = 11,
                             TEXTURE_CAPTION_MAX = 10, EFFECT_DEATH_AGONY_MAX = 5;
    using UiObject = Ptr<GameUiObject>;
    template <size_t count>
    using UiObjects = std::array<UiObject, count>;

    BtlResUiMain();
    ~BtlResUiMain() override;
    bool IsReady() override;
    void Destroy() override;
    // Backgrounds and captions of the waves, also for a next quest in the same scene.
    void ContLoadCharaTextureStart();
    bool ChkLoadCharaTextureComp() const;
    void SetWaveBgDefault();  // for waves that name no place

    UiObject m_UiBgObject, m_UiHeaderTCObject, m_UiHeaderTLObject, m_UiHeaderTRObject, m_UiHeaderRepeatBtnObject,
        m_UiFooterBCObject, m_UiFooterBC2Object, m_UiFooterBC3Object, m_UiLogoObject, m_UiEnemyBaseObject,
        m_UiEnemyKizunaObject, m_UiEnemySkillAttackRootObject, m_UiEnemySkillAttackObject, m_UiPlayerDamageRootObject,
        m_UiEffectBtlItemDropObject, m_UiEffectBtlItemStockObject, m_UiEffectBtlItemGetObject,
        m_UiEffectBtlFieldItemUseObject, m_UiCutinSkillObject, m_UiCutinSkillFontObject, m_UiCutinEnemySkillObject,
        m_UiSkillDetailObject, m_UiSkillAttackRootObject, m_UiSkillAttackObject, m_UiSkillAttackTextBaseObject,
        m_UiItemUseCCObject, m_UiItemUseBCObject, m_UiItemDropSignObject;
    // Only in battles of their kind.
    UiObject m_UiGvgHeaderObject, m_UiGvgHeaderTLObject, m_UiGvgHeaderTRObject, m_UiGvgHeaderTimeObject,
        m_UiGvgHeaderComboObject, m_UiGvgHeaderStatusObject, m_UiRaidHeaderTCObject, m_UiRaidHeaderTLObject,
        m_UiPvPBossSkillObject;
    UiObjects<2> m_UiBgSubObject, m_UiProvoIconObject, m_UiTeamProtectIconObject;
    UiObjects<3> m_UiSkillQteLogo1Object, m_UiSkillQteLogo2Object, m_UiSkillQteLogo3Object,
        m_UiSkillAttackTextSubObject;
    UiObjects<5> m_UiEnemyPanelObject, m_UiEnemyDamageRootObject, m_UiPlayerPanelObject, m_UiPlayerFaceObject,
        m_UiPlayerSubObject, m_UiPlayerAbilityObject, m_UiPlayerDamageSubObject, m_UiEffectDropObject,
        m_UiEffectDeathAgony, m_UiSkillQteObject, m_UiSkillQteBtnObject;
    UiObjects<10> m_UiEffectStatObject;
    UiObjects<15> m_UiEffectDamageObject, m_UiEffectDamageWeakObject, m_UiEffectDamageResistObject,
        m_UiEffectCriticalObject, m_UiEffectRecoverHpObject;
    // Pictures; what a battle does not have is none.
    std::array<Ptr<UiDLTexture>, TEXTURE_BG_MAX> m_DlTexBg;
    std::array<Ptr<UiDLTexture>, TEXTURE_CAPTION_MAX> m_DlTexCaption;
    Ptr<UiDLTexture> m_DlTexGvGGaya;
    Ref<GameUiFontData> m_FontHeatAction;
    std::array<Ptr<CardILayout>, 5> m_UiEnemyLearnSkillCard;

private:
    struct Layouts;
    std::vector<Layouts> AllLayouts();
    void CallbackLayoutInitAll();
    void ContLoadAsset();
    bool ContInitLayout();  // as many as this frame has room for; true with the last
    bool ChkInitLayout();
    void ContInitLayoutAfter();
    void ContLoadCharaTextureRelease();
    void ContLoadCriData();
    bool ChkLoadCriData();
    void ContLoadRaidBossBanner();

    int32_t m_StepInit = eStepInit::START;
    size_t m_MadeLayouts = 0;  // rows of AllLayouts
    bool m_FontLoadedFg = false;
    float m_CriWaitSec = 0;
    CriFiles m_Films;  // that this battle may show
    Ptr<AssetBundleHandle> m_FontHandle;
    Scope m_Scope;
};
