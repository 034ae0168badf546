#include "features/guild/chart/GuildChartUnit.h"

#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "game/UtilGame.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

GuildChartUnit::GuildChartUnit(Ptr<GameUiObject> layout, int32_t post, int32_t gvgEventType)
    : m_UiObj(std::move(layout)), m_PostType(post), m_GvgEventType(gvgEventType) {
    m_UiObj->AfterClick(Late(this, [this] {
        if (m_Pushed) m_Pushed();
    }));
    if (auto* button = m_UiObj->GetButton(eUiBtnType::Btn00)) button->SetOnClickSeReq(eSeSys::NO_SOUND);
    m_UiObj->SetLayerDisp("sub_m_guild_unit_img_m_guild_head_frame", post == GuildData::ePostType::BOSS);
    m_UiObj->SetLayerDisp("sub_m_guild_unit_set_m_guild_win_star_box", gvgEventType == 2);
}

void GuildChartUnit::SetUserInfo(std::optional<GuildMemberList> member) {
    m_Info = std::move(member);
    Update();
}

void GuildChartUnit::SetSelectFlg(bool selected) {
    m_UiObj->SetSibilingLayerAnime("sw_btn_m_guild_staff_sel_btn", selected ? "st_bot_decide" : "st_wait",
                                   selected ? "st_bot_decide" : "st_wait", selected);
}

std::string GuildChartUnit::LastLogin(TimeSpan ago) {
    constexpr int32_t YEAR = 365;
    if (ago.Days() > YEAR) return ComMes(common_GuildYearsAgo, {ago.Days() / YEAR});
    if (ago.Days() >= 1) return ComMes(common_GuildDaysAgo, {ago.Days()});
    if (ago.Hours() >= 1) return ComMes(common_GuildHoursAgo, {ago.Hours()});
    return ComMes(common_GuildMinutesAgo, {std::max(ago.Minutes(), 0)});
}

void GuildChartUnit::UpdatePicture() {
    if (m_RenderMode != eRenderMode::UNIT && m_RenderMode != eRenderMode::USER_INFO) return;
    m_UiObj->SetImageDisp("res_card_i", m_Info.has_value());
    m_UiObj->SetImageDisp("img_m_guild_staff_00", !m_Info);
    if (!m_Info) return;
    if (auto* chara = GameParam::GetCharaFromDataIdOrNull(m_Info->userList.leaderCharaList.mCharaId))
        LayoutCache::GetIconChara(chara->GetSpineNo(), m_UiObj->GetRawImageEx("res_card_i"));
}

void GuildChartUnit::Update() {
    enum eText { NAME, LV, POWER, LOGIN_TIME, GVG_WAR_MARK_NUM, POST };
    auto& ui = *m_UiObj;
    ui.SetText(POST, GuildData::PostName(m_PostType));
    UpdatePicture();
    ui.SetImageDisp("img_c_parts_vip_icon", m_Info.has_value());
    const bool mine = m_Info && m_Info->userList.userId == GameUser::m_UserId;
    ui.SetTextureSlice("img_m_guild_unit_name", mine ? "img_m_guild_unit_name_b" : "img_m_guild_unit_name");
    const int32_t legion = m_Info ? m_Info->userList.legionId : 0;
    ui.SetLayerDisp("sub_m_guild_unit_set_m_guild_legion", legion >= 1);
    if (!m_Info) {
        for (int32_t text : {NAME, LV, POWER, LOGIN_TIME, GVG_WAR_MARK_NUM}) ui.SetText(text, "");
        return;
    }
    const UserDataList& user = m_Info->userList;
    ui.SetText(NAME, user.userName);
    ui.SetText(LV, "<size=16>Lv.</size>" + ToText(user.playerLevel));
    ui.SetText(POWER, UtilGame::GetNumberMsgComma(m_Info->corpsForce));
    ui.SetText(LOGIN_TIME, LastLogin(GameClock::ServerNow() - user.lastAccessDate));
    ui.SetTextBestFit(GVG_WAR_MARK_NUM, true);
    ui.SetText(GVG_WAR_MARK_NUM, UtilGame::GetNumberMsgComma(m_Info->gvgWinMark));
    ui.SetTextureSlice("img_c_parts_vip_icon",
                       "img_c_parts_vip_icon_" + ToTextPadded(static_cast<int32_t>(user.vipIdList.size()), 2));
    if (legion < 1) return;
    for (const std::string sign : {"img_m_legion_name_", "img_m_legion_symbol_icon_"})
        ui.SetTextureSlice(sign + "1", sign + ToText(legion));
}
