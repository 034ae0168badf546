// The card that the character window shows: read from the player's, from the master data, or from another player's.
#include <cmath>

#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamExSkill.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamSkill.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/ScoutArenaGameUser.h"
#include "data/player/TowerBoost.h"
#include "features/cards/MenuListStack.h"
#include "features/status/CardDataUtil.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUiStatusUnit.h"
#include "features/status/MenuUiStatusUnitForm.h"
#include "framework/layout/AbsoluteLayout.h"
#include "framework/screen/MenuMan.h"
#include "presentation/CardLLayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Btn = eUiBtnType;
using Kind = GameCardDataAdapter::SkillKind;
using ExKind = GameParamExSkill::Kind;

// Where the master data have a skill; no level: it has only one.
struct SkillRow {
    Kind kind;
    ExKind extra;
    int32_t id, level;
};
constexpr SkillRow SKILLS[] = {
    {Kind::LEADERSKILL, ExKind::LEADERSKILLID, ParamChara::LEADER_SKILL_ID, -1},
    {Kind::OUGI, ExKind::OUGIID, ParamChara::OUGI_ID, -1},
    {Kind::SKILLATTACK, ExKind::SKILLATTACKID, ParamChara::SKILL_ATTACK_ID, ParamChara::SKILL_ATTACK_LEVEL},
    {Kind::HEATACTION, ExKind::HEATID, ParamChara::HEAT_ACTION_ID, ParamChara::HEAT_ACTION_LEVEL},
    {Kind::HEATACTIONB, ExKind::HEAT2ID, ParamChara::HEAT_ACTION_B_ID, ParamChara::HEAT_ACTION_B_LEVEL},
    {Kind::ABILITYA, ExKind::ABILITYAID, ParamChara::ABILITY_ID_A, ParamChara::ABILITY_LEVEL_A},
    {Kind::ABILITYB, ExKind::ABILITYBID, ParamChara::ABILITY_ID_B, ParamChara::ABILITY_LEVEL_B},
    {Kind::ABILITYC, ExKind::ABILITYCID, ParamChara::ABILITY_ID_C, ParamChara::ABILITY_LEVEL_C}};
}  // namespace

int32_t MenuUiStatusUnitForm::SkillId(SkillKind kind) const {
    auto* row = std::ranges::find(SKILLS, kind, &SkillRow::kind);
    return m_SkillLevel[kind].Ex < 1
               ? m_UnitParam->GetParam(row->id)
               : Extensions::Id(GameParam::m_ParamExSkillBuf, m_UnitParam->GetParam(ParamChara::DATA_ID), row->extra);
}

// --- The player's cards, and those that the scout arena lends

void MenuUiStatusUnitForm::Open(int64_t unitDbId) {
    GameCardDataAdapter& card = *GameUser::GetOwnerCharaFromDbId(unitDbId);
    TowerBoost boost(m_IsTowerBoost, &card);
    m_BoostedChara = card.m_IsBoostedStatus;
    ShowCard(unitDbId, card, eView::OWNED);
}
void MenuUiStatusUnitForm::UpdateInfo(int64_t unitDbId) {
    ShowCard(unitDbId, *GameUser::GetOwnerCharaFromDbId(unitDbId), eView::UPDATE);
}
void MenuUiStatusUnitForm::OpenScoutArenaChara(int64_t unitDbId) {
    m_BoostedChara = false;
    m_Equip = {};
    ShowCard(unitDbId, *ScoutArenaGameUser::GetOwnerCharaFromDbId(unitDbId), eView::SCOUT_ARENA);
}

