#include "features/guild/chart/MenuGuildOrganizationChart.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "assets/UiDLTexture.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/ScrollArea.h"
#include "features/guild/MenuGuild.h"
#include "features/guild/RankingTitleLayout.h"
#include "features/guild/chart/GuildChartRes.h"
#include "features/guild/search/GuildJoin.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "features/profile/MenuUiStatusFriendBase.h"
#include "features/profile/MenuUiStatusPlayer.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "features/shop/MenuShop2.h"
#include "framework/screen/MenuButton.h"
#include "game/UtilGame.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/DiruzorOrizivUtil.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HomeResource.h"

using Chart = MenuGuildOrganizationChart;
using Btn = eUiBtnType_;

namespace {
constexpr const char* BUTTONS = "root_m_guild_member_bc_set_m_guild_staff_confi";
}

// --- The sheet

void GuildChartSheet::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/m_guild/sub_m_guild_unit_all_layout_root");
    m_TitlePanel = New<RankingTitleLayout>();
    m_TitlePanel->Create(true);
}
bool GuildChartSheet::IsReady() { return UiScrollCell::IsReady() && m_TitlePanel->TitlePanel()->ChkInitLayout(); }
void GuildChartSheet::Release() {
    if (m_TitlePanel) m_TitlePanel->SetRelease();
    UiScrollCell::Release();
}
void GuildChartSheet::Show(ScrollArea* scrollRect, const ScrollValue&, float offsetX, float offsetY) {
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
void GuildChartSheet::ShowGuild(const GuildData& guild) {
    m_TitlePanel->SetConnectView(m_UiObject, "sub_m_guild_unit_all_sub_c_parts_league_reward_l");
    m_TitlePanel->SetTitle(guild.honorData.honorId, guild.honorData.year, guild.honorData.month);
    constexpr int32_t MEDAL = 24;
    const int32_t picture = GameParam::GetRewardIconFromRewardKind(eRewardKind::ITEM, MEDAL);
    for (int32_t post = GuildData::ePostType::BOSS; post <= GuildData::ePostType::WAKASHU; ++post) {
        const int32_t place = post - GuildData::ePostType::BOSS;
        m_UiObject->SetText(place,
                            ComMes(common_Medals, {""}) +
                                ComMes(common_ItemNum, {GameParam::GetGuildPostData(post) + guild.winRewardCount}));
        LayoutCache::GetIconItem(picture, m_UiObject->GetRawImageEx("res_item_0004", "medal" + ToText(place)));
    }
    const bool war = guild.IsTournament();
    m_UiObject->SetLayerDisp("sub_m_guild_unit_all_set_m_guild_win_star", war);
    m_UiObject->SetTextBestFit(4, true);
    m_UiObject->SetText(4, war ? UtilGame::GetNumberMsgComma(guild.gvgWinMarkTotal) : "");
    m_UiObject->SetImageDisp("img_c_parts_ico_guild", (GameClock::ServerNow() - guild.aggregationDt).Days() <= 0);
}

// --- Over any screen

void MenuGuildOrganizationChartStack_NoGuild::MenuInsert() {
    CreateHeaderAndBar(*this);
    CreatePlayerWindows(*this);
    auto chart = MenuGuild::CreateWithChart(*this, std::move(m_GuildData), m_GuildKind);
    chart->InitEndFunc = InitEndFunc, chart->OpenEndFunc = OpenEndFunc;
    chart->m_Host->Prev = Prev;
}

// --- Life

Chart::MenuGuildOrganizationChart() = default;
Chart::~MenuGuildOrganizationChart() = default;

void Chart::ResInsert() {
    m_Res = ResCreate<GuildChartRes>();
    GuildScreen::ResInsert();
}

void Chart::FormInsert() {
    const GuildData& guild = *GetGuildData();
    for (auto [button, sound] : {std::pair{Btn::Btn00, eSeSys::WINDOW_CHANGE}, {Btn::Btn04, eSeSys::IMPORTANT}})
        if (auto* one = m_Res->m_Bar->GetButton(button)) one->SetOnClickSeReq(sound);
    for (auto* part : {m_Res->m_List.Get(), m_Res->m_Bar.Get()})
        for (auto& button : part->ButtonList()) {
            m_MenuButton->AddButton(button);
            m_MenuButton->SetCallbackOnAnimEnd(button, Late(this, &Chart::OnButton));
            m_MenuButton->SetCallbackOnDown(button, Late(this, &Chart::OnHold));
            // An arrow that went while it was held is let go only when it comes back: the other is held by then.
            m_MenuButton->SetCallbackOnExit(button, Late(this, [this](eUiBtnType type) {
                                                if (type == m_HeldArrow) m_UiScrollList->EndAutoScroll();
                                            }));
        }
    GameUiObject& list = *m_Res->m_List;
    m_UiScrollList = UiScrollList::Create(list.UguiRuntime(), list.UiBase()->ScrollSp(), UiScrollList::eDirection::H);
    m_UiScrollList->Initialize<GuildChartSheet>(1, 1, 0, 0, 0, 0);
    size_t place = 0;
    for (int32_t post = ePostType::BOSS; post <= ePostType::WAKASHU; ++post)
        for (int32_t i = 0; i < GuildChartRes::PLACES[post - ePostType::BOSS]; ++i, ++place) {
            if (i >= guild.PlacesOf(post)) {
                m_Res->m_Unit[place]->SetActive(false);
                continue;
            }
            auto unit = New<GuildChartUnit>(m_Res->m_Unit[place], post, guild.gvgEventType);
            unit->m_Pushed = Late(this, [this, slot = m_UnitForm.size()] { Pushed(slot); });
            m_UnitForm.push_back(unit);
        }
    m_BgTexture = DiruzorOrizivUtil::LoadBackground(*m_Res->m_BgObj, "res_bg_0000100_set");
    InitMemberList();
    ShowTexts();
    TakeHeader();
    m_BackKey.Set([] {
        if (auto* header = HomeResource::Instance()) header->ActPrevBotton();
    });
    if (auto done = std::exchange(InitEndFunc, {})) done();
    if (auto* header = HomeResource::Instance(); header && header->NowType() != HomeResource::eModeType::GUILD)
        header->SetSubLayoutMode(HomeResource::eModeType::GUILD);
}

void Chart::ContMain() {
    if (!m_UiScrollList) return;
    if (m_Step == LOAD) {
        if (!m_UiScrollList->ContLoadMain()) return;
        m_Step = SHOWN;
        if (auto* bar = m_UiScrollList->ScrollRect()->m_HorizontalBar.Get())
            for (auto* image : bar->Owner()->GetAllBelow<Graphic>()) image->SetEnabled(false);
        auto& sheet = static_cast<GuildChartSheet&>(*m_UiScrollList->Cells()[0]);
        m_UiScrollList->SetItemList(
            1, [](int32_t i) -> ScrollValue { return i; }, true);
        sheet.ShowGuild(*GetGuildData());
        for (size_t i = 0; i < m_Res->m_Unit.size(); ++i)
            sheet.m_UiObject->SetAddView(
                m_Res->m_Unit[i], "sub_m_guild_unit_all_sub_m_guild_unit_" + ToTextPadded(static_cast<int32_t>(i), 2));
        StartAnime(true);
        m_Host->SetTopLayoutRender(false);
        m_Fills.Set(true);
        return;
    }
    const bool moves = m_Res->m_Info->ChkLayerAnimePlaying("root_m_guild_member_tc_set_m_guild_staff_detail");
    if (m_Step == LEAVING && !moves) {
        m_Step = LEFT;
        return Leave();
    }
    if (m_Step == BUTTONS_OUT || m_Step == BUTTONS_IN) ContButtons();
    if (m_Step != SHOWN) return;
    if (!moves)
        if (auto done = std::exchange(OpenEndFunc, {})) done();
    ShowArrows();
    ContProfile();
}

void Chart::ContRelease() {
    m_BackKey.Clear();
    m_Fills.Set(false);
    if (m_UiScrollList) std::exchange(m_UiScrollList, nullptr)->ContReleaseMain();
    m_UnitForm.clear();
}

void Chart::StartAnime(bool in) {
    for (auto [part, layer] : {std::pair{m_Res->m_Bar, BUTTONS},
                               {m_Res->m_List, "root_m_guild_member_cc_set_m_guild_member"},
                               {m_Res->m_Info, "root_m_guild_member_tc_set_m_guild_staff_detail"}})
        part->SetLayerAnime(layer, in ? "s_00" : "s_02", in ? "e_00" : "e_02", false);
}

void Chart::Back() {
    if (m_Step != SHOWN || IsProfileOpen()) return;
    if (m_Mode == eMode::POST_CHANGE) return AskDiscard([this] { SetMode(eMode::ORGANIZATION_CHART); });
    if (m_Mode == eMode::EXPULSION) return SetMode(eMode::ORGANIZATION_CHART);
    m_Step = LEAVING;
    StartAnime(false);
    m_Host->SetTopLayoutRender(true);
}

// --- The members in their places

void Chart::InitMemberList() {
    const auto& members = GetGuildData()->memberList;
    auto unit = m_UnitForm.begin();
    for (int32_t post = ePostType::BOSS; post <= ePostType::WAKASHU; ++post) {
        auto member = members.begin();
        for (; unit != m_UnitForm.end() && (*unit)->Post() == post; ++unit) {
            member = std::find_if(member, members.end(), [&](auto& one) { return one.postType == post; });
            (*unit)->SetUserInfo(member == members.end() ? std::nullopt : std::optional(*member++));
        }
    }
    m_SelectUnitIndex.reset();
    ShowCounts();
    ShowButtons();
}

void Chart::PushRenderModeChangeBtn() {
    using Mode = GuildChartUnit::eRenderMode;
    m_RenderMode = m_RenderMode == Mode::UNIT ? Mode::USER_INFO : Mode::UNIT;
    for (auto& unit : m_UnitForm) unit->SetRenderMode(m_RenderMode);
}

// The boss's place stays; everybody else can be chosen by those above him.
bool Chart::CanSelect(const GuildChartUnit& unit) const {
    return &unit != m_UnitForm[0].Get() && unit.Info() && GameUser::m_GuildPost < unit.Info()->postType;
}

void Chart::Pushed(size_t slot) {
    if (m_Step != SHOWN || IsProfileOpen()) return;
    const GuildChartUnit& unit = *m_UnitForm[slot];
    if (m_Mode == eMode::ORGANIZATION_CHART) {
        if (unit.Info()) PushMember(*unit.Info());
        return;
    }
    if (!CanSelect(unit)) return;
    if (m_Mode == eMode::EXPULSION) return AskExpulsion(slot);
    if (!m_SelectUnitIndex) {
        GameSound::Instance()->PlaySeSys(eSeSys::TAB_SELECT);
        return Select(slot);
    }
    if (*m_SelectUnitIndex == slot) return Deselect();
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_CHANGE);
    Exchange(*m_SelectUnitIndex, slot);
}
void Chart::Select(size_t slot) {
    Deselect();
    m_SelectUnitIndex = slot;
    m_UnitForm[slot]->SetSelectFlg(true);
}
void Chart::Deselect() {
    if (m_SelectUnitIndex) m_UnitForm[*m_SelectUnitIndex]->SetSelectFlg(false);
    m_SelectUnitIndex.reset();
}

