#include "features/profile/MenuUiStatusFriend.h"

#include <algorithm>

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/guild/GuildOtherUserDataGetCom.h"
#include "features/guild/GuildRequests.h"
#include "features/guild/members/MenuGuildApplicationApproval.h"
#include "features/profile/FriendCom.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "features/profile/MenuUiStatusFriendForm.h"
#include "framework/screen/MenuMan.h"
#include "presentation/CardLLayout.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/GameUiContDialog.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Step = MenuUiStatusFriend::eStepMain;
using Tab = SceneHome::SceneTab;

namespace {
constexpr int32_t GUILD_BOSS = 1, GUILD_UNDER_BOSS = 2;
}  // namespace

// What a button asks for: the question, if there is one, the step that waits for its answer, and the step that sends.
struct MenuUiStatusFriend::Wish {
    bool MenuUiStatusFriend::*request;
    int32_t question;
    eStepMain check, access;
};
const MenuUiStatusFriend::Wish MenuUiStatusFriend::WISHES[] = {
    {&MenuUiStatusFriend::m_FriendAppReq, 0, Step::NONE, Step::APP_ACCESS},
    {&MenuUiStatusFriend::m_FriendUnAppReq, 1386, Step::UNAPP_CHECK, Step::UNAPP_ACCESS},
    {&MenuUiStatusFriend::m_FriendReleaseReq, 1390, Step::FRI_RELEASE_CHK, Step::FRI_RELEASE},
    {&MenuUiStatusFriend::m_ApplyPermitReq, 1392, Step::PERMIT_CHECK, Step::PERMIT_ACCESS},
    {&MenuUiStatusFriend::m_ApplyRejectReq, 1393, Step::REJECT_CHECK, Step::REJECT_ACCESS},
    {&MenuUiStatusFriend::m_FriendBlockReq, 1394, Step::FRI_BLOCK_CHK, Step::FRI_BLOCK},
    {&MenuUiStatusFriend::m_FriendUnBlockReq, 0, Step::NONE, Step::FRI_UN_BLOCK}};

MenuUiStatusFriend::MenuUiStatusFriend() { m_Instance = this; }
MenuUiStatusFriend::~MenuUiStatusFriend() = default;

// --- Life

void MenuUiStatusFriend::ResInsert() {
    m_MenuUiStatusFriendRes = ResCreate<MenuUiStatusFriendRes>();
    MenuHomeBase::ResInsert();
}
void MenuUiStatusFriend::FormInsert() {
    m_MenuUiStatusFriendForm_Normal = FormCreate<MenuUiStatusFriendForm_Normal>();
    m_MenuUiStatusFriendForm_Apply = FormCreate<MenuUiStatusFriendForm_Apply>();
    SetUpForm(*m_MenuUiStatusFriendForm_Normal);
    SetUpForm(*m_MenuUiStatusFriendForm_Apply);
    SetStep(Step::CONT_WAIT);
    MenuHomeBase::FormInsert();
}
void MenuUiStatusFriend::SetUpForm(MenuUiStatusFriendFormBase& form) {
    form.SetResBase(m_MenuUiStatusFriendRes);
    const Ref<MenuUiStatusFriend> self = this;
    form.UserDataAccess = [self, to = Ref<MenuUiStatusFriendFormBase>(&form)](int64_t userId) {
        if (!self) return;
        auto com = self->ComCreate<GuildOtherUserDataGetCom>();
        com->SetUserId(userId);
        com->ComEndFunc = [to, userId](auto& data) {
            if (to) to->SetUserData(userId, data);
        };
    };
    form.GuildDataAccess = [self](int64_t guildId, auto task, auto taskError) {
        if (!self) return;
        auto com = self->ComCreate<GuildRequestCom<NetGuildGetGuildInfo>>();
        com->m_Param = {.guildId = guildId};
        com->ComEndFunc = [task, taskError](auto* guild, int32_t) { guild ? task(*guild) : taskError(); };
    };
    form.UserLikeAccess = [self](int64_t userId, auto task) {
        if (self) self->ComCreate<UserExecLikeCom>()->SetSendData(userId, std::move(task));
    };
}
void MenuUiStatusFriend::ContRelease() {
    if (m_Instance == this) m_Instance = nullptr;
}

// --- Open and closed

