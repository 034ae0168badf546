#include "features/skills/SkillAbilityWin.h"

#include <cmath>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamSkill.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/ScrollArea.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

namespace {
constexpr const char* IN_OUT = "root_m_soul_skill_ability_win_set_m_soul_skill_ability_win";
using Skill = GameCardDataAdapter::SkillKind;
}  // namespace

void MenuStackSkillAbilityWin::MenuInsert() {
    auto menu = MenuCreate<MenuSkillAbilityWin>();
    menu->Kind = m_Kind;
    menu->UnitDbId = m_UnitDbId;
}

// --- The menu

MenuSkillAbilityWin::MenuSkillAbilityWin() { m_BackKey.Set(Late(this, &MenuSkillAbilityWin::MenuClose)); }
void MenuSkillAbilityWin::ResInsert() {
    m_Res = ResCreate<SkillAbilityWinRes>();
    m_Res->CreateUI();
    MenuHomeBase::ResInsert();
}
void MenuSkillAbilityWin::FormInsert() {
    m_Form = FormCreate<SkillAbilityWinForm>();
    m_Form->SetResBase(m_Res);
    m_Form->Setup(Kind, UnitDbId);
    m_Form->OnClickClose = Late(this, &MenuSkillAbilityWin::MenuClose);
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
}
void MenuSkillAbilityWin::MenuClose() {
    if (!m_Form || std::exchange(m_Closing, true)) return;
    m_Res->FadeOut();
    m_ActMode.Req([this](int32_t act) { md_Close(act); });
}
void MenuSkillAbilityWin::md_Close(int32_t act) {
    if (act == ActMode::ACT_EXEC && m_Res->IsFadeEnd())
        MenuMan::MenuStackPop(MenuMan::FindStackType<MenuStackSkillAbilityWin>());
}
void MenuSkillAbilityWin::ContRelease() {
    m_ActMode.ForceExit();
    m_BackKey.Clear();
}

// --- Its layout

void SkillAbilityWinRes::CreateUI() {
    m_UiObj = GameUiObject::Create("Layout/m_soul/root_m_soul_skill_ability_win_layout_root",
                                   GameUiObject::eCanvasType::NONE, true, GameUiObject::AnchorPosition::AUTO);
    m_ButtonScreen = m_UiObj->GetButton(eUiBtnType::Scr);
    m_ButtonClose = m_UiObj->GetButton(eUiBtnType::Close);
}
bool SkillAbilityWinRes::IsReady() { return !m_UiObj || m_UiObj->ChkInitLayout(); }
void SkillAbilityWinRes::Destroy() {
    UtilGame::SafeRelease(m_UiObj);
    ResBase::Destroy();
}
void SkillAbilityWinRes::FadeIn() {
    m_UiObj->SetInOutAnimInReq();
    m_UiObj->SetCanvasType(GameUiObject::eCanvasType::OVER);
}
void SkillAbilityWinRes::FadeOut() { m_UiObj->SetInOutAnimOutReq(); }
bool SkillAbilityWinRes::IsFadeEnd() const { return !m_UiObj || !m_UiObj->ChkLayerAnimePlayingSibling(IN_OUT); }

// --- The list

void SkillAbilityWinForm::InitUI() {
    m_Res->m_UiObj->SetText(0, GameMessage::GetUiMes(ui_SkillDetailExplain));
    m_Res->m_UiObj->SetInOutLayer(IN_OUT);
}

void SkillAbilityWinForm::Setup(Kind kind, int64_t unitDbId) {
    for (auto& button : {m_Res->m_ButtonScreen, m_Res->m_ButtonClose})
        m_MenuButton->AddButton(button, [self = Ref<SkillAbilityWinForm>(this)](UiButtonAnimeBase*, auto&) {
            if (self && self->OnClickClose) self->OnClickClose();
        });
    InitUI();
    auto& window = *m_Res->m_UiObj;
    m_ScrollList = UiScrollList::Create(window.UguiRuntime(), window.UiBase() ? window.UiBase()->ScrollSp() : nullptr,
                                        UiScrollList::eDirection::V);
    const auto& card = *GameUser::GetOwnerCharaFromDbId(unitDbId);
    const int32_t rarity = card.POwnerChara()->GetMasterParam(ParamChara::RARITY);
    const bool abilities = kind == Kind::Ability;
    std::vector<Skill> skills = abilities ? std::vector{Skill::ABILITYA, Skill::ABILITYB, Skill::ABILITYC}
                                          : std::vector{Skill::SKILLATTACK, Skill::HEATACTION, Skill::HEATACTIONB};
    const bool three = abilities ? rarity > 3 || card.GetCardSkillData(Skill::ABILITYC, false).Id > 0 : rarity > 4;
    if (!three) skills.pop_back();
    const auto count = static_cast<int32_t>(skills.size());
    using Data = GameCardDataAdapter::SkillData;
    for (int32_t i = 0; i < count; ++i)
        m_Cells.push_back(std::make_shared<const SkillCellParam>(
            SkillCellParam{i, count, std::make_shared<Data>(card.GetCardSkillData(skills[size_t(i)], false)),
                           std::make_shared<Data>(card.GetCardExSkillData(skills[size_t(i)]))}));
    if (m_ScrollList) {
        if (abilities)
            m_ScrollList->Initialize<AbilityDetailCell>(count, 1, 0, 0, 0, 0);
        else
            m_ScrollList->Initialize<SkillDetailCell>(count, 1, 0, 0, 0, 0);
    }
    m_Res->FadeIn();
}

