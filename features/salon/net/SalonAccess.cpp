/*
 * Builds the salon's requests and says what happens to their replies. The constructors hand the
 * base class the parameters and a handler; the handler writes the reply into GameUser. The salon
 * info, designation and talk replies are also kept in SalonNetData for later readers, while order
 * and present replies are just applied. Designation and talk results are copied into the working
 * hostess list as well, so that list must be there first.
 */
#include "features/salon/net/SalonAccess.h"

#include "data/player/GameUser.h"
#include "features/salon/data/SalonNetData.h"
#include "net/ApplyReply.h"

namespace {
template <class Reply>
std::shared_ptr<Reply> Keep(Reply& reply) {
    // The reply is moved out, so a handler must go on with the returned pointer and not with
    // command.data.
    return std::make_shared<Reply>(std::move(reply));
}
}  // namespace

NetSalonGetSalonInfoAccess::NetSalonGetSalonInfoAccess()
    : Access({}, [](auto& command) {
          auto reply = SalonNetData::m_NetSalonInfo = Keep(command.data);
          // The very list: what the salon changes in it, the player's state shows.
          GameUser::SetWorkHostessList(SharedList<sWorkHostessList>(reply, &reply->workHostessList));
          // The owner's rewards are his, also when he does not wait for her to tell.
          ApplyReply(*reply);
      }) {}

// Hostess ids travel as 16 bits, so a larger id would not arrive intact.
NetSalonDesignateHostessAccess::NetSalonDesignateHostessAccess(int32_t hostessId)
    : Access({.hostessId = static_cast<int16_t>(hostessId)}, [](auto& command) {
          auto reply = SalonNetData::m_NetDesignate = Keep(command.data);
          // A hostess who is not in the working list is passed over; the rest of the reply is
          // still applied.
          if (auto* entry = SalonNetData::GetWorkingHostessInfo(reply->hostessId)) {
              entry->rank = reply->rank;
              entry->level = reply->level;
              entry->intimacy = reply->intimacy;
          }
          GameUser::SetCommonParamAccess(reply->commonList);
          GameUser::SetItemParamAccess(reply->userItemList);
          // Without this return, a reply that carries no common rows would set the player's money
          // and stones to zero.
          if (reply->commonList.empty()) return;
          // The totals are sums over the rows, so they start from zero: rows with funds of 300 and
          // 200 give 500, whatever stood there before.
          GameUser::m_Money = GameUser::m_Toku = GameUser::m_FreeStone = GameUser::m_PayStone = 0;
          for (auto& common : reply->commonList) {
              GameUser::m_Money += common.funds;
              GameUser::m_Toku += common.virtues;
              GameUser::m_FreeStone += common.magicStoneFree;
              GameUser::m_PayStone += common.magicStoneCharge;
          }
      }) {}

NetSalonOrderAccess::NetSalonOrderAccess(int32_t hostessId, int32_t orderNo)
    : Access({.hostessId = static_cast<int16_t>(hostessId), .orderId = static_cast<int16_t>(orderNo)},
             [](auto& command) { GameUser::SetCommonParamAccess(command.data.commonList); }) {}

// The item id goes out at full width, unlike the hostess id.
NetSalonPresentAccess::NetSalonPresentAccess(int32_t hostessId, int32_t itemId)
    : Access({.hostessId = static_cast<int16_t>(hostessId), .presentItemId = itemId},
             [](auto& command) { GameUser::SetItemParamAccess(command.data.userItemList); }) {}

NetSalonTalkSelectAccess::NetSalonTalkSelectAccess(int32_t hostessId, int32_t addIntimacy, std::vector<int16_t> talkNo,
                                                   std::vector<int16_t> selNo)
    : Access({.hostessId = static_cast<int16_t>(hostessId),
              .addIntimacy = static_cast<int16_t>(addIntimacy),
              .talkNo = std::move(talkNo),
              .selectNo = std::move(selNo)},
             [](auto& command) {
                 auto reply = SalonNetData::m_NetTalkSelect = Keep(command.data);
                 // Entries are matched by hostess id, not by position. One without a match keeps
                 // its values, and the first match wins.
                 for (auto& entry : SalonNetData::WorkHostessList())
                     for (auto& now : reply->workHostessList) {
                         if (now.hostessId != entry.hostessId) continue;
                         entry.level = now.level;
                         entry.rank = now.rank;
                         entry.intimacy = now.intimacy;
                         entry.enable = now.enable;
                         break;
                     }
                 GameUser::SetCommonParamAccess(reply->commonList);
                 GameUser::SetParamCharaAccess(reply->userCharaList);
                 GameUser::SetItemParamAccess(reply->userItemList);
                 GameUser::SetEquipParamAccess(reply->userEquipList);
             }) {}
