#pragma once
#include "localserver/GameServer.h"

// What the player has: his figures ("commonList"), items, equipment and characters. It begins as the home screen's
// reply has it; rules change it, and the next reply that can tells of it.
struct Belongings {
    static Json Get(GameServer& server, const std::string& list);
    // The one way to write a list, besides those below: nothing tells the game of what is kept by itself.
    static void Set(GameServer& server, const std::string& list, Json value);
    static void Tell(GameServer& server, const char* list) { server.ChangedBelongings().insert(list); }
    // Fills the lists that the reply has, and adds those that have changed and that its record knows.
    static void Show(GameServer& server, Json& reply, const CommandRecords* command);
    // Names the lists that were changed otherwise since the last time.
    static void Check(GameServer& server, std::vector<std::string>& wrong);
    static void CheckShape(const Json& state);                    // raises FormatError when a list is none
    static int64_t Figure(GameServer& server, const char* name);  // "funds", "questPoint" ...
    static void Add(GameServer& server, const char* name, int64_t amount);
    static int64_t Money(GameServer& server) { return Figure(server, "funds"); }
    static void AddMoney(GameServer& server, int64_t amount) { Add(server, "funds", amount); }
    // Those that were paid with money are spent first. The player can look up what came and went.
    static void AddStones(GameServer& server, int64_t amount, bool paid = false);
    static void ReturnStones(GameServer& server, int64_t count, int64_t charged);
    static int64_t Items(GameServer& server, int64_t itemId);
    static void AddItems(GameServer& server, int64_t itemId, int64_t count);
    static int64_t LevelCap(GameServer& server, int64_t chara);  // how far it grows at first
    // What a piece of equipment needs to come from the level before to this one; 0: there is no such level.
    static int64_t EquipNeeds(GameServer& server, int64_t equip, int64_t level);
    static Json Reward(Json kind, Json value, Json count) {
        return JsonValues::Object(
            {{"kind", std::move(kind)}, {"value", std::move(value)}, {"count", std::move(count)}});
    }
    static void AddReward(GameServer& server, const Json& reward);  // other kinds have no place here
    // What the tables say that as many of a sold character or piece of equipment bring.
    static void AddSale(GameServer& server, int64_t kind, int64_t value, int64_t count);
    // With all that hangs on them: nobody wears their equipment, and their places are empty everywhere. How many it
    // were. Whose cards they were stays in State()[GONE]: the player has met them.
    static constexpr const char* GONE = "met";
    static size_t RemoveCards(GameServer& server, const std::vector<int64_t>& ids);
    // The entries of a list whose `key` has that value.
    static void Change(GameServer& server, const std::string& list, const char* key, int64_t value,
                       const std::function<void(Json& entry)>& change);
};
