// What the window of one kind of extra skill tells: the skill before and after the step, and what the step costs.
#include <algorithm>
#include <cmath>

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/master/ParamSkill.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerItem.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "features/skills/ExtraWindowForm.h"
#include "framework/layout/AbsoluteLayout.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"

namespace {
using Btn = eUiBtnType;
using Skill = GameCardDataAdapter::SkillKind;
using ExKind = GameParamExSkill::Kind;
constexpr int32_t UR = 5, HIGHEST = 5;

// Where the master data have a skill and its extra version.
constexpr struct {
    Skill kind;
    ExKind extra;
    int32_t master;
} SKILLS[] = {{Skill::LEADERSKILL, ExKind::LEADERSKILLID, ParamChara::LEADER_SKILL_ID},
              {Skill::OUGI, ExKind::OUGIID, ParamChara::OUGI_ID},
              {Skill::SKILLATTACK, ExKind::SKILLATTACKID, ParamChara::SKILL_ATTACK_ID},
              {Skill::SKILLATTACK_LEARN, ExKind::SKILLATTACKID, ParamChara::SKILL_ATTACK_ID},
              {Skill::HEATACTION, ExKind::HEATID, ParamChara::HEAT_ACTION_ID},
              {Skill::HEATACTIONB, ExKind::HEAT2ID, ParamChara::HEAT_ACTION_B_ID},
              {Skill::ABILITYA, ExKind::ABILITYAID, ParamChara::ABILITY_ID_A},
              {Skill::ABILITYB, ExKind::ABILITYBID, ParamChara::ABILITY_ID_B},
              {Skill::ABILITYC, ExKind::ABILITYCID, ParamChara::ABILITY_ID_C}};

int32_t ExtraId(int32_t charaId, Skill kind) {
    auto* row = std::ranges::find(SKILLS, kind, [](auto& one) { return one.kind; });
    return row == std::end(SKILLS) ? -1 : Extensions::Id(GameParam::m_ParamExSkillBuf, charaId, row->extra);
}
int32_t NextLevel(const GameCardDataAdapter::SkillData& data) {
    return data.Level < data.MaxLevel ? data.Level + 1 : -1;
}
std::string Muted(const std::string& text, bool muted) { return muted ? ComMes(common_NoneTextColor, {text}) : text; }
void FitHeight(GameUiObject& cell, int32_t number) { cell.SetTextBestFit(number, true, 20, 16); }
}  // namespace

// --- What a step is and costs

bool ExtraWindowForm::CanStep(eExtraKind mode, const SkillData& data) {
    return data.EnableRelease &&
           (mode == eExtraKind::EXTRA_ADD ? !data.IsReleaseSkill : data.IsReleaseSkill && data.Level < data.MaxLevel);
}
int32_t ExtraWindowForm::TargetLevel(eExtraKind mode, const SkillData& data) {
    if (mode == eExtraKind::EXTRA_ADD) return 1;
    const int32_t next = NextLevel(data);
    return next >= 2 ? next : next == -1 ? HIGHEST : 1;
}
// With only one extra heat action, that one counts.
int32_t ExtraWindowForm::HeatTargetLevel(const SkillData& first, const SkillData& second) const {
    const bool one = first.HaveExSkill, two = second.HaveExSkill;
    return m_ExtraKind == eExtraKind::EXTRA_ADD || one == two ? TargetLevel(m_ExtraKind, first)
                                                              : NextLevel(one ? first : second);
}

std::optional<GameParamExSkillLevelUp> ExtraWindowForm::RowOf(int32_t charaId, int32_t index, int32_t level) {
    const auto& sets = GameParam::m_ParamExSkillBuf;
    const auto set = std::ranges::find(sets, charaId, &GameParamExSkill::CharaID);
    if (set == sets.end()) return {};
    const auto rows = GameParamExSkillLevelUpExtensions::GetGameParamExSkillLevelUpArray(
        GameParam::m_ParamExSkillLevelUpBuf, set->PatternID, EX_SKILL_KIND_LEVELUP[index]);
    const auto row = std::ranges::find(rows, level, &GameParamExSkillLevelUp::Level);
    return row == rows.end() ? std::nullopt : std::optional(*row);
}
void ExtraWindowForm::FindRow(int32_t charaId, int32_t index, int32_t level) {
    m_Row = RowOf(charaId, index, level);
    m_itemId = m_Row ? m_Row->Item1Id : 0, m_ComExtraId = m_Row ? m_Row->ID : 0,
    m_ComExtraMoney = m_Row ? m_Row->UseMoney : 0;
}

