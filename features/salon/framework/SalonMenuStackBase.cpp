/*
 * Builds the menu that belongs to the stack's type and reports when it is over. MenuInsert creates
 * it, IsEnd then polls it, and the menu's wish for the next screen is handed on through m_MenuRet.
 */
#include "features/salon/framework/SalonMenuStackBase.h"

#include "features/salon/talk/SalonMenuLecture.h"
#include "features/salon/talk/SalonMenuRankUp.h"
#include "scenes/SceneHome.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeResource.h"

SalonMenuStackBase::SalonMenuStackBase(eMenuStack menuType) : m_MenuType(menuType) {}
SalonMenuStackBase::~SalonMenuStackBase() = default;
void SalonMenuStackBase::SetSelectHostessInfo(Ptr<SalonHostessInfo> hostess) { m_SelHostessInfo = std::move(hostess); }

void SalonMenuStackBase::MenuInsert() {
    switch (m_MenuType) {
        case eMenuStack::HOSTESS_RANKUP:
            m_Base = MenuCreate<SalonMenuRankUp>();
            break;
        case eMenuStack::SALON_OUT:
            // Leaving the salon sets no m_Base, so IsEnd has no menu to wait for.
            MenuCreate<HomeResource>(MenuType::HEADER);
            SceneHome::Transition(SceneHome::SceneTab::SCENE_GVG_TOP);
            break;
        case eMenuStack::LECTURE: {
            auto talk = MenuCreate<SalonMenuLecture>();
            // The hostess must have been set before the push, as she is handed over just here.
            talk->SetLadyInfo(m_SelHostessInfo);
            m_Base = talk;
            CreateSystemButton();
            break;
        }
        default:
            break;
    }
    m_IsCreate = true;
}

// They stay on screen over the talk.
void SalonMenuStackBase::CreateSystemButton() { CreateHeaderAndBar(*this); }

bool SalonMenuStackBase::IsEnd() {
    if (!m_IsCreate || (m_Base && !m_Base->IsEnd()) || !MenuStackBase::IsFinish()) return false;
    if (m_Base) {
        // The wish is read before the menu that holds it is destroyed.
        m_MenuRet = m_Base->MenuRet();
        m_Base->MenuDestroy();
    }
    return true;
}
