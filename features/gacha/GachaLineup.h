#pragma once
#include "data/Records.h"
#include "features/gacha/MenuGacha2Types.h"

// One offer of the lottery: the server's record, with what the lobby notes on it.
struct MenuGacha2Types::sGachaList : GachaList {
    sGachaList() = default;
    explicit sGachaList(const GachaList& reply) : GachaList(reply) {}

    bool IsBox() const { return gachaKind == eGachaType::BOX && !boxGachaData.empty(); }
    // Whether something is left in the box, or it can be filled again.
    bool IsBoxExec() const;
    std::string BannerImageId() const;  // eight digits

    bool selectFlg = false;  // the lobby shows this one
};

struct MenuGacha2Types::sGachaData {
    sGachaData() = default;
    explicit sGachaData(const ReplyList<GachaList>& reply);
    std::vector<std::shared_ptr<sGachaList>> gachaList;  // as the server sorted them
};

// A kind of ticket and how many of it the player has.
struct MenuGacha2Types::sGachaTicketData {
    int32_t itemId = 0, haveNum = 0;
    eGachaTicketType ticketType = eGachaTicketType::SR_CONFIRM;
    std::string name;
};

struct MenuGacha2Types::sTabCellData {
    int32_t index;
    std::shared_ptr<sGachaList> gachaData;
};

bool IsFirstDrawGuided();                            // the tutorial of the first draw plays
int32_t GachaRarityOf(int32_t kind, int32_t value);  // of a reward; stones and money have none
