#include "features/guild/GuildScreen.h"

#include "assets/GameSound.h"
#include "data/player/GameUser.h"
#include "features/guild/GuildLayoutRes.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "features/profile/MenuUiStatusFriendBase.h"
#include "features/profile/MenuUiStatusPlayer.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/GameManager.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiObject.h"
#include "ui/home/HomeBottomButton.h"

void GuildScreen::Destroy() {
    m_HeaderBack.Clear();
    MenuHomeBase::Destroy();
}

void GuildScreen::Leave() {
    Ptr<GuildScreen> held = this, host = m_Host.Get();
    MenuMan::MenuStackPop(m_Stack);
    if (auto left = Prev)
        left();
    else if (host)
        host->MenuPrev();
}

namespace {
// A change of screens would take away what the player is still to read.
Task Reload() {
    while (GameUiDialogMain::Instance()->GetDialogInitialize()) co_await NextFrame();
    if (GameSceneBase::ChkErrorAccess()) co_return;
    SceneHome::ResetPrevList();
    SceneHome::Transition(SceneHome::SceneTab::SCENE_GUILD, {}, true);
}
}  // namespace
void GuildScreen::ReloadGuild() { GameManager::Instance()->StartTask(Reload()); }
void GuildScreen::ReloadChangedGuild() {
    if (auto* bar = HomeBottomButton::Instance()) bar->ResetGuildChat();
    ReloadGuild();
}

// --- A player's profile

bool GuildScreen::OpenProfile(int64_t userId, bool isGuildMember) {
    auto* own = MenuUiStatusPlayerBase::Instance();
    auto* other = MenuUiStatusFriendBase::Instance();
    if (userId == GameUser::m_UserId ? !own || own->IsOpen() || !MenuUiStatusPlayer::Instance()  // it lies below
                                     : !other || !MenuUiStatusFriend::Instance())
        return false;
    m_Profile = PROFILE_OPENS;
    m_IsOwnProfile = userId == GameUser::m_UserId;
    if (m_IsOwnProfile)
        own->Initialize();
    else
        other->Initialize(userId, GameUser::IsUserFollow(userId), isGuildMember, -1, false);
    return true;
}
void GuildScreen::ContProfile() {
    if (m_Profile == PROFILE_NONE) return;
    auto* own = MenuUiStatusPlayerBase::Instance();
    auto* other = MenuUiStatusFriend::Instance();
    // Another player's may lie over the own one, which waits below this screen.
    if (m_IsOwnProfile ? own && (own->IsOpen() || own->IsOpening()) : other && other->IsOpen(true)) {
        m_Profile = PROFILE_OPEN;
    } else if (m_Profile == PROFILE_OPEN) {
        m_Profile = PROFILE_NONE;
    }
}

// --- A window

void GuildWindow::ResInsert() {
    m_WindowRes = ResCreate<GuildLayoutRes>()->Setup("Layout/m_guild/" + m_Name + "_layout_root", true);
    GuildScreen::ResInsert();
}
GameUiObject& GuildWindow::Ui() const { return *m_WindowRes->UiObject(); }

void GuildWindow::FormInsert() {
    Ui().SetInOutLayer(m_Name + "_set_" + m_Name.substr(std::string_view("root_").size()));
    m_MenuButton->AddButton(&Ui(), {}, Late(this, &GuildWindow::OnButton), {});
    InitLayout();
    Ui().SetCanvasType(GameUiObject::eCanvasType::OVER);
    Open();
}
void GuildWindow::Open() {
    m_State = OPEN;
    Ui().SetInOutAnimInReq();
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
    TakeHeader();
}
void GuildWindow::Close() {
    if (m_State != OPEN) return;
    m_State = CLOSE;
    Ui().SetInOutAnimOutReq();
}
void GuildWindow::Back() {
    if (CanClose()) Close();
}

void GuildWindow::ContMain() {
    if (m_State == OPEN) ContWindow();
    if (m_State != CLOSE || !Ui().ChkInOutAnimOutComp()) return;
    m_State = CLOSED;
    Closed();
}

void GuildWindow::OnButton(eUiBtnType type) {
    if (m_State != OPEN) return;
    if (type == eUiBtnType::Close || type == eUiBtnType::Scr || type == eUiBtnType::Cancel) return Back();
    Pressed(type);
}
