#include "features/salon/talk/SalonMenuLecture.h"

void SalonMenuLecture::FormInsert() {
    NotBuilt("the talk with a hostess");
    m_MenuRet = eMenuStack::SALON_TOP;
    m_IsEnd = true;
}
