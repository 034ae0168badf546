// The equipment and the supports of the card in the character window, and what both add to it.
#include <algorithm>

#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerEquip.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/status/MenuUiStatusUnitForm.h"
#include "framework/layout/Layout.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

namespace {
using Btn = eUiBtnType;
using Supports = std::vector<UserSupportCharaList>;
constexpr int32_t STATS[] = {ParamChara::HP, ParamChara::ATTACK, ParamChara::DEFENSE, ParamChara::ACT_GAUGE_SPEED};

// "Lv" small, the level larger.
std::string GetAbiltyLevelText(int32_t level, int32_t maxLevel) {
    return ComMes(common_TextSizeMsg,
                  {20, ComMes(common_FriendCharaLv, {ComMes(common_TextSizeMsg, {24, level}), maxLevel})});
}
}  // namespace

void MenuUiStatusUnitForm::UpDataEquipIcon() {
    if (!m_StatusUnitRes || !m_UnitParam) return;
    if (!ScoutArenaMgr::IsCardFromArena()) {
        ReadEquip();
        for (size_t slot = 0; slot < m_Equip.size(); ++slot) SetEquipIcon(slot);
    }
    std::array<int32_t, 4> base{}, add{};
    for (size_t i = 0; i < base.size(); ++i)
        base[i] = m_UnitParam->GetParamAddLevel(STATS[i], m_UnitLevel, m_UnitAwake, m_UnitLimit);
    for (size_t slot = 0; slot < m_Equip.size(); ++slot) {
        SetEquipText(slot);
        auto* equip = m_Equip[slot].Id < 1 ? nullptr : GameParam::GetEquipFromDataIdOrNull(m_Equip[slot].Id);
        if (!equip) continue;
        std::array<int32_t, 4> more{};
        equip->GetEffectAddParam(more[0], more[1], more[2], more[3], m_Equip[slot].Level, base[0], base[1], base[2],
                                 base[3], -1);
        for (size_t i = 0; i < add.size(); ++i) add[i] += more[i];
    }
    const Supports supports = ListOfSupports();
    for (size_t place = 0; place < supports.size(); ++place) {
        if (m_UnitDbId < 1 ? supports[place].mCharaId <= 0 : supports[place].userCharaId <= 0) continue;
        for (size_t i = 0; i < 3; ++i)
            add[i] += m_UnitParam->GetSupportParamAdd(STATS[i], static_cast<int32_t>(place), supports[place]);
    }
    auto& page = *m_StatusUnitRes->StatusLayout();
    for (size_t i = 0; i < add.size(); ++i)
        page.SetText(static_cast<int32_t>(22 + i),
                     add[i] == 0 ? "" : ComMes(common_PlusNum2, {(add[i] > 0 ? "+" : "") + std::to_string(add[i])}));

    const auto normal = [this](SkillKind kind) { return m_SkillLevel[kind].Normal; };
    const auto extra = [this](SkillKind kind) { return m_SkillLevel[kind].Ex; };
    using K = SkillKind;
    const int32_t power = m_UnitParam->GetBattlePower(
        m_UnitLevel, m_UnitAwake, m_UnitLimit, normal(K::HEATACTION), normal(K::SKILLATTACK), normal(K::ABILITYA),
        normal(K::ABILITYB), normal(K::ABILITYC), 0, 0, m_Equip[0].Id, m_Equip[0].Level, m_Equip[1].Id,
        m_Equip[1].Level, m_Equip[2].Id, m_Equip[2].Level, extra(K::HEATACTION), extra(K::SKILLATTACK),
        extra(K::ABILITYA), extra(K::ABILITYB), extra(K::ABILITYC), extra(K::OUGI), extra(K::LEADERSKILL), &supports);
    page.SetText(1, Boosted(UtilGame::GetNumberMsgComma(power)));
}