std::optional<GameParamExSkillLevelUp> ExtraWindowForm::NextRow(int32_t kindIndex) {
    UpDataCurrentUnit();
    const SkillData& data = m_CurUnit->GetCardExSkillData(EX_SKILL_KIND_LIST[kindIndex]);
    return RowOf(m_CurUnit->POwnerChara()->DataID(), kindIndex, std::min(data.Level + 1, data.MaxLevel));
}
bool ExtraWindowForm::GetExtraSkillNeedItem(int32_t kindIndex) {
    const auto row = NextRow(kindIndex);
    return !row || (row->Item1Id > 0 ? GameUser::GetOwnerItemNumFromDbId(row->Item1Id) : 0) >= row->NeedItem1Num;
}
bool ExtraWindowForm::GetExtraSkillNeedCard(int32_t kindIndex) {
    const auto row = NextRow(kindIndex);
    return !row || row->CardId <= 0 || GameUser::GetOwnerCharaNumFromDbId(row->CardId) >= row->NeedCardNum;
}

// The skill as it is and as it will be.
ExtraWindowForm::sStep ExtraWindowForm::StepOf(SkillKind kind, int32_t charaId) const {
    const SkillData &normal = m_CurUnit->GetCardNormalSkillData(kind), &extra = m_CurUnit->GetCardExSkillData(kind);
    const int32_t id = ExtraId(charaId, kind);
    if (m_ExtraKind == eExtraKind::EXTRA_ADD)
        return {{{normal.Id, normal.Level, normal.MaxLevel}, {id, 1, extra.MaxLevel}}};
    const int32_t highest = extra.Level >= 1 ? extra.MaxLevel : HIGHEST;
    return {{{id, extra.Level, highest}, {id, NextLevel(extra), highest}}};
}

// --- The window

void ExtraWindowForm::SetViewExtraSKillCell() {
    const SkillKind kind = EX_SKILL_KIND_LIST[m_SkillKind];
    const int32_t charaId = MasterParam(ParamChara::DATA_ID), rarity = MasterParam(ParamChara::RARITY);
    const bool add = m_ExtraKind == eExtraKind::EXTRA_ADD, heat = kind == SkillKind::HEATACTION;
    const SkillData &data = m_CurUnit->GetCardExSkillData(kind),
                    &second = m_CurUnit->GetCardExSkillData(SkillKind::HEATACTIONB);
    auto& info = *m_Res->m_ExtraInfoObject;
    m_Res->HideCells();
    SetMaxLevelInfoText(false);
    info.SetText(0, ComMes(add ? common_ExLearning : common_ExStrengthening, {m_ExtraBtnName[size_t(m_SkillKind)]}));
    if (rarity >= 3 && rarity <= 5)
        m_Res->m_ExtraItemObject[1]->SetText(
            3, UiMes((add ? std::array{213, 533, 614} : std::array{214, 534, 615})[size_t(rarity - 3)]));
    FindRow(charaId, m_SkillKind, heat ? HeatTargetLevel(data, second) : TargetLevel(m_ExtraKind, data));
    const int32_t copies = GameUser::GetOwnerCharaNumFromDbId(charaId) - 1;  // but the card itself
    SetExtraReleaseBtnMask(data, heat ? &second : nullptr, copies >= 1);
    if (!heat) {
        m_Res->SetTexture(kind, !add, true);
        SetCells(StepOf(kind, charaId));
    } else if (rarity < UR) {
        SetHeatCells(1);
    } else {
        for (auto type : {Btn::Btn01, Btn::Btn02}) info.SetButtonVisible(type, true);
        ChangeHeatInfo(1);
    }
    SetCosts(charaId, copies);
}

