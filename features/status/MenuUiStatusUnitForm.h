#pragma once
#include "data/master/GameParamExSkill.h"
#include "data/player/GameCardDataAdapter.h"
#include "features/status/MenuUiStatusUnitRes.h"
#include "features/status/UnitProfileCell.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeFormBase.h"

class ParamChara;
class UiButtonAnimeBase;
struct UserCharaList;
struct UserSupportCharaList;

// What the window about a character shows: the large card, five tabs in a scroll area, and the buttons around them. It
// is made once for its menu and opened anew for each card. While it is open the header's buttons are its own.
class MenuUiStatusUnitForm : public HomeFormBase {
public:
    // The buttons of the main layouts (eUiBtnType), and the tabs. A click asks for one, the end of the button's
    // animation carries it out.
    ENUM(eStep, NONE = -1, CLOSE = 1, STRANGTH = 10, SELL = 11, FAVORITE = 13, CHANGE_STATUS = 14, CHANGE_PROFILE = 15,
         EQUIP = 16, SCOUT = 17, CANCEL = 18, SKILL = 19, SUPPORT = 20);
    ENUM(eOpenStep, READY, WAIT, END);
    ENUM(eListStep, READY, END);
    ENUM(eVoiceCategory, ADV, BTL);
    using Action = std::function<void()>;
    using SkillKind = GameCardDataAdapter::SkillKind;
    using Supports = std::vector<UserSupportCharaList>;
    static constexpr int32_t PROFILE_VOICE = 2;  // the slot of GameSound

    ~MenuUiStatusUnitForm() override;

    // --- For the window's menu. One Open and one Initialize make an opening.
    void SetRootLayout(ResBase* res) override;
    void Initialize();
    void Open(int64_t unitDbId);  // the player's
    void Open(int32_t unitId, int32_t unitLevel, int32_t awake, int32_t limit, bool maxFlag, bool maxLvOne);
    void Open(int32_t unitId, const UserCharaList& unit);  // another player's
    void OpenScoutArenaChara(int64_t unitDbId);
    void UpdateInfo(int64_t unitDbId);  // an extra skill of the card has changed
    void Close();
    bool IsOpen() const { return m_IsOpen || m_OpenFlag != eOpenStep::END; }
    bool IsEndInit() const { return m_EndInitFlag; }
    bool IsEndInitOpen() const { return m_EndInitFlag && m_OpenFlag == eOpenStep::END; }
    void SetEnablePreviewFlg(bool flag) { m_EnablePreview = flag; }
    PROPERTY(bool, IsTowerBoost, m_IsTowerBoost)
    void SetIsCloseUnitEditBtn(bool flag) { m_IsCloseUnitEditBtn = flag; }
    void SetSellComplete() { m_IsSellComplete = true; }
    void RootInOutAnim(bool isIn, bool withBackground);

    std::function<void(int64_t unitDbId)> UnitSellAccess;
    std::function<void(int64_t unitDbId, int16_t favorite, Action completion)> SetCharacterFavoriteAccess;
    Action GiveHeaderBack;  // as the form closes
    Action Yes_CallBackButtonPush, No_CallBackButtonPush;

    // --- Shown and touched
    void SetActive(bool active) override;
    void SetVisible(bool visible);
    void AllButtonTouchSet(bool enable);
    void SetStep(eStep step);
    void ChangeTabImage(int32_t type);
    void UpDataEquipIcon();
    void UpdateOugiFrame();  // after a switch of the secret skill, or for another card

    // --- For the rows of voices
    void SetCallbackVoicePlay(const std::string& name);
    void SetCallbackVoiceLock(int32_t level);
    const std::string& VoiceName() const { return m_VoiceName; }
    UiButtonAnimeBase* VoiceButton() const;
    void SetVoiceButton(UiButtonAnimeBase* button);
    void SetBeforeVoiceButton(UiButtonAnimeBase* button);
    int32_t IsLove() const { return m_love; }

    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;

    // For extra levels by kind: -1 the character has no extra skills, 0 none is open, 1 some are, 2 all are at their
    // highest.
    using ExLevels = std::array<int32_t, GameParamExSkill::Kind::ABILITYCID + 1>;
    static int32_t GetExStatus(int32_t unitId, const ExLevels& levels);

private:
    using Res = MenuUiStatusUnitRes;
    using Root = Res::eRootLayout;
    ENUM(eView, OWNED, UPDATE, SCOUT_ARENA);
    // The levels of one of the card's skills.
    struct sSkillLevel {
        int32_t Normal = -1, Ex = -1, Max = 5;  // only extra skills grow further
        int32_t Shown() const { return Ex >= 1 ? Ex : Normal; }
    };
    struct sEquip {
        int32_t Id = 0, Level = 1, AbilityLevel = 0;
        std::array<int32_t, 3> PotenailAbility{};
    };
    using Args = const UiButtonAnimeEventArgs&;