// The player's pieces as they are now; those of other cards were given with the opening.
void MenuUiStatusUnitForm::ReadEquip() {
    auto* card = m_UnitDbId < 1 ? nullptr : GameUser::GetOwnerCharaFromDbId(m_UnitDbId);
    if (!card) return;
    for (size_t slot = 0; slot < m_Equip.size(); ++slot) {
        m_Equip[slot] = {};
        const int64_t id = card->POwnerChara()->m_userEquipIdList[slot];
        auto* piece = id < 1 ? nullptr : GameUser::GetOwnerEquipFromDataIdOrNull(id);
        if (!piece) continue;
        m_Equip[slot] = {
            piece->GetParam(OwnerEquip::DATA_ID),
            piece->GetParam(OwnerEquip::LEVEL),
            piece->GetParam(OwnerEquip::ABILITY_LVL),
            {piece->GetParam(OwnerEquip::POTENTIAL_ABILITY1), piece->GetParam(OwnerEquip::POTENTIAL_ABILITY2),
             piece->GetParam(OwnerEquip::POTENTIAL_ABILITY3)}};
    }
}

void MenuUiStatusUnitForm::SetEquipIcon(size_t slot) {
    auto& icon = *m_StatusUnitRes->m_EquipIcon[slot];
    const sEquip& equip = m_Equip[slot];
    const bool filled = equip.Id >= 1;
    icon.SetBtnAct({});
    if (m_UnitDbId < 1) {
        icon.SetParamEquipId(equip.Id, equip.Level, equip.AbilityLevel);
        icon.SetTouchCharaStatusOpen(filled && !m_IsOpChara);
        icon.SetRaycastTarget(filled && !m_IsOpChara);
        return;
    }
    icon.SetEquipId(GameUser::GetOwnerCharaFromDbId(m_UnitDbId)->POwnerChara()->m_userEquipIdList[slot]);
    icon.SetTouchCharaStatusOpen(filled);
    icon.SetRaycastTarget(true);
    if (filled) return;
    icon.SetIndexNo(static_cast<int32_t>(slot));
    icon.SetBtnAct(Late(this, &MenuUiStatusUnitForm::OpenEquipChange));
}

void MenuUiStatusUnitForm::SetEquipText(size_t slot) {
    auto& page = *m_StatusUnitRes->EquipLayout();
    const sEquip& own = m_Equip[slot];
    const auto k = static_cast<int32_t>(slot);
    const int32_t name = k, effect = 3 + 3 * k, abilityLevel = 4 + 3 * k, ability = 5 + 3 * k, potential = 12 + k;
    const auto abilityButton = static_cast<Btn>(Btn::Btn00 + k), potentialButton = static_cast<Btn>(Btn::Btn03 + k);
    auto* equip = own.Id < 1 ? nullptr : GameParam::GetEquipFromDataIdOrNull(own.Id);
    for (const char* mark : {"img_c_parts_ico_eq_ability_0", "img_c_parts_ico_eq_senzai_0"})
        page.SetImageDisp(mark + std::to_string(k + 1), equip);
    for (int32_t text : {name, effect, abilityLevel, ability, potential}) page.SetText(text, "");
    for (int32_t text : {ability, potential}) page.SetTextBestFit(text, true, 20, 19);
    for (Btn button : {abilityButton, potentialButton}) page.SetButtonEnableTouchAndGray(button, false);
    if (!equip) return;

    const auto effectText = [&](int32_t number) { return equip->GetEquipSkillParamString(number, own.Level, 0, ""); };
    page.SetText(name, CharacterUtils::GetShortText(equip->GetName(), 10));
    page.SetText(effect, effectText(0) + "\n" + effectText(1));
    auto* of = own.AbilityLevel > 0 ? equip->GetEquipAbility() : nullptr;
    page.SetText(ability, of ? CharacterUtils::GetShortText(of->GetName(), 7) : ComMes(common_NoneEquipAbility));
    if (of) {
        page.SetText(abilityLevel,
                     GetAbiltyLevelText(own.AbilityLevel, equip->GetParam(ParamEquip::ABILITY_LEVEL_MAX)));
        page.SetButtonEnableTouchAndGray(abilityButton, true);
    }
    const bool none = equip->GetParam(ParamEquip::RARITY) < 4 ||
                      equip->GetParam(ParamEquip::STRENGH_TYPE) == ParamEquip::eSTRENGH_TYPE::STRENGH;
    const bool released = std::ranges::any_of(own.PotenailAbility, [](int32_t id) { return id > 0; });
    page.SetText(potential, ComMes(none       ? common_NonePotentialAbility
                                   : released ? common_ReleasedPotentialAbility
                                              : common_NotReleasedPotentialAbility));
    if (!none && released) page.SetButtonEnableTouchAndGray(potentialButton, true);
}

