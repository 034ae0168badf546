#include "features/guild/MenuGuildMenuWindow.h"

#include "data/messages/GameMessage.h"
#include "features/guild/members/MenuGuildApplicationApproval.h"
#include "features/guild/members/MenuGuildUserList.h"
#include "features/guild/search/MenuGuildSearch.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/lobby/GvGTopWindows.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "game/UtilGame.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/Ask.h"
#include "ui/GameUiObject.h"
#include "ui/UiBadges.h"

using Window = MenuGuildMenuWindow;
using Btn = eUiBtnType_;
using Wait = TutoCommandStepList::eTutoCommandStepDef;

namespace {
bool IsTutorial() { return GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG011); }
}  // namespace

void Window::InitLayout() {
    const GuildData& guild = *GetGuildData();
    auto& ui = Ui();
    ui.SetText(0, ComMes(common_GuildGuide));
    if (guild.gvgProxyEntryFlg == 1 || guild.gvgBattleFlg == 1 || guild.m_DisableGvG)
        ui.SetButtonForceOff(Btn::Btn02, false);
    if (guild.memberNum >= 2) ui.SetButtonForceOff(Btn::Btn03, false);
    if (IsTutorial())
        for (auto* button : {"con_btn_close", "con_btn_scr", "con_btn_00", "con_btn_01", "con_btn_02", "con_btn_03",
                             "con_btn_04", "con_btn_05", "con_btn_06", "con_btn_07"})
            ui.SetBtnRaycastTarget(button, false);
    using Use = UiNoticeLayout::eUseType;
    m_NewBadge = UiNoticeLayout::Create(&ui, "c_parts_notice_01", Use::EXCLAMATION);
    m_NoraBadge = UiNoticeLayout::Create(&ui, "c_parts_notice_02", Use::EXCLAMATION);
    ShowBadges();
}
void Window::ShowBadges() {
    m_NewBadge->SetMark(GetGuildData()->OpenRequests() > 0);
    m_NoraBadge->SetMark(GetGuildData()->applyAggregationFlg > 0);
}
void Window::ContRelease() {
    for (auto* badge : {&m_NewBadge, &m_NoraBadge}) UtilGame::SafeRelease(*badge);
}

void Window::ContWindow() {
    if (!IsTutorial() || Ui().ChkInOutAnimPlayingAll() ||
        GameTuto::Instance()->GetStepScriptNeedInput() != Wait::STEP_GVG_TOP_MENU_BUTTON_WAIT)
        return;
    Ui().SetBtnRaycastTarget("con_btn_01", true);
    GameTuto::Instance()->SetStepScriptNext();
}

void Window::Pressed(eUiBtnType type) {
    static constexpr std::pair<Btn::Type, MenuKind> WAYS[] = {{Btn::Btn00, MenuKind::GVG_ORDER},
                                                              {Btn::Btn01, MenuKind::GVG_UNIT},
                                                              {Btn::Btn02, MenuKind::GVG_PROXY_ENTRY},
                                                              {Btn::Btn03, MenuKind::SORO_GUILD_APPLICATION},
                                                              {Btn::Btn04, MenuKind::GUILD_SEARCH_SELECT},
                                                              {Btn::Btn05, MenuKind::APPLICATION_APPROVAL},
                                                              {Btn::Btn06, MenuKind::SCOUT},
                                                              {Btn::Btn07, MenuKind::ORGANIZATION_CHART}};
    for (auto [button, kind] : WAYS)
        if (button == type) return Go(kind);
}

void Window::Go(MenuKind kind) {
    if (kind == MenuKind::SCOUT && !GetGuildData()->IsLeader()) return Tell(ComMes(common_GuildBossAndUnderBossMes_2));
    if (kind == MenuKind::GVG_UNIT && IsTutorial() &&
        GameTuto::Instance()->GetStepScriptNeedInput() == Wait::STEP_GVG_TOP_GVG_ORG_BUTTON_WAIT)
        GameTuto::Instance()->SetStepScriptNext();
    m_NextMenuKind = kind;
    Close();
}

// Some ways end the window; from the others it opens again.
void Window::Closed() {
    auto host = m_Host;
    switch (std::exchange(m_NextMenuKind, MenuKind::TOP)) {
        case MenuKind::SCOUT:
            return OpenGuildScreen<MenuGuildUserList>(this);
        case MenuKind::GUILD_SEARCH_SELECT:
            return OpenGuildScreen<MenuGuildSearchSelect>(this);
        case MenuKind::APPLICATION_APPROVAL:
            return MenuMan::MenuStackPush(New<MenuGuildApplicationApprovalStack>(this));
        case MenuKind::GVG_ORDER:
            GvGBtlStateContext::CreateInstance()->UnlockOrderNum = GetGuildData()->goreiNum;
            return MenuMan::MenuStackPush(
                New<MenuGvGTopOrderSettingStack>(std::function<void()>(Late(this, &Window::MenuPrev))));
        case MenuKind::ORGANIZATION_CHART:
            Leave();
            return host->OpenChart(MenuKind::MENU_WINDOW);
        case MenuKind::GVG_UNIT:
            Leave();
            return host->MenuTransition(MenuKind::GVG_UNIT);
        case MenuKind::GVG_PROXY_ENTRY:
            Leave();
            return host->MenuTransition(MenuKind::GVG_PROXY_ENTRY);
        case MenuKind::SORO_GUILD_APPLICATION:
            Leave();
            return host->MenuTransition(MenuKind::SORO_GUILD_APPLICATION);
        default:
            return Leave();
    }
}

void Window::MenuPrev() {
    if (auto* profile = MenuUiStatusFriend::Instance())
        profile->m_FriendScoutFunc = Late(this, [this](auto&, int64_t) { GetGuildData()->applyAggregationFlg = 0; });
    ShowBadges();
    Open();
}
