#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamSkill.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerItem.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "features/skills/soulboard/SoulBoardTopForm.h"
#include "framework/util/Utility.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardRank.h"
#include "ui/Ask.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

// What the board's status window says: about the character, and about what the next step brings and costs.

namespace {
using Btn = eUiBtnType;
using Kind = SoulBoardPanels::Kind;
using Skill = GameCardDataAdapter::SkillKind;

// The texts of a skill: its name, its level, what it does. Two rows have more room than the three of high rarities.
struct SkillTexts {
    int32_t name, level, words;
};
constexpr struct {
    Skill kind;
    int32_t panel;  // which raise it
    SkillTexts ofTwo, ofThree;
} SKILL_ROWS[] = {{Skill::SKILLATTACK, Kind::SKILL, {19, 18, 25}, {48, 50, 49}},
                  {Skill::HEATACTION, Kind::HEAT, {21, 20, 26}, {51, 53, 52}},
                  {Skill::HEATACTIONB, Kind::HEAT, {}, {54, 56, 55}},
                  {Skill::ABILITYA, Kind::PASIVE_1, {23, 22, 37}, {39, 41, 40}},
                  {Skill::ABILITYB, Kind::PASIVE_2, {24, 28, 38}, {42, 44, 43}},
                  {Skill::ABILITYC, Kind::PASIVE_3, {}, {45, 47, 46}}};
constexpr int32_t TWO_HEAT_ACTIONS = 5, THREE_ABILITIES = 4;  // from this rarity on; some have a third one before

constexpr const char* SPARE_BOX = "sub_m_soul_res_box_card";

std::string OneLine(std::string text) {
    std::erase(text, '\n');
    return text;
}
std::string Marked(const std::string& text, bool marked) {
    return marked ? ComMes(common_WarningTextColor, {text}) : text;
}
std::string NextLevel(int32_t level, int32_t most) {
    return ComMes(common_LevelFromTo, {level, std::min(level + 1, most)});
}
std::string Plain(int64_t number, bool marked) { return Marked(ToText(number), marked); }
// The ability that the how manyth awakening teaches; -1: none.
int32_t AbilityOfAwaking(const OwnerChara& unit, int32_t rank) {
    constexpr int32_t TEACHES_ABILITY = 5;
    const int32_t slot = GameParam::GetAwakeStrenghDataFromRarity(unit.GetMasterParam(ParamChara::RARITY), rank,
                                                                  GameParam::eAwakeStrenghtItem::STRENGHT_TYPE) -
                         TEACHES_ABILITY;
    return slot >= 0 && slot < 3 && unit.GetAbilityParam(slot, OwnerChara::ABILITY_DATA_ID) > 0 ? slot : -1;
}
// Not every effect has something to tell.
void Add(std::string& text, const std::string& more, const char* between = "、") {
    if (!text.empty() && !more.empty()) text += between;
    text += more;
}
// What a skill gains on the way to the level above `rank`.
std::string MakeSkillLevelUpInfoText(const ParamSkill* skill, int32_t rank, bool isMultiLine) {
    constexpr int32_t CONTEXTS[] = {ParamSkill::EFF_A_CONTEXT_TYPE, ParamSkill::EFF_B_CONTEXT_TYPE,
                                    ParamSkill::EFF_C_CONTEXT_TYPE, ParamSkill::EFF_D_CONTEXT_TYPE};
    std::string text;
    for (int32_t i = 0; skill && i < 4; ++i) {
        if (skill->GetParam(CONTEXTS[i]) == 0) continue;
        Add(text, skill->GetLevelUpContext(rank, i), i == 2 && isMultiLine ? "、\n" : "、");
    }
    return skill && text.empty() ? OneLine(skill->GetContentText(rank + 1)) : text;
}
}  // namespace

// --- The character

