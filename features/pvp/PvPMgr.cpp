#include "features/pvp/PvPMgr.h"

#include <algorithm>

#include "assets/UiDLTexture.h"
#include "battle/core/BtlMasterEnums.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/master/PvPParam.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/events/ImageName.h"
#include "game/UtilGame.h"

namespace {
constexpr int32_t MEDAL_ITEM = 278, DECKS = GameOwnerPvpCorps::CORPS_LIST_MAX, INFO_PAGES = 5;
int32_t DeckNo(int32_t no) { return no >= 0 && no < DECKS ? no : 0; }
int32_t& SelectedNo(PvpTopTypes::eDeckType type) {
    return type == PvpTopTypes::eDeckType::Defence ? GameUser::m_SelectPvpInterCeptCorpsNo
                                                   : GameUser::m_SelectPvpRaidCorpsNo;
}
int32_t BonusValue(int32_t rank) {
    if (rank < 1 || rank > 3) return 0;
    auto* constant = GameParam::GetPvPConst(ePvPConstType::DECK_BONUS_S + rank - 1);
    return constant ? constant->GetParam(ParamPvPConst::PARAM) : 0;
}
}  // namespace

PvPMgr::PvPMgr() = default;
PvPMgr::~PvPMgr() = default;
PvPMgr* PvPMgr::Instance() {
    if (!m_Instance) m_Instance = New<PvPMgr>();
    return m_Instance;
}

void PvPMgr::SetNetPvpInfo(const NetPvpGetPvpInfo::DecodeData& reply) {
    m_NetInfo = reply;
    // Fights of others can lift the player, too; a fall is not celebrated.
    if (m_PvpLevel != -1 && reply.pvpLevel < m_PvpLevel && m_DefeatFlag) IsRankUp = true;
    m_PvpLevel = reply.pvpLevel;
    GameUser::m_SelectPvpRaidCorpsNo = DeckNo(reply.attackCorpNo);
    GameUser::m_SelectPvpInterCeptCorpsNo = DeckNo(reply.defenseCorpNo);
    SetCost(reply.cost, reply.maxCost, reply.costUpdDt, GameDefine::PvPRecoverySec());
    m_ResetOpListTime = reply.opUpdDt;
    ClearOpponent();
    m_NextLevelPt = reply.nextLevelPt;
    GameUser::PvpCorps().SetCorpsListAccess(reply.pvpCorpsList);
}

std::string PvPMgr::GetPvPRankImagePath(int32_t level) {
    const auto& tiers = GameParam::ParamPvPSeasonTierBuf();
    return level >= 1 && level <= static_cast<int32_t>(tiers.size()) ? tiers[level - 1].m_FileName : std::string();
}
std::string PvPMgr::GetVsMedalNumStr() const {
    return UtilGame::GetNumberMsgComma(GameUser::GetOwnerItemNumFromDbId(MEDAL_ITEM));
}

// --- Decks

CorpsData& PvPMgr::Corps(eDeckType type) {
    using Type = GameOwnerPvpCorps::PvpDeckType;
    return GameUser::PvpCorps()
        .CorpsList()[type == eDeckType::Defence ? Type::INTERCEPT : Type::RAID]
        .CorpsList()[DeckNo(SelectedNo(type))];
}
std::string PvPMgr::GetCurrentCorpName() const { return GetSelectCorpData().CorpsName(); }
int32_t PvPMgr::GetActiveDeckBattleCost() const { return GetRaidCorpData().GetCorpBattleCost(); }
int32_t PvPMgr::GetSelectDeckNo(eDeckType type) { return SelectedNo(type); }
void PvPMgr::SetSelectDeckNo(eDeckType type, int32_t no) { SelectedNo(type) = no < 0 ? DECKS - 1 : no % DECKS; }
int32_t PvPMgr::AddSelectDeckNo(int32_t add) {
    SetSelectDeckNo(GetSelectDeckNo() + add);
    return GetSelectDeckNo();
}
std::string PvPMgr::GetDeckBaseImage(eDeckType type) {
    return type == eDeckType::Defence ? "img_m_pvp_c_parts_deck02_base" : "img_m_pvp_c_parts_deck01_base";
}
int32_t PvPMgr::GetLeadeSpineId(eDeckType type) const {
    auto* leader = GameUser::GetOwnerCharaFromDbIdOrNull(Corps(type).m_CharaDbId[0]);
    auto* master = leader ? leader->POwnerChara()->GetMasterParam() : nullptr;
    return master ? master->GetSpineNo() : 0;
}