void SkillAbilityWinForm::ContWaitMain() {
    if (!m_ScrollList) return;
    if (m_ScrollStep == eScrollStep::LOAD && m_ScrollList->ContLoadMain()) {
        m_ScrollStep = eScrollStep::SET_ITEM;
    } else if (m_ScrollStep == eScrollStep::SET_ITEM) {
        m_ScrollList->SetItemList(
            static_cast<int32_t>(m_Cells.size()), [cells = m_Cells](int32_t i) { return cells[size_t(i)]; }, true);
        m_ScrollStep = eScrollStep::END;
    }
}
void SkillAbilityWinForm::ContRelease() {
    if (auto list = std::exchange(m_ScrollList, nullptr)) list->ContReleaseMain();
    HomeFormBase::ContRelease();
}

// --- Its boxes

void SkillDetailCellBase::CreateBox(const char* path) {
    m_UiObject = CreateUi(path);
    m_UiObject->SetImageDisp("col", false);
}
void SkillDetailCellBase::ShowBox(ScrollArea* scrollRect, float offsetX, float offsetY) {
    for (auto type : {eUiBtnType::Btn01, eUiBtnType::Btn02}) m_UiObject->SetButtonVisible(type, false);
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX + MARGIN_X, offsetY + MARGIN_Y);
}
void SkillDetailCellBase::SetExtra(const SkillCellParam& param, const char* band) {
    const bool extra = param.m_ExSkillData->Level > 0;
    m_UiObject->SetTextureSlice("img_mw_status_box_b", extra ? "img_mw_status_box_red" : "img_mw_status_box");
    m_UiObject->SetTextureSlice(band, extra ? "img_mw_status_obi_01a" : "img_mw_status_obi_01");
}

void SkillDetailCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    const auto* value = item.Get<std::shared_ptr<const SkillCellParam>>();
    if (!value) return;
    const SkillCellParam& param = **value;
    const auto& data = *param.m_SkillData;
    const auto* skill = GameParam::GetSkillFromDataId(data.Id);
    const bool none = data.Id < 1;
    const bool heat = param.Index > 0;
    auto& box = *m_UiObject;
    box.SetText(14, skill->GetName());
    box.SetText(15,
                none ? std::string() : GameMessage::GetComMes(common_UnitListPanel009, {data.Level, data.MaxLevel}));
    box.SetText(
        16, none ? std::string()
                 : GameMessage::GetComMes(common_UnitListPanel011, {skill->GetParam(ParamSkill::COOL_TIME) / 1000}));
    box.SetText(32, heat ? ToText(ToInt(std::ceil(static_cast<float>(-skill->GetParam(ParamSkill::HEAT_GAUGE)) / 100)))
                         : std::string());
    box.SetImageDisp("c_parts_ha_cost_fr", heat);
    box.SetTextureSlice("img_mw_status_dtl_03", heat ? "img_mw_status_dtl_03" : "img_mw_status_dtl_04");
    box.SetImageDisp("img_c_parts_ab", heat && param.CellCount >= 3);
    if (heat) box.SetTextureSlice("img_c_parts_ab", "img_c_parts_ab_" + ToText(param.Index));
    const std::string content = skill->GetContentText(data.Level);
    box.SetText(18, none ? GameMessage::GetComMes(common_NoneTextColor, {content}) : content);
    box.SetTextBestFit(18, true, 20, 18);
    LayoutCache::GetIconSkill(none ? 0 : skill->GetIconNo(), box.GetRawImageEx("img_c_parts_ico_style_b"));
    SetExtra(param, "img_mw_status_obi_01_c");
    ShowBox(scrollRect, offsetX, offsetY);
}

void AbilityDetailCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    const auto* value = item.Get<std::shared_ptr<const SkillCellParam>>();
    if (!value) return;
    const SkillCellParam& param = **value;
    const auto& data = *param.m_SkillData;
    const auto* ability = GameParam::GetAbilityFromDataId(data.Id);
    const bool none = data.Id < 1, locked = data.Level < 1;
    const auto muted = [=](const std::string& text) {
        return locked ? GameMessage::GetComMes(common_NoneTextColor, {text}) : text;
    };
    auto& box = *m_UiObject;
    box.SetText(22, none ? GameMessage::GetComMes(common_UnitNoSkill) : muted(ability->GetName()));
    box.SetText(23,
                locked ? std::string() : GameMessage::GetComMes(common_UnitListPanel009, {data.Level, data.MaxLevel}));
    box.SetText(24, muted(none ? std::string() : ability->GetContentText(data.Level, false)));
    LayoutCache::GetIconSkill(none ? 0 : ability->GetIconNo(), box.GetRawImageEx("img_c_parts_ico_style_d"));
    box.SetTextureSlice("img_c_parts_ab", "img_c_parts_ab_" + ToText(param.Index + 1));
    SetExtra(param, "img_mw_status_obi_01_e");
    ShowBox(scrollRect, offsetX, offsetY);
}