SoulBoardTopForm::sStep SoulBoardTopForm::Coming(const OwnerChara& unit) const {
    using Gain = OwnerChara::eAjustKind;
    sStep step{unit.Level() + m_LevelUp.AddLevel(), unit.AwakeNum(), unit.LimitBreakNum(), Gain::NONE};
    const int32_t no = m_SelectSkillPanelNo, kind = no > 0 && !m_Panels.IsOpen(no) ? SoulBoardPanels::KindOf(no) : -1;
    if (kind == Kind::AWAKE) ++step.awake, step.gains = Gain::AWAKE;
    if (kind == Kind::LIMIT) ++step.limit, step.gains = Gain::LIMIT;
    if (kind == Kind::LEVEL_BREAK) ++step.level;
    return step;
}

void SoulBoardTopForm::SetUpStats(const OwnerChara& unit) {
    using Gain = OwnerChara::eAjustKind;
    auto& status = *m_Res->m_Status;
    const sStep now{unit.Level(), unit.AwakeNum(), unit.LimitBreakNum(), Gain::NONE}, then = Coming(unit);
    const int32_t added = m_LevelUp.AddLevel();
    status.SetText(eSoulBoardText::CARD_NAME, unit.GetMasterParam()->GetCardName());
    status.SetText(
        eSoulBoardText::LEVEL_TEXT,
        ComMes(common_LevelOf, {Plain(now.level + added, added > 0 || now.level >= unit.LevelMax()), unit.LevelMax()}));
    CardRank(*unit.GetMasterParam(), unit.AwakeNum()).Draw(status, CardRank::eSize::ICON);
    const std::string power = UtilGame::GetNumberMsgComma(
        unit.GetBattlePower(then.level, true, then.gains, then.gains == Gain::AWAKE ? then.awake : then.limit));
    status.SetText(eSoulBoardText::TOTAL_POWER, Marked(power, then.level > now.level || then.gains != Gain::NONE));
    for (auto [text, stat] : {std::pair<int32_t, int32_t>(eSoulBoardText::HP, ParamChara::HP),
                              {eSoulBoardText::ATK, ParamChara::ATTACK},
                              {eSoulBoardText::DEF, ParamChara::DEFENSE},
                              {eSoulBoardText::SPD, ParamChara::ACT_GAUGE_SPEED}}) {
        const auto at = [&](const sStep& step) {
            return unit.GetParamAddLevel(stat, step.level, step.awake, step.limit, true, true);
        };
        const int32_t value = at(then), gain = value - at(now);
        status.SetText(text, Plain(value, gain > 0));
        status.SetText(text + 1, gain > 0 ? ComMes(common_PlusNum, {gain}) : std::string());
        status.SetLayerDisp("soul_pulse_" + ToText(text), gain > 0);
    }
    for (int32_t i = 0; i < 4; ++i)
        status.SetTextureSlice("img_m_soul_star_0" + ToText(i),
                               i < unit.AwakeNum() ? "img_m_soul_star_on" : "img_m_soul_star_off");
}

