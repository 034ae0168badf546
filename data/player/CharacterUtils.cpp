#include "data/player/CharacterUtils.h"

#include <algorithm>
#include <cmath>

#include "data/GameDefine.h"
#include "data/Records.h"
#include "data/master/ParamChara.h"
#include "data/master/PoolSearch.h"
#include "data/master/RichCut.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerGvGCorps.h"
#include "data/player/OwnerRaidCorps.h"
#include "data/player/OwnerTown.h"
#include "data/player/VipUtils.h"
#include "engine/base/Number.h"

int32_t CharacterUtils::GetSupportAdd(int32_t atkType, int32_t item, int32_t pos, int32_t value) {
    if (item < ParamChara::HP || item > ParamChara::DEFENSE) return 0;
    if (pos < 0 || pos > 3 || atkType < 0 || atkType > 3) {
        LogOutside("support place or attack type", pos * 100 + atkType);
        return 0;
    }
    // Single precision in this very order: the results are compared with the server's.
    const float share = static_cast<float>(SupportTypeRate[atkType][item - ParamChara::HP]) / 10000;
    const float place = static_cast<float>(SupportFrameRate[pos]) / 10000;
    return ToInt(std::floor(share * static_cast<float>(value) * place));
}

namespace {
int32_t VipCapacity() {
    return GameUser::VipList() ? VipUtils::GetCardAdditionalCapacity(GameUser::VipList()->effect) : 0;
}
int32_t BoughtCapacity() { return GameUser::m_UnitCapacity - VipCapacity(); }
}  // namespace

bool CharacterUtils::IsCapacityLimited() { return BoughtCapacity() >= GameDefine::CharacterCountMax(); }
std::string CharacterUtils::GetCharaCapacityUpMessage(int32_t additionalCapacity) {
    const int32_t vip = VipCapacity(), bought = BoughtCapacity();
    return vip < 1 ? GameMessage::GetComMes(common_CharaPlacesFromTo, {bought, bought + additionalCapacity})
                   : GameMessage::GetComMes(common_CharaPlacesFromToLent, {bought, vip, bought + additionalCapacity});
}
std::string CharacterUtils::GetCharaCapacityUpAfterText() {
    const int32_t vip = VipCapacity();
    return ToText(BoughtCapacity()) + (vip >= 1 ? GameMessage::GetComMes(common_CharaVipHaveNumFormat, {vip}) : "");
}
std::string CharacterUtils::GetCharaHaveNumText(int32_t haveNum) {
    const int32_t vip = VipCapacity(), format = GameUser::GetHaveCharaNum() > GameUser::m_UnitCapacity ? 2582 : 2579;
    return GameMessage::GetComMes(format, {haveNum, BoughtCapacity()}) +
           (vip > 0 ? GameMessage::GetComMes(common_CharaVipHaveNumFormat, {vip}) : "");
}

namespace {
// Every kind of deck but the arena's, which nobody fills.
template <class F>
bool AnyDecks(F holds) {
    return holds(GameUser::Corps()) || holds(GameUser::GvGCorps()) ||
           (GameUser::m_DispatchFlag && holds(GameUser::Town())) || holds(GameUser::RaidCorps()) ||
           holds(GameUser::PvpCorps()) || holds(GameUser::TowerCorps());
}
const std::vector<UserSupportCharaList>& Supports(int64_t unitDbId) {
    return GameUser::GetOwnerCharaFromDbId(unitDbId)->POwnerChara()->m_SupportCharaList;
}
template <class F>
bool AnySupport(const std::vector<UserSupportCharaList>& supports, F matches) {
    return std::any_of(supports.begin(), supports.end(),
                       [&](auto& one) { return one.userCharaId != 0 && matches(one); });
}
}  // namespace

bool CharacterUtils::IsSameDeck(int64_t unitDbId1, int64_t unitDbId2) {
    return AnyDecks([&](const CorpsCheck& decks) { return decks.IsSameDeck(unitDbId1, unitDbId2); });
}
bool CharacterUtils::CheckEnableSetSupportCharaInDeck(int64_t baseUnitDbId, int32_t charaId) {
    return AnyDecks(
        [&](const CorpsCheck& decks) { return decks.CheckEnableSetSupportCharaInDeck(baseUnitDbId, charaId); });
}
bool CharacterUtils::IsSetSupportDeck(int64_t unitDbId) {
    for (auto& chara : GameUser::m_OwnerChara)
        if (chara.DataID() != -1)
            for (auto& support : chara.m_SupportCharaList)
                if (support.userCharaId == unitDbId) return true;
    return false;
}
bool CharacterUtils::IsHaveSupportChara(int64_t unitDbId) {
    return AnySupport(Supports(unitDbId), [](auto&) { return true; });
}
bool CharacterUtils::IsHaveSameSupportChara(int64_t unitDbId1, int64_t unitDbId2) {
    return AnySupport(Supports(unitDbId1), [&](auto& one) {
        return AnySupport(Supports(unitDbId2), [&](auto& other) { return other.mCharaId == one.mCharaId; });
    });
}

bool CharacterUtils::isSameChara_SameSkill(int32_t charaId, int32_t learnCharaId, int32_t charaId2,
                                           int32_t learnCharaId2) {
    return charaId == charaId2 || (learnCharaId == charaId2 && learnCharaId > 0 && learnCharaId2 < 1) ||
           (charaId == learnCharaId2 && learnCharaId < 1 && learnCharaId2 > 0) ||
           (learnCharaId > 0 && learnCharaId == learnCharaId2);
}
bool CharacterUtils::isSameChara_SupportCharac(int32_t inDeckCharaId, int32_t newCharaId,
                                               const std::vector<UserSupportCharaList>& inDeckCharaSupportList,
                                               const std::vector<UserSupportCharaList>& newCharaSupportList) {
    return AnySupport(inDeckCharaSupportList, [&](auto& one) { return one.mCharaId == newCharaId; }) ||
           AnySupport(newCharaSupportList, [&](auto& one) {
               return one.mCharaId == inDeckCharaId ||
                      AnySupport(inDeckCharaSupportList, [&](auto& other) { return other.mCharaId == one.mCharaId; });
           });
}

std::string CharacterUtils::GetShortText(const std::string& str, int32_t len) {
    const RichCut input(ToUtf16(str));
    const size_t limit = static_cast<size_t>(std::max(len, 1)) + (str.find('\n') != str.npos);
    const size_t plain = RichCut::Visible(input.Text());
    if (plain <= limit) return str;
    std::u16string result = input.Runs().empty() ? RichCut::CutVisible(input.Text(), limit - 1) : u"";
    size_t from = 0;
    for (auto& run : input.Runs()) {
        result += input.Part(from, run.open);
        if (RichCut::Visible(result) >= limit) {
            result = RichCut::CutVisible(result, limit - 1);
            break;
        }
        result += input.Part(run.open, run.close) + std::u16string(RichCut::CLOSE);
        if (RichCut::Visible(result) >= limit - 1) break;
        from = run.after;
    }
    if (RichCut::Visible(result) < limit && !input.Runs().empty()) {
        result += input.Text().substr(input.Runs().back().after);
        if (RichCut::Visible(result) >= limit) result = RichCut::CutVisible(result, limit - 1);
    }
    if (RichCut::Visible(result) < plain) result += u'…';
    return FromUtf16(result);
}
