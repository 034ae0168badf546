#pragma once
#include "engine/base/Base.h"

struct RaidBossList;
struct RaidEventList;
struct UserQuestOpList;

// The names of the pictures that events and raids show, made from the numbers that the server sends.
struct ImageName {
    struct Event {
        ENUM(eFormat, Bg, Logo, Aori, Scratch, Gacha, ScratchGacha, Shop, Mission, QuestTop, QuestTabOn, QuestTabOff,
             QuestBanner, Tutorial, BattleMission, BgEffect, StoryBtnBase, StoryBtnChara, Ticket, LeagueReward,
             LeagueReward_L, LegionTuto, OmbrekEventBanner, PvPTuto, ShrineTuto);
    };
    struct Raid {
        ENUM(eFormat, Bg, Logo, Gacha, Shop, Tutorial, QuestBg, BossLarge, BossSmall, BossHeader, BossSally, BossChat,
             BobticketShop, BossLevelReset, BossCallItem, StoryBtn);
    };
};
struct ImageNameExtension {
    // Empty for a number below 0; one with too many digits counts as 0.
    static std::string Name(ImageName::Event::eFormat format, int32_t number);
    static std::string Name(ImageName::Raid::eFormat format, int32_t number);
    // The pages of a guide: their numbers stand in up to `most` battle constants; one below 0 ends them.
    static std::vector<std::string> Guide(ImageName::Event::eFormat format, int32_t firstConstant, int32_t most);

    // An event's pictures.
    static std::string EventGachaBannerName(const UserQuestOpList& event);
    static std::string EventShopBannerName(const UserQuestOpList& event);
    static std::string EventMissionBannerName(const UserQuestOpList& event);
    static std::string EventBgName(const UserQuestOpList& event);
    static std::string EventAoriName(const UserQuestOpList& event);
    static std::string EventWhatsBrevalineName(const UserQuestOpList& event);
    static std::string EventTicketName(const UserQuestOpList& event);
    static std::string EventStoryBtnName(const UserQuestOpList& event);

    // A raid's.
    static std::string BossTexName_Large(const RaidBossList& boss);
    static std::string BossTexName_Small(const RaidBossList& boss);
    static std::string BossTexName_Header(const RaidBossList& boss);
    static std::string BossTexName_Sally(const RaidBossList& boss);
    static std::string LogoTexName(const RaidEventList& event);
    static std::string GachaTexName(const RaidEventList& event);
    static std::string ShopTexName(const RaidEventList& event);
    static std::string QuestBgTexName(const RaidEventList& event);
    static std::string BgName(const RaidEventList& event);
    static std::string BgName_NoBoss(const RaidEventList& event);
    static std::string BobticketShopTexName(const RaidEventList& event);
    static std::string BossTextName_LevelReset(const RaidEventList& event);
    static std::string BossTexName_CallItem(const RaidEventList& event);
    static std::string StoryBtnName(const RaidEventList& event);
};
