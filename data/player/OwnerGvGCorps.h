/*
 * Declares the guild battle decks: OwnerGvGCorps owns five GvGCorps, and each of those keeps ten
 * card ids with a Param of totals and ranks per side. Which side a card fights on follows from its
 * slot alone, through GetUnitCorpType. The SetChara, CopyCorps and SetCorps methods refresh both
 * Params, whereas a direct write to the public m_CharaDbId needs UpdateEvaluate afterwards.
 */
#pragma once
#include <array>

#include "data/player/CorpsCheck.h"

struct GvGCorpsData;
struct GvgCorpsList;
struct NetCorpsEditGvgCorps;
class GvGCorps;

// The five guild battle decks of ten cards: slots 0-4 attack, 5-9 defend.
class OwnerGvGCorps : public CorpsCheck {
public:
    static constexpr int32_t CORPS_LIST_MAX = 5, CORPS_UNIT_MAX = 10, CORPS_UNIT_MAX_PER_TYPE = 5,
                             CORPS_UNIT_MAX_FOR_AUTO_SELECT = 50;
    ENUM(eCorpType, NONE, ATTACK, DEFENCE, ALL);
    // Runs from best to worst, so a lower number is a better rank. NUM sizes both the name list
    // and the threshold lists, which have to keep this order.
    ENUM(eRank, S_P, S, S_M, A, A_M, B_P, B, B_M, C_P, C, C_M, D_P, D, D_M, E_P, E, E_M, F_P, F, F_M, NUM);
    static const std::array<const char*, eRank::NUM> RANK_NAME_LIST;

    OwnerGvGCorps();
    ~OwnerGvGCorps();

    // GvGCorps is still incomplete here; std::vector allows that as long as its members are not
    // used before the class is defined below. The constructor fills it with CORPS_LIST_MAX decks,
    // and GetCorps relies on that size.
    std::vector<GvGCorps> m_CorpsList;
    int32_t m_ActiveDataNo = 0;

    GvGCorps* Corps();  // the selected one
    GvGCorps* GetCorps(int32_t SelectCorpsIndex);
    PROPERTY(int32_t, ActiveDataNo, m_ActiveDataNo)
    void SetClear();
    void SetCorps(const std::vector<GvgCorpsList>& gvgCorpsList);
    Ptr<NetCorpsEditGvgCorps> CreateEditRequest() const;  // features/gvg/org/GvGCorpsCom.cpp

    using CorpsCheck::CheckCharacterCoop;
    // Without a deck number, all five decks are searched and one hit is enough.
    bool CheckCharacterCoop(eCorpType corpType, int64_t chara_dbid) const;
    bool CheckCharacterCoop(eCorpType corpType, int64_t chara_dbid, int32_t corpsNo) const;
    bool CheckSameGroupCharacter(int64_t chara_dbid) const { return SamePersonInDecks(chara_dbid); }
    bool CheckSameCardCharacter(eCorpType corpType, int64_t chara_dbid) const;
    bool CheckSameCardCharacter(eCorpType corpType, int64_t chara_dbid, int32_t corpsNo) const;

protected:
    std::vector<Ids> Decks() const override;
};

class GvGCorps {
public:
    using eCorpType = OwnerGvGCorps::eCorpType;
    // What one side's cards amount to; ranks are indexes of RANK_NAME_LIST.
    struct Param {
        // UnitNum counts the cards that were found, and CalcRank divides TotalSpeed by it.
        int32_t UnitNum = 0, Rank = 0, TotalBP = 0, TotalHP = 0, TotalAttack = 0, TotalDefense = 0, TotalSpeed = 0,
                RankHP = 0, RankAttack = 0, RankDefense = 0, RankSpeed = 0;
        void Reset() { *this = {}; }
        void CalcRank();
    };
    using Thresholds = std::array<int32_t, OwnerGvGCorps::eRank::NUM>;
    static const Thresholds RANK_THRESHOLD_LIST_HP, RANK_THRESHOLD_LIST_ATK, RANK_THRESHOLD_LIST_DEF,
        RANK_THRESHOLD_LIST_SPD;

    explicit GvGCorps(int32_t id) : m_ListId(id) {}

    int32_t m_ListId;
    std::string m_CorpsName;
    std::array<int64_t, OwnerGvGCorps::CORPS_UNIT_MAX> m_CharaDbId{};
    Param m_ParamAttack, m_ParamDefense;
    int32_t m_HeatActionId = 0;

    int32_t ListId() const { return m_ListId; }
    const std::array<int64_t, OwnerGvGCorps::CORPS_UNIT_MAX>& CharaDbId() const { return m_CharaDbId; }
    const std::string& CorpsName() const { return m_CorpsName; }
    void SetCorpsName(std::string name) { m_CorpsName = std::move(name); }
    PROPERTY(int32_t, HeatActionId, m_HeatActionId)

    void SetClear(bool isSetCorpsName);
    void SetCorps(const GvGCorpsData& data);
    void CopyCorps(const GvGCorps& data);
    void SetChara(const std::vector<int64_t>& charaDbIdList);
    void SetChara(eCorpType corpType, const std::vector<int64_t>& charaDbIdList);
    void SetChara(int32_t index, int64_t charaDbId);
    void UpdateEvaluate();
    int64_t GetLeaderCharaId(eCorpType type) const;
    int32_t GetTotalBattlePower(eCorpType type) const;
    int32_t GetTotalCost(eCorpType type) const;
    std::vector<int64_t> GetUnitDbIdListForGvG() const;
    std::vector<int64_t> GetUnitDbIdListForGvG(eCorpType corpType) const;
    // Expects a slot from 0 to 9: there is no range check, and the split lies at 5.
    static eCorpType GetUnitCorpType(int32_t index) {
        return index < OwnerGvGCorps::CORPS_UNIT_MAX_PER_TYPE ? eCorpType::ATTACK : eCorpType::DEFENCE;
    }
    eCorpType GetUnitCorpTypeFromDbId(int64_t dbId) const;
    // Whatever is not DEFENCE, NONE and ALL included, gets the attack side.
    Param& GetParamFromCorpType(eCorpType corpType) {
        return corpType == eCorpType::DEFENCE ? m_ParamDefense : m_ParamAttack;
    }
};
