#include "features/legion/LegionMenu.h"

#include "features/legion/LegionLeaderSelect.h"
#include "features/legion/LegionTopMenu.h"
#include "framework/screen/MenuMan.h"
#include "ui/home/HeaderAndBar.h"

void LegionMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreate<LegionMenu>();
}

LegionMenu::LegionMenu() { LegionMgr::Create(); }

void LegionMenu::ComInsert() {
    if (!LegionMgr::IsAssigned()) return;
    ComCreate<LegionGetLegionInfoCom>()->onSucceeded = [](auto& info) { LegionMgr::SetNetGetLegionInfo(info); };
}
void LegionMenu::FormInsert() {
    if (LegionMgr::IsAssigned()) return OpenTop();
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
    m_DramaMode.PlayReq(LegionMgr::GetTutorialDramaId());
    m_Step = DRAMA;
}
void LegionMenu::ContMain() {
    if (m_Step == DRAMA) {
        m_DramaMode.Update();
        if (!m_DramaMode.IsFinished()) return;
        m_Step = SELECT;
        MenuMan::MenuStackPush(New<LegionLeaderSelectMenuStack>(true, LegionMgr::eLegionSelectType::TUTO));
    } else if (m_Step == SELECT && MenuMan::IsCurrentMenuType<LegionMenuStack>()) {
        m_Step = OPEN;
        ComCreate<LegionGetLegionInfoCom>()->onSucceeded = Late(this, [this](auto& info) {
            LegionMgr::SetNetGetLegionInfo(info);
            OpenTop();
        });
    }
}
void LegionMenu::OpenTop() {
    m_Step = OPEN;
    MenuMan::MenuStackPush(New<LegionTopMenuStack>());
}
