#pragma once
#include "engine/base/Base.h"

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
};
