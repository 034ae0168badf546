#include "features/pvp/ArenaCardRow.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "data/player/ScoutArenaGameUser.h"
#include "engine/base/Number.h"
#include "engine/scene/SceneObject.h"
#include "features/pvp/ArenaState.h"
#include "features/pvp/PvPMgr.h"
#include "features/status/CardDataUtil.h"
#include "framework/util/AllReady.h"
#include "presentation/CardILayout.h"
#include "ui/GameUiObject.h"

ArenaCardRow::ArenaCardRow(eArena arena) : m_Arena(arena) {
    m_Cards.resize(arena == eArena::PVP ? GameOwnerPvpCorps::CORPS_UNIT_MAX : GameOwnerScoutArenaCorps::CORPS_UNIT_MAX);
    for (auto& card : m_Cards) {
        card = New<CardILayout>();
        card->SetLayout();
    }
}
ArenaCardRow::~ArenaCardRow() = default;

bool ArenaCardRow::IsReady() const { return AllReady(m_Cards); }
void ArenaCardRow::Release() {
    for (auto& card : std::exchange(m_Cards, {})) card->ReleaseLayout();
}

// The scout arena's first card stands out.
void ArenaCardRow::PutInto(GameUiObject& deck, const std::string& part) {
    for (size_t i = 0; i < m_Cards.size(); ++i) {
        auto* card = m_Cards[i]->RootLayout();
        deck.SetAddLayout("res_card_i_0" + ToText(i + 1), card, part);
        const float scale = m_Arena == eArena::PVP || i == 0 ? 0.8f : 0.64f;
        if (card->Root()) card->Root()->SetLocalScale({scale, scale, 1});
    }
}

void ArenaCardRow::ShowOwn(std::span<const int64_t> ids, bool withLevel) {
    const bool own = m_Arena == eArena::PVP;
    for (size_t i = 0; i < m_Cards.size(); ++i) {
        CardILayout& card = *m_Cards[i];
        const int64_t id = i < ids.size() ? ids[i] : 0;
        auto* adapter =
            own ? GameUser::GetOwnerCharaFromDbIdOrNull(id) : ScoutArenaGameUser::GetOwnerCharaFromDbIdOrNull(id);
        auto* chara = id > 0 && adapter ? adapter->POwnerChara() : nullptr;
        card.SetLearnSkillCharaId(chara && chara->UseLearnSkill() ? chara->LearnSkillCharaDataId() : -1);
        card.SetBoostIconDispFlg(!own);
        if (own) {
            card.SetUnitDbid(chara ? id : 0);
            card.SetPicture();
        } else {
            card.SetScoutArenaUnitDbid(chara ? id : 0);
            card.SetScoutArenaPicture();
        }
        if (!chara) continue;
        if (withLevel) card.SetDispType(CardILayout::eDispStatusType::LEVEL);
        if (own) card.SetPvPBonusIcon(PvPMgr::Instance()->GetCorpBonusData(chara->DataID()));
    }
}

void ArenaCardRow::ShowOthers(const CorpsUserCharacterList& corps, bool withLevel) {
    ShowOthers(ArenaState::MembersOf(corps, m_Cards.size()), withLevel);
}
void ArenaCardRow::ShowOthers(const std::vector<UserCharaList>& members, bool withLevel) {
    for (size_t i = 0; i < m_Cards.size(); ++i) {
        CardILayout& card = *m_Cards[i];
        const UserCharaList* member = i < members.size() && members[i].mCharaId > 0 ? &members[i] : nullptr;
        const auto* master = member ? GameParam::GetCharaFromDataIdOrNull(member->mCharaId) : nullptr;
        card.SetExSkillStatus(member && m_Arena == eArena::PVP
                                  ? CardDataUtil::GetExSkillStatus(*CardDataUtil::GetUserChara2CardDataAdapter(*member))
                                  : CardILayout::eExSkillStatus::NONE);
        card.SetLearnSkillCharaId(member && member->learnSkillEnableFlg == 1 ? member->learnMCharacterId : -1);
        if (m_Arena == eArena::PVP) {
            card.SetUnitId(master ? member->mCharaId : -1);
            card.SetPicture();
        } else {
            card.SetScoutArenaUnitId(master ? member->mCharaId : -1);
            card.SetScoutArenaPicture();
        }
        if (!master) continue;
        if (member->level > 0) card.SetOpUnitData(*member);  // else only who it is is known
        if (!withLevel) continue;
        card.SetDispType(CardILayout::eDispStatusType::LEVEL);
        card.SetLevel(member->level, master->GetParam(ParamChara::RARITY), member->transcends);
    }
}

void ArenaCardRow::SetRaycastTarget(bool on) {
    for (auto& card : m_Cards) card->SetRaycastTarget(on);
}
void ArenaCardRow::SetStatusOnPress() {
    for (auto& card : m_Cards) card->SetTouchCharaStatusOpen(true);
}
