#pragma once
#include "data/player/GameUser.h"

class GameOwnerScoutArenaCorps;

// The cards and decks that the scout arena lends the player; asked like GameUser.
class ScoutArenaGameUser {
public:
    static constexpr int32_t OWNER_CHARA_MAX = 2048;

    static std::vector<OwnerChara> m_OwnerChara;
    static std::vector<GameCardDataAdapter> m_OwnerCardData;
    static int32_t m_SelectCorpsNo, m_SelectScoutArenaRaidCorpsNo, m_SelectScoutArenaInterCeptCorpsNo;
    static SharedList<EventCharaList> m_EventCharaList;  // the very list of GameUser

    static GameOwnerScoutArenaCorps& ScoutArenaCorps();
#define FIELD(Name)                             \
    static int32_t& Name() { return m_##Name; } \
    static void Set##Name(int32_t no) { m_##Name = no; }
    FIELD(SelectCorpsNo)
    FIELD(SelectScoutArenaRaidCorpsNo) FIELD(SelectScoutArenaInterCeptCorpsNo)
#undef FIELD
        static SharedList<EventCharaList>& UserEventCharaList() {
        return m_EventCharaList;
    }
    static void SetUserEventCharaList(SharedList<EventCharaList> list) { m_EventCharaList = std::move(list); }

    static GameCardDataAdapter* GetOwnerChara(int32_t list_id);
    static GameCardDataAdapter* GetOwnerCharaOrNull(int32_t list_id);
    static GameCardDataAdapter* GetOwnerCharaFromDbId(int64_t dbid);
    static GameCardDataAdapter* GetOwnerCharaFromDbIdOrNull(int64_t dbid);
    static bool ChkEventCharaId(int32_t chara_id);
    static int32_t GetHaveCharaNum();
    static std::vector<GameCardDataAdapter*> GetOwnerCharaAll();
    static int32_t GetOwnerCharaNumFromDbId(int32_t DbId);
    static std::vector<int64_t> GetSameCharaOwnerCharaDbIdListFromDbId(int64_t dbid);
    static std::vector<int64_t> GetSameCharaOwnerCharaIdListFromId(int32_t charaId);

    static void SetParamCharaAccess(const ReplyList<UserCharaList>& list);
    static void SetOwnerCharaClearAll();
    static void Clear();
};