void Chart::PushMember(const GuildMemberList& member) {
    const int64_t userId = member.userList.userId;
    if (!OpenProfile(userId, IsOurs())) return;
    if (userId != GameUser::m_UserId) {
        auto* page = MenuUiStatusFriend::Instance();
        page->SetOpenSameGuildMenbersStatusFlag();
        return page->SetArrowVisible(false);
    }
    MenuUiStatusPlayer::Instance()->UpDateUserName = Late(this, [this](const std::string& name) {
        for (auto& one : GetGuildData()->memberList)
            if (one.userList.userId == GameUser::m_UserId) one.userList.userName = name;
        InitMemberList();
    });
}

// --- Editing

void Chart::SetMode(eMode mode) {
    Deselect();
    m_Mode = mode;
    if (auto* header = HomeResource::Instance()) {  // while posts change only the back button, which asks, leads out
        header->SetButtonActive(mode != eMode::POST_CHANGE);
        header->SetBackBtnEnable(true);
    }
    m_Step = BUTTONS_OUT;
    m_Res->m_Bar->SetLayerAnime(BUTTONS, "s_02", "e_02", false);
}
void Chart::ContButtons() {
    if (m_Res->m_Bar->ChkLayerAnimePlaying(BUTTONS)) return;
    if (m_Step == BUTTONS_OUT) {
        ShowCounts();
        ShowButtons();
        m_Res->m_Bar->SetLayerAnime(BUTTONS, "s_00", "e_00", false);
        m_Step = BUTTONS_IN;
        return;
    }
    m_Step = SHOWN;
    if (m_Mode != eMode::ORGANIZATION_CHART)
        Tell(ComMes(m_Mode == eMode::EXPULSION ? common_ChooseWhomToExpel : common_ChooseWhosePost));
}

