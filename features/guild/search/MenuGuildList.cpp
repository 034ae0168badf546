#include "features/guild/search/MenuGuildList.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "features/guild/MenuGuild.h"
#include "features/guild/RankingTitleLayout.h"
#include "features/guild/profile/MenuGuildProfile.h"
#include "features/guild/search/GuildJoin.h"
#include "game/UtilGame.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeResBase.h"

using List = MenuGuildList;
using Found = GuildSearchResult;
using Btn = eUiBtnType_;

// --- What was found

void Found::Add(const ReplyList<GuildSearchList>& found) {
    for (auto& one : found) rows.push_back({one.guildStandardInfo, one.leaderCharaList.mCharaId});
}
void Found::Add(const ReplyList<GuildAcceptList>& waiting) {
    for (auto& one : waiting)
        rows.push_back(
            {one.guildStandardInfo, one.entryList.memberList.userList.leaderCharaList.mCharaId, one.entryList.applyId});
}
Found Found::Of(const NetGuildSearchGuild::DecodeData& reply) {
    Found result;
    result.Add(reply.guildEntryList);
    result.Add(reply.guildSearchList);
    return result;
}
Found Found::ForNewcomer(const NetGuildSearchGuild::DecodeData& reply) {
    Found result = Of(reply);
    auto& rows = result.rows;
    if (const size_t waiting = reply.guildEntryList.size(); waiting > 1)
        rows.erase(rows.begin() + 1, rows.begin() + static_cast<ptrdiff_t>(waiting));
    for (auto& row : rows) row.guild.honorData = {}, row.guild.aggregationDt = {};
    return result;
}
Found Found::Of(const NetGuildSearchGuildAdvice::DecodeData& reply) {
    Found result;
    result.Add(reply.guildEntryList);
    result.Add(reply.guildSearchAdvice1List);
    result.Add(reply.guildSearchAdvice2List);
    result.adviceTime = GameClock::ServerNow();
    return result;
}
// Behind the others for which he waits, or the first of the rest again.
void Found::Applied(int64_t guildId, int64_t applyId) {
    auto row = std::ranges::find_if(rows, [=](auto& one) { return one.guild.guildId == guildId && !one.applyId; });
    if (row == rows.end()) return;
    row->applyId = applyId;
    std::ranges::stable_partition(rows, [](auto& one) { return one.applyId != 0; });
}
void Found::Withdrawn(int64_t applyId) {
    auto row = std::ranges::find(rows, applyId, &Row::applyId);
    if (row == rows.end()) return;
    row->applyId = 0;
    auto last = std::ranges::find_if(std::next(row), rows.end(), [](auto& one) { return one.applyId == 0; });
    std::rotate(row, std::next(row), last);
}

// --- The layouts

class GuildListRes : public HomeResBase {
public:
    void ContLoad() override {
        CreateBackground(eCanvasType::UI);
        m_List = CreateUI("Layout/m_guild/root_m_guild_list_layout_root", eCanvasType::UI, true,
                          AnchorPosition::CENTER_TOP, true);
        m_Reload = CreateUI("Layout/m_guild/root_m_guild_search_reload_tc_layout_root", eCanvasType::UI, true,
                            AnchorPosition::CENTER_TOP);
    }
    void Destroy() override {
        HomeResBase::Destroy();
        m_List = m_Reload = nullptr;
    }
    Ptr<GameUiObject> m_List, m_Reload;
};

void GuildListCell::Create(const ScrollValue& option) {
    if (auto* list = option.Get<Ref<MenuGuildList>>()) m_List = *list;
    m_UiObject = CreateUi("Layout/m_guild/sub_m_guild_list_layout_root");
    m_Title = New<RankingTitleLayout>();
    m_Title->Create();
    for (auto [button, sound] : {std::pair{Btn::Btn01, eSeSys::CANCEL}, {Btn::Btn02, eSeSys::IMPORTANT}})
        if (auto* one = m_UiObject->GetButton(button)) one->SetOnClickSeReq(sound);
    m_UiObject->AfterClick([self = Ref<GuildListCell>(this)](UiButtonAnimeBase*, auto& args) {
        if (self && self->m_List) self->m_List->PushRow(args.BtnType(), self->m_Row);
    });
}
bool GuildListCell::IsReady() { return UiScrollCell::IsReady() && m_Title->TitlePanel()->ChkInitLayout(); }
void GuildListCell::Release() {
    if (m_Title) std::exchange(m_Title, nullptr)->SetRelease();
    UiScrollCell::Release();
}
void GuildListCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* row = item.Get<const Found::Row*>();
    if (!row || !m_List) return;
    m_Row = **row;
    m_Title->SetConnectView(m_UiObject, "sub_m_guild_list_sub_c_parts_league_reward");
    m_Title->SetTitle(m_Row.guild.honorData.honorId, 0, 0);
    m_List->ShowRow(*m_UiObject, m_Row);
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}