// As they are, at the level that the chosen panel brings, or as one has just become.
void SoulBoardTopForm::SetUpSkills(const OwnerChara& unit) {
    constexpr int32_t WORDS_OF_TWO = 39, WORDS_OF_THREE = 18;
    const auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(m_Panels.m_UnitDbId);
    auto& status = *m_Res->m_Status;
    const auto& leader = card->GetCardSkillData(Skill::LEADERSKILL, false);
    status.SetText(eSoulBoardText::LEDAR_SKILL_NAME, leader.Id > 0 ? leader.Name() : std::string());
    const int32_t no = m_SelectSkillPanelNo, kind = no > 0 && !m_Panels.IsOpen(no) ? SoulBoardPanels::KindOf(no) : -1;
    const int32_t rarity = unit.GetMasterParam(ParamChara::RARITY);
    const bool threeSkills = rarity >= TWO_HEAT_ACTIONS,
               threeAbilities = rarity >= THREE_ABILITIES || card->GetCardSkillData(Skill::ABILITYC, false).Id > 0;
    for (auto [part, three] : {std::pair("skills", threeSkills), {"abilities", threeAbilities}}) {
        status.SetLayerDisp(std::string("soul_two_") + part, !three);
        status.SetLayerDisp(std::string("soul_three_") + part, three);
    }
    for (auto& row : SKILL_ROWS) {
        const auto& skill = card->GetCardSkillData(row.kind, false);
        const int32_t ability = row.panel - Kind::PASIVE_1;
        const bool ofThree = ability < 0 ? threeSkills : threeAbilities;
        const SkillTexts& at = ofThree ? row.ofThree : row.ofTwo;
        if (at.name == 0) continue;
        const bool has = skill.Id > 0, rises = row.panel == kind && has && (ability < 0 || skill.Level > 0),
                   raised = row.panel == m_RaisedKind;
        const int32_t level = rises ? m_Panels.GetSamePanelBtnCountNo(no) + 1 : skill.Level;
        const ParamSkill* master = rises && ability < 0 ? GameParam::GetSkillFromDataIdOrNull(skill.Id) : nullptr;
        std::string words = has ? skill.ContentText() : std::string();
        if (master) words = master->GetContentText(level);
        if (rises && ability >= 0) words = unit.GetAbilityContentText(ability, level);
        words = ParamAbility::GetContentTextwithLengthCut(OneLine(std::move(words)),
                                                          ofThree ? WORDS_OF_THREE : WORDS_OF_TWO);
        const std::string name = has            ? skill.Name()
                                 : ability >= 0 ? ComMes(common_ArenaGPToplayoutMsg13)
                                                : std::string();
        const bool known = !has || level > 0;
        // Some cards do not count the third ability's levels, which their boards raise all the same.
        const int32_t most = skill.MaxLevel > 0 ? skill.MaxLevel : unit.GetNormalAbilityMaxLevel(row.panel);
        status.SetText(at.name, known ? Marked(name, raised) : ComMes(common_NoneTextColor, {name}));
        status.SetText(at.level, !has     ? std::string()
                                 : !known ? ComMes(common_SoulBoardMessage018)
                                          : ComMes(common_LevelNowMax, {Plain(level, rises || raised), most}));
        status.SetText(at.words, known ? words : ComMes(common_NoneTextColor, {Utility::RemoveRichTextTag2(words)}));
        status.SetImageDisp("soul_extra_" + ToText(at.name), card->GetCardExSkillData(row.kind).IsReleaseSkill);
        const std::string icon = "soul_icon_" + ToText(at.name);
        const auto* shown = has && ability < 0 ? GameParam::GetSkillFromDataIdOrNull(skill.Id) : nullptr;
        status.SetImageDisp(icon, shown != nullptr);
        if (shown) LayoutCache::GetIconSkill(shown->GetIconNo(), status.GetRawImageEx(icon));
    }
}

// --- What the next step brings and costs

void SoulBoardTopForm::SetupSkillLvText() {
    const OwnerChara* unit = m_Panels.Unit();
    if (!unit) return;
    m_SelectSkillPanelNo < 0 ? SetUpLevelUpText(*unit) : SetUpPanelText(*unit);
    // Only its look: a press that adds nothing still lets a chosen panel go.
    m_Res->m_Push->SetImageDisp("soul_push_cover", !m_LevelUpStartAnim && !m_LevelUp.CanAdd());
}

void SoulBoardTopForm::SetUpLevelUpText(const OwnerChara& unit) {
    auto& status = *m_Res->m_Status;
    const std::string levels = NextLevel(unit.Level() + m_LevelUp.AddLevel(), unit.LevelMax());
    const auto cost = m_LevelUp.Next();
    status.SetLayerDisp(SPARE_BOX, false);
    status.SetTextureSlice("btn_m_soul_panel_01", "btn_m_soul_push_off");
    status.SetText(eSoulBoardText::PANEL_TITLE, ComMes(common_LevelUp));
    status.SetText(eSoulBoardText::SKILL_LEVEL, levels);
    status.SetText(eSoulBoardText::SKILL_LEVEL2, std::string());
    m_Res->m_Push->SetText(0, levels);
    for (int32_t i = 0; i < SoulBoardTopRes::MATERIAL_NUM; ++i) {
        const auto& [id, count] = cost.items[static_cast<size_t>(i)];
        SetUpMaterial(i, id, count);
    }
    SetUpMoney(cost.fullMoney, cost.money);
}

