/*
 * Measures what turning a large home reply into records costs beyond parsing its JSON. A reply
 * with 2000 characters and 1000 pieces of equipment is built from the real record types and
 * written as text. Then parsing with conversion takes turns with parsing alone on that same text.
 */
#include "engine/base/Json.h"
#include "engine/base/Number.h"
#include "net/commands/Home.h"
#include "tools/bench/Bench.h"

namespace {
// What the server sends to a player who owns much.
std::string HomeReply() {
    NetHomeGetHomeList::DecodeData home;
    home.sc = home.fv = home.ver = "0";
    for (int32_t i = 0; i < 2000; ++i) {
        UserCharaList chara{.userCharaId = 7000000000 + i, .mCharaId = 10000 + i, .awaken = i % 6, .levelMax = 80};
        chara.normalSkillList.heatActionSkillLv = chara.extraSkillList.abilityALv = i % 10;
        chara.equipId1.userEquipId = 800000000 + i;
        chara.equipId1.potentialAbilityList = std::vector<UserEquipPotentialAbilityList>{{i}, {i + 1}};
        chara.supportCharaList = std::vector<UserSupportCharaList>(2);
        // The remainders keep each part of the date valid, as day 28 exists in every month: i =
        // 100 gives month 5, day 17, hour 4.
        chara.acquisitionDt = DateTime(2024, 1 + i % 12, 1 + i % 28, i % 24);
        home.userCharaList.push_back(chara);
    }
    for (int32_t i = 0; i < 1000; ++i)
        home.userEquipList.push_back({.userEquipId = 800000000 + i, .equipId = i, .exp = i * 100, .level = i % 50});
    // The wrapping key is the one that the measured read asks for.
    return "{\"param\":" + WriteJson(home) + "}";
}

const Figure g_Home{"a large home reply becomes records", "at most twice the bare JSON parse", 2, [] {
                        std::string text = HomeReply();
                        const auto [whole, parse, _] = ByTurns(
                            [&] {
                                JsonReply reply(text);
                                // A fresh record in every call, so its construction and release
                                // are part of the time.
                                auto home = std::make_unique<NetHomeGetHomeList::DecodeData>();
                                reply.Read("param", ValueTypeOf<NetHomeGetHomeList::DecodeData>(), home.get());
                            },
                            [&] { JsonReply reply(text); }, 225);
                        // The left side includes the parse, so 300 us against 200 us is 1.5, and
                        // the goal of 2 lets conversion cost as much as parsing.
                        return Figure::Result{whole / parse, ToTextFixed(whole, 0) + " to " + ToTextFixed(parse, 0) +
                                                                 " us, " + ToText(int64_t(text.size() / 1024)) +
                                                                 " KiB"};
                    }};
}  // namespace
