#pragma once
#include "data/player/CharacterUtils.h"
#include "features/cards/MenuListStack.h"
#include "features/deck/DeckEditCorps.h"
#include "framework/screen/MenuBase.h"
#include "presentation/RenderTextureMan.h"
#include "scenes/SceneHomeTypes.h"
#include "ui/home/HeaderAndBar.h"

class DeckEditForm;
class DeckEditPanelForm;
class DeckEditPanelRes;
class DeckEditRes;
class DeckEditUnitForm;
class DeckEditUnitRes;

// The corps screen: one deck of five at a time as a row of panels. A touch changes who stands in a place, a pull
// changes the order. What is chosen in the list is saved at once, a new order when the screen is left; an end without
// that takes it back.
class MenuDeckEdit2 : public MenuBase, public DeckEditTypes {
public:
    ENUM(JOB_MODE, IDLE, LOAD_WAIT, TRANSITION, CONT_MAIN, UNIT_STATUS, UNIT_LIST, TUTORIAL, TUTORIAL2);
    ENUM(CONT_MAIN_STEP, IDLE, AUTO_CONFIUM);
    ENUM(eNextDispType, NONE = -1, CHARA_SELECT = 1, CHARA_ALL_SELECT, NUM);
    ENUM(eScrollVec, NONE, RIGHT, LEFT);
    ENUM(eTab, NONE = -1, STRENGTHEN, AWAKE, EQUIP_ABILITY, CREATE_ABILITY, STRENGTHEN2, LIMIT_BREAK);
    static constexpr const char *LAYOUT_PATH_DECK_EDIT = "Layout/m_unit/Resources/root_m_unit_org_layout_root",
                                *LAYOUT_PATH_PANEL = "Layout/m_unit/Resources/sub_m_unit_panel_layout_root",
                                *LAYOUT_PATH_PANEL_EMPTY = "Layout/m_unit/Resources/sub_m_unit_panel_emp_layout_root";
    using Action = std::function<void()>;
    using SupportList = std::vector<UserSupportCharaList>;

    // What the decks are for.
    struct sDeckEditTypeTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        explicit sDeckEditTypeTransitionArgument(DeckEditType type = DeckEditType::STORY, CardMarks marked = {})
            : editType(type), marks(marked) {}
        DeckEditType editType;
        CardMarks marks;
    };

    void ResInsert() override;
    void FormInsert() override;
    void Destroy() override;
    bool MayLeave() override;
    bool Stands() override { return m_JobMode > JOB_MODE::LOAD_WAIT; }

    // --- For the screens that open it
    void SetUse(const sDeckEditTypeTransitionArgument& use) { m_EditType = use.editType, m_Marks = use.marks; }
    JOB_MODE JobMode() const { return m_JobMode; }
    void ChangeActiveCorps(int32_t corps);
    static RenderTextureMan::TYPE GetSpineRtType(int32_t spineId);  // the place of a panel's figure; ids from 1 to 10

    // --- Who may stand where. The first three answer the card list (bits of eLimitType).
    int32_t CallbackCharaSelectBefore(int64_t dbid) const;
    int32_t CallbackOrgUnitSelectFilterMulti(int64_t dbid) const;
    static int32_t CallbackUnitSelectFilter(int64_t dbid);  // 1: not for strengthening
    static CardList ToStrengthen();
    bool OnSelectUnit(const std::vector<int64_t>& selectDbIdList, int64_t dbId) const;
    static bool isSameChara_SameSkill(int32_t charaId, int32_t learnCharaId, int32_t charaId2, int32_t learnCharaId2) {
        return CharacterUtils::isSameChara_SameSkill(charaId, learnCharaId, charaId2, learnCharaId2);
    }
    static bool isSameChara_SupportCharac(int32_t inDeckCharaId, int32_t newCharaId,
                                          const SupportList& inDeckCharaSupportList,
                                          const SupportList& newCharaSupportList) {
        return CharacterUtils::isSameChara_SupportCharac(inDeckCharaId, newCharaId, inDeckCharaSupportList,
                                                         newCharaSupportList);
    }

    // --- What the player asks for
    void SetAutoCorpsReq() { m_AutoCorpsReq = true; }
    void SetChangeCorpsNameFg() { m_ChangeCorpsNameFg = true; }
    void SetSelectCorpsNoAdd(int32_t add);
    void SetChangeCharaNoReq(int32_t place);