void List::ShowRow(GameUiObject& panel, const Found::Row& row) {
    constexpr int32_t COMMENT_MAX = 20, MEMBERS = 20;
    const GuildStandardInfo& guild = row.guild;
    const int32_t members = guild.postBoss + guild.postUnderBoss + guild.postDeputyUnderBoss + guild.postChild;
    const GuildData& own = *GetGuildData();
    const auto time = [this](auto& times, int32_t type, bool night) {
        return type == 0                                ? ComMes(common_GuildNone)
               : m_Tutorial                             ? GuildData::BattleTime(night, type)
               : type >= 1 && type <= std::ssize(times) ? times[size_t(type) - 1].start
                                                        : std::string();
    };
    std::string comment = guild.comment;
    std::erase(comment, '\n');
    const std::string cut = CutUnits(comment, COMMENT_MAX);
    panel.SetText(0, guild.guildName);
    panel.SetText(1, m_Tutorial ? ""
                                : ComMes(common_GvGTopBattleRestTime,
                                         {ComMes(common_GuildRank),
                                          ComMes(common_GuildRankColor + std::clamp(guild.gvgRank, 0, 8))}));
    GuildData::ShowTerms(panel, 2, guild);
    panel.SetText(5,
                  time(own.gvgDt1List, guild.gvgDtType1, false) + "/" + time(own.gvgDt2List, guild.gvgDtType2, true));
    panel.SetText(7, m_Tutorial ? guild.comment : cut == comment ? comment : cut + ComMes(common_OmissionText));
    panel.SetText(8, m_Tutorial ? ComMes(common_MemberCount)
                                : ComMes(common_UnitListPanel009, {guild.guildRank, GameParam::GetGuildRankMax()}));
    panel.SetText(9, m_Tutorial ? ToText(members) : ComMes(common_GuildMemberText_3, {members, MEMBERS}));
    panel.SetLayerDisp("sub_m_guild_list_set_m_guild_win_star_box", own.IsTournament() && !m_Tutorial);
    panel.SetTextureSlice("img_m_guild_list_obi_01", RankingTitleLayout::CheckRankingTitle(guild.honorData.honorId)
                                                         ? "img_m_guild_list_obi_02"
                                                         : "img_m_guild_list_obi_01");
    panel.SetText(10, UtilGame::GetNumberMsgComma(guild.gvgWinMarkTotal));
    LayoutCache::GetIconEmblem(guild.emblemId, panel.GetRawImageEx("res_emb_0000"));
    if (auto* chara = GameParam::GetCharaFromDataIdOrNull(row.mCharaId))
        LayoutCache::GetIconChara(chara->GetSpineNo(), panel.GetRawImageEx("res_card_i"));
    panel.SetImageDisp("img_c_parts_ico_guild", (GameClock::ServerNow() - guild.aggregationDt).Days() <= 0);
    const bool waits = row.applyId != 0;
    for (auto [button, shown, text] : {std::tuple{Btn::Btn00, !waits, ComMes(common_GuildOrganizationChart)},
                                       {Btn::Btn01, waits, ComMes(common_GuildSoroApplyMessage014)},
                                       {Btn::Btn02, !waits, ComMes(common_GuildSoroApplyMessage009)},
                                       {Btn::Btn03, !m_Tutorial, UiMes(ui_UnitStatusTab004)}}) {
        panel.SetButtonVisible(button, shown);
        if (shown) panel.SetBtnText(button, text);
    }
    const bool waitsForOne = !m_Result.rows.empty() && m_Result.rows[0].applyId != 0;
    panel.SetButtonForceOff(Btn::Btn02, !m_Tutorial || !waitsForOne);
}

// --- The screen

List::MenuGuildList() = default;
List::~MenuGuildList() = default;

