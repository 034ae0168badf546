#include "features/profile/MenuBaseFriendList.h"

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/guild/GuildOver.h"
#include "features/profile/FriendCom.h"
#include "features/profile/MenuFormFriendList.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "features/profile/MenuUiStatusFriendBase.h"
#include "features/status/MenuUiStatusItem.h"
#include "framework/screen/MenuCreateMissing.h"
#include "framework/screen/MenuMan.h"
#include "ui/Ask.h"

using Step = MenuBaseFriendList::eStepMain;
using Lists = sFollowListData;
using Followers = NetFriendGetFollowerPageList;
using Blocked = NetFriendGetBlockPageList;

namespace {
Lists::sPaged& PagesOf(Lists& lists, const Followers*) { return lists.m_Follower; }
Lists::sPaged& PagesOf(Lists& lists, const Blocked*) { return lists.m_Block; }
void Clear(Lists& lists, const Followers*) { lists.followerList.clear(); }
void Clear(Lists& lists, const Blocked*) { lists.blockList.clear(); }
}  // namespace

// --- The screen

void MenuStackFirendList::ComInsert() {
    ComCreate<FriendGetFollowListCom>()->SetFunc = [lists = m_FollowListData](auto& reply) { lists->Set(reply); };
    ComCreate<UserGetMyDataCom>()->SetFunc = [](auto& reply) { m_PlayerGuildId = reply.guildId; };
}
void MenuStackFirendList::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::FRIEND);
    MenuCreateMissing<MenuUiStatusFriendBase>(*this);
    MenuCreateMissing<MenuUiStatusFriend>(*this);
    MenuCreateMissing<MenuUiStatusItem>(*this);
    MenuCreate<MenuBaseFriendList>()->m_FollowListData = m_FollowListData;
}

MenuBaseFriendList::MenuBaseFriendList() = default;
MenuBaseFriendList::~MenuBaseFriendList() = default;

void MenuBaseFriendList::ResInsert() {
    m_ResFriendList = ResCreate<MenuResFriendList>();
    m_ResSortMenu = ResCreate<MenuResFriendSortMenu>();
    GameSound::Instance()->PlayBgm(eBgm::SYS_POPULARITY_POLL);
    MenuHomeBase::ResInsert();
}
void MenuBaseFriendList::FormInsert() {
    const Ref<MenuBaseFriendList> self = this;
    m_FormSortMenu = FormCreate<MenuFormFriendSortMenu>();
    m_FormSortMenu->SetResBase(m_ResSortMenu);
    m_FormFriendList = FormCreate<MenuFormFriendList>();
    m_FormFriendList->SetResBase(m_ResFriendList);
    m_FormFriendList->m_Lists = m_FollowListData.get();
    m_FormFriendList->m_SortMenu = m_FormSortMenu.Get();
    m_FormFriendList->m_Act = [self](Button button, auto& user) {
        if (self) self->Act(button, user);
    };
    m_FormFriendList->m_Search = [self](auto& id, auto& name) {
        if (self) self->Search(id, name);
    };
}

// --- Each frame

void MenuBaseFriendList::SetStep(eStepMain step) {
    m_StepMain = step;
    const bool free = step == Step::CONT_WAIT;
    m_BarsOff.Set(!free && step != Step::FRIEND_STATUS);
    m_FormFriendList->SetActive(free);
}

bool MenuBaseFriendList::MayLeave() {
    m_FormFriendList->Leave();
    return true;
}
void MenuBaseFriendList::ContMain() {
    if (!m_FormFriendList || !m_FormFriendList->IsShown()) return;
    if (m_StepMain == Step::CONT_WAIT) return ContPages();
    if (m_StepMain == Step::FRIEND_STATUS) ContProfile();
}

void MenuBaseFriendList::ContProfile() {
    auto* profile = MenuUiStatusFriend::Instance();
    const bool open = profile && !profile->IsClose();
    if (open && std::exchange(profile->m_FriendGuildReq, false)) {
        m_GuildNext = true;
        profile->Close();
    }
    if (!std::exchange(m_ProfileSeen, m_ProfileSeen || open) || open) return;
    if (std::exchange(m_GuildNext, false)) {
        SetStep(Step::ACCESS);
        m_BarsOff.Set(false);  // they are the guild's now
        return OpenGuildOver(this, m_Select->guildId);
    }
    Rest();
    m_FormFriendList->UpdataList(false);
}