void ExtraWindowForm::SetViewExLearnSkillCell() {
    constexpr SkillKind KIND = SkillKind::SKILLATTACK_LEARN;
    const bool add = m_ExtraKind == eExtraKind::EXTRA_ADD;
    const SkillData& data = m_CurUnit->GetCardExSkillData(KIND);
    const auto* chara = GameParam::GetCharaFromDataId(m_LearnCharaId);
    const int32_t rarity = chara->GetParam(ParamChara::RARITY);
    m_Res->HideCells();
    SetMaxLevelInfoText(false);
    m_Res->m_ExtraInfoObject->SetText(
        0, ComMes(add ? common_ExLearning : common_ExStrengthening, {m_ExtraBtnName[LEARN_SKILL_INDEX]}));
    if (rarity >= 3 && rarity <= 5)
        m_Res->m_ExtraItemObject[1]->SetText(
            3, UiMes((add ? std::array{213, 533, 614} : std::array{214, 534, 615})[size_t(rarity - 3)]));
    FindRow(m_LearnCharaId, LEARN_SKILL_INDEX, TargetLevel(m_ExtraKind, data));
    const int32_t copies = GameUser::GetOwnerCharaNumFromDbId(m_LearnCharaId);
    SetExtraReleaseBtnMask(data, nullptr, copies >= 1);
    sStep step = StepOf(KIND, m_LearnCharaId);
    if (add) {
        const int32_t id = chara->GetParam(ParamChara::SKILL_ATTACK_ID),
                      highest = GameParam::GetSkillFromDataId(id)->MAXLEVEL();
        step[0] = {id, highest, highest};
    }
    m_Res->SetTexture(KIND, !add, true);
    SetCells(step);
    for (auto& card : m_Res->m_LearnSkillCardLayout) card->SetUnitId(m_LearnCharaId);
    SetCosts(m_LearnCharaId, copies);
}

void ExtraWindowForm::SetCells(const sStep& step) {
    const auto* pair = m_Res->Cells(EX_SKILL_KIND_LIST[m_SkillKind]);
    if (!pair) return;
    for (size_t i = 0; i < 2; ++i) {
        const bool highest = step[i].Level == -1;
        (*pair)[i]->SetActive(!highest);
        if (!highest) {
            SetCell(*(*pair)[i], step[i]);
            continue;
        }
        SetMaxLevelInfoText(true);
        for (size_t no : {0, 1}) SetExtraOpenBtnLock(no, false);
    }
}

void ExtraWindowForm::SetMaxLevelInfoText(bool show) {
    auto& info = *m_Res->m_ExtraInfoObject;
    info.SetText(5, ComMes(common_ExMaxLevel));
    info.SetLayerDisp("sw_set_m_soul_extra_info_win_set_m_soul_extra_status_max", show);
}

// --- Boxes

void ExtraWindowForm::SetCell(GameUiObject& cell, const sShown& shown) const {
    const auto icon = [&](const char* image) { return cell.GetRawImageEx(image); };
    switch (EX_SKILL_KIND_LIST[m_SkillKind]) {
        case SkillKind::LEADERSKILL: {
            const auto* leader = GameParam::GetLeaderAbilityFromDataIdOrNull(shown.Id);
            cell.SetText(12, leader ? leader->GetName() : std::string());
            cell.SetText(13, leader ? leader->GetContentText(1, false) : std::string());
            return LayoutCache::GetIconSkill(leader ? leader->GetIconNo() : 0, icon("img_c_parts_ico_style_a"));
        }
        case SkillKind::OUGI: {
            const auto* ougi = shown.Id < 1 ? nullptr : GameParam::GetOugiFromDataId(shown.Id);
            cell.SetText(19, ougi ? ougi->GetName() : ComMes(common_UnitNoSkill));
            cell.SetText(20, ougi ? ComMes(common_Needed, {ougi->GetParamNeedPoint(1)}) : std::string());
            cell.SetText(21, ougi ? ougi->GetContent2Lines(1) : std::string());
            cell.SetTextBestFit(21, true, 24, 18);
            return LayoutCache::GetIconOugi(ougi ? ougi->GetParam(ParamOugi::eParam::ICON_NO) : 0,
                                            icon("img_c_parts_ico_style_c"));
        }
        case SkillKind::SKILLATTACK:
        case SkillKind::SKILLATTACK_LEARN:
            return SetSkillCell(cell, shown);
        default:
            return SetAbilityCell(cell, shown);
    }
}

