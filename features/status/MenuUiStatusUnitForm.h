#pragma once
#include "data/player/GameCardDataAdapter.h"
#include "features/home/HomeFormBase.h"

class CanvasText;
class GameUiObject;
class MenuUiStatusUnitRes;
class ParamAbility;
class ParamChara;
class UiButtonAnimeBase;
struct UiButtonAnimeEventArgs;
struct UserCharaList;
struct UserSupportCharaList;

// What the window about a character shows: the large card, five tabs in a scroll area, and the buttons around them. It is
// made once for its menu and opened anew for each card. While it is open the header's buttons are its own.
class MenuUiStatusUnitForm : public HomeFormBase {
public:
    // The buttons of the main layouts (eUiBtnType). A click asks for one, the end of the button's animation does it.
    ENUM(eStep, NONE = -1, CLOSE = 1, STRANGTH = 10, SELL = 11, FAVORITE = 13, CHANGE_STATUS = 14, CHANGE_PROFILE = 15,
         EQUIP = 16, SCOUT = 17, CANCEL = 18, SKILL = 19, SUPPORT = 20);
    ENUM(eOpenStep, READY, WAIT, END);
    ENUM(eListStep, READY, END);
    ENUM(eYesNoDisp, NONE = -1, OUGISWITCH);
    ENUM(eVoiceCategory, ADV, BTL);
    using Action = std::function<void()>;
    static constexpr int32_t PROFILE_VOICE = 2;  // the slot of GameSound
    static constexpr int32_t EQUIP_NUM = 3;

    MenuUiStatusUnitForm();
    ~MenuUiStatusUnitForm() override;

    // --- For the window's menu. One Open and one Initialize make an opening.
    void SetRootLayout(ResBase* res) override;
    void Initialize(int32_t canvasType, Action prevAction, Action homeAction, Action shopAction, bool prevHeaderActive);
    void Open(int64_t unitDbId);  // the player's
    void Open(int32_t unitId, int32_t unitLevel, int32_t awake, int32_t limit, bool maxFlag, bool maxLvOne);
    void Open(int32_t unitId, const UserCharaList& unit);  // another player's
    void OpenScoutArenaChara(int64_t unitDbId);
    void UpdateInfo(int64_t unitDbId);  // the player's card has changed
    void Close();
    bool IsOpen() const { return m_IsOpen || m_OpenFlag != eOpenStep::END; }
    bool IsEndInit() const { return m_EndInitFlag; }
    bool IsEndInitOpen() const { return m_EndInitFlag && m_OpenFlag == eOpenStep::END; }
    void SetEnablePreviewFlg(bool flag) { m_EnablePreview = flag; }
    PROPERTY(bool, IsTowerBoost, m_IsTowerBoost)
    void SetIsCloseUnitEditBtn(bool flag) { m_IsCloseUnitEditBtn = flag; }
    void SetSellComplete() { m_IsSellComplete = true; }
    static int32_t GetExStatus(int32_t unitId, int32_t exHeatLv, int32_t exSkillLv, int32_t exAbALv, int32_t exAbBLv,
                               int32_t exAbCLv, int32_t exOugiLv, int32_t exLeaderLv);

    std::function<void(int64_t unitDbId)> UnitSellAccess;
    std::function<void(int64_t unitDbId, int16_t favorite, Action completion)> SetCharacterFavoriteAccess;
    Action Yes_CallBackButtonPush, No_CallBackButtonPush;

    // --- Shown and touched
    void SetActive(bool active) override;
    void SetVisible(bool visible);
    void SetLayoutVisible(bool visible);  // with the header and the bar below
    void AllButtonTouchSet(bool enable);
    void RootInOutAnim(bool isIn, bool withBackground);
    void SetStep(eStep step);
    void ChangeTabImage(int32_t type);  // eStep

    void UpDataEquipIcon();
    void UpdateOugiFrame();  // the frame of two secret skills, after a switch or for another card
    void UpdateSupportCharacters();

    // --- For the rows of voices
    void SetCallbackVoicePlay(const std::string& name);
    void SetCallbackVoiceLock(int32_t level);
    const std::string& VoiceName() const { return m_VoiceName; }
    PROPERTY(UiButtonAnimeBase*, VoiceButton, m_voice_button)
    PROPERTY(UiButtonAnimeBase*, BeforeVoiceButton, m_before_voice_button)
    int32_t IsLove() const { return m_love; }
    void ConfKizuna();

    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;

    // The card shown
    ParamChara* m_UnitParam = nullptr;
    int64_t m_UnitDbId = -1;  // -1: not the player's
    int32_t m_UnitLevel = -1, m_UnitMaxLevel = -1, m_UnitAwake = -1, m_UnitLimit = -1;
    struct sSkillLevel {
        int32_t Normal = -1, Ex = -1, Max = 5;
        int32_t Shown() const { return Ex >= 1 ? Ex : Normal; }
        bool ExOpenAlready() const { return Ex > 0; }
        bool ExLevelMax() const { return Ex == Max; }
    };
    std::array<sSkillLevel, GameCardDataAdapter::SkillKind::NUM> m_SkillLevel;
    struct sEquip {
        int32_t Id = 0, Level = 1, AbilityLevel = 0;
        std::vector<int32_t> PotentialAbility{};
    };
    std::array<sEquip, EQUIP_NUM> m_Equip;
    int32_t m_NowDispType = -1;  // the tab (eStep)

private:
    Ref<MenuUiStatusUnitRes> m_StatusUnitRes;
    std::string m_VoiceName;
    Ref<UiButtonAnimeBase> m_voice_button, m_before_voice_button;
    int32_t m_love = 0;
    eOpenStep m_OpenFlag = eOpenStep::END;
    bool m_IsOpen = false, m_EndInitFlag = false, m_EnablePreview = false, m_IsTowerBoost = false,
         m_IsCloseUnitEditBtn = false, m_IsSellComplete = false;
};
