// What may be chosen in the card list, and what is chosen.
#include <algorithm>

#include "assets/GameSound.h"
#include "data/Records.h"
#include "data/master/ParamItem.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerEquip.h"
#include "data/player/ScoutArenaGameUser.h"
#include "features/cards/CardListLayoutForm.h"
#include "features/cards/CardListLayoutRes.h"
#include "features/cards/ListPanelItemLayout.h"
#include "features/cards/ListPanelUnit01Layout.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/status/MenuUiStatusUnit.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiVariableSizeScrollList.h"

using BtnTab = MenuListStack::eBtnTab;
using Use = MenuListStack::eUseTabType;
using Tuto = GameTuto::eTutoDef;

bool CardListLayoutForm::CheckSelectCharacter(int32_t limit) {
    using Limit = eLimitType;
    constexpr int32_t BLOCKING = Limit::OTHER | Limit::CORPS_MAIN1 | Limit::CORPS_MAIN2 | Limit::CORPS_MAIN3 |
                                 Limit::CORPS_MAIN4 | Limit::CORPS_MAIN5 | Limit::CORPS_SAME_CHARA |
                                 Limit::AREA_CHARACTER_ANY_JOB | Limit::AREA_CHARACTER_LIMIT_RARITY | Limit::SUPPORT;
    return (limit & Limit::CORPS_SELECT) || !(limit & BLOCKING);
}

CardListLayoutForm::Ids& CardListLayoutForm::WorkList() {
    return m_ListLayout && m_ListLayout->IsSale ? m_SellArry : m_ReturnArry;
}

// --- Entries and the panels that show them

CardListLayoutForm::UnitValue* CardListLayoutForm::FindUnit(int64_t dbid) const {
    if (!m_ListLayout) return nullptr;
    auto& units = m_ListLayout->Unit01List();
    auto found = std::ranges::find(units, dbid, [](auto& unit) { return unit->m_DbId; });
    return found == units.end() ? nullptr : found->get();
}
CardListLayoutForm::EquipValue* CardListLayoutForm::FindEquip(int64_t id) const {
    if (!m_ListLayout) return nullptr;
    auto& equips = m_ListLayout->EquipList();
    auto found = std::ranges::find(equips, id, [](auto& equip) { return equip->id; });
    return found == equips.end() ? nullptr : found->get();
}
ListPanelUnit01Layout* CardListLayoutForm::PanelOf(const UnitValue& value) {
    return value.root && value.root->DbId() == value.m_DbId ? value.root.Get() : nullptr;
}
ListPanelItemLayout* CardListLayoutForm::PanelOf(const EquipValue& value) {
    return value.root && value.root->EquipDbId() == value.id ? value.root.Get() : nullptr;
}
void CardListLayoutForm::SetEnable(UnitValue& value, bool enable) {
    value.m_Enable = enable;
    if (auto* panel = PanelOf(value)) panel->SetEnable(enable);
}
void CardListLayoutForm::SetEnable(EquipValue& value, bool enable) {
    value.m_Enable = enable;
    if (auto* panel = PanelOf(value)) panel->SetEnable(enable);
}

// --- One of them

bool CardListLayoutForm::IsTouchable() const {
    return m_UpdateStep == eUpdateStep::CONT_MAIN && MenuListStack::NowArgument() && !SceneHome::IsTransition();
}

void CardListLayoutForm::SelectAction(int32_t select_max, UnitValue& obj) {
    if (!IsTouchable()) return;
    if (select_max != 1) return CheckSelectNum();
    m_ReturnArry = {obj.m_DbId};
    const bool partner = Argument().m_UseTabType == Use::LIMIT_BREAK;
    if (auto* status = MenuUiStatusUnit::Instance(); status && !partner) status->ResetCallback();
    Ptr<CardListLayoutForm> self = this;  // the choice may end the screen
    SetRootLayoutInOutAnim(false, !partner);
    EndStep();
    GameSound::Instance()->PlaySeSys(eSeSys::DECIDE);
    if (auto decide = DecideAction) decide();
}

