#include "features/quest/ClearOrgMenu.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasRect.h"
#include "features/deck/MenuDeckEdit2.h"
#include "features/status/CardDataUtil.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardRank.h"
#include "ui/home/HeaderAndBar.h"

using Text = DeckEditForm::eTextDispBase;
using Btn = DeckEditForm::eBtnBase;

// --- A character

void ClearOrgUnitForm::SetCharacter(const UserCharaList& character) {
    m_CharaData = character;
    m_Adapter = character.mCharaId > 0 ? CardDataUtil::GetUserChara2CardDataAdapter(character) : nullptr;
    m_BoostDispFlg = m_DragEnable = false;
}

int32_t ClearOrgUnitForm::Power(const OwnerChara& owner) const {
    return owner.GetMasterParam()->GetBattlePower(m_CharaData, false);
}
// The player has none of these pieces: they count by what kind they are.
int32_t ClearOrgUnitForm::Value(const OwnerChara& owner, int32_t item) const {
    std::vector<ParamEquip*> equips;
    std::vector<int32_t> levels;
    for (auto* worn : {&m_CharaData.equipId1, &m_CharaData.equipId2, &m_CharaData.equipId3})
        if (auto* equip = worn->mEquipId > 0 ? GameParam::GetEquipFromDataIdOrNull(worn->mEquipId) : nullptr)
            equips.push_back(equip), levels.push_back(worn->equipLevel);
    return owner.GetParamAddLevelByMaterId(item, -1, -1, -1, true, equips, levels);
}
void ClearOrgUnitForm::ShowEquips(const OwnerChara&) {
    for (auto [icon, worn] : {std::pair{m_Parts.equipLayout1.Get(), &m_CharaData.equipId1},
                              {m_Parts.equipLayout2.Get(), &m_CharaData.equipId2},
                              {m_Parts.equipLayout3.Get(), &m_CharaData.equipId3}})
        worn->mEquipId > 0 ? icon->SetParamEquipId(worn->mEquipId, worn->equipLevel, worn->equipAbilityLevel)
                           : icon->SetEquipId(0);
}
void ClearOrgUnitForm::ContIdle() {
    SetActive(false);
    m_Figure.Cont();
}

// --- The screen

namespace {
constexpr size_t LINE = 5;  // a guild's corps stands in two lines
}  // namespace

void ClearOrgMenu::ResInsert() {
    if (m_PrevData) m_Characters = m_PrevData->m_UserCharaList;
    using Type = DeckEditTypes::DeckEditType;
    const Type page = m_Characters.size() > 4 ? Type::RAID : Type::STORY;  // with the helper they are five
    const int32_t places = DeckEditCorps::Places(page) * (m_Characters.size() > LINE ? 2 : 1);
    m_Characters.resize(static_cast<size_t>(places));
    m_Res = ResCreate<DeckEditRes>()->Setup(MenuDeckEdit2::LAYOUT_PATH_DECK_EDIT, page);
    m_UnitRes = ResCreate<DeckEditUnitRes>()->Setup(MenuDeckEdit2::LAYOUT_PATH_PANEL, places, 1);
    m_UnitEmptyRes = ResCreate<DeckEditPanelRes>()->Setup(MenuDeckEdit2::LAYOUT_PATH_PANEL_EMPTY, places);
    MenuHomeBase::ResInsert();
}