void MenuUiStatusUnitForm::CallBackBtnEquipLayout(Args args) {
    const int32_t button = args.BtnType() - Btn::Btn00;
    if (!IsTouchable() || button < 0 || button >= 2 * Res::EQUIP_NUM) return;
    const sEquip& own = m_Equip[static_cast<size_t>(button % Res::EQUIP_NUM)];
    auto* equip = own.Id < 1 ? nullptr : GameParam::GetEquipFromDataIdOrNull(own.Id);
    if (!equip) return;
    if (button < Res::EQUIP_NUM)
        return UtilGame::OpenEquipAbilityStatus(equip->GetEquipAbility(), own.AbilityLevel,
                                                equip->GetParam(ParamEquip::ABILITY_LEVEL_MAX), 0);
    const auto potential = [&](size_t i) { return GameParam::GetAbilityFromDataId(own.PotenailAbility[i]); };
    UtilGame::OpenPotentialAbilityStatus(potential(0), potential(1), potential(2));
}

// --- Supports

Supports MenuUiStatusUnitForm::ListOfSupports() const {
    if (ScoutArenaMgr::IsCardFromArena()) return {};
    if (m_UnitDbId < 1) return _supportCharaList ? *_supportCharaList : Supports{};
    if (m_UnitParam->GetParam(ParamChara::HAVE_SUPPORT_CHARA) <= 0) return {};
    return GameUser::GetOwnerCharaFromDbId(m_UnitDbId)->POwnerChara()->m_SupportCharaList;
}

void MenuUiStatusUnitForm::UpdateSupportCharacters() {
    auto& res = *m_StatusUnitRes;
    const bool arena = ScoutArenaMgr::IsCardFromArena();
    auto* card = arena ? nullptr : GameUser::GetOwnerCharaFromDbId(m_UnitDbId);
    for (size_t slot = 0; slot < Res::SUPPORT_NUM; ++slot) {
        const auto* list = card ? &card->POwnerChara()->m_SupportCharaList : nullptr;
        const int64_t id = list && slot < list->size() ? (*list)[slot].userCharaId : 0;
        res.m_SupportCardLayouts[slot]->SetSupportUnitDbId(id, arena ? 0 : m_UnitDbId);
        auto& texts = *res.m_SubUnitSupportLayouts[slot];
        auto* support = id < 1 ? nullptr : GameUser::GetOwnerCharaFromDbId(id);
        if (!support) {
            texts.SetText(32, ComMes(common_NoSupport));
            texts.SetText(33, "");
            texts.SetText(34, ComMes(common_SupportParamsFormat, {0, 0, 0}));
            continue;
        }
        auto& owner = *support->POwnerChara();
        const auto adds = [&](int32_t stat) {
            return owner.GetSupportParamAddLv(static_cast<int32_t>(slot), owner.GetMasterParam(ParamChara::ATK_TYPE),
                                              stat, owner.Level(), owner.AwakeNum(), owner.LimitBreakNum(), true);
        };
        texts.SetText(32, owner.GetMasterParam()->GetCardName());
        texts.SetText(33, ComMes(common_SupportLevelFormat, {owner.Level()}));
        texts.SetText(34, ComMes(common_SupportParamsFormat,
                                 {adds(ParamChara::HP), adds(ParamChara::ATTACK), adds(ParamChara::DEFENSE)}));
    }
}

// A card that supports another one has no supports of its own.
void MenuUiStatusUnitForm::SetSupportTab() {
    m_EnableSupportFlg = m_UnitParam->GetParam(ParamChara::HAVE_SUPPORT_CHARA) > 0;
    UpdateSupportCharacters();
    if (!m_EnableSupportFlg) return LeaveSupportTab();
    const bool supports = CharacterUtils::IsSetSupportDeck(m_UnitDbId);
    for (int32_t slot = 0; slot < Res::SUPPORT_NUM; ++slot) {
        auto& icon = *m_StatusUnitRes->m_SupportCardLayouts[static_cast<size_t>(slot)];
        icon.SetBtnAct(supports ? Action() : [self = Ref<MenuUiStatusUnitForm>(this), slot] {
            if (self) self->TransitionSupportScene(slot);
        });
        const float light = supports ? 0.3f : 1;
        icon.RootLayout()->UiBase()->LayoutData()->m_Root->SetColor(light, light, light, 1);
    }
}
