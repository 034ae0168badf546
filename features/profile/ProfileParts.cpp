#include "features/profile/ProfileParts.h"

#include <algorithm>
#include <ranges>

#include "assets/LayoutCache.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/scene/SceneObject.h"
#include "features/guild/RankingTitleLayout.h"
#include "features/legion/LegionMgr.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardLLayout.h"
#include "presentation/CardWideItemLayout.h"
#include "ui/UiMenuBase.h"

namespace {
constexpr int32_t GUILD_MEMBERS = 20;
constexpr const char *TAPESTRY = "set_mw_status_legion_tapestry", *CARD_PLACE = "sw_temp_res_card_l_res_card_l";

std::string PostName(int32_t post) {
    return post >= 1 && post <= 5 ? ComMes(common_GuildBoss + post - 1) : std::string();
}
}  // namespace

void ProfileParts::SetGuild(GameUiObject& sheet, RankingTitleLayout& title, const Data& user, const std::string& rank) {
    const bool member = user.guildId >= 1;
    sheet.SetText(
        0, member ? ComMes(common_GuildNameAndPost, {user.guildName, PostName(user.guilPostType)}) : std::string());
    sheet.SetText(1, ComMes(common_GuildLevel));
    sheet.SetText(2, member ? rank : std::string());
    sheet.SetText(3, ComMes(common_GuildMemberNum));
    sheet.SetText(4, member ? ComMes(common_ManNum, {user.memberNum, GUILD_MEMBERS}) : std::string());
    sheet.SetText(6, member ? ComMes(common_StatusCostNum, {user.bpMax}) : std::string());
    if (auto* emblem = sheet.GetRawImageEx("res_emb")) {
        emblem->SetEnabled(member);
        if (member) LayoutCache::GetIconEmblem(user.emblemId, emblem);
    }
    sheet.SetButtonForceOff(eUiBtnType::Btn00, member);
    title.SetTitle(member ? user.honorData.honorId : 0, 0, 0);
}

void ProfileParts::SetLegion(GameUiObject& card, const Data& user) {
    auto& legion = user.legionBasicData;
    const bool member = legion.legionLevel >= 1;
    card.SetLayerDisp(TAPESTRY, member, false);
    card.SetText(0, member ? ToText(legion.legionLevel) : std::string());
    card.SetText(1, member ? GameMessage::GetMes(GameMessage::eMesType::LEGION, 63,
                                                 {LegionMgr::GetPositionName(legion.loveLevel, legion.legionId)})
                           : std::string());
    card.SetTextBestFit(1, true);
    static constexpr const char* CLOTHS[] = {"", "02", "01", "03"};
    const bool known = legion.legionId >= 1 && legion.legionId <= 3;
    std::string slice = "img_mw_status_legion_tapestry";
    card.SetTextureSlice(slice, slice + (known ? CLOTHS[legion.legionId] : ""));
}

void ProfileParts::SetLikes(GameUiObject& likes, int32_t count) {
    likes.SetText(0, count < 10000 ? ToText(count) : "9999+");
}

void ProfileCard::Reset(GameUiObject& place, GameUiObject* view) {
    place.SetRemoveView(view, CARD_PLACE);
    m_Drawn = m_Shown = false;
}
void ProfileCard::Cont(GameUiObject& place, GameUiObject* view, CardLLayout& card, bool isOpen) {
    if (isOpen && !m_Drawn && card.m_IsReady) {
        card.SetPicture();
        m_Drawn = true;
    }
    if (m_Shown || !m_Drawn || !card.IsReady()) return;
    place.SetAddView(view, CARD_PLACE);
    m_Shown = true;
}

// --- The layouts

