#pragma once
#include "framework/screen/MenuStackBase.h"

// Shows a character large, over the present screen. One at a time: whoever opens it looks for another first.
class MenuCardViewerStack : public MenuStackBase {
public:
    explicit MenuCardViewerStack(int32_t id) : m_CardId(id) {}  // the character's master id
    void MenuInsert() override;
    const int32_t m_CardId;
};
