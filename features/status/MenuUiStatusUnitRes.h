#pragma once
#include "ui/home/HomeResBase.h"

class CardILayout;
class CardItemLayout;
class CardLLayout;
class GameCardDataAdapter;
class ParamCharaTrait;
class UiScrollList;

// The layouts of the character window, and how its boxes of skills look.
class MenuUiStatusUnitRes : public HomeResBase {
public:
    ENUM(eRootLayout, TOP_OBI, BOT_OBI, SCROLL, STATUS, BUTTON, CORP, CARD, ROCK, NUM);
    ENUM(SkillKind, LEADERSKILL, OUGI, BTLSKILL, HEATACTION, ABILITYA, ABILITYB, LEARNSKILL, ABILITYC, OUGI2,
         HEATACTION2);
    static constexpr int32_t VOICE_CATEGORY_NUM = 2, SUPPORT_NUM = 4, EQUIP_NUM = 3;

    void Destroy() override;
    void ContInit() override;
    void ContLoad() override;
    void SetUi();  // puts the layouts into each other; once, when the form is there

    void UpdateSkillList(bool isUr);  // with two heat actions
    // The levels of the extra skills; above 0 a box is red.
    void SetTexture(int32_t exLeader, int32_t exOugi, int32_t exBattleSkill, int32_t exHeat, int32_t exHeat2,
                    int32_t exAbilityA, int32_t exAbilityB, int32_t exAbilityC);
    void SetExSkillButtonVisible(const GameCardDataAdapter& card);
    void SetExButtonUnVisible();
    void SetCardTraitText(const ParamCharaTrait* traitData);

    GameUiObject* RootLayout(int32_t which) const { return m_UiMainObject[static_cast<size_t>(which)]; }
    std::array<Ptr<GameUiObject>, eRootLayout::NUM> m_UiMainObject;

    // The pages, and what lies in them.
#define STATUS_UNIT_LAYOUTS(LAYOUT)                                                                                 \
    LAYOUT(StatusLayout)                                                                                            \
    LAYOUT(ProfileLayout)                                                                                           \
    LAYOUT(IntroLayout)                                                                                             \
    LAYOUT(VoiceTitleLayout) LAYOUT(EquipLayout) LAYOUT(SkillLayout) LAYOUT(SupportLayout) LAYOUT(SellRewardLayout) \
        LAYOUT(BgLayout) LAYOUT(SubOugiLayout) LAYOUT(SubLeaderSkillLayout) LAYOUT(SubBossSkillLayout)              \
            LAYOUT(SubBtlSkillLayout) LAYOUT(SubLernSkillLayout) LAYOUT(SubHeatActionLayout)                        \
                LAYOUT(SubHeatAction2_01Layout) LAYOUT(SubHeatAction2_02Layout) LAYOUT(SubAbilityALayout)           \
                    LAYOUT(SubAbilityBLayout) LAYOUT(SubAbilityCLayout) LAYOUT(SubOugiFrameLayout)
#define LAYOUT(Name)            \
    Ptr<GameUiObject> m_##Name; \
    GameUiObject* Name() const { return m_##Name; }
    STATUS_UNIT_LAYOUTS(LAYOUT)
#undef LAYOUT
    std::array<Ptr<GameUiObject>, VOICE_CATEGORY_NUM> m_VoiceCategory;
    std::array<Ptr<GameUiObject>, SUPPORT_NUM> m_SubUnitSupportLayouts;
    std::array<Ptr<GameUiObject>, 4> m_SubOugi2Layout;  // the first in use, the second in use, and two unused ones
    Ptr<CardLLayout> m_CardL;
    Ptr<CardILayout> m_CardLayout;  // whose skill the character has learned
    std::array<Ptr<CardItemLayout>, EQUIP_NUM> m_EquipIcon;
    std::array<Ptr<CardILayout>, SUPPORT_NUM> m_SupportCardLayouts;
    Ref<UiScrollList> m_SellRewardScrollList;  // of DispatchRewardCell
    Ref<UiScrollList> ProfileScrollList;       // made by the form

    // The windows that open (0) and raise (1) extra skills, and the number of the skill there.
    using ExtraWindow = std::function<void(int32_t extraKind, int32_t skillKind)>;
    ExtraWindow SetViewExtraInfoWindow, SetViewExtraLearnSkillInfoWindow;

private:
    std::vector<GameUiObject*> SkillBoxes() const;  // with buttons for extra skills
};
