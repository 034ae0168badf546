#include "ui/GameUiTouchEff.h"

#include "engine/canvas/CanvasRect.h"
#include "engine/device/Input.h"
#include "framework/sys/SystemManager.h"
#include "ui/GameUiObject.h"
#include "ui/InputManager.h"

GameUiTouchEff::~GameUiTouchEff() = default;

bool GameUiTouchEff::ContLoadMain() {
    m_TouchEffObject = GameUiObject::Create(UI_TOUCH_EFF_LAYOUT, GameUiObject::eCanvasType::SYSTEM);
    return true;
}

void GameUiTouchEff::ContMain() {
    if (!m_TouchEffObject || !m_TouchEffObject->Root()) return;
    if (!m_IsInitFlg) {
        if (!m_TouchEffObject->ChkInitLayout()) return;
        m_TouchEffObject->Root()->GetRect()->SetSizeDelta({});
        m_TouchEffObject->SetInOutLayer("root_touch_ef_img_touch_ef_04");
        m_TouchEffObject->SetInOutAnime("e_00", "e_00");
        m_IsInitFlg = true;
        return;
    }
    if (!Input::IsButtonPressed(0) && !Input::IsButtonPressed(1)) return;
    SceneObject* root = m_TouchEffObject->Root();
    root->SetLastSibling();
    auto* touch = InputManager::Instance() ? InputManager::Instance()->GetTouchInfo(0) : nullptr;
    if (!touch) return;
    Vec2 half = SystemManager::BaseScreenHalfSize;
    root->SetLocalPosition({touch->appPosition.x - half.x, half.y - touch->appPosition.y, 0});
    m_TouchEffObject->SetInOutAnime("s_00", "e_00");
}