void MenuUiStatusUnitForm::ShowCard(int64_t unitDbId, GameCardDataAdapter& card, eView view) {
    auto& res = *m_StatusUnitRes;
    const OwnerChara& owner = *card.POwnerChara();
    const bool arena = view == eView::SCOUT_ARENA;
    m_UnitDbId = unitDbId;
    m_UnitParam = owner.GetMasterParam() ? owner.GetMasterParam() : GameParam::GetChara(0, false);
    m_UnitLevel = owner.Level(), m_UnitMaxLevel = owner.LevelMax(), m_UnitAwake = owner.AwakeNum(),
    m_UnitLimit = owner.LimitBreakNum();
    SetLevels(card);
    m_EnableEquipFlg = !arena;
    m_EnablePreview = true;
    m_IsOpChara = false;
    if (auto* window = MenuUiStatusUnit::Instance()) res.m_CardL->SetDispEventIconFlg(window->DispEventIconFlg());
    res.m_CardL->SetMaxFlag(false);
    res.m_CardL->SetUnitDbId(unitDbId);
    SetUnitInfoText();
    SetCorpText(!arena);
    SetExLook();
    ShowFavorite(!arena && owner.FavoriteFlag() == 1);

    if (m_IsCloseUnitEditBtn)
        res.SetExButtonUnVisible();
    else
        res.SetExSkillButtonVisible(card);
    SetButtonVisible(Root::BUTTON, Btn::Btn00, !m_IsCloseUnitEditBtn);
    SetButtonVisible(Root::BUTTON, Btn::Btn07, false);
    SetButtonVisible(Root::BUTTON, Btn::Btn08, false);
    LoadVoice();
    res.m_SubLernSkillLayout = CardDataUtil::SetCurrentLearnSkillLayout(
        res.m_SubLernSkillLayout, unitDbId, res.m_CardLayout, view == eView::UPDATE || !m_IsCloseUnitEditBtn);
    SetLearnFrames(card.HaveLearnSkill(), owner.UseLearnSkill());
    SetExButtons();
    if (view == eView::UPDATE) {
        SetActive(true);
        if (auto list = MenuMan::FindStackType<MenuListStack>()) list->UpdateScrollListByExSkill();
    } else {
        FinishOpen(!arena);
    }
    if (!arena) return SetSupportTab();
    m_EnableSupportFlg = false;
    UpdateSupportCharacters();
    LeaveSupportTab();
}

void MenuUiStatusUnitForm::SetLevels(const GameCardDataAdapter& card) {
    for (int32_t i = 0; i < SkillKind::NUM; ++i) {
        const auto kind = static_cast<SkillKind>(i);
        auto& extra = card.GetCardExSkillData(kind);
        m_SkillLevel[kind] = {card.GetCardNormalSkillData(kind).Level, extra.Level};
        if (extra.Level >= 1) m_SkillLevel[kind].Max = extra.MaxLevel;
    }
}

// --- A character of the master data

void MenuUiStatusUnitForm::Open(int32_t unitId, int32_t unitLevel, int32_t awake, int32_t limit, bool maxFlag,
                                bool maxLvOne) {
    auto& res = *m_StatusUnitRes;
    SetMaster(unitId, unitLevel, awake, limit);
    m_SkillLevel = {};  // nothing of the card before
    for (auto& row : SKILLS) {
        if (row.level < 0) continue;
        auto& level = m_SkillLevel[row.kind];
        const int32_t id = m_UnitParam->GetParam(row.id);
        if (!maxFlag) {
            level.Normal = m_UnitParam->GetParam(row.level);
        } else if (row.kind == Kind::ABILITYA || row.kind == Kind::ABILITYB || row.kind == Kind::ABILITYC) {
            level.Normal = !GameParam::GetAbilityFromDataIdOrNull(id) ? 0 : maxLvOne ? 1 : level.Max;
        } else {
            auto* skill = GameParam::GetSkillFromDataIdOrNull(id);
            level.Normal = skill ? skill->MAXLEVEL() : 0;
        }
    }
    res.m_SubLernSkillLayout = CardDataUtil::SetCurrentLearnSkillLayout(res.m_SubLernSkillLayout, res.m_CardLayout,
                                                                        false, 0, 0, 0, 0, Rarity());
    SetLearnFrames(false, false);
    m_Equip = {};
    m_EnableEquipFlg = m_EnablePreview = false;
    res.m_CardL->SetMaxFlag(maxFlag && awake > 0);  // its stars are those of the heading
    res.m_CardL->SetExSkillStatus(-1);
    ShowMaster(unitId);
    SetButtonVisible(Root::BUTTON, Btn::Btn07, Yes_CallBackButtonPush != nullptr);
    SetButtonVisible(Root::BUTTON, Btn::Btn08, No_CallBackButtonPush != nullptr);
    LoadVoice();
    FinishOpen(false);
}

// --- Another player's