MenuUiStatusFriendFormBase* MenuUiStatusFriend::Form() const {
    if (m_IsApplyLayout) return m_MenuUiStatusFriendForm_Apply;
    return m_MenuUiStatusFriendForm_Normal;
}
void MenuUiStatusFriend::Open(int64_t userId, bool, bool, int64_t applyId, bool isScout) {
    if (!m_MenuUiStatusFriendForm_Normal) return;
    m_OpenWait = true;
    m_IsApplyLayout = applyId >= 0;
    Form()->Open(userId);
    // Fresh, before the player follows anybody here. No screen waits for it that only has this window.
    if (!std::exchange(m_HasFollows, true)) ComCreate<FriendGetFollowListCom>();
    m_MenuUiStatusFriendForm_Apply->m_ApplyId = applyId;
    m_MenuUiStatusFriendForm_Apply->m_IsScout = isScout;
}
void MenuUiStatusFriend::Close() {
    if (Form()) Form()->Close();
}
bool MenuUiStatusFriend::IsOpen(bool notWait) const {
    if (m_OpenWait && !notWait) return true;
    return Form() && Form()->IsOpen() && !Form()->IsLoading();
}
bool MenuUiStatusFriend::IsClose() const { return !m_OpenWait && Form() && !Form()->IsOpen(); }
bool MenuUiStatusFriend::IsCloseComp() const { return IsClose() && !Form()->IsInOutPlaying(); }

void MenuUiStatusFriend::SetInOutAnim(bool isIn) {
    if (Form()) Form()->SetInOutRootLayout(isIn);
}
void MenuUiStatusFriend::SetArrowVisible(bool visible) {
    if (Form()) Form()->SetArrowVisible(visible);
}
int32_t MenuUiStatusFriend::SiblingIndexMax() const { return Form() ? Form()->SiblingIndexMax() : 0; }
int32_t MenuUiStatusFriend::SiblingIndexMin() const { return Form() ? Form()->SiblingIndexMin() : 0; }
void MenuUiStatusFriend::SetActiveSpine(bool active) {
    auto* res = m_Instance ? m_Instance->m_MenuUiStatusFriendRes.Get() : nullptr;
    if (res && res->m_CardLayout) res->m_CardLayout->ShowModel(active && !m_Instance->IsCloseComp());
}
void MenuUiStatusFriend::SetOpenSameGuildMenbersStatusFlag() {
    if (m_MenuUiStatusFriendRes) m_MenuUiStatusFriendRes->m_SetOpenSameGuildMenbersStatusFlag = true;
}
int64_t MenuUiStatusFriend::GetUserGuildId() const {
    auto* user = Form() ? Form()->GetUserData() : nullptr;
    return user ? user->guildId : 0;
}

void MenuUiStatusFriend::ForceStepReset() {
    if (IsOpen(true)) Rest();
}
void MenuUiStatusFriend::Rest() {
    if (Form()) Form()->AllButtonTouchSet(true);
    SetStep(Step::CONT_WAIT);
}
void MenuUiStatusFriend::WaitChatMode() {
    auto* bar = HomeBottomButton::Instance();
    auto* user = Form()->GetUserData();
    if (!IsIdle() || !bar || !user) return;
    bar->OpenFriendChat(Form()->SelectUserId(), user->userName, user->friendType > 1);
    Form()->AllButtonTouchSet(false);
    SetStep(Step::OPEN_CHAT);
}

// --- Each frame

void MenuUiStatusFriend::ContMain() {
    if (!Is_Ready()) return;
    if (std::exchange(m_StepMain, m_StepMainReq) != m_StepMainReq) m_CntStepMain = -1;
    ++m_CntStepMain;
    if (Form() && !Form()->IsLoading()) m_OpenWait = false;
    ContStep();
}

void MenuUiStatusFriend::ContStep() {
    switch (m_StepMain) {
        case Step::CONT_WAIT:
            return ContWait();
        case Step::OPEN_CHAT:
            if (HomeBottomButton::IsExist() && HomeBottomButton::Instance()->IsOpenChat()) Rest();
            return;
        default:
            if (m_CntStepMain == 0) Send();
    }
}

void MenuUiStatusFriend::ContWait() {
    auto* user = Form()->GetUserData();
    for (auto& wish : WISHES) {
        if (!std::exchange(this->*wish.request, false) || !user) continue;
        SetStep(wish.question ? wish.check : wish.access);
        if (wish.question) Ask({.text = ComMes(wish.question, {user->userName})}, this, SendOnYes(wish.access));
    }
    if (std::exchange(m_ScoutReq, false) && user) AskScout();
}