void Chart::StartEdit(eMode mode) {
    GuildData& guild = *GetGuildData();
    if (!guild.IsLeader()) return Tell(ComMes(common_NotPossible));
    if (guild.gvgBattleFlg == 1) return Tell(ComMes(guild.EditBattleMessage()));
    if (mode == eMode::EXPULSION && guild.guildMoveLockFlg == 1) return Tell(ComMes(common_NoGuildChangeNow));
    SetMode(mode);
}

void Chart::Exchange(size_t first, size_t second) {
    auto &a = *m_UnitForm[first], &b = *m_UnitForm[second];
    std::swap(a.m_Info, b.m_Info);
    for (auto* unit : {&a, &b}) unit->m_Info->postType = unit->Post(), unit->Update();
    Deselect();
    ShowCounts();
    ShowButtons();
}

NetGuildSetPostType::Keys Chart::PostChangeSearch() const {
    NetGuildSetPostType::Keys changes;
    const GuildData& guild = *m_Host->GetGuildData();
    for (auto& unit : m_UnitForm) {
        auto* known = unit->Info() ? guild.Member(unit->Info()->userList.userId) : nullptr;
        if (!known || known->postType == unit->Info()->postType) continue;
        changes.userId.push_back(known->userList.userId);
        changes.postType.push_back(static_cast<int16_t>(unit->Info()->postType));
    }
    return changes;
}