void SoulBoardTopForm::SetUpPanelText(const OwnerChara& unit) {
    using Item = SoulBoardPanels::Item;
    auto& status = *m_Res->m_Status;
    m_Res->m_Push->SetText(0, NextLevel(unit.Level(), unit.LevelMax()));
    const int32_t no = m_SelectSkillPanelNo, rank = m_Panels.GetSamePanelBtnCountNo(no);
    const auto row = GameParam::GetSoulBoardData(no);
    const auto& look = SoulBoardPanels::LookOf(no);
    const bool awakes = row[Item::PANEL_TYPE] == Kind::AWAKE, breaks = SoulBoardPanels::IsBreak(no);
    // Awakenings are counted from the first one on, everything else from what the character can do already.
    const int32_t number = awakes || row[Item::PANEL_TYPE] == Kind::LIMIT ? rank : rank + 1;
    std::string title = look.name > 0 ? ComMes(look.name, {number}) : std::string();
    const auto* before = breaks || m_Panels.IsOpen(no) ? nullptr : m_Panels.GetPanelBtnData(no);
    if (before && !m_Panels.IsOpen(before->m_PanelNo)) title += " " + ComMes(common_EarlierFirst, {number - 1});
    if (awakes) title = "<size=22>" + title + "</size>";
    if (m_Panels.IsOpen(no))
        title +=
            awakes ? "<color=#ff0000>【解放済み】</color>" : " <size=24><color=#ff0000>【解放済み】</color></size>";
    status.SetTextureSlice("btn_m_soul_panel_01", look.face);
    status.SetText(eSoulBoardText::PANEL_TITLE, title);
    status.SetText(eSoulBoardText::SKILL_LEVEL, GetPanelEffect(unit));
    const bool second =
        row[Item::PANEL_TYPE] == Kind::HEAT && unit.GetMasterParam(ParamChara::RARITY) >= TWO_HEAT_ACTIONS;
    status.SetText(eSoulBoardText::SKILL_LEVEL2,
                   second ? MakeSkillLevelUpInfoText(GameParam::GetSkillFromDataIdOrNull(unit.GetSkillParam(
                                                         eSkillKind::HEAT_B, OwnerChara::SKILL_DATA_ID)),
                                                     rank, false)
                          : std::string());
    for (int32_t i = 0; i < SoulBoardTopRes::MATERIAL_NUM; ++i)
        SetUpMaterial(i, row[Item::NEED_ITEM_1 + 2 * i], row[Item::NEED_NUM_1 + 2 * i]);
    SetUpMoney(row[Item::NEED_MONEY], m_Panels.GetNeedMoney(no));
    status.SetLayerDisp(SPARE_BOX, breaks);
    if (!breaks) return;
    const int32_t spare = GameUser::GetOwnerCharaNumFromDbId(unit.DataID()) - 1;
    m_Res->m_SpareCard->SetUnitId(unit.DataID());
    m_Res->m_SpareCard->SetPicture();
    status.SetText(eSoulBoardText::SPARE_COUNT,
                   (spare < 1 ? ComMes(common_ShortageNum, {spare}) : ToText(spare)) + "/1");
}

