#pragma once
#include "data/player/OwnerGvGCorps.h"
#include "features/gvg/org/GvGCorpsCom.h"
#include "features/gvg/org/GvGOrgPanel.h"
#include "features/gvg/org/GvGOrgUtil.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/util/OfPlayer.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/MenuHomeBase.h"
#include "ui/home/PartsRes.h"

// The player's five guild battle decks.
class MenuGvGOrgStack : public MenuStackBase {
public:
    ENUM(eMode, GVG, RAID);
    MenuGvGOrgStack(int32_t mode, bool aiBattleResult);
    void ComInsert() override;
    void MenuInsert() override;

    static inline OfPlayer<bool> m_GvGAiBattleResult = false;  // of a test fight, to be told

private:
    const int32_t m_Mode;
};

class MenuGvGOrgRes : public PartsRes {
public:
    static constexpr int32_t DISP_CORPS_MAX = 2, CHARA_PANEL_MAX = 10;
    enum ePart { BG, ROOT, PAGE, PANEL = PAGE + DISP_CORPS_MAX };
    MenuGvGOrgRes();
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    std::vector<Ptr<CardGageLayout>> m_Gages;
};

// One deck at a time: five who attack above five who defend. A touch changes who stands in a place, a pull changes
// their order within a side; every change is saved at once. Two pages lie side by side, so that one deck moves out
// while the next one comes in.
class MenuGvGOrg : public MenuHomeBase, public MenuGvGOrgTypes {
public:
    void ResInsert() override;
    void FormInsert() override;
    bool MayLeave() override;
    void ContMain() override;
    void ContRelease() override;
    void SetActive(bool active) override;
    void SetMode(int32_t mode) { m_Mode = mode; }

private:
    enum eStep { LOAD, IDLE, TURN, LIST, FINISH };
    using Panels = std::vector<Ptr<GvGOrgPanel>>;  // by their places
    using ePart = MenuGvGOrgRes::ePart;
    using eCorpType = OwnerGvGCorps::eCorpType;
    GameUiObject& Ui(ePart part) const { return (*m_Res)[part]; }
    GameUiObject& Page() const { return (*m_Res)[size_t(ePart::PAGE + m_DispCorpsNo)]; }
    Panels& Shown() { return m_Pages[m_DispCorpsNo]; }
    const Panels& Shown() const { return m_Pages[m_DispCorpsNo]; }
    GvGCorps& Corps() const;
    bool HasLeaders() const;

    // What is shown
    void SetUp();
    void SetUpPage(int32_t page);
    void ShowPage(int32_t page, bool shown);
    void ForPanels(const std::function<void(GvGOrgPanel&)>& act) const;
    void ShowCorps();
    void ShowPowers();
    void ShowLeaderSkills();
    void ShowTabs();
    void CountUp();
    void ContCountUp();
    void StartAnime(bool in);
    void SetShown(bool shown);
    void Turn(int32_t add);
    void EndTurn();
    void OpenAuto(bool open);
    void ContTutorial();
    void EndTutorial(int32_t id);

    // Pulling
    void ContPull();
    void ChangePlaces(size_t held, size_t other);
    float PlaceX(int32_t place) const;

    // What the player asks for
    void Pressed(eUiBtnType type);
    bool Refused(bool needsLeaders);
    void AskOugiSide();
    void EnterName();
    void Named(const std::string& name);
    void AskTestFight();
    void TellTestFight();
    void Decide();
    void MoveButtons(std::initializer_list<eUiBtnType> types, bool in);
    void ContButtons();
    void SetCopyCorpMode(bool on);
    void Paste();
    void Recommended(GvGOrgUtil::eRecommendType type);
    void Save(std::function<void()> done = {});

    // The card list
    void OpenList(int32_t side, int32_t place, bool byOugi = false);  // place: -1 for the whole side
    int32_t LimitOf(int64_t dbid) const;
    int32_t LimitForSide(int64_t dbid) const;
    void Chosen(const std::vector<int64_t>& cards);
    void TakeChoice(const std::vector<int64_t>& chosen);

    void TakeHeader();
    void GoBack();

    Ptr<MenuGvGOrgRes> m_Res;
    Panels m_Pages[MenuGvGOrgRes::DISP_CORPS_MAX];
    HeaderBack m_HeaderBack;
    HeaderAndBarOff m_BarsOff;  // while a panel is pulled
    eStep m_Step = LOAD;
    int32_t m_Mode = 0, m_SelectCorpsNo = 0, m_DispCorpsNo = 0, m_Side = 0, m_Place = -1, m_CopyFrom = -1;
    int32_t m_Pulled = -1, m_Power[2] = {}, m_Frames = 0;
    std::array<int64_t, OwnerGvGCorps::CORPS_UNIT_MAX> m_Before{};  // who stood where before the pull
    std::vector<eUiBtnType> m_Leaving;                              // buttons that are moving out
    bool m_StatusShown = false, m_StatusOpen = false, m_In = false;
};