void MenuUiStatusUnitForm::Open(int32_t unitId, const UserCharaList& unit) {
    auto& res = *m_StatusUnitRes;
    SetMaster(unitId, unit.level, unit.awaken, unit.transcends);
    SetLevels(*CardDataUtil::GetUserChara2CardDataAdapter(unit));
    const UserCharaEquipList* pieces[] = {&unit.equipId1, &unit.equipId2, &unit.equipId3};
    for (size_t slot = 0; slot < m_Equip.size(); ++slot) {
        m_Equip[slot] = {pieces[slot]->mEquipId, pieces[slot]->equipLevel, pieces[slot]->equipAbilityLevel, {}};
        auto& potential = pieces[slot]->potentialAbilityList;
        for (size_t i = 0; i < std::min<size_t>(potential.size(), 3); ++i)
            m_Equip[slot].PotenailAbility[i] = potential[i].mAbilityId;
    }
    _supportCharaList = std::make_shared<Supports>(unit.supportCharaList.begin(), unit.supportCharaList.end());
    m_EnableEquipFlg = true;
    m_EnablePreview = false;
    auto* window = MenuUiStatusUnit::Instance();
    m_IsOpChara = window && window->IsOpChara();  // a rival's; what a helper wears can be looked at
    ExLevels levels{};
    for (auto& row : SKILLS)
        if (row.extra < ExKind::HEAT2ID) levels[row.extra] = m_SkillLevel[row.kind].Ex;
    res.m_CardL->SetMaxFlag(false);
    res.m_CardL->SetExSkillStatus(GetExStatus(unitId, levels));
    ShowMaster(unitId);
    SetButtonVisible(Root::BUTTON, Btn::Btn07, false);
    SetButtonVisible(Root::BUTTON, Btn::Btn08, false);
    const bool canLearn = m_UnitLevel >= 100 && m_SkillLevel[Kind::SKILLATTACK].Normal > 4;
    res.m_SubLernSkillLayout = CardDataUtil::SetCurrentLearnSkillLayout(
        res.m_SubLernSkillLayout, res.m_CardLayout, canLearn, unit.learnMCharacterId, unit.learnSkillAttackId,
        unit.normalSkillList.learnSkillAttackLv, unit.extraSkillList.learnSkillAttackLv, Rarity());
    SetLearnFrames(unit.learnSkillAttackId >= 1, unit.learnSkillEnableFlg == 1);
    m_LoadFlg = false;
    FinishOpen(false);
}

int32_t MenuUiStatusUnitForm::GetExStatus(int32_t unitId, const ExLevels& levels) {
    auto& sets = GameParam::m_ParamExSkillBuf;
    if (!Extensions::AnyExSkill(sets, unitId)) return -1;
    bool open = false, highest = true;
    for (int32_t i = 0; i < static_cast<int32_t>(levels.size()); ++i) {
        const auto kind = static_cast<ExKind>(i);
        if (!Extensions::HaveExSkill(sets, unitId, kind)) continue;
        open |= levels[kind] > 0;
        highest = highest && levels[kind] == Extensions::MaxLevel(sets, unitId, kind);
    }
    return highest ? 2 : open ? 1 : 0;
}

// --- What the openings share

void MenuUiStatusUnitForm::SetMaster(int32_t unitId, int32_t level, int32_t awake, int32_t limit) {
    m_UnitDbId = -1;
    m_UnitParam = GameParam::GetCharaFromDataId(unitId);
    m_UnitLevel = level, m_UnitAwake = awake, m_UnitLimit = limit;
    m_UnitMaxLevel = GameParam::GetUnitLevelMaxParam(Rarity(), limit);
    m_BoostedChara = m_EnableSupportFlg = m_IsOpChara = false;
    _supportCharaList = nullptr;
}

void MenuUiStatusUnitForm::ShowMaster(int32_t unitId) {
    if (auto* window = MenuUiStatusUnit::Instance())
        m_StatusUnitRes->m_CardL->SetDispEventIconFlg(window->DispEventIconFlg());
    m_StatusUnitRes->m_CardL->SetUnitId(unitId);
    SetUnitInfoText();
    SetCorpText(false);
    SetExLook();
    SetButtonVisible(Root::BUTTON, Btn::Btn00, false);
    m_StatusUnitRes->SetExButtonUnVisible();
}

