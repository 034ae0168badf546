#include "features/guild/members/GuildUserList.h"

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/guild/chart/GuildChartUnit.h"
#include "features/guild/members/GuildUserListRes.h"
#include "game/UtilGame.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"

using List = GuildUserList;
using Btn = eUiBtnType_;
using Part_ = GuildUserListRes::eUi_;

namespace {
constexpr const char* PANEL = "sub_mw_list_panel_fri_set_mw_list_panel_fri";
GuildUserListCell& Cell(const Ptr<UiScrollCell>& cell) { return static_cast<GuildUserListCell&>(*cell); }
}  // namespace

// --- A panel

void GuildUserListCell::Create(const ScrollValue& option) {
    if (auto* list = option.Get<Ref<GuildUserList>>()) m_List = *list;
    m_UiObject = CreateUi("Layout/mw_list/sub_mw_list_panel_fri_layout_root");
    m_UiObject->AfterClick([self = Ref<GuildUserListCell>(this)](UiButtonAnimeBase*, auto& args) {
        if (self && self->m_List) self->m_List->PushRow(args.BtnType(), self->m_Row);
    });
}
void GuildUserListCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* row = item.Get<const GuildUserList::Row*>();
    if (!row || !m_List) return;
    m_Row = **row;
    m_List->ShowRow(*m_UiObject, m_Row);
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
void GuildUserListCell::Rest() {
    if (m_UiObject) m_UiObject->SetSibilingLayerAnime(PANEL, "s_00", "s_00", false);
}
void GuildUserListCell::StartAnim(bool in) {
    if (m_UiObject) m_UiObject->SetSibilingLayerAnime(PANEL, in ? "s_00" : "s_02", in ? "e_00" : "e_02", false);
}

void List::ShowRow(GameUiObject& panel, const Row& row) {
    enum { NAME = 0, LEVEL = 2, TOTAL_POWER = 3, LOGIN_TEXT = 4, LOGIN_TIME = 5, NO_SCOUT = 7, LEADER = 8, STARS = 9 };
    using Type = eCanApprovalType_;
    const GuildMemberList& member = row.entryList.memberList;
    const UserDataList& user = member.userList;
    const bool isGuild = m_MenuState == eMenuState::SCOUT_APPROVAL;  // that wants the player
    const bool waits = m_MenuState == eMenuState::GUILD_APPROVAL;

    panel.SetText(NAME, isGuild ? row.guildStandardInfo.guildName : user.userName);
    panel.SetText(LEVEL, isGuild ? "" : ComMes(common_LevelNum, {user.playerLevel}));
    std::string about;
    if (m_MenuState == eMenuState::SCOUT)
        about = ComMes(common_ComprehensionFightingPower_2) + " " + UtilGame::GetNumberMsgComma(member.corpsForce);
    else if (waits && !GuildData::PostName(member.postType).empty())
        about = ComMes(common_Post) + " " + GuildData::PostName(member.postType);
    panel.SetText(TOTAL_POWER, about);
    panel.SetText(LOGIN_TEXT, isGuild ? "" : ComMes(common_GuildLastLogin));
    panel.SetText(LOGIN_TIME, isGuild ? "" : GuildChartUnit::LastLogin(GameClock::ServerNow() - user.lastAccessDate));
    panel.SetText(LEADER, "");

    if (auto* chara = GameParam::GetCharaFromDataIdOrNull(user.leaderCharaList.mCharaId))
        LayoutCache::GetIconChara(chara->GetSpineNo(), panel.GetRawImageEx("res_card_i"));
    for (auto* image : {"img_c_parts_ico_fri", "img_c_parts_ico_uni", "img_c_parts_new"})
        panel.SetImageDisp(image, false);
    panel.SetImageDisp("guildsign", !about.empty());
    panel.SetTextureSlice("guildsign", waits ? "crown" : "sword");
    panel.SetImageDisp("lastsign", !isGuild);
    panel.SetLayerDisp("set_mw_list_panel_fri_img_c_parts_rookie",
                       !isGuild && member.beginnerDate > GameClock::ServerNow());
    panel.SetImageDisp("img_c_parts_vip_icon", !isGuild);
    panel.SetTextureSlice("img_c_parts_vip_icon",
                          "img_c_parts_vip_icon_" + ToTextPadded(static_cast<int32_t>(user.vipIdList.size()), 2));
    for (const std::string sign : {"img_m_legion_name_", "img_m_legion_symbol_icon_"}) {
        panel.SetImageDisp(sign + "1", user.legionId >= 1);
        if (user.legionId >= 1) panel.SetTextureSlice(sign + "1", sign + ToText(user.legionId));
    }
    panel.SetLayerDisp("sub_mw_list_panel_fri_set_mw_list_win_star_box", GetGuildData()->IsTournament());
    panel.SetTextBestFit(STARS, true);
    panel.SetText(STARS,
                  UtilGame::GetNumberMsgComma(isGuild ? row.guildStandardInfo.gvgWinMarkTotal : member.gvgWinMark));

    const auto can = CanApproval(row);
    panel.SetLayerDisp("sub_mw_list_panel_fri_img_mw_list_scr_bk", can == Type::SCOUT_MAX);
    panel.SetText(NO_SCOUT, can == Type::SCOUT_MAX ? ComMes(common_ScoutLimit) : "");
    const auto button = [&](int32_t type, bool shown, int32_t text) {
        panel.SetButtonVisible(static_cast<eUiBtnType>(type), shown);
        if (shown) panel.SetBtnText(static_cast<eUiBtnType>(type), UiMes(text));
    };
    button(eUiBtnType::Btn01, false, 0);
    button(eUserPanelBtn::REFUSE, false, 0);  // the lower button does it
    button(eUserPanelBtn::WITHDRAW, m_MenuState != eMenuState::SCOUT, IsScoutList() ? 328 : 327);
    button(eUserPanelBtn::SCOUT, m_MenuState == eMenuState::SCOUT, 329);
    button(eUserPanelBtn::APPROVE, !IsScoutList(), 326);
    panel.SetTextureSlice("layer", "button", "btn", "con_btn_14");
    for (auto type : {Btn::Btn04, Btn::Btn05}) panel.SetButtonForceOff(type, can == Type::OK);
}