void MenuUiStatusFriend::AskScout() {
    const auto post = static_cast<int16_t>(GameUser::m_GuildPost);
    if (post != GUILD_BOSS && post != GUILD_UNDER_BOSS) {
        return TellAndRest({.text = ComMes(common_GuildBossAndUnderBossMes_2), .buttons = eAsk::OK});
    }
    SetStep(Step::SCOUT_WAIT);
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogInput2(
                ComMes(common_GuildApplyMessage002),
                ComMes(Form()->GetUserData()->applyAggregationFlg > 0 ? common_GuildApplyMessage001_2
                                                                      : common_GuildApplyMessage001));
            GameUiContDialog::SetInputDialogText(ComKeyboard::eHeaderType::INPUT_SCOUT,
                                                 ComMes(common_InputDialogComment009),
                                                 ComMes(common_InputDialogExp009));
        },
        this, SendOnYes(Step::SCOUT_ACCESS));
}

std::function<void(eUiBtnType)> MenuUiStatusFriend::SendOnYes(eStepMain access) {
    return [this, access](eUiBtnType answer) { answer == eUiBtnType::Yes ? SetStep(access) : Rest(); };
}
void MenuUiStatusFriend::TellAndRest(const Question& notice) {
    SetStep(Step::END_COM);
    Ask(notice, this, &MenuUiStatusFriend::Rest);
}
// The request has said why it failed.
void MenuUiStatusFriend::RestAfterNotice() {
    SetStep(Step::END_COM);
    AfterNotice(this, &MenuUiStatusFriend::Rest);
}
void MenuUiStatusFriend::ReturnToGuild() {
    SetStep(Step::RETURN_GUILD);
    AfterNotice(this, [this] {
        SceneHome::Transition(Tab::SCENE_GUILD, {}, true);
        SetStep(Step::CONT_WAIT);
    });
}

// --- Requests

void MenuUiStatusFriend::Push(Ptr<MenuStackBase> request) {
    m_Request = request;
    MenuMan::MenuStackPush(std::move(request));
}
void MenuUiStatusFriend::Pop() { MenuMan::MenuStackPop(m_Request); }

void MenuUiStatusFriend::Send() {
    const int64_t userId = Form()->SelectUserId();
    const Ref<MenuUiStatusFriend> self = this;
    const auto end = [self](bool success) {
        if (self) self->EndRelation(success);
    };
    switch (m_StepMain) {
        case Step::APP_ACCESS:
            return Push(New<FriendFollowUserComStack>(userId, end));
        case Step::UNAPP_ACCESS:
            return Push(New<FriendUnfollowerUserComStack>(userId, end));
        case Step::FRI_RELEASE:
            return Push(New<FriendUnFollowUserComStack>(userId, end));
        case Step::FRI_BLOCK:
            return Push(New<FriendBlockUserComStack>(userId, end));
        case Step::FRI_UN_BLOCK:
            return Push(New<FriendUnBlockUserComStack>(userId, end));
        case Step::SCOUT_ACCESS:
            return GuildRequest<NetGuildApplyScout>({userId, GameUiContDialog::GetInputString()},
                                                    [self](auto* reply, int32_t code) {
                                                        if (self) self->EndScout(reply, code);
                                                    });
        case Step::PERMIT_ACCESS:
        case Step::REJECT_ACCESS:
            break;
        default:
            return;
    }
    const int64_t applyId = m_MenuUiStatusFriendForm_Apply->m_ApplyId;
    using Status = GuildAcceptStatus::eStatus;
    const auto status = static_cast<int16_t>(m_StepMain == Step::PERMIT_ACCESS ? Status::PERMIT : Status::REJECT);
    const auto answered = [self](auto* reply, int32_t code) {
        if (self) self->EndApply(reply, code);
    };
    if (m_MenuUiStatusFriendForm_Apply->m_IsScout)
        GuildRequest<NetGuildAcceptScout>({applyId, status}, answered);
    else
        GuildRequest<NetGuildAcceptGuild>({applyId, status}, [self, answered](auto* reply, int32_t code) {
            if (self && reply && self->m_FriendJoinFunc) self->m_FriendJoinFunc(*reply);
            answered(reply, code);
        });
}

