#include "features/gacha/GachaBadgeForm.h"

#include "game/UtilGame.h"

Ptr<GachaBadgeForm> GachaBadgeForm::Setup(Ptr<GameUiObject> object) {
    m_UiObject = std::move(object);
    m_UiObject->SetInOutLayer("sub_c_parts_notice_set_c_parts_notice_txt");
    m_UiObject->SetInOutAnimInReq();
    return Ptr<GachaBadgeForm>(this);
}
void GachaBadgeForm::SetNum(int32_t num) {
    m_UiObject->SetText(0, UtilGame::GetNumberMsgCommaPlus(num, NUM_MAX));
    if (num < 1) m_UiObject->SetActive(false);
}