void CardListLayoutForm::SelectEquip(int32_t select_max, EquipValue& obj) {
    if (!IsTouchable()) return;
    if (select_max != 0 && select_max != 1) return CheckSelectNum();
    GameSound::Instance()->PlaySeSys(eSeSys::DECIDE);
    if (select_max == 0) {
        if (auto* panel = PanelOf(obj)) panel->SetSelectStateClear();
        OpenEquipStatusWindow(obj.id);
        return OpenStatus();
    }
    m_ReturnArry = {obj.id};
    Ptr<CardListLayoutForm> self = this;
    SetRootLayoutInOutAnim(false, true);
    EndStep();
    if (auto decide = DecideAction) decide();
}

// Several: each marked entry stands once in the list of marks, and when that is full, nothing else can be marked.
void CardListLayoutForm::CheckSelectNum() {
    const auto mark = [this](int64_t id, bool marked) {
        const bool there = std::ranges::count(m_SellArry, id);
        if (marked && !there) m_SellArry.push_back(id);
        if (!marked && there) std::erase(m_SellArry, id);
    };
    const auto& check = Argument().limits;
    const bool equips = Argument().page == BtnTab::EQUIP_LIST;
    const auto full = [this] { return static_cast<int32_t>(WorkList().size()) >= m_SelectMax; };
    if (equips) {
        for (auto& value : m_ListLayout->EquipList())
            if (auto* panel = PanelOf(*value)) mark(value->id, panel->IsSelect());
        for (auto& value : m_ListLayout->EquipList())
            if (full() && !CheckSelectSameCharacter(value->id)) SetEnable(*value, false);
    } else {
        for (auto& value : m_ListLayout->Unit01List())
            if (auto* panel = PanelOf(*value)) mark(value->m_DbId, panel->IsSelect());
        for (auto& value : m_ListLayout->Unit01List())
            if (!full() && (!check || CheckSelectCharacter(check(value->m_DbId))))
                SetEnable(*value, true);
            else if (full() && !CheckSelectSameCharacter(value->m_DbId))
                SetEnable(*value, false);
    }
}

// --- Several places to fill

bool CardListLayoutForm::CallbackPanelTouch(int64_t dbid, bool select, bool playSe, bool) {
    if (select) {
        if (CheckSelectable && !CheckSelectable(m_ReturnArry, dbid)) return false;
        const bool equips = Argument().page == BtnTab::EQUIP_LIST;
        if (m_ListLayout->IsSale && !(equips ? GameUser::IsEnableSellEquip(dbid) : GameUser::IsEnableSellUnit(dbid)))
            return false;
    }
    auto place = select ? std::ranges::find_if(m_ReturnArry, [](int64_t id) { return id < 1; })
                        : std::ranges::find(m_ReturnArry, dbid);
    if (place != m_ReturnArry.end()) *place = select ? dbid : 0;
    if (playSe) GameSound::Instance()->PlaySeSys(eSeSys::TAB_SELECT);
    if (CheckSelectable && ScrollList()) ScrollList()->ForceUpdateCells();
    if (IsTutorial({Tuto::STEP_TUTO_FLAG051, Tuto::STEP_TUTO_FLAG008}) &&
        std::ranges::count_if(m_ReturnArry, [](int64_t id) { return id > 0; }) >= m_SelectMax) {
        for (auto& [key, part] : m_ListLayout->RootLayout())
            for (auto& button : part->ButtonList())
                if (button) part->SetButtonEnableTouch(button->UiBtnType(), false);
        SetTouchEnable(false);
        GameTuto::Instance()->SetStepScriptNext();
    }
    return true;
}

