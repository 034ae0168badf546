#include "features/events/ImageName.h"

#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace {
struct Element {
    int32_t digits;
    const char* pattern;  // "*": the number
};
constexpr Element EVENT[] = {{7, "res_bg_*_set"},
                             {8, "res_mtrl_event_logo_*.png"},
                             {8, "res_mtrl_event_text_*.png"},
                             {8, "res_mtrl_event_scratch_*.png"},
                             {8, "res_mtrl_event_gacha_*.png"},
                             {8, "res_mtrl_scratch_gacha_*.png"},
                             {8, "res_mtrl_event_shop_*.png"},
                             {8, "res_mtrl_event_mission_*.png"},
                             {8, "res_mtrl_quest_top_*.png"},
                             {8, "res_mtrl_quest_tab_*_on.png"},
                             {8, "res_mtrl_quest_tab_*_off.png"},
                             {8, "res_banner_event_*.png"},
                             {8, "res_info_event_*.png"},
                             {8, "res_mtrl_event_infobase_*.png"},
                             {4, "Layout/ef_particle/root_ef_particle_*_layout_root"},
                             {2, "res_mtrl_event_storybtn_*"},
                             {4, "_*.png"},
                             {4, "res_mtrl_event_ticket_01_*.png"},
                             {8, "res_mtrl_league_reward_*.png"},
                             {8, "res_mtrl_league_reward_l_*.png"},
                             {8, "res_info_legion_*.png"},
                             {8, "res_mtrl_event_ombrek_*.png"},
                             {8, "res_info_pvp_*.png"},
                             {8, "res_info_shrine_*.png"}};
constexpr Element RAID[] = {{7, "res_bg_*_set"},
                            {8, "res_mtrl_raid_logo_*.png"},
                            {8, "res_mtrl_raid_gacha_*.png"},
                            {8, "res_mtrl_raid_shop_*.png"},
                            {8, "res_info_event_*.png"},
                            {8, "res_mtrl_raid_infobase_*.png"},
                            {8, "res_mtrl_raid_boss_m_*.png"},
                            {8, "res_mtrl_raid_boss_s_*.png"},
                            {8, "res_mtrl_raid_boss_hd_*.png"},
                            {8, "res_mtrl_raid_boss_l_*.png"},
                            {8, "res_mtrl_raid_boss_chat_*.png"},
                            {4, "res_mtrl_bobbanner_*.png"},
                            {4, "res_mtrl_raid_boss_ll_*.png"},
                            {4, "res_mtrl_evitem_l_*.png"},
                            {4, "res_mtrl_raid_storybtn_03_*.png"}};

template <size_t N>
std::string Get(const Element (&table)[N], int32_t format, int32_t number) {
    if (number < 0 || format < 0 || static_cast<size_t>(format) >= N) return {};
    const Element& element = table[format];
    int32_t limit = 1;
    for (int32_t i = 0; i < element.digits; ++i) limit *= 10;
    return Replace(element.pattern, "*", ToTextPadded(number < limit ? number : 0, element.digits));
}
}  // namespace

std::string ImageNameExtension::Name(ImageName::Event::eFormat format, int32_t number) {
    return Get(EVENT, format, number);
}
std::string ImageNameExtension::Name(ImageName::Raid::eFormat format, int32_t number) {
    return Get(RAID, format, number);
}