void ExtraWindowForm::SetSkillCell(GameUiObject& cell, const sShown& shown) const {
    const bool none = shown.Id < 1;
    const auto* skill = GameParam::GetSkillFromDataId(shown.Id);
    cell.SetText(28, Muted(skill->GetName(), none));
    cell.SetText(29, none ? std::string() : ComMes(common_UnitListPanel009, {shown.Level, shown.Max}));
    cell.SetText(
        30, none ? std::string() : ComMes(common_UnitListPanel011, {skill->GetParam(ParamSkill::COOL_TIME) / 1000}));
    cell.SetText(31, Muted(skill->GetContentText(shown.Level), none));
    FitHeight(cell, 31);
    for (auto* frame :
         {"sub_mw_status_unit_btlskill_anim_mw_status_fr_1", "sub_mw_status_unit_learnskill_anim_mw_status_fr_2"})
        if (EX_SKILL_KIND_LIST[m_SkillKind] ==
            (std::string_view(frame).ends_with('1') ? SkillKind::SKILLATTACK : SkillKind::SKILLATTACK_LEARN))
            cell.SetLayerDisp(frame, false);
    LayoutCache::GetIconSkill(none ? 0 : skill->GetIconNo(), cell.GetRawImageEx("img_c_parts_ico_style_f"));
}

void ExtraWindowForm::SetAbilityCell(GameUiObject& cell, const sShown& shown) const {
    const bool none = shown.Id < 1, locked = shown.Level < 1;
    const auto* ability = GameParam::GetAbilityFromDataId(shown.Id);
    cell.SetText(22, none ? ComMes(common_UnitNoSkill) : Muted(ability->GetName(), locked));
    cell.SetText(23, none     ? std::string()
                     : locked ? ComMes(common_SoulBoardMessage018)
                              : ComMes(common_UnitListPanel009, {shown.Level, shown.Max}));
    cell.SetText(24, none ? std::string() : Muted(ability->GetContentText(shown.Level, false), locked));
    FitHeight(cell, 24);
    const SkillKind kind = EX_SKILL_KIND_LIST[m_SkillKind];
    LayoutCache::GetIconSkill(none ? 0 : ability->GetIconNo(),
                              cell.GetRawImageEx(kind == SkillKind::ABILITYA   ? "img_c_parts_ico_style_d"
                                                 : kind == SkillKind::ABILITYB ? "img_c_parts_ico_style_e"
                                                                               : "img_c_parts_ico_style_f"));
}

void ExtraWindowForm::SetHeatCell(GameUiObject& cell, const sShown& shown, int32_t number) const {
    const auto* skill = GameParam::GetSkillFromDataId(shown.Id);
    cell.SetText(14, skill->GetName());
    cell.SetText(15, ComMes(common_UnitListPanel009, {shown.Level, shown.Max}));
    cell.SetText(16, ComMes(common_UnitListPanel011, {skill->GetParam(ParamSkill::COOL_TIME) / 1000}));
    cell.SetText(32, ToInt(std::ceil(static_cast<float>(-skill->GetParam(ParamSkill::HEAT_GAUGE)) / 100)));
    cell.SetText(18, skill->GetContentText(shown.Level));
    FitHeight(cell, 18);
    LayoutCache::GetIconSkill(skill->GetIconNo(), cell.GetRawImageEx("img_c_parts_ico_style_b"));
    cell.SetImageDisp("img_c_parts_ab", MasterParam(ParamChara::RARITY) >= UR);
    cell.SetTextureSlice("img_c_parts_ab", "img_c_parts_ab_" + ToText(number));
}

// --- The heat actions, of which some characters have two