    // Opening
    void ShowCard(int64_t unitDbId, GameCardDataAdapter& card, eView view);
    void SetLevels(const GameCardDataAdapter& card);
    void SetExLook();
    void SetExButtons();
    void SetLearnFrames(bool have, bool use);
    void LoadVoice();
    void SetMaster(int32_t unitId, int32_t level, int32_t awake, int32_t limit);
    void ShowMaster(int32_t unitId);
    void FinishOpen(bool canSwitchOugi);
    void LeaveSupportTab();
    void SetButtonVisible(int32_t root, eUiBtnType button, bool visible);

    // Texts and marks
    void SetUnitInfoText();
    std::string Boosted(const std::string& value) const;  // marked as raised by the tower event
    void SetSkillTexts();
    int32_t SkillId(SkillKind kind) const;  // the extra one's, once it has a level
    void FillHeatAction(GameUiObject* box, SkillKind kind) const;
    void FillOugi(GameUiObject* box, int32_t id) const;
    void FillAbility(GameUiObject* box, SkillKind kind, const char* icon) const;
    void FillBattleSkill(GameUiObject* box) const;
    void FillOugiFrame();
    void SetCorpText(bool visible);
    void SwitchOugiFrame(bool includeOugi2Frame);
    void SetSupportTab();
    void UpdateSupportCharacters();
    void ReadEquip();
    void SetEquipIcon(size_t slot);
    void SetEquipText(size_t slot);
    Supports ListOfSupports() const;

    // Buttons
    void SetButtons();
    void CallBackBtnDecideLayout(Args args);
    void CallBackBtnEquipLayout(Args args);
    void CallbackSellListLayoutClick(Args args);
    void CallbackSubLayoutOnClick(Args args);
    void CallbackOugi2LayoutOnClick(Args args);
    bool IsTouchable() const;  // nothing else goes on
    void OpenSoulBoard();
    void OpenSellList();
    void CloseRewardLayout();
    void SwitchFavorite();
    void ShowFavorite(bool on);
    void OpenEquipChange(int32_t index);
    void TransitionSupportScene(int32_t tab);

    // Pages
    void SetPages();
    void ShowSkillPage();
    void ShowProfile(bool shown);
    void ResizeingStatusLayoutScr();
    void ResizeingSkillLayoutScr();
    void SetContentSize(Vec2 size);
    void ResetScroll();
    void ContOpen();
    void ForMainLayouts(const std::function<void(GameUiObject&)>& act) const;
    GameUiObject* Main(int32_t root) const { return m_StatusUnitRes->RootLayout(root); }
    int32_t Rarity() const;

    // Voices
    std::vector<UnitProfileCell::Row> VoiceRows() const;
    void ConfKizuna();
    void PlayChkAndShowVoiceButton();
    void StopVoice();
    void RemoveSpeaker(UiButtonAnimeBase* button);
    void HideSpeaker();
    void HideBeforeSpeaker();

    Ptr<Res> m_StatusUnitRes;
    HeaderAndBarOff m_BarsOff;  // while it opens, and while a button's action runs
    BackKey m_SaleBackKey;

    ParamChara* m_UnitParam = nullptr;
    int64_t m_UnitDbId = -1;  // -1: not the player's
    int32_t m_UnitLevel = -1, m_UnitMaxLevel = -1, m_UnitAwake = -1, m_UnitLimit = -1;
    std::array<sSkillLevel, SkillKind::NUM> m_SkillLevel;
    std::array<sEquip, Res::EQUIP_NUM> m_Equip;
    std::shared_ptr<const Supports> _supportCharaList;  // of another player's card

    std::string m_VoiceName;  // asked for
    int32_t m_cueNum = 0, m_love = 0;
    Ref<UiButtonAnimeBase> m_voice_button, m_before_voice_button;

    Vec2 m_StatusContentSize, m_SkillContentSize, m_EquipContentSize, m_SupportContentSize;
    int32_t m_NowDispType = eStep::NONE;
    eStep m_Step = eStep::NONE;
    eOpenStep m_OpenFlag = eOpenStep::END;
    eListStep m_SellListStep = eListStep::READY;
    bool m_IsOpen = false, m_InitFlag = true, m_EndInitFlag = false, m_BoostedChara = false, m_IsTowerBoost = false,
         m_IsCloseUnitEditBtn = false, m_IsOpChara = false, m_EnableEquipFlg = false, m_EnablePreview = false,
         m_EnableSupportFlg = false, m_IsAccess = false, m_IsSellWait = false, m_IsSellComplete = false;
    bool m_IsVoicePlay = false;                   // a voice was asked for and has not begun
    bool m_LoadFlg = true, m_ChkLoadFlg = false;  // the rows wait for the voices; they were there in the frame before
};