void Chart::AskDiscard(std::function<void()> next) {
    if (PostChangeSearch().userId.empty()) return next();
    Ask({.text = ComMes(common_PostsBackConfirm)}, this, [this, next](eUiBtnType answer) {
        if (answer != Btn::Yes) return;
        InitMemberList();
        next();
    });
}

void Chart::SendPosts() {
    if (!m_UnitForm[0]->Info()) {
        Tell(ComMes(common_ChooseGuildLeader));
        return GameUiDialogMain::Instance()->SetDispDialogScrButton();
    }
    auto changes = PostChangeSearch();
    if (changes.userId.empty()) return;
    GuildRequest<NetGuildSetPostType>(std::move(changes), Late(this, [this](auto* reply, int32_t code) {
                                          if (reply) GetGuildData()->TakeMembers(*reply);
                                          InitMemberList();  // as the server has them
                                          SetMode(eMode::ORGANIZATION_CHART);
                                          if (!reply && GuildRequestResult::IsGuildChanged(code)) ReloadGuild();
                                      }));
}

void Chart::AskExpulsion(size_t slot) {
    const UserDataList user = m_UnitForm[slot]->Info()->userList;
    Select(slot);
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogYesNo(eDialogSize::SIZE_S, ComMes(common_ExpelConfirm, {user.userName}));
            dialog.SetYesSe(eSeSys::IMPORTANT);
        },
        this,
        [this, user](eUiBtnType answer) {
            Deselect();
            if (answer != Btn::Yes) return;
            AskGuild<NetGuildExpulsion>({user.userId}, [this, user](auto& reply) {
                GetGuildData()->TakeMembers(reply);
                InitMemberList();
                static_cast<GuildChartSheet&>(*m_UiScrollList->Cells()[0]).ShowGuild(*GetGuildData());
                Tell(ComMes(common_Expelled, {user.userName}));
            });
        });
}

// --- Asking to join

void Chart::AskJoin() {
    const GuildData& guild = *GetGuildData();
    GuildJoin::Ask(this,
                   {.guildId = guild.guildId,
                    .guildName = guild.guildName,
                    .applied =
                        [this](auto& reply) {
                            if (auto hears = m_Applied) hears(reply);
                            ShowButtons();
                        },
                    .refused =
                        [this] {
                            GetGuildData()->recruitFlg = 0;  // for him
                            ShowButtons();
                        }},
                   true);
}