void MenuUiStatusUnitForm::FinishOpen(bool canSwitchOugi) {
    auto& res = *m_StatusUnitRes;
    auto* window = MenuUiStatusUnit::Instance();
    if (auto* equip = MenuBaseUiStatusEquip::Instance()) {  // which the screen below uses, too
        equip->SetChangedAction(Late(this, &MenuUiStatusUnitForm::UpDataEquipIcon));
        equip->SetStrenghtBtnAction({});
        equip->SetEquipBtnAction({});
    }
    for (Btn type : {Btn::Btn05, Btn::Btn06}) res.SkillLayout()->SetButtonVisible(type, false);
    res.SetCardTraitText(GameParam::GetCharaTraitFromCharaId(m_UnitParam->GetParam(ParamChara::DATA_ID)));
    SetActive(true);
    res.SubOugiFrameLayout()->SetButtonVisible(Btn::Btn00, canSwitchOugi);
    SwitchOugiFrame(window && window->IsOugi2Chara());
    if (m_NowDispType == eStep::CHANGE_STATUS) ResizeingStatusLayoutScr();
    if (m_NowDispType == eStep::SKILL) ShowSkillPage();
    if (!m_EnableEquipFlg && m_NowDispType == eStep::EQUIP) ChangeTabImage(eStep::CHANGE_STATUS);
    if (m_UnitDbId < 1) LeaveSupportTab();
}
void MenuUiStatusUnitForm::LeaveSupportTab() {
    if (m_NowDispType != eStep::SUPPORT) return;
    ChangeTabImage(eStep::CHANGE_STATUS);
    SetStep(eStep::NONE);
}

void MenuUiStatusUnitForm::SetButtonVisible(int32_t root, eUiBtnType type, bool visible) {
    Main(root)->SetButtonVisible(type, visible);
}

void MenuUiStatusUnitForm::SetExLook() {
    const auto level = [this](Kind kind) { return m_SkillLevel[kind].Ex; };
    m_StatusUnitRes->SetTexture(level(Kind::LEADERSKILL), level(Kind::OUGI), level(Kind::SKILLATTACK),
                                level(Kind::HEATACTION), level(Kind::HEATACTIONB), level(Kind::ABILITYA),
                                level(Kind::ABILITYB), level(Kind::ABILITYC));
}

// Btn01 opens the extra version of a skill, Btn02 raises it.
void MenuUiStatusUnitForm::SetExButtons() {
    auto& res = *m_StatusUnitRes;
    const struct {
        GameUiObject* box;
        Kind kind;
        bool hasLevels = true;
    } boxes[] = {{res.SubLeaderSkillLayout(), Kind::LEADERSKILL, false},
                 {res.SubOugiLayout(), Kind::OUGI, false},
                 {res.m_SubOugi2Layout[0], Kind::OUGI, false},
                 {res.SubBtlSkillLayout(), Kind::SKILLATTACK},
                 {res.SubHeatActionLayout(), Kind::HEATACTION},
                 {res.SubHeatAction2_01Layout(), Kind::HEATACTION},
                 {res.SubHeatAction2_02Layout(), Kind::HEATACTIONB},
                 {res.SubAbilityALayout(), Kind::ABILITYA},
                 {res.SubAbilityBLayout(), Kind::ABILITYB},
                 {res.SubAbilityCLayout(), Kind::ABILITYC},
                 {res.SubLernSkillLayout(), Kind::SKILLATTACK_LEARN}};
    for (auto& [box, kind, hasLevels] : boxes) {
        const sSkillLevel& level = m_SkillLevel[kind];
        const bool open = level.Ex > 0;
        box->SetButtonForceOff(Btn::Btn01, !open);
        auto* raise = hasLevels ? box->GetButton(Btn::Btn02) : nullptr;
        if (raise && level.Ex == level.Max)
            raise->ForceOffNoEnable(false);
        else if (raise && open)
            raise->ForceOffIdle();
    }
}

// Which of the two skill attacks is in use.
void MenuUiStatusUnitForm::SetLearnFrames(bool have, bool use) {
    const auto show = [](GameUiObject* box, const char* exid, bool shown) {
        auto* frame = box->GetAbsoluteLayer(exid);
        if (!frame) return;
        frame->SetEnabled(shown);
        if (shown) frame->StartAllAnimLoop("logo_act", "loen_act");
    };
    show(m_StatusUnitRes->SubBtlSkillLayout(), "sub_mw_status_unit_btlskill_anim_mw_status_fr_1", have && !use);
    show(m_StatusUnitRes->SubLernSkillLayout(), "sub_mw_status_unit_learnskill_anim_mw_status_fr_2", have && use);
}
