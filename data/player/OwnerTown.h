#pragma once
#include <array>

#include "data/player/CorpsCheck.h"
#include "engine/base/DateTime.h"

class ParamArea;
class ParamTennant;
struct DispatchList;

// A reward that an area or a store can give; a negative kind = an empty slot.
struct sTownReward {
    int32_t kind = 0, value = 0;
};

// The rewards of an area or a store.
class TownRewards {
public:
    static constexpr int32_t REWARD_MAX = 256;
    std::vector<sTownReward> m_RewardList;  // as long as needed: there are thousands of stores
    void ClearReward();
    void SetReward(int32_t index, int32_t kind, int32_t value);  // surplus ones are ignored
};

// A store of an area.
class OwnerTennant : public TownRewards {
public:
    static constexpr int32_t TENANT_REWARD_MAX = REWARD_MAX;
    explicit OwnerTennant(int32_t list_id) : m_ListId(list_id) {}

    int32_t m_ListId, m_ID = -1, m_UnlockFlag = -1, m_UnlockAreaLevel = 0;
    int16_t m_ReturnUseDownRate = 0;
    bool m_RewardCountUpFlg = false, m_RewardRateUpFlg = false;

    int32_t ListID() const { return m_ListId; }
    int32_t GetId() const { return m_ID; }
    void SetId(int32_t id) { m_ID = id; }
    bool GetUnlockFlag() const { return m_UnlockFlag == 1; }
    void SetUnlockFlag(int32_t flag) { m_UnlockFlag = flag; }
    int32_t GetUnlockAreaLevel() const { return m_UnlockAreaLevel; }
    void SetUnlockAreaLevel(int32_t level) { m_UnlockAreaLevel = level; }
    int32_t GetReturnUseDownRate() const { return m_ReturnUseDownRate; }
    void SetReturnUseDownRate(int32_t rate) { m_ReturnUseDownRate = static_cast<int16_t>(rate); }
    bool GetRewardCountUpFlg() const { return m_RewardCountUpFlg; }
    void SetRewardCountUpFlg(bool flag) { m_RewardCountUpFlg = flag; }
    bool GetRewardRateUpFlg() const { return m_RewardRateUpFlg; }
    void SetRewardRateUpFlg(bool flag) { m_RewardRateUpFlg = flag; }
    ParamTennant* GetMasterParam() const;
    void SetClear();
};

class OwnerArea : public TownRewards {
public:
    static constexpr int32_t TENANAT_MAX = 20, AREA_REWARD_MAX = REWARD_MAX;
    ENUM(eInvestType, MONEY, ITEM, DISPATCH);
    explicit OwnerArea(int32_t list_id);

    int32_t m_ListId, m_DataId = -1, m_AreaRank = -1;
    int64_t m_TotalInvestment = -1;
    int32_t m_UnlockFlag = -1;
    std::string m_AreaName;
    bool m_EventFlag = false;
    DateTime m_EndDt;
    int32_t m_MissionMax = -1, m_MissionNow = -1, m_InvestItemId = -1, m_InvestType = eInvestType::MONEY,
            m_DispatchNum = -1;
    std::vector<int32_t> m_DetailImageId;
    std::vector<OwnerTennant> m_OwnerTennant;
    bool m_ReturnUseDownFlg = false, m_RewardCountUpFlg = false, m_RewardRateUpFlg = false;

