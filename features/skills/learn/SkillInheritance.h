#pragma once
#include "features/home/HomeFormBase.h"
#include "features/home/HomeResBase.h"
#include "framework/screen/MenuHomeBase.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/shell/BackKey.h"
#include "ui/UiButtonTypes.h"
#include "ui/UiScrollListBase.h"

class CardILayout;
class ListPanelUnit01Layout;
class SkillInheritanceForm;
class UiScrollList;

// Whose skill is learned by whom, and what it takes.
struct SkillInheritanceChoice {
    int64_t learner = -1, source = -1;
    std::vector<int64_t> materials;  // in the order of choice
    std::vector<int16_t> items;
    std::vector<int32_t> counts;
    int32_t Rarity() const;  // of all of them
    int32_t Rate() const;    // of success, in percent
};

// One card that may teach its skill, or help with it.
class SkillInheritanceCell : public UiScrollCell {
public:
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float x, float y) override;  // a db id
    void Draw();

    Ref<SkillInheritanceForm> m_Form;

private:
    void Held(const UiButtonAnimeEventArgs& args);
    Ref<ListPanelUnit01Layout> m_PanelObject;
    Ptr<CardILayout> m_CardLayout;
    int64_t m_DbId = -1;
    float m_UiCardLongPressTimer = 0;
};

class SkillInheritanceRes : public HomeResBase {
public:
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    Ptr<GameUiObject> m_Bg, m_Fr, m_Tr, m_Tl, m_Br;
    Ref<UiScrollList> scrollList;
};

// First from whom, then with whose help. What is chosen is kept here, by card; the cells only draw it.
class SkillInheritanceForm : public HomeForm<SkillInheritanceRes> {
public:
    SkillInheritanceChoice m_Choice;
    std::function<void()> PrevAct, NextAct;  // out of the first step, out of the second one

    void ContInitStart() override;
    void SetActive(bool active) override;
    void Back();
    void OnClickCell(int64_t dbId);
    bool IsEnabled(int64_t dbId) const;
    bool IsCursor(int64_t dbId) const { return dbId == m_Choice.source; }
    int32_t GetSelectNo(int64_t dbId) const;  // from 1; -1: it does not help

private:
    void SetScrollItem(bool reset);
    void Pressed(eUiBtnType type);
    void ShowChoice();
    bool m_IsMulti = false;
};

// The screen on which a character's learning is prepared. `back` ends it and shows the opener again.
class SkillInheritanceMenuStack : public MenuStackBase {
public:
    SkillInheritanceMenuStack(int64_t learner, std::function<void()> back)
        : m_OriginalDbId(learner), m_BackBtn(std::move(back)) {}
    void MenuInsert() override;
    int64_t m_OriginalDbId;
    std::function<void()> m_BackBtn;
};

class SkillInheritanceMenu : public MenuHomeBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    int64_t OriginalDbId = -1;
    std::function<void()> BackAct;

private:
    Ptr<SkillInheritanceRes> m_Res;
    Ptr<SkillInheritanceForm> m_Form;
    BackKey m_BackKey;
};