private:
    struct AutoSelectUnitData {
        int64_t dbId;
        int32_t arrayId, power;
    };
    ENUM(ePanel, UNIT, EMPTY);
    using Panels = std::vector<Ptr<DeckEditPanelForm>>;

    // The frame
    void JobExec();
    void ContLoadWait();
    void ContTransition();
    void ContTutorial();
    void EndTutorial();
    void ContMain();
    void AskAutoCorps();
    void ContRequests();
    void ContChangeCorps();
    void ContScroll();
    void ContReload();
    void ContStatusWindow();

    // Pages and panels
    DeckEditCorps Corps() const { return {m_EditType, m_SelectCorpsNo}; }
    DeckEditUnitForm& Unit(int32_t page, int32_t place) const;
    void ForPanels(const std::function<void(DeckEditPanelForm&)>& act) const;
    void CreatePanels();
    void ChangeCorps(int32_t page);
    void SetUnitPanelDispActive(int32_t page, bool active);
    void SetPanelsActive(bool active);
    void ChangeShownPage();
    void CountPowerUp(int32_t power);
    void Init();
    void RecountPower();

    // Pulling panels
    void ContTouch();
    void CheckPanelChange(int32_t inNo, ePanel kind);
    void ChangePanel();
    void ReorderPanels();
    void PutDown(int32_t place);
    std::string PanelView(ePanel kind, int32_t place) const;

    // Decks
    void ContAutoCorpsUpdate();
    void ChangeMembers(const std::vector<int64_t>& cards);
    void ChangeMember(int64_t id);
    void BackUpCorpsData();
    bool ContAccessSaveCorps();

    // The card list
    bool ContNextDispType();  // false: it still waits
    void OpenList(bool all);
    void Chosen(const std::vector<int64_t>& cards, bool all);

    // Leaving
    void GoBack();
    void PushSave(Action onEnd);
    void EndSave();
    bool IsUnsaved();
    void StartOutAnim();
    void TakeBack();
    // Does nothing once the screen is gone.
    template <class R, class... A>
    std::function<R(A...)> Bound(R (MenuDeckEdit2::*act)(A...)) {
        return [self = Ref<MenuDeckEdit2>(this), act](A... a) -> R { return self ? (self.Get()->*act)(a...) : R(); };
    }
    template <class R, class... A>
    std::function<R(A...)> Bound(R (MenuDeckEdit2::*act)(A...) const) {
        return [self = Ref<MenuDeckEdit2>(this), act](A... a) -> R { return self ? (self.Get()->*act)(a...) : R(); };
    }

    HeaderBack m_HeaderBack;
    HeaderAndBarOff m_BarsOff;
    Action CloseStatus;  // brings the panels back after the window
    DeckEditType m_EditType = DeckEditType::STORY;
    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    CONT_MAIN_STEP m_MainStep = CONT_MAIN_STEP::IDLE;
    int32_t m_SelectCorpsNo = 0, m_SelectCorpsNoReq = 0;
    int32_t m_ChangeCharaNo = -1, m_ChangeCharaNoReq = -1;  // the place that is being changed, and the one asked for
    int64_t m_ChangeCharaDbid = 0;                          // who stood there
    int32_t m_CntSaveCorps = 0;                             // frames of a running save
    bool m_ChangeCorpsFg = false, m_AutoCorpsReq = false, m_ChangeCorpsNameFg = false;
    bool m_SaveCorpsReq = false, m_SaveCorpsReqReserve = false;  // to be saved now, and before the screen is left
    bool m_LeaveSaveFg = false, m_HasLeft = false;               // the second runs; the player has gone back
    eNextDispType m_NextDispTypeReq = eNextDispType::NONE;
    eScrollVec m_ScrollVec = eScrollVec::NONE;
    int32_t m_DispCorpForm = 0;  // the page that is shown
    int32_t m_CorpsMaxNum = 4;
    std::array<DeckEditCorps::Ids, DeckEditCorps::CORPS_LIST_MAX> m_CorpsDataBak{};  // as last saved
    Ptr<DeckEditRes> m_DeckEditRes;
    Ptr<DeckEditUnitRes> m_UnitRes[2];
    Ptr<DeckEditPanelRes> m_UnitEmptyRes[2];
    Ptr<DeckEditForm> m_DeckEditForm;
    Panels m_Panels[2][2];  // by page and ePanel
    CardMarks m_Marks;
};