bool CardListLayoutForm::CheckEnableCharacter(int64_t dbId) const {
    switch (Argument().m_UseTabType) {
        case Use::SCOUT_ARENA_UNIT_ONLY_MULTI:
            return !CheckAtkDefCorpsSameCharaScoutArenaCharacter(dbId) &&
                   !CheckSelectSameGroupScoutArenaCharacter(dbId);
        case Use::FAVORITE_CHARA:
            return true;
        default:
            return !CheckSelectSameGroupCharacter(dbId);
    }
}
bool CardListLayoutForm::CheckSelectSameCharacter(int64_t dbId) const {
    return std::ranges::count(WorkList(), dbId) > 0;
}

// Whether somebody chosen and this one may not stand in one deck.
namespace {
template <class F>
bool Clashes(const std::vector<int64_t>& chosen, int64_t dbId, F find) {
    const auto learned = [](const OwnerChara& chara) {
        return chara.UseLearnSkill() ? chara.LearnSkillCharaDataId() : -1;
    };
    auto* card = find(dbId);
    if (!card) return false;
    OwnerChara& own = *card->POwnerChara();
    return std::ranges::any_of(chosen, [&](int64_t id) {
        auto* other = id == dbId ? nullptr : find(id);
        if (!other) return false;
        OwnerChara& one = *other->POwnerChara();
        return CharacterUtils::isSameChara_SameSkill(own.DataID(), learned(own), one.DataID(), learned(one)) ||
               CharacterUtils::isSameChara_SupportCharac(one.DataID(), own.DataID(), one.UserSupportCharaList(),
                                                         own.UserSupportCharaList());
    });
}
template <class Decks>
bool IsInDeck(Decks& decks, int32_t no, int64_t dbId) {
    return no >= 0 && no < static_cast<int32_t>(decks.size()) &&
           std::ranges::count(decks[static_cast<size_t>(no)].m_CharaDbId, dbId);
}
}  // namespace

bool CardListLayoutForm::CheckSelectSameGroupCharacter(int64_t dbId) const {
    if (IsTutorial({Tuto::STEP_TUTO_FLAG051}))
        return IsInDeck(GameUser::Corps().CorpsList(), GameUser::m_SelectCorpsNo, dbId);
    return Clashes(m_ReturnArry, dbId, GameUser::GetOwnerCharaFromDbIdOrNull);
}
bool CardListLayoutForm::CheckSelectSameGroupScoutArenaCharacter(int64_t dbId) const {
    if (IsTutorial({Tuto::STEP_TUTO_FLAG051}))
        return IsInDeck(ScoutArenaGameUser::ScoutArenaCorps().CorpsList()[0].CorpsList(),
                        ScoutArenaGameUser::m_SelectCorpsNo, dbId);
    return Clashes(m_ReturnArry, dbId, ScoutArenaGameUser::GetOwnerCharaFromDbIdOrNull);
}
// A character of the decks that attack cannot defend, and the other way round.
bool CardListLayoutForm::CheckAtkDefCorpsSameCharaScoutArenaCharacter(int64_t dbId) const {
    auto& decks =
        ScoutArenaGameUser::ScoutArenaCorps().CorpsList()[ScoutArenaMgr::Instance()->m_EditingDeckType == 0 ? 1 : 0];
    return dbId > 0 && std::ranges::any_of(decks.CorpsList(),
                                           [&](auto& deck) { return std::ranges::count(deck.m_CharaDbId, dbId) > 0; });
}

void CardListLayoutForm::ChkEnableEquipList(bool is_sale) {
    const auto& list = Argument();
    const int64_t replaced = list.chosen.empty() ? -1 : list.chosen[0];
    for (auto& value : m_ListLayout->EquipList()) {
        if (list.m_UseTabType == Use::EQUIP_ONLY_EQUIP) {
            SetEnable(*value, value->id != replaced);
            continue;
        }
        value->m_SaleNum = is_sale ? 0 : -1;
        auto* equip = GameUser::GetOwnerEquipFromDataIdOrNull(value->id);
        SetEnable(*value,
                  !is_sale || (equip && equip->m_UserCharacterId < 1 && equip->GetParam(OwnerEquip::FAVORITE) < 1 &&
                               equip->GetMasterParam()->GetParam(ParamEquip::SELL_DISABLE) == 0));
    }
}
