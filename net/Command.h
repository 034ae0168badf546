#pragma once
#include "data/Records.h"
#include "net/GameNetPostBase.h"

// A server command is its path, request keys, reply and result codes:
//     COMMAND(NetRaidStartRaid, "/Raid/startRaid",
//       KEYS((int16_t, drawType, findType))
//       REPLY((std::vector<RaidEventList>, raidEventList))
//       CLAIMS(22002)
//       CODES(22001))
// CLAIMS are the refusals that the game expects and explains, wherever it sends the command; all others (CODES are
// those that the server may have) end on the error page. It is on its way as soon as it is made:
// Send<NetRaidStartRaid>({.drawType = 1, .findType = 2}). When ChkCompleted(), read ResultCode() and `data`. Keys are
// sent in their order; a list is sent as one array, an empty one not at all.
//
// The headers in net/commands/ may be included a second time with COMMANDS_AGAIN set and COMMAND defined anew.
#define COMMAND(Name, Path, ...)                 \
    struct Name : GameNetPostBase {              \
        static constexpr const char* URL = Path; \
        __VA_ARGS__                              \
        Name();                                  \
        explicit Name(Keys sent);                \
    };
#define KEYS(...)             \
    RECORD(Keys, __VA_ARGS__) \
    Keys keys;
#define REPLY(...)                           \
    struct DecodeData : GameNetReceiveBase { \
        RECORD_FIELDS(__VA_ARGS__)           \
        void each(auto&& f) {                \
            GameNetReceiveBase::each(f);     \
            RECORD_EACH(__VA_ARGS__)         \
        }                                    \
    };                                       \
    DecodeData data;
#define CLAIMS(...)                                                             \
    static constexpr int32_t CLAIMED[] = {RECORD_MAP(CLAIMS_ONE, __VA_ARGS__)}; \
    CODES(__VA_ARGS__)
#define CLAIMS_ONE(number) -number,
#define CODES(...) enum { RECORD_MAP(CODES_ONE, __VA_ARGS__) };
#define CODES_ONE(number) ERR_##number = -number,

template <class C>
Ptr<C> Send(typename C::Keys keys = {}) {
    return New<C>(std::move(keys));
}