// --- Pictures

std::string PvPMgr::GetCrownImageName(int32_t prevSeasonRankCrownId, bool LSize) {
    return (LSize ? "img_m_pvp_c_parts_crown_icon_" : "img_m_pvp_c_parts_crown_icon_s_") +
           ToTextPadded(GameParam::GetPvPHonorIDByImageID(prevSeasonRankCrownId), 2);
}
void PvPMgr::ShowCrown(RawImageEx* image, int32_t prevSeasonRankCrownId, bool LSize) {
    if (!image) return;
    std::erase_if(m_CrownsToCome, [&](auto& waiting) { return !waiting.first || waiting.first.Get() == image; });
    image->SetEnabled(prevSeasonRankCrownId > 0);
    if (prevSeasonRankCrownId < 1) return;
    m_CrownsToCome.emplace_back(image, GetCrownImageName(prevSeasonRankCrownId, LSize));
    if (!m_Crowns) {
        m_Crowns = New<UiDLTexture>();
        m_Crowns->LoadAsync("m_pvp_c_parts_pack_set", Late(this, &PvPMgr::PasteCrowns));
    }
    if (m_Crowns->IsLoaded()) PasteCrowns();
}
void PvPMgr::PasteCrowns() {
    for (auto& [image, name] : std::exchange(m_CrownsToCome, {}))
        if (image) m_Crowns->GetTextureData(image, name);
}
std::vector<std::string> PvPMgr::GetTopInfoImageList() const {
    return getInfoImageList(BtlOtherData::PVP_TOP_INFO_IMAGE_ID01);
}
std::vector<std::string> PvPMgr::getInfoImageList(int32_t btl_other_data_idx) {
    return ImageNameExtension::Guide(ImageName::Event::eFormat::PvPTuto, btl_other_data_idx, INFO_PAGES);
}

// --- The bonus of a character

const PvpCorpBonusList* PvPMgr::GetCorpBonusData(int32_t charaId) const {
    auto found = std::ranges::find(m_NetInfo.corpBonusList, charaId, &PvpCorpBonusList::mCharaId);
    return found == m_NetInfo.corpBonusList.end() ? nullptr : &*found;
}
int32_t PvPMgr::GetCorpBonus(int32_t charaId) const {
    auto* bonus = GetCorpBonusData(charaId);
    if (!bonus) return 0;
    const int32_t value = BonusValue(bonus->bonusRank);
    return bonus->bonusType == ePvPDeckBonusType::DOWN ? -value : value;
}
std::string PvPMgr::GetCorpBonusStr(int32_t charaId) const {
    auto* bonus = GetCorpBonusData(charaId);
    if (!bonus) return {};
    constexpr const char* COLOURS[] = {"yellow", "orange", "red"};
    const bool down = bonus->bonusType == ePvPDeckBonusType::DOWN,
               known = bonus->bonusRank >= 1 && bonus->bonusRank <= 3;
    if (!down && !known) return {};
    return "<color=" + std::string(down ? "blue" : COLOURS[bonus->bonusRank - 1]) + ">" + (down ? "-" : "+") +
           ToText(BonusValue(bonus->bonusRank)) + "</color>";
}
int32_t PvPMgr::GetTotalDeckBonus(std::span<const int64_t> deckCharas) const {
    int32_t total = 0;
    for (int64_t id : deckCharas)
        if (auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(id))
            total += GetCorpBonus(card->POwnerChara()->DataID());
    return total;
}