std::string SoulBoardTopForm::GetPanelEffect(const OwnerChara& unit) const {
    constexpr int32_t TAUGHT[] = {2021, 2022, 2610}, ALL_BREAKS = SoulBoardPanels::ALL_BREAKS;
    const int32_t no = m_SelectSkillPanelNo, rank = m_Panels.GetSamePanelBtnCountNo(no),
                  kind = SoulBoardPanels::KindOf(no);
    const auto skill = [&](int32_t slot, bool isMultiLine) {
        return MakeSkillLevelUpInfoText(
            GameParam::GetSkillFromDataIdOrNull(unit.GetSkillParam(slot, OwnerChara::SKILL_DATA_ID)), rank,
            isMultiLine);
    };
    const auto next = [&](int32_t slot) {
        const int32_t level = unit.GetSkillParam(slot, OwnerChara::SKILL_LEVEL);
        return ComMes(common_ValueFromTo, {level, level + 1});
    };
    const int32_t from = GameParam::GetSoulBoardData(no)[SoulBoardPanels::Item::UNLOCK_LEVEL];
    const auto cap = [](int32_t now, int32_t then) {
        return ComMes(common_MaxLevel) + ComMes(common_ValueFromTo, {now, then});
    };
    switch (kind) {
        case Kind::AWAKE: {
            const int32_t slot = AbilityOfAwaking(unit, rank);
            return slot < 0 ? ComMes(common_StatusUp)
                            : ComMes(common_TwoLines, {ComMes(common_StatusUp), ComMes(TAUGHT[slot])});
        }
        case Kind::LIMIT:
            return unit.LimitBreakNum() < ALL_BREAKS ? cap(from, from + 10) : cap(unit.LevelMax(), unit.LevelMax());
        case Kind::LEVEL_BREAK: {
            const int32_t now = unit.LimitBreakNum() < ALL_BREAKS ? from : std::max(from, unit.Level());
            return cap(now, now + 1);
        }
        case Kind::SKILL:
            return skill(eSkillKind::SKILL_ATTACK, true);
        case Kind::HEAT:
            return skill(eSkillKind::HEAT, false);
        case Kind::OUGI:
            return unit.GetSkillName(eSkillKind::OUGI) + next(eSkillKind::OUGI);
        case Kind::LEADER:
            return next(eSkillKind::LEADER);
        case Kind::PASIVE_1:
        case Kind::PASIVE_2:
        case Kind::PASIVE_3:
            return GetAbilityEffect(unit.GetAbilityParam(kind - Kind::PASIVE_1, OwnerChara::ABILITY_DATA_ID), rank);
        default:
            return {};
    }
}

std::string SoulBoardTopForm::GetAbilityEffect(int32_t dataId, int32_t rank) const {
    constexpr int32_t USES_SKILL[] = {198, 199};
    const auto* ability = GameParam::GetAbilityFromDataIdOrNull(dataId);
    if (!ability) return ComMes(common_ArenaGPToplayoutMsg13);
    if (std::ranges::count(USES_SKILL, ability->GetParam(ParamAbility::EFF_A_TYPE)))
        return MakeSkillLevelUpInfoText(
            GameParam::GetSkillFromDataIdOrNull(ability->GetParam(ParamAbility::EFF_A_VALUE_FIX)), rank, false);
    std::string text;
    for (auto [context, effect] :
         {std::pair{ParamAbility::EFF_A_CONTEXT_TYPE, 0}, {ParamAbility::EFF_B_CONTEXT_TYPE, 1}})
        if (ability->GetParam(context) != 0) Add(text, ability->GetLevelUpContext(rank, effect));
    return text.empty() ? OneLine(ability->GetContentText(rank + 1, false)) : text;
}

void SoulBoardTopForm::SetUpMaterial(int32_t index, int32_t itemId, int32_t count) {
    auto& status = *m_Res->m_Status;
    const bool needed = itemId > 0 && count > 0;
    status.SetLayerDisp("sub_m_soul_res_box_0" + ToText(index), needed);
    if (!needed) return;
    auto& card = *m_Res->m_Materials[static_cast<size_t>(index)];
    card.SetItemId(itemId);
    card.SetTouchCharaStatusOpen(m_TutorialActive);
    card.SetQuestInfoFlg(m_TutorialActive);
    const int32_t held = m_LevelUp.Held(itemId);
    const std::string has = UtilGame::GetNumberMsgCommaPlus(held, 999);
    status.SetText(eSoulBoardText::COUNT + index,
                   (held < count ? ComMes(common_ShortageNum, {has}) : has) + "/" + ToText(count));
}