void ExtraWindowForm::ChangeHeatInfo(int32_t number) {
    auto& info = *m_Res->m_ExtraInfoObject;
    for (int32_t n : {1, 2})
        info.SetTextureSlice("layer", "btn_m_soul_ha_0" + ToText(n) + (n == number ? "_on" : "_off"), "btn",
                             "con_btn_0" + ToText(n));
    for (auto* image : {"img_m_soul_extra_unable_01", "img_m_soul_extra_unable_02"}) info.SetImageDisp(image, false);
    // The other one may have been at its highest level.
    SetExtraReleaseBtnMask(m_CurUnit->GetCardExSkillData(SkillKind::HEATACTION),
                           &m_CurUnit->GetCardExSkillData(SkillKind::HEATACTIONB),
                           GameUser::GetOwnerCharaNumFromDbId(MasterParam(ParamChara::DATA_ID)) >= 2);
    SetHeatCells(number);
}

void ExtraWindowForm::SetHeatCells(int32_t number) {
    const SkillKind kind = number == 1 ? SkillKind::HEATACTION : SkillKind::HEATACTIONB;
    const bool add = m_ExtraKind == eExtraKind::EXTRA_ADD;
    const SkillData& normal = m_CurUnit->GetCardNormalSkillData(kind);
    sStep step = StepOf(kind, MasterParam(ParamChara::DATA_ID));
    const bool none = step[1].Id < 1;  // this one has no extra version
    if (none && !add) step[0] = {normal.Id, normal.Level, normal.MaxLevel};
    m_Res->SetTexture(SkillKind::HEATACTION, !add && !none, add || !none);
    SetMaxLevelInfoText(false);
    for (size_t i = 0; i < 2; ++i) {
        auto& cell = *m_Res->m_SubHeatActionLayout[i];
        const bool unable = i == 1 && none, highest = !unable && step[i].Level == -1;
        cell.SetActive(!unable && !highest);
        if (unable) {
            m_Res->m_ExtraInfoObject->SetImageDisp(add ? "img_m_soul_extra_unable_02" : "img_m_soul_extra_unable_01",
                                                   true);
        } else if (highest) {
            SetMaxLevelInfoText(true);
            for (size_t no : {0, 1}) SetExtraOpenBtnLock(no, false);
        } else {
            SetHeatCell(cell, step[i], number);
        }
    }
}

// --- What it costs

void ExtraWindowForm::SetExtraReleaseBtnMask(const SkillData& data, const SkillData* data2, bool cardOk) {
    const bool allowed = CanStep(m_ExtraKind, data) || (data2 && CanStep(m_ExtraKind, *data2));
    m_Res->m_ExtraInfoObject->SetText(
        1, m_ExtraKind == eExtraKind::EXTRA_ADD ? ComMes(common_ExCondition) : std::string());
    SetExtraOpenBtnLock(0, allowed && m_Row && cardOk);
    SetExtraOpenBtnLock(1, allowed && m_Row && GameUser::GetOwnerItemNumFromDbId(m_itemId) >= m_Row->NeedItem1Num);
}
void ExtraWindowForm::SetExtraOpenBtnLock(size_t no, bool enabled) {
    auto& box = *m_Res->m_ExtraItemObject[no];
    box.SetLayerDisp("sub_m_soul_extra_info_item_lock", !enabled);
    box.SetButtonForceOff(Btn::Btn00, enabled);
    m_ItemBtnFlg[no] = enabled;
}
void ExtraWindowForm::SetItemButtonIdle() {
    for (size_t no : {0, 1}) SetExtraOpenBtnLock(no, m_ItemBtnFlg[no]);
}

void ExtraWindowForm::SetCosts(int32_t charaId, int32_t cards) {
    const auto have = [](const std::string& value, bool enough, int32_t need) {
        return "<size=18>" + (enough ? value : ComMes(common_ShortageNum, {value})) + "/</size><size=18>" +
               ToText(need) + "</size>";
    };
    m_Res->m_ExtraCardLayout->SetUnitId(charaId);
    m_Res->m_ExtraItemObject[0]->SetText(0, have(ToText(cards), cards >= 1, 1));
    const int32_t need = m_Row ? m_Row->NeedItem1Num : 0, items = GameUser::GetOwnerItemNumFromDbId(m_itemId);
    const auto* item = GameUser::GetOwnerItemFromDbIdOrNull(m_itemId);
    m_Res->m_ExtraCardItemLayout[1]->SetItemId(m_itemId);
    m_Res->m_ExtraItemObject[1]->SetText(0, have(item ? item->GetHaveNumText() : ToText(items), items >= need, need));
}
