#pragma once
#include "net/CommandCom.h"
#include "net/commands/ZoveradClub.h"

// The salon's requests. Each keeps its reply in SalonNetData and applies it to the player's state. No failure is
// claimed: all go to the error page, and nothing of the reply is used.

struct NetSalonGetSalonInfoAccess : Access<NetZoveradClubGetZoveradClubInfo> {
    NetSalonGetSalonInfoAccess();
};
struct NetSalonDesignateHostessAccess : Access<NetZoveradClubDesignateHostess> {
    explicit NetSalonDesignateHostessAccess(int32_t hostessId);
};
struct NetSalonOrderAccess : Access<NetZoveradClubHostessOrder> {
    NetSalonOrderAccess(int32_t hostessId, int32_t orderNo);
};
struct NetSalonPresentAccess : Access<NetZoveradClubZoveradHostessPresent> {
    NetSalonPresentAccess(int32_t hostessId, int32_t itemId);
};
struct NetSalonTalkSelectAccess : Access<NetZoveradClubHostessTalkSelect> {
    NetSalonTalkSelectAccess(int32_t hostessId, int32_t addIntimacy, std::vector<int16_t> talkNo,
                             std::vector<int16_t> selNo);
};
