#pragma once
#include "features/home/PopVoteMenu.h"
#include "framework/screen/MenuStackBase.h"
#include "ui/home/PartsRes.h"

class MenuStackBossSelect : public MenuStackBase {
public:
    void MenuInsert() override;
};

// A character that the player has met. Held for a while it opens the window about it.
class BossSelectCell : public VotePanelCharaCell {
public:
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Rest();  // where it comes from
    void StartAnime();
    bool IsPlayingAnime() const;
};

class BossSelectRes : public PartsRes {
public:
    enum ePart { BG, FR, TC, TL, BC, BAND };
    BossSelectRes();
};

// The guild's leader chooses who stands for it among the characters of his book. One touch decides.
class MenuBossSelect : public MenuHomeBase {
public:
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;
    void SetActive(bool active) override;
    void SelectUnitAction(int32_t id);

private:
    using ePart = BossSelectRes::ePart;
    GameUiObject& Ui(ePart part) const { return (*m_Res)[part]; }
    void StartAnim(bool in);
    void ShowList();
    void ContCells();
    void Pressed(eUiBtnType type);
    void Answered(bool success, int32_t code);

    Ptr<BossSelectRes> m_Res;
    Ref<UiScrollList> m_List;
    std::vector<int32_t> m_NoteIdList;
    size_t m_AnimeIndex = 0;  // the next one to come in
    bool m_Shown = false, m_Scrolls = false, m_Decided = false;
};
