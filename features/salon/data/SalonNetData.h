#pragma once
#include "data/master/GameParamEnums.h"
#include "framework/util/OfPlayer.h"
#include "net/commands/ZoveradClub.h"

// The last replies of the present visit to the salon, and what its screens look up in them.
class SalonNetData {
public:
    ENUM(eMood, NONE, BAD, SORROW, NORMAL, GOOD, BEST, NUM);
    ENUM(eTouchParts, NONE, HEAD, FACE, BODY, ARM, NUM);
    template <class C>
    using Reply = std::shared_ptr<typename C::DecodeData>;
    using LevelRow = const int32_t*;  // by GameParamEnums::eSalonHostessLevelData

    static inline OfPlayer<Reply<NetZoveradClubGetZoveradClubInfo>> m_NetSalonInfo;
    static inline OfPlayer<Reply<NetZoveradClubDesignateHostess>> m_NetDesignate;
    static inline OfPlayer<Reply<NetZoveradClubHostessTalkSelect>> m_NetTalkSelect;
    static NetZoveradClubGetZoveradClubInfo::DecodeData* NetSalonInfo() { return m_NetSalonInfo.get(); }
    static NetZoveradClubHostessTalkSelect::DecodeData* NetTalkSelect() { return m_NetTalkSelect.get(); }
    static void Clear();

    static std::vector<sWorkHostessList>& WorkHostessList();  // empty before the first reply
    static sWorkHostessList* GetWorkingHostessInfo(int32_t hostessId);
    static int32_t GetCardNum(int32_t hostessId);  // with which she can be designated
    // A first designation is free. Below 0: whether any hostess still has hers before her.
    static bool CheckFirstHostess(int32_t hostessId);
    static void SetFirstHostess(int32_t hostessId);  // it has been used

    static LevelRow GetLevelData_from_Intimacy(int32_t intimacy);  // the level that it has reached
    static LevelRow GetLevelData_from_Level(int32_t level);        // none past the last one
};