void SoulBoardTopForm::SetUpMoney(int64_t full, int64_t price) {
    auto& status = *m_Res->m_Status;
    const std::string text = UtilGame::GetMoneyMsgIcon(price), before = UtilGame::GetMoneyMsgIcon(full);
    const bool reduced = price < full;
    status.SetImageDisp("img_m_soul_sale", reduced);
    status.SetText(eSoulBoardText::OLD_MONEY, reduced ? ComMes(common_GreyCaption, {before}) : std::string());
    status.SetText(eSoulBoardText::STRIKE_LINE,
                   reduced ? UtilGame::GetStrikeLineString(static_cast<int32_t>(Units(before))) : std::string());
    status.SetText(eSoulBoardText::MONEY, GameUser::m_Money < price ? ComMes(common_ShortageNum, {text})
                                          : reduced                 ? ComMes(common_BoostTextColor, {text})
                                                                    : text);
}

// What a panel brings, in full: the level before and the one after it.
void SoulBoardTopForm::OpenUpSkillDetailWindow() {
    const OwnerChara* unit = m_Panels.Unit();
    const int32_t no = m_SelectSkillPanelNo;
    if (no < 1 || !unit) return;
    const int32_t rank = m_Panels.GetSamePanelBtnCountNo(no), kind = SoulBoardPanels::KindOf(no);
    std::string text;
    if (kind == Kind::SKILL || kind == Kind::HEAT) {
        const int32_t slot = kind == Kind::SKILL ? eSkillKind::SKILL_ATTACK : eSkillKind::HEAT;
        if (auto* skill = GameParam::GetSkillFromDataIdOrNull(unit->GetSkillParam(slot, OwnerChara::SKILL_DATA_ID)))
            text = ComMes(common_AbilityFromTo, {skill->GetName(), rank, skill->GetContentText(rank), rank + 1,
                                                 skill->GetContentText(rank + 1)});
    } else if (kind >= Kind::PASIVE_1 && kind <= Kind::PASIVE_3) {
        const int32_t slot = kind - Kind::PASIVE_1;
        if (auto* ability =
                GameParam::GetAbilityFromDataIdOrNull(unit->GetAbilityParam(slot, OwnerChara::ABILITY_DATA_ID)))
            text = ComMes(common_AbilityFromTo, {ability->GetName(), rank, ability->GetContentText(rank, false),
                                                 rank + 1, ability->GetContentText(rank + 1, false)});
    } else if (kind == Kind::AWAKE) {
        const int32_t slot = AbilityOfAwaking(*unit, rank);
        const auto* ability =
            slot < 0 ? nullptr
                     : GameParam::GetAbilityFromDataIdOrNull(unit->GetAbilityParam(slot, OwnerChara::ABILITY_DATA_ID));
        text = ability ? ComMes(common_AbilityLearned, {ability->GetName(), ability->GetContentText(1, false)})
                       : ComMes(common_StatusRises);
    }
    if (!text.empty())
        ShowQuestion({.size = eDialogSize::SIZE_M,
                      .text = text,
                      .title = ComMes(SoulBoardPanels::LookOf(no).name, {rank}),
                      .buttons = eAsk::CLOSE});
}

void SoulBoardTopForm::UpDataUnlockBtn() {
    auto& status = *m_Res->m_Status;
    const int32_t no = m_SelectSkillPanelNo;
    const bool shown = no > 0, isBreak = shown && SoulBoardPanels::IsBreak(no),
               allowed = shown && m_Panels.State(no) == SoulBoardPanels::eState::READY;
    const auto set = [&](Btn button, bool visible, bool byItems) {
        status.SetButtonVisible(button, visible);
        if (visible)
            status.SetButtonEnableTouchAndGray(
                button, allowed && SoulBoardUtility::ChkNeedItemNum(no, byItems, m_Panels.m_UnitDbId));
    };
    set(Btn::Btn02, shown && !isBreak, true);
    set(Btn::Btn03, shown && isBreak, true);
    set(Btn::Btn04, shown && isBreak, false);
    status.SetButtonVisible(Btn::Btn09, shown && !isBreak);
}