// The next page when the player has reached the end of the last one, and all anew after a change.
void MenuBaseFriendList::ContPages() {
    const auto update = [this] {
        Rest();
        m_FormFriendList->UpdataList(false);
    };
    if (std::exchange(m_FollowerUpdateFlg, false)) return Reload<Followers>(update);
    if (std::exchange(m_BlockUpdateFlg, false)) return Reload<Blocked>(update);
    const auto next = [&]<class Command>(const Command* command) {
        const auto& pages = PagesOf(*m_FollowListData, command);
        if (pages.page < pages.pageMax && m_FormFriendList->IsScrolledToEnd())
            LoadPages<Command>(pages.page + 1, pages.page + 1, update);
    };
    using Tab = MenuFormFriendList::eMainButton;
    if (m_FormFriendList->NowTab() == Tab::FOLLOWER_LIST) next(static_cast<const Followers*>(nullptr));
    if (m_FormFriendList->NowTab() == Tab::BLOCK_LIST) next(static_cast<const Blocked*>(nullptr));
}

template <class Command>
void MenuBaseFriendList::LoadPages(int32_t page, int32_t last, std::function<void()> done) {
    SetStep(Step::ACCESS);
    Push(New<FriendGetComStack<Command>>(page, [self = Ref<MenuBaseFriendList>(this), page, last, done](auto& reply) {
        if (!self) return;
        self->Pop();
        auto& pages = PagesOf(*self->m_FollowListData, static_cast<const Command*>(nullptr));
        const bool whole = self->m_FollowListData->Add(reply);
        pages.page = page;
        if (!whole && !self->m_Reloading) return self->template Reload<Command>(done);
        page < std::min(last, pages.pageMax) ? self->template LoadPages<Command>(page + 1, last, done) : done();
    }));
}
template <class Command>
void MenuBaseFriendList::Reload(std::function<void()> done) {
    constexpr const Command* COMMAND = nullptr;
    Clear(*m_FollowListData, COMMAND);
    m_Reloading = true;  // once: somebody may come or go at any time
    LoadPages<Command>(1, PagesOf(*m_FollowListData, COMMAND).page, [this, done = std::move(done)] {
        m_Reloading = false;
        done();
    });
}

// --- What the player does

void MenuBaseFriendList::Act(Button button, const MenuFriendListCell::Entry& user) {
    if (m_StepMain != Step::CONT_WAIT) return;
    m_Select = user;
    switch (button) {
        case Button::PANEL:
            return OpenFriendProfile();
        case Button::FOLLOW_RELEASE:
            SetStep(Step::FOLLOW_RELEASE_CHECK);
            return AskFor(button, 1390);
        case Button::FOLLOWER_RELEASE:
            SetStep(Step::FOLLOWER_RELEASE_CHECK);
            return AskFor(button, 1391);
        default:
            return Send(button);
    }
}
void MenuBaseFriendList::AskFor(Button button, int32_t question) {
    Ask({.text = ComMes(question, {m_Select->userName})}, this,
        [this, button](eUiBtnType answer) { answer == eUiBtnType::Yes ? Send(button) : Rest(); });
}

void MenuBaseFriendList::Push(Ptr<MenuStackBase> request) {
    m_Request = request;
    MenuMan::MenuStackPush(std::move(request));
}
void MenuBaseFriendList::Pop() { MenuMan::MenuStackPop(m_Request); }

void MenuBaseFriendList::Send(Button button) {
    SetStep(Step::ACCESS);
    const int64_t userId = m_Select->userId;
    const auto end = [self = Ref<MenuBaseFriendList>(this), button](bool success) {
        if (self) self->End(button, success);
    };
    switch (button) {
        case Button::FOLLOW_RELEASE:
            return Push(New<FriendUnFollowUserComStack>(userId, end));
        case Button::FOLLOWER_RELEASE:
            return Push(New<FriendUnfollowerUserComStack>(userId, end));
        case Button::BLOCK_RELEASE:
            return Push(New<FriendUnBlockUserComStack>(userId, end));
        default:
            return Push(New<FriendFollowUserComStack>(userId, end));
    }
}

