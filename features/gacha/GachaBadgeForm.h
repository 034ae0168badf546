#pragma once
#include "framework/screen/FormBase.h"
#include "ui/GameUiObject.h"

// A count beside something that waits, for whichever screen wants one. Over its layout "c_parts/sub_c_parts_notice".
class GachaBadgeForm : public FormBase {
public:
    static constexpr int32_t NUM_MAX = 99;
    Ptr<GachaBadgeForm> Setup(Ptr<GameUiObject> object);
    void SetNum(int32_t num);  // "99+" above the most; below one it goes, and no later count shows it again
    bool IsReady() const { return m_UiObject && m_UiObject->ChkInitLayout(); }
    GameUiObject* UiObject() const { return m_UiObject; }

private:
    Ptr<GameUiObject> m_UiObject;
};