// --- The screen

List::~GuildUserList() = default;

void List::ResInsert() {
    if (IsLoaded()) m_Res = ResCreate<GuildUserListRes>();
    GuildScreen::ResInsert();
}
GameUiObject& List::Part(int32_t which) const { return *m_Res->m_Part[static_cast<size_t>(which)]; }

void List::FormInsert() {
    if (!m_Res) return ReloadGuild();
    for (auto which : {Part_::TR, Part_::TL})
        Part(which).AfterClick(Late(this, [this, which](auto& args) {
            if (m_Step != SHOWN) return;
            which == Part_::TL ? Search(args.BtnType()) : PushFrame(args.BtnType());
        }));
    for (auto tab : {Btn::Btn00, Btn::Btn01})
        if (auto* button = Part(Part_::TR).GetButton(tab)) button->SetOnClickSeReq(eSeSys::TAB_SELECT);
    for (auto other : {Btn::Btn02, Btn::Btn03}) Part(Part_::TR).SetButtonVisible(other, false);
    for (auto [button, text] : {std::pair{Btn::Btn10, 323}, {Btn::Btn11, 324}, {Btn::Btn12, 325}})
        Part(Part_::TL).SetBtnText(button, UiMes(text));
    Part(Part_::TC).SetText(0, "");

    GameUiObject& list = Part(Part_::FR);
    m_UiScrollList = UiScrollList::Create(list.UguiRuntime(), list.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_UiScrollList->Initialize<GuildUserListCell>(CELL_CACHE_COUNT, SIDE_LINE_UP, 0, 0, 0, 20,
                                                  Ref<GuildUserList>(this));
    ShowTabs();
    StartAnim(true);
    TakeHeader();
    m_Host->SetTopLayoutRender(false);
}

void List::ContRelease() {
    if (m_UiScrollList) std::exchange(m_UiScrollList, nullptr)->ContReleaseMain();
}

void List::ContMain() {
    if (!m_UiScrollList) return;
    if (m_Step == LOAD && m_UiScrollList->ContLoadMain()) {
        m_Step = SHOWN;
        ScrollUpdate();
    }
    ContProfile();
    auto& cells = m_UiScrollList->Cells();
    if (m_Step != LOAD && m_AnimeIndex < cells.size()) Cell(cells[m_AnimeIndex++]).StartAnim(m_Step == SHOWN);
    if (m_Step != LEAVING || Part(Part_::BC).ChkLayerAnimePlaying("root_mw_list_fri_bc_img_mw_list_obi_2")) return;
    m_Step = LEFT;
    m_Host->SetTopLayoutRender(true);
    Leave();
}

void List::StartAnim(bool in) {
    for (auto [part, layer] : {std::pair{Part_::TR, "root_mw_list_fri_tr_set_mw_list_fri_tr"},
                               {Part_::TL, "root_mw_list_scout_tl_set_mw_list_scout"},
                               {Part_::BC, "root_mw_list_fri_bc_img_mw_list_obi_2"}})
        Part(part).SetLayerAnime(layer, in ? "s_00" : "s_02", in ? "e_00" : "e_02", false);
}

void List::Back() {
    if (m_Step != SHOWN) return;
    m_Step = LEAVING;
    m_AnimeIndex = 0;
    StartAnim(false);
}

// --- Its pages

void List::SetMenuState(eMenuState state) {
    m_MenuState = state;
    m_IsOther = true;
    ShowTabs();
    ScrollUpdate();
}
void List::PushFrame(eUiBtnType type) {
    const int32_t first = IsScoutList() ? eMenuState::SCOUT : eMenuState::GUILD_APPROVAL;
    if (type == Btn::Btn00 || type == Btn::Btn01)
        SetMenuState(static_cast<eMenuState>(first + (type == Btn::Btn01 ? 1 : 0)));
}

void List::ShowTabs() {
    GameUiObject& tabs = Part(Part_::TR);
    static constexpr int32_t TEXTS[] = {156, 320, 321, 322};
    const int32_t first = IsScoutList() ? 0 : 2;
    for (int32_t i = 0; i < 2; ++i) {
        const auto button = static_cast<eUiBtnType>(Btn::Btn00 + i);
        const bool chosen = first + i == m_MenuState;
        tabs.SetBtnText(button, UiMes(TEXTS[first + i]));
        tabs.SetTextureSlice("layer", chosen ? "btn_mw_list_tab_on" : "btn_mw_list_tab_off", "btn",
                             "con_btn_0" + ToText(i));
        tabs.SetButtonEnableTouch(button, !chosen);
    }
    tabs.SetImageDisp("img_mw_list_capa_back", IsScoutList());
    Part(Part_::TL).SetActive(m_MenuState == eMenuState::SCOUT);
    ShowFrame();
}

void List::ScrollUpdate() {
    if (m_Step == LOAD) return;
    const auto count = static_cast<int32_t>(Listed().size());
    m_UiScrollList->SetItemList(
        count, [this](int32_t i) -> ScrollValue { return &Listed()[static_cast<size_t>(i)]; },
        std::exchange(m_IsOther, false));
    count == 0 ? m_UiScrollList->ForceHideCells() : m_UiScrollList->ForceUpdateCells();
    for (auto& cell : m_UiScrollList->Cells()) Cell(cell).Rest();
    m_AnimeIndex = 0;
    Part(Part_::FR2).SetText(0, count == 0 ? NoPanelText() : "");
    Part(Part_::TR).SetText(1, PanelNumText());
    ShowFrame();
}

void List::PushRow(int32_t button, const Row& row) {
    if (!IsScoutList() && button == eUserPanelBtn::WITHDRAW) button = eUserPanelBtn::REFUSE;
    if (m_Step == SHOWN && !IsProfileOpen()) Act(static_cast<eUserPanelBtn>(button), row);
}
void List::Remove(Rows& rows, int64_t applyId) {
    std::erase_if(rows, [applyId](auto& row) { return row.entryList.applyId == applyId; });
}
