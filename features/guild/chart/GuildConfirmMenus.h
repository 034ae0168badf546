#pragma once
#include "features/guild/GuildScreen.h"
#include "ui/GameUiObject.h"

// Screens of their own for a change of posts and for an expulsion. The chart asks with dialogs, so they are empty.
class MenuGuildPostChange : public GuildScreen {};
class MenuGuildExpulsion : public GuildScreen {};
using MenuGuildPostChangeStack = GuildScreenStack<MenuGuildPostChange>;
using MenuGuildExpulsionStack = GuildScreenStack<MenuGuildExpulsion>;

// Shows a layout of theirs as soon as it is there.
class GuildPostChangeLayoutForm : public FormBase {
public:
    GuildPostChangeLayoutForm() { JobAdd(&GuildPostChangeLayoutForm::JobExec); }
    Ptr<GuildPostChangeLayoutForm> Setup(Ptr<GameUiObject> obj) {
        m_UiObj = std::move(obj);
        return this;
    }
    void SetActive(bool active) override {
        if (m_UiObj) m_UiObj->SetRaycastTargetTemp(active);
    }

private:
    void JobExec() {
        if (m_Shown || !m_UiObj || !m_UiObj->ChkInitLayout()) return;
        m_Shown = true;
        m_UiObj->SetActive(true);
        m_UiObj->SetCanvasType(GameUiObject::eCanvasType::UI);
    }
    Ptr<GameUiObject> m_UiObj;
    bool m_Shown = false;
};
