#include "features/presents/PresentChoiceWindow.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "framework/screen/MenuMan.h"
#include "ui/GameUiObject.h"

void PresentChoiceForm::ContInitStart() {
    if (!m_SortLayout || !m_SortLayout->RootLayout()) return;
    auto& window = *m_SortLayout->RootLayout();
    window.SetInOutLayer("root_mw_sort_" + Name() + "_set_mw_sort_" + Name());
    SortWindowForm::ContInitStart();
    window.SetBtnText(eUiBtnType::Decide, ComMes(common_Decide));
    window.SetBtnText(eUiBtnType::Cancel, ComMes(common_Cancel));
    window.SetText(1, ComMes(common_Filter));
    SetTexts(window);
    SetAnimInReq();
    m_Opened = true;
}
void PresentChoiceForm::Opened() { GameSound::Instance()->PlaySeSys(eSeSys::OPEN); }

void PresentChoiceMenu::ContMain() {
    if (m_Answered || !m_Window || !m_Window->m_Opened || m_Window->IsOpen()) return;
    m_Answered = true;
    m_Decided ? Decided() : MenuClose();
}
void PresentChoiceMenu::MenuClose() {
    const auto isMine = [this](auto& stack) {
        return stack && std::ranges::any_of(stack->m_MenuDataList, [&](auto& entry) { return entry.menu == this; });
    };
    if (isMine(MenuMan::m_MenuCurrent)) return MenuMan::MenuStackPop();
    auto found = std::ranges::find_if(MenuMan::m_MenuStackTbl, isMine);
    if (found != MenuMan::m_MenuStackTbl.end()) MenuMan::MenuStackPop(*found);
}
