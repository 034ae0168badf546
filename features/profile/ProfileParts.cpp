#include "features/profile/ProfileParts.h"

#include "assets/LayoutCache.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/guild/RankingTitleLayout.h"
#include "features/legion/LegionMgr.h"
#include "presentation/CardLLayout.h"

namespace {
constexpr int32_t GUILD_MEMBERS = 20;
constexpr const char *TAPESTRY = "set_mw_status_legion_tapestry", *CARD_PLACE = "sw_temp_res_card_l_res_card_l";

std::string PostName(int32_t post) { return post >= 1 && post <= 5 ? ComMes(1138 + post) : std::string(); }
}  // namespace

void ProfileParts::SetGuild(GameUiObject& sheet, RankingTitleLayout& title, const Data& user, const std::string& rank) {
    const bool member = user.guildId >= 1;
    sheet.SetText(0, member ? ComMes(215, {user.guildName, PostName(user.guilPostType)}) : std::string());
    sheet.SetText(1, ComMes(217));
    sheet.SetText(2, member ? rank : std::string());
    sheet.SetText(3, ComMes(1181));
    sheet.SetText(4, member ? ComMes(220, {user.memberNum, GUILD_MEMBERS}) : std::string());
    sheet.SetText(6, member ? ComMes(226, {user.bpMax}) : std::string());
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