    const std::string& AreaName() const { return m_AreaName; }
    PROPERTY(bool, EventFlag, m_EventFlag)
    PROPERTY(DateTime, EndDt, m_EndDt)
    PROPERTY(int32_t, MissionMax, m_MissionMax)
    PROPERTY(int32_t, MissionNow, m_MissionNow)
    PROPERTY(int32_t, InvestItemId, m_InvestItemId)
    PROPERTY(int32_t, InvestType, m_InvestType)
    PROPERTY(int32_t, DispatchNum, m_DispatchNum)
    int32_t GetListID() const { return m_ListId; }
    int32_t GetAreaID() const { return m_DataId; }
    void SetAreaID(int32_t id) { m_DataId = id; }
    int32_t GetAreaRank() const { return m_AreaRank; }
    void SetAreaRank(int32_t rank) { m_AreaRank = rank; }
    int64_t GetTotalInvestment() const { return m_TotalInvestment; }
    void SetTotalInvestment(int64_t price) { m_TotalInvestment = price; }
    bool GetRewardCountUpFlg() const { return m_RewardCountUpFlg; }
    void SetRewardCountUpFlg(bool flag) { m_RewardCountUpFlg = flag; }
    bool GetReturnUseDownFlg() const { return m_ReturnUseDownFlg; }
    void SetReturnUseDownFlg(bool flag) { m_ReturnUseDownFlg = flag; }
    bool GetRewardRateUpFlg() const { return m_RewardRateUpFlg; }
    void SetRewardRateUpFlg(bool flag) { m_RewardRateUpFlg = flag; }
    void SetUnlockFlag(int32_t flag) { m_UnlockFlag = flag; }
    bool IsUnlock() const { return m_UnlockFlag == 1; }
    std::vector<int32_t>& GetDetailImageId() { return m_DetailImageId; }
    void SetDetailImageId(const std::vector<int32_t>& id_list);  // those above 0
    OwnerTennant* GetTenant(int32_t list_id);
    int32_t GetTenantIndexByID(int32_t id) const;
    OwnerTennant* GetTenantFromDataId(int32_t id);
    ParamArea* GetMasterParam() const;
    void SetClear();
};

// The player's dispatch town: its areas with their stores, and a party of five cards for each area.
class OwnerTown : public CorpsCheck {
public:
    ENUM(sDispatchStatus, WAIT, DISPATCH, RETURN, TROUBLE);
    using sTownReward = ::sTownReward;
    using DispatchCorp = std::vector<std::shared_ptr<DispatchList>>;
    static constexpr int32_t AREA_MAX = 128;

    OwnerTown();

    DispatchCorp m_DispatchCorp;  // screens edit these records
    std::vector<OwnerArea> m_OwnerArea;
    int32_t m_UnlockAreaNum = 0;
    std::vector<std::array<int64_t, 5>> m_BaseDbid;  // the members as the last reply gave them

    void SetClear();
    int32_t GetUnlockAreaNum() const { return m_UnlockAreaNum; }
    void SetUnlockAreaNum(int32_t rank) { m_UnlockAreaNum = rank; }
    DispatchCorp& GetDispatchCorp() { return m_DispatchCorp; }
    std::shared_ptr<DispatchList> GetDispatchCorp(int32_t id) const;  // by area; null when it has no party
    void SetDispatchCorp(const std::vector<DispatchList>& corp);
    void SetDispatchCorp(int32_t index, const std::array<int64_t, 5>& corp);
    void ClearDispatchCorp(int32_t index);
    int32_t GetAreaCorpIndex(int32_t id) const;
    bool IsAllCorp(int32_t id) const;
    bool IsCorpUseTicket(int32_t id) const;
    int32_t GetCorpTotalPower(int32_t index) const;
    std::vector<int64_t> GetDispatchCorpDbIdList(int32_t index) const;  // empty without a party
    std::vector<int64_t> GetDispatchCorpDbIdList_fromAreaId(int32_t id) const;
    OwnerArea* GetArea(int32_t list_id);
    OwnerArea* GetAreaOrNull(int32_t list_id);
    OwnerArea* GetAreafromDataId(int32_t id);
    bool IsAnyDispatch() const;
    bool IsOpenEvent() const;                                            // features/dispatch/DispatchTown.cpp
    std::optional<std::vector<std::string>> GetEventDetailPath() const;  // none without an event area

protected:
    std::vector<Ids> Decks() const override;
};
