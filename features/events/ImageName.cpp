#include "features/events/ImageName.h"

#include "data/Records.h"
#include "data/master/GameParam.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "features/events/MenuEventStack.h"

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
std::vector<std::string> ImageNameExtension::Guide(ImageName::Event::eFormat format, int32_t firstConstant,
                                                   int32_t most) {
    std::vector<std::string> names;
    for (int32_t i = 0; i < most; ++i) {
        const int32_t number = GameParam::GetBtlOtherData(firstConstant + i);
        if (number < 0) break;
        names.push_back(Name(format, number));
    }
    return names;
}

#define NAME(Operation, Record, Kind, Format, Number)                 \
    std::string ImageNameExtension::Operation(const Record& record) { \
        return Name(ImageName::Kind::eFormat::Format, record.Number); \
    }
NAME(EventGachaBannerName, UserQuestOpList, Event, Gacha, bannerId1)
NAME(EventShopBannerName, UserQuestOpList, Event, Shop, bannerId2)
NAME(EventMissionBannerName, UserQuestOpList, Event, Mission, bannerId3)
NAME(EventBgName, UserQuestOpList, Event, Bg, imageId1)
NAME(EventAoriName, UserQuestOpList, Event, Aori, imageId3)
NAME(EventWhatsBrevalineName, UserQuestOpList, Event, Tutorial, imageId4)
NAME(EventTicketName, UserQuestOpList, Event, Ticket, itemId4)
NAME(BossTexName_Large, RaidBossList, Raid, BossLarge, backImageId)
NAME(BossTexName_Small, RaidBossList, Raid, BossSmall, backImageId)
NAME(BossTexName_Header, RaidBossList, Raid, BossHeader, backImageId)
NAME(BossTexName_Sally, RaidBossList, Raid, BossSally, backImageId)
NAME(LogoTexName, RaidEventList, Raid, Logo, eventBannerImgId)
NAME(GachaTexName, RaidEventList, Raid, Gacha, gachaBannerImgId)
NAME(ShopTexName, RaidEventList, Raid, Shop, shopBannerImgId)
NAME(QuestBgTexName, RaidEventList, Raid, QuestBg, questBackImageId)
NAME(BgName, RaidEventList, Raid, Bg, backImgId)
NAME(BgName_NoBoss, RaidEventList, Raid, Bg, bossImageId)
NAME(BobticketShopTexName, RaidEventList, Raid, BobticketShop, chargeItemId)
NAME(BossTexName_CallItem, RaidEventList, Raid, BossCallItem, bossItemId3)
#undef NAME

std::string ImageNameExtension::EventStoryBtnName(const UserQuestOpList& event) {
    using Stack = MenuEventStack;
    using Format = ImageName::Event::eFormat;
    const int32_t type = Stack::ToEventType(event.eventKind, Stack::eEventType::LEVEL_UP);
    return Name(Format::StoryBtnBase, type + 1) + Name(Format::StoryBtnChara, event.mCharaId);
}

namespace {
int32_t HighestBoss(const RaidEventList& event) {
    constexpr int32_t RARITY = 3;
    for (auto& boss : event.bossImageList)
        if (boss.rarity == RARITY) return boss.imageId;
    return 0;
}
}  // namespace
std::string ImageNameExtension::BossTextName_LevelReset(const RaidEventList& event) {
    return Name(ImageName::Raid::eFormat::BossLevelReset, HighestBoss(event));
}
std::string ImageNameExtension::StoryBtnName(const RaidEventList& event) {
    return Name(ImageName::Raid::eFormat::StoryBtn, HighestBoss(event));
}
