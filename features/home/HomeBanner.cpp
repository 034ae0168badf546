#include "features/home/HomeBanner.h"

#include <algorithm>

#include "data/GameClock.h"
#include "data/messages/GameMessage.h"
#include "scenes/SceneHomeTypes.h"
#include "ui/GameUiObject.h"

HomeBanner::HomeBanner(const BannerList& banner, TexturePtr image)
    : m_BannerId(banner.bannerId),
      m_Image(std::move(image)),
      m_EndDate(banner.periodDisplayFlg == 1 ? banner.endDt : DateTime()),
      m_LimitDate(banner.eventEndDt),
      m_ActiveDate(banner.endDt),
      m_TranType(banner.tranType) {}

bool HomeBanner::IsPast(DateTime end) {
    return end <= GameClock::ServerNow() && !DateTimeExtension::isDefaultValue(end);
}
std::string HomeBanner::Until(DateTime end) {
    static constexpr const char* DAYS[] = {"日", "月", "火", "水", "木", "金", "土"};
    return ComMes(common_BannerTargetDate, {end.Month(), end.Day(), DAYS[end.DayOfWeek()], end.ToText("H:mm")});
}

std::string HomeBanner::NoteOf(bool over, int32_t bannerId, int32_t tranType, std::initializer_list<int32_t> silent) {
    using Type = SceneHomeTypes::eSceneTranType;
    static constexpr int32_t WITH_RANKING[] = {Type::SCENE_LVUP_EVENT, Type::SCENE_EVENT_QUEST, Type::SCENE_CICLE_EVENT,
                                               Type::SCENE_TOWER, Type::SCENE_SCOUT_ARENA_TOP};
    if (over && std::ranges::count(silent, bannerId)) return "";
    return over && std::ranges::count(WITH_RANKING, tranType) ? "ランキング確認はこちら"
                                                              : ComMes(common_HomeBannerEventEnd02);
}

void HomeBanner::ShowOn(GameUiObject& panel, const char* lock, std::initializer_list<int32_t> silent) const {
    panel.SetText(0, DateTimeExtension::isDefaultValue(m_EndDate) ? "" : Until(m_LimitDate));
    panel.SetTextureChange("res_banner", m_Image);
    if (!panel.ChkInitLayout()) return;
    const bool over = IsPast(m_LimitDate);
    panel.SetLayerDisp(lock, over);
    panel.SetText(2, NoteOf(over, m_BannerId, m_TranType, silent));
}