void MenuBaseFriendList::End(Button button, bool success) {
    Pop();
    if (!success) return EndAfterNotice();
    Lists& lists = *m_FollowListData;
    const int64_t userId = m_Select->userId;
    switch (button) {
        case Button::FOLLOW_RELEASE:
            lists.DeletUserDataFromFollowList(userId);
            return Tell(1403);
        case Button::FOLLOWER_RELEASE:
            lists.DeletUserDataFromFollowerList(userId);
            return Reload<Followers>([this] { Tell(1407); });
        case Button::BLOCK_RELEASE:
            lists.DeletUserDataFromBlockList(userId);
            m_BlockUpdateFlg = true;
            return Tell(1406);
        default:
            lists.AddUserDataToFollowList(*m_Select);
            return Tell(1402);
    }
}
void MenuBaseFriendList::Tell(int32_t message) {
    m_FormFriendList->UpdataList(false);
    SetStep(Step::FOLLOW_ACCESS_END);
    Ask({.text = ComMes(message, {m_Select->userName}), .buttons = eAsk::CLOSE, .header = "img_c_win_hd_01"}, this,
        &MenuBaseFriendList::Rest);
}
// The request has said why it failed.
void MenuBaseFriendList::EndAfterNotice() {
    SetStep(Step::FOLLOW_ACCESS_END);
    AfterNotice(this, &MenuBaseFriendList::Rest);
}

// What is done there changes the lists here. From one profile the player may come to another one.
void MenuBaseFriendList::OpenFriendProfile() {
    auto* frame = MenuUiStatusFriendBase::Instance();
    auto* profile = MenuUiStatusFriend::Instance();
    if (!frame || !profile) return;
    const Ref<MenuBaseFriendList> self = this;
    const auto then = [self](auto act) {
        return [self, act](int64_t userId) {
            if (self) act(*self, userId);
        };
    };
    profile->m_FriendAppFunc = then([](auto& menu, int64_t userId) {
        if (auto* user = sFollowListData::Find(*GameUser::m_FollowList, userId))
            menu.m_FollowListData->AddUserDataToFollowList(*user);
    });
    profile->m_FriendReleaseFunc =
        then([](auto& menu, int64_t userId) { menu.m_FollowListData->DeletUserDataFromFollowList(userId); });
    profile->m_FriendUnAppFunc = then([](auto& menu, int64_t userId) {
        menu.m_FollowListData->DeletUserDataFromFollowerList(userId);
        menu.m_FollowerUpdateFlg = true;
    });
    profile->m_FriendBlockFunc =
        then([](auto& menu, int64_t) { menu.m_FollowerUpdateFlg = menu.m_BlockUpdateFlg = true; });
    profile->m_FriendUnBlockFunc = then([](auto& menu, int64_t) { menu.m_BlockUpdateFlg = true; });
    const bool sameGuild = m_Select->guildId > 0 && m_Select->guildId == MenuStackFirendList::m_PlayerGuildId;
    frame->Initialize(m_Select->userId, GameUser::IsUserFollow(m_Select->userId), sameGuild, -1, false);
    m_ProfileSeen = false;
    SetStep(Step::FRIEND_STATUS);
}

void MenuBaseFriendList::SetRenderFlg(bool shown) {
    if (m_ResFriendList) m_ResFriendList->SetShown(shown);
}
void MenuBaseFriendList::MenuPrev() {
    GameSound::Instance()->PlayBgm(eBgm::SYS_POPULARITY_POLL);
    SetRenderFlg(true);
    m_FollowerUpdateFlg = true;
    OpenFriendProfile();
}

void MenuBaseFriendList::Search(const std::string& id, const std::string& name) {
    if (m_StepMain != Step::CONT_WAIT) return;
    SetStep(Step::ACCESS);
    auto com = ComCreate<FriendSearchFriendCom>();
    com->m_Keys = {id, name};
    com->onSucceeded = [self = Ref<MenuBaseFriendList>(this)](auto& reply) {
        if (!self) return;
        self->m_FollowListData->SetFound(reply.userList);
        self->Rest();
        self->m_FormFriendList->UpDataSearchList();
    };
    com->onFailed = Late(this, &MenuBaseFriendList::EndAfterNotice);
}
