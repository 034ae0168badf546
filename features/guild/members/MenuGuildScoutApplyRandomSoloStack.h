#pragma once
#include "features/guild/GuildRequests.h"

// The guild makes an offer to some players without a guild, whom the server chooses.
//     auto scouting = New<MenuGuildScoutApplyRandomSoloStack>(message);
//     scouting->DecideFunc = Late(this, &Screen::Scouted);
//     MenuMan::MenuStackPush(scouting);
class MenuGuildScoutApplyRandomSoloStack : public GuildRequestStack<NetGuildApplyScoutRandomSolo> {
public:
    explicit MenuGuildScoutApplyRandomSoloStack(std::string applyString)
        : GuildRequestStack({std::move(applyString)}, [this](auto* reply, int32_t code) {
              if (!DecideFunc) return;
              DecideFunc(reply, reply ? 0 : code, reply ? static_cast<int32_t>(reply->scoutEntryList.size()) : 0);
          }) {}
    std::function<void(bool success, int32_t code, int32_t scoutCount)> DecideFunc;
};