void ClearOrgMenu::FormInsert() {
    auto& screen = *m_Res->UiObject();
    screen.SetCanvasType(GameUiObject::eCanvasType::UI);
    GameUiObject* pages[] = {m_Res->UiSubObject(), m_Res->UiSubObject2()};
    const bool two = m_Characters.size() > LINE;
    for (int32_t i = 0; i <= two; ++i) {
        screen.SetAddView(pages[i], "sw_anim_m_unit_set_sub_m_unit_set_00");
        if (!two) continue;
        pages[i]->Root()->SetLocalScale({0.5f, 0.5f, 1});
        pages[i]->Root()->GetRect()->SetAnchoredPosition({330, i == 0 ? -68.0f : -286.0f});
    }
    screen.SetAddView(m_Res->UiSubLeaderSkillObject(), "root_m_unit_org_sub_m_unit_leader");
    const std::string panel =
        m_Characters.size() > 4 ? "sub_m_unit_set2_m_unit_panel_" : "sub_m_unit_set_m_unit_panel_";
    for (int32_t i = 0; i < std::ssize(m_Characters); ++i) {
        const UserCharaList& character = m_Characters[static_cast<size_t>(i)];
        const std::string place = ToTextPadded(i % int32_t(LINE), 2);
        auto& page = *pages[i / int32_t(LINE)];
        auto form = FormCreate<ClearOrgUnitForm>();
        form->SetCharacter(character);
        auto& parts = m_UnitRes->PartsOf(i);
        form->Setup(m_UnitRes->UiObject(i), parts, DeckEditTypes::DeckEditType::STORY, i);
        form->m_Figure.m_Place = MenuDeckEdit2::GetSpineRtType(parts.spineId);
        m_UnitForm.push_back(form);
        page.SetAddView(m_UnitRes->UiObject(i), panel + place);
        m_UnitEmptyRes->UiObject(i)->SetActive(character.mCharaId < 1);
        page.SetAddView(m_UnitEmptyRes->UiObject(i), panel + "emp_" + place);
    }
    ShowCorps();
    if (auto* header = HomeResource::Instance()) header->SetSubLayoutMode(HomeResource::eModeType::CLEAR_ORG, false);
    for (auto [layout, view] : {std::pair{&screen, std::string("root_m_unit_org_anim_m_unit_arrow")},
                                {&screen, "root_m_unit_org_set_m_unit_panel"},
                                {&screen, "root_m_unit_org_set_m_unit_btn"},
                                {pages[0], panel + "00"},
                                {pages[1], panel + "00"},
                                {m_Res->UiSubLeaderSkillObject(), "sub_m_unit_leader_set_m_unit_leader_box"},
                                {m_Res->UiBg2Object(), "root_m_unit_bg_img_m_unit_hd_1"}})
        layout->SetSibilingLayerAnime(view, "s_00", "e_00", false);
    GameSound::Instance()->PlayBgm(eBgm::UNIT_ENHANCE);
}

void ClearOrgMenu::ShowCorps() {
    constexpr int32_t LEADER_TEXT_LENGTH = 25, TABS = 10;
    auto& screen = *m_Res->UiObject();
    for (int32_t tab = 0; tab < 5; ++tab) {
        ShowImage(screen, (std::string("img_m_unit_tab_base_") + static_cast<char>('a' + tab)).c_str(), false);
        screen.SetText(TABS + tab, "");
    }
    screen.SetLayerDisp("sw_set_m_unit_panel_img_m_unit_name_panel_02", false);
    for (auto button : {Btn::AUTO_DECK, Btn::DECK_NAME, Btn::PAGE_LEFT, Btn::PAGE_RIGHT, Btn::ALL_EDIT})
        screen.SetButtonVisible(static_cast<eUiBtnType>(button), false);
    int32_t power = 0;
    for (auto& character : m_Characters)
        if (auto* chara = character.mCharaId > 0 ? GameParam::GetCharaFromDataIdOrNull(character.mCharaId) : nullptr)
            power += chara->GetBattlePower(character, false);
    screen.SetText(Text::TOTAL_POWER_NAME, ComMes(common_ComprehensionFightingPower));
    screen.SetTextBestFit(Text::TOTAL_POWER, true, 30, 24);
    screen.SetText(Text::TOTAL_POWER, UtilGame::GetNumberMsgComma(power));
    for (int32_t text : {Text::TOTAL_COST_NAME, Text::TOTAL_COST, Text::DECK_NAME}) screen.SetText(text, "");
    if (m_Characters[0].mCharaId > 0) {
        const auto leader = CardDataUtil::GetUserChara2CardDataAdapter(m_Characters[0]);
        auto& box = *m_Res->UiSubLeaderSkillObject();
        box.SetText(0, leader->GetCardSkillData(GameCardDataAdapter::SkillKind::LEADERSKILL, false).Name());
        box.SetText(1, leader->GetLeaderAbilityContentTextCut(LEADER_TEXT_LENGTH));
    }
    const auto change = static_cast<eUiBtnType>(Btn::DISP_CHANGE);
    screen.SetBtnText(change, UiMes(ui_StoryUnitEditBtn003));
    screen.SetBtnText2(change, UiMes(ui_StoryUnitEditBtn004));
    screen.AfterClick(Late(this, [this, change](eUiBtnType type) {
        if (type == change) ChangeDisp();
    }));
}

void ClearOrgMenu::ChangeDisp() {
    using Disp = DeckEditForm::eDispType;
    m_DispType = m_DispType == Disp::ABILITY ? Disp::EQUIP : Disp::ABILITY;
    for (auto& unit : m_UnitForm) unit->SetDispType(m_DispType);
    m_Res->UiObject()->SetBtnText2(
        static_cast<eUiBtnType>(Btn::DISP_CHANGE),
        UiMes(m_DispType == Disp::ABILITY ? ui_StoryUnitEditBtn004 : ui_StoryUnitEditBtn005));
}

void ClearOrgMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreate<ClearOrgMenu>()->m_PrevData = m_PrevData;
}