void ProfileRes::ContLoad() {
    for (auto& part : m_Look.parts)
        m_UiObject.push_back(CreateUI(part.path, eCanvasType::NONE, true, part.anchor, m_UiObject.size() == SCROLL));
    m_UiSubObject = CreateUI(std::string("Layout/mw_status/sub_mw_status_user_") + m_Look.name + "_layout_root",
                             eCanvasType::NONE, true);
    m_CardL = CreateUI(CardLLayout::LAYOUT_PATH, eCanvasType::NONE, true);
    m_TitlePanel = New<RankingTitleLayout>();
    m_TitlePanel->Create();
    m_CardLayout = New<CardLLayout>();
    m_CardLayout->SetDispEventIconFlg(false);
    m_CardLayout->SetLayout(m_CardL, m_Look.modelId, m_Look.modelTexture);
    m_HelperCardILayout = New<CardILayout>();
    m_HelperCardILayout->SetLayout();
    m_PlateCardILayout = New<CardWideItemLayout>();
    m_PlateCardILayout->InitLayout();
}
bool ProfileRes::IsResReady() {
    return HomeResBase::IsResReady() && (!m_TitlePanel || m_TitlePanel->m_UiObj->ChkInitLayout());
}
void ProfileRes::Destroy() {
    UtilGame::SafeRelease(m_TitlePanel);
    UtilGame::SafeRelease(m_CardLayout);
    UtilGame::SafeRelease(m_HelperCardILayout);
    UtilGame::SafeRelease(m_PlateCardILayout);
    HomeResBase::Destroy();
    m_UiObject.clear();
    m_UiSubObject = m_CardL = nullptr;
}

void ProfileRes::SetUp() {
    const std::string group = std::string("set_mw_status_user_") + m_Look.name + "_group";
    for (size_t i = 0; i < m_UiObject.size(); ++i) m_UiObject[i]->SetInOutLayer(m_Look.parts[i].inOutLayer);
    constexpr const char* ICON = "sw_temp_mw_status_res_card_i_res_card_item";
    m_UiSubObject->SetAddView(m_PlateCardILayout->RootLayout(), ICON, "sw_" + group + "_temp_res_card_i_a");
    m_UiSubObject->SetAddView(m_HelperCardILayout->RootLayout(), ICON, "sw_" + group + "_temp_res_card_i_b");
    m_UiSubObject->SetInOutLayer(SheetLayer());
    m_TitlePanel->SetConnectView(m_UiSubObject, "sw_" + group + "_sub_c_parts_league_reward");

    auto* base = m_UiObject[SCROLL]->UiBase();
    auto* scroll = base ? base->ScrollSp() : nullptr;
    auto* guide = m_UiSubObject->GetRawImageEx("col", "sw_" + group);
    if (!scroll || !guide) return;
    const Vec3 scale = guide->Owner()->LocalScale();
    const Vec2 size = guide->Owner()->GetRect()->Size() * Vec2{scale.x, scale.y};
    scroll->AddViewV(m_UiSubObject->Root(), size.x, size.y);
    scroll->EndAddView();
    guide->SetEnabled(false);
}

std::string ProfileRes::SheetLayer() const {
    return std::string("sub_mw_status_user_") + m_Look.name + "_sw_set_mw_status_user_" + m_Look.name + "_group";
}
void ProfileRes::SetInOutAnim(bool isIn) {
    for (auto& layout : m_UiObject) isIn ? layout->SetInOutAnimInReq() : layout->SetInOutAnimOutReq();
    m_UiSubObject->SetSibilingLayerAnime(SheetLayer(), isIn ? "s_00" : "s_02", isIn ? "e_00" : "e_02", false);
}

void ProfileRes::SetLastSibling() {
    for (auto& layout : m_UiObject) layout->Root()->SetLastSibling();
    const auto [min, max] = std::ranges::minmax(
        m_UiObject | std::views::transform([](auto& layout) { return layout->Root()->SiblingIndex(); }));
    m_SiblingIndexMin = min, m_SiblingIndexMax = max;
}

void ProfileRes::ShowPlate(int32_t plateId, bool shown) {
    auto* layout = m_PlateCardILayout ? m_PlateCardILayout->RootLayout() : nullptr;
    if (!layout) return;
    layout->Root()->SetLocalScale({0.35f, m_Look.plateHeight, 1});
    layout->SetActive(shown);
    if (shown) m_PlateCardILayout->SetRewardItem(eRewardKind::ITEM, plateId);
    m_PlateCardILayout->SetTouchItemStatusOpen(true);
}