void List::Open(GuildScreen* host, GuildSearchResult result) {
    OpenGuildScreen<MenuGuildList>(host, [result = std::move(result)](MenuGuildList& list) { list.m_Result = result; });
}
void List::OpenTutorial(GuildScreen* host, std::function<void()> prev) {
    const auto found = [=](const NetGuildSearchGuild::DecodeData* reply, int32_t) {
        if (!reply) return;
        OpenGuildScreen<MenuGuildList>(host, [result = Found::ForNewcomer(*reply), prev](MenuGuildList& list) {
            list.m_Result = result;
            list.m_Tutorial = true;
            list.Prev = prev;
        });
    };
    GuildRequest<NetGuildSearchGuild>({.wantedType = 1, .requestStatus = 3}, Late(host, found));
}
void List::ResInsert() {
    m_Res = ResCreate<GuildListRes>();
    GuildScreen::ResInsert();
}
void List::FormInsert() {
    m_Res->m_Reload->SetButtonVisible(Btn::Btn00, m_Result.adviceTime.has_value());
    m_Res->m_Reload->AfterClick(Late(this, &List::GuildSearchAdviceFunc));
    auto& list = *m_Res->m_List;
    m_UiScrollList = UiScrollList::Create(list.UguiRuntime(), list.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_UiScrollList->Initialize<GuildListCell>(CELL_CACHE_COUNT, 1, 0, 0, 0, 20, Ref<MenuGuildList>(this));
    for (auto [part, layer] : {std::pair{m_Res->m_List, "root_m_guild_list_set_m_guild_list"},
                               {m_Res->m_Reload, "root_m_guild_search_reload_tc_set_m_guild_reload"}})
        part->SetLayerAnime(layer, "s_00", "e_00", false);
    TakeHeader();
    m_Host->SetTopLayoutRender(false);
}
void List::ContRelease() {
    if (m_UiScrollList) std::exchange(m_UiScrollList, nullptr)->ContReleaseMain();
    if (m_Host) m_Host->SetTopLayoutRender(true);
}
void List::ContMain() {
    if (m_Loaded || !m_UiScrollList || !m_UiScrollList->ContLoadMain()) return;
    m_Loaded = true;
    ScrollUpdate();
}
void List::ScrollUpdate() {
    const auto count = static_cast<int32_t>(m_Result.rows.size());
    m_UiScrollList->SetItemList(
        count, [this](int32_t i) -> ScrollValue { return &std::as_const(m_Result.rows)[static_cast<size_t>(i)]; },
        true);
    count == 0 ? m_UiScrollList->ForceHideCells() : m_UiScrollList->ForceUpdateCells();
    m_Res->m_List->SetText(0, count == 0 ? ComMes(common_GuildSearchNoneGuld) : "");
}

void List::PushRow(eUiBtnType button, const Found::Row& row) {
    switch (button) {
        case Btn::Btn00:
            return MenuGuild::OpenOther(this, row.guild.guildId,
                                        Late(this, [this, id = row.guild.guildId](auto& reply) {
                                            GuildData& own = *GetGuildData();
                                            own.acceptList.push_back({static_cast<int32_t>(reply.applyId), id});
                                            own.applyAggregationFlg = 0;
                                            Applied(id, reply.applyId);
                                        }));
        case Btn::Btn01:
            return GuildJoinCancel(row.applyId);
        case Btn::Btn02:
            return GuildJoinApplication(row.guild);
        case Btn::Btn03:
            return OpenGuildScreen<MenuGuildProfile>(this,
                                                     [guild = row.guild](auto& window) { window.ShowOther(guild); });
        default:
            return;
    }
}

void List::GuildJoinApplication(const GuildStandardInfo& guild) {
    GuildJoin::Ask(this,
                   {guild.guildId, guild.guildName,
                    [this, id = guild.guildId](auto& reply) { Applied(id, reply.applyId); }, !m_Tutorial, m_Tutorial},
                   false);
}
void List::Applied(int64_t guildId, int64_t applyId) {
    m_Result.Applied(guildId, applyId);
    ScrollUpdate();
}

void List::GuildJoinCancel(int64_t applyId) {
    GuildJoin::Cancel(this, applyId, [this, applyId](bool refused) {
        if (refused)
            std::erase_if(m_Result.rows, [=](auto& row) { return row.applyId == applyId; });
        else
            m_Result.Withdrawn(applyId);
        ScrollUpdate();
    });
}

void List::GuildSearchAdviceFunc() {
    constexpr double PAUSE = 10;
    if (!m_Result.adviceTime) return;
    if ((GameClock::ServerNow() - *m_Result.adviceTime).TotalSeconds() < PAUSE)
        return Tell(ComMes(common_GuildSearchAdveiceLockMessage));
    GuildRequest<NetGuildSearchGuildAdvice>({}, Late(this, [this](auto* reply, int32_t) {
                                                if (!reply) return;
                                                m_Result = Found::Of(*reply);
                                                ScrollUpdate();
                                            }));
}