// The relation as the page knows it follows; what the server's list says comes with the next page.
void MenuUiStatusFriend::EndRelation(bool success) {
    Pop();
    auto* user = Form()->GetUserData();
    if (!success || !user) return RestAfterNotice();
    const auto tell = [&](int32_t message) {
        TellAndRest({.text = ComMes(message, {user->userName}), .buttons = eAsk::CLOSE, .header = "img_c_win_hd_01"});
    };
    const auto call = [id = Form()->SelectUserId()](auto& done) {
        if (auto act = done) act(id);
    };
    const bool follows = user->friendType == 1 || user->friendType == 3;
    switch (m_StepMain) {
        case Step::APP_ACCESS:
            AddFollow();
            user->friendType += 2;
            tell(1402);
            call(m_FriendAppFunc);
            break;
        case Step::UNAPP_ACCESS:
            if (follows) --user->friendType;
            tell(1407);
            call(m_FriendUnAppFunc);
            break;
        case Step::FRI_RELEASE:
            std::erase_if(*GameUser::m_FollowList,
                          [&](auto& entry) { return entry->userId == Form()->SelectUserId(); });
            user->friendType -= 2;
            tell(1403);
            call(m_FriendReleaseFunc);
            break;
        case Step::FRI_BLOCK:
            if (follows) --user->friendType;
            user->blockFlag += 2;
            tell(1405);
            call(m_FriendBlockFunc);
            break;
        default:
            user->blockFlag -= 2;
            tell(1406);
            call(m_FriendUnBlockFunc);
    }
    Form()->UpDataFriendAppBtn();
    Form()->UpdateFriendIcon();
}

void MenuUiStatusFriend::AddFollow() {
    auto& list = *GameUser::m_FollowList;
    auto& user = *Form()->GetUserData();
    if (GameUser::IsUserFollow(Form()->SelectUserId())) return;
    auto entry = std::make_shared<GameUser::sFollowList>();
    entry->userId = Form()->SelectUserId();
    entry->userName = user.userName;
    entry->playerLevel = user.playerLevel;
    entry->lastAccessDate = user.lastAccessDate;
    entry->profile = user.profile;
    entry->guildId = user.guildId;
    entry->guildName = user.guildName;
    entry->legionId = static_cast<int16_t>(user.legionBasicData.legionId);
    entry->vipOverlapNum = static_cast<int32_t>(user.vipIdList.size());
    if (!user.avatarReserveList.empty()) entry->SetLeader(user.avatarReserveList[0]);
    list.push_back(std::move(entry));
}

void MenuUiStatusFriend::EndScout(const NetGuildApplyScout::DecodeData* reply, int32_t code) {
    auto* user = Form()->GetUserData();
    if (!reply) return GuildRequestResult::IsGuildChanged(code) ? ReturnToGuild() : RestAfterNotice();
    if (!user) return Rest();
    user->scoutFlg = 1;
    Form()->UpDataFriendAppBtn();
    if (auto done = m_FriendScoutFunc) done(*reply, Form()->SelectUserId());
    TellAndRest({.text = user->userName + "を自分の連合に勧誘しました。", .buttons = eAsk::CLOSE});
}

void MenuUiStatusFriend::EndApply(bool success, int32_t code) {
    using Approval = MenuGuildApplicationApprovalStack;
    auto& apply = *m_MenuUiStatusFriendForm_Apply;
    const bool permitted = m_StepMain == Step::PERMIT_ACCESS, atGuild = SceneHome::GetNowScene() == Tab::SCENE_GUILD;
    if (auto stack = MenuMan::FindStackType<MenuFriendStatusStack>()) stack->ForceActive();
    Close();
    if (auto* bar = HomeBottomButton::Instance()) {
        if (apply.m_IsScout && permitted && success) bar->ResetGuildChat();  // it was another guild's
        bar->UpdateChat();
    }
    Rest();
    Approval::UpDataApplyList(apply.m_IsScout ? Approval::ApplyListType::SCOUT : Approval::ApplyListType::GUILD,
                              {apply.m_ApplyId});
    if (apply.m_IsScout) {
        if (permitted && success && atGuild) ReturnToGuild();
    } else if (GuildRequestResult::IsGuildChanged(code)) {
        if (atGuild) return ReturnToGuild();
        if (auto* header = HomeResource::Instance()) header->UpdateHomeList();
    }
}
