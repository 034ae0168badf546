#include "features/quest/MenuQuestHelperSort.h"

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "framework/screen/MenuMan.h"
#include "scenes/GameSceneBase.h"

using Form = QuestHelperSortLayoutForm;
using Btn = eUiBtnType_;

const std::vector<SortGroup>& Form::Groups() const {
    using Group = SortGroup;
    static const std::vector<Group> GROUPS = {
        {&SortChoice::m_FilterFlag, Group::BITS, 0, 6, Group::STYLE, {0, 1, 2, 3, 4, 5}},
        {&SortChoice::m_FilterTypeFlag, Group::BITS, 23, 5, Group::TYPE, {-1, 1, 2, 3, 4}},
        {&SortChoice::m_SortType, Group::ONE, 11, 8, Group::TEXT, {}}};
    return GROUPS;
}

void Form::ContInitStart() {
    auto* window = m_SortLayout ? m_SortLayout->RootLayout() : nullptr;
    if (!window) return;
    window->SetInOutLayer("root_mw_sort_set_1_set_mw_sort_set_1");
    SortWindowForm::ContInitStart();
    for (auto [button, text] : {std::pair{Btn::Decide, 8},
                                {Btn::Cancel, 5},
                                {Btn::Btn11, 17},
                                {Btn::Btn12, 18},
                                {Btn::Btn13, 19},
                                {Btn::Btn15, 20},
                                {Btn::Btn16, 21},
                                {Btn::Btn17, 22},
                                {Btn::Btn18, 23}})
        window->SetBtnText(button, GameMessage::GetUiMes(text));
    for (auto type :
         {Btn::Btn14, Btn::Btn19, Btn::Btn20, Btn::Btn21, Btn::Btn22, Btn::Btn28, Btn::Btn29, Btn::Btn30, Btn::Btn31})
        window->SetButtonVisible(type, false);
    window->SetLayerDisp("sw_set_mw_sort_set_1_equip", false);
    window->SetLayerDisp("sw_set_mw_sort_set_1_friends", true);
    SetAnimInReq();
    GameSound::Instance()->PlaySeSys(eSeSys::OPEN);
}

void Form::Remember(const SortChoice& choice) {
    m_Now = choice;
    m_Closing = true;
}
bool Form::IsWindowClose() const {
    return m_Closing && m_SortLayout && m_SortLayout->RootLayout()->ChkInOutAnimOutComp();
}

// --- The menu

void MenuQuestHelperSort::ResInsert() {
    m_SortRes = ResCreate<QuestHelperSortRes>();
    JobAdd(&MenuQuestHelperSort::JobExec);
}
void MenuQuestHelperSort::FormInsert() {
    m_SortForm = FormCreate<QuestHelperSortLayoutForm>();
    m_SortForm->SetResBase(m_SortRes);
    m_SortForm->m_Now = {.m_SortType = m_Sort, .m_FilterFlag = m_FilterAttribute, .m_FilterTypeFlag = m_FilterType};
    m_JobMode = JOB_MODE::WINDOW_CLOSE;
}
void MenuQuestHelperSort::Release() {
    m_JobMode = JOB_MODE::FINISH;
    if (auto stack = MenuMan::FindStackType<MenuQuestHelperSortStack>()) MenuMan::MenuStackPop(stack);
}
void MenuQuestHelperSort::JobExec() {
    if (m_JobMode != JOB_MODE::WINDOW_CLOSE || !m_SortForm->IsWindowClose()) return;
    Ptr<MenuBase> held = this;
    m_JobMode = JOB_MODE::IDLE;
    const SortChoice chosen = m_SortForm->m_Now;
    if (SortSetFunc) SortSetFunc(chosen.m_SortType, chosen.m_FilterFlag, chosen.m_FilterTypeFlag);
    PrevFunc ? PrevFunc() : Release();
}
