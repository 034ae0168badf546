// The board: a panel for each kind of quests.
#include <algorithm>

#include "assets/UiDLTexture.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/canvas/CanvasImage.h"
#include "features/quest/QuestSelectForm.h"
#include "features/quest/QuestSelectFormTabs.h"
#include "presentation/CardItemLayoutForm.h"
#include "story/GameTuto.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Form = QuestSelectForm;
using Btn = eUiBtnType_;
using Tab = MenuQuest2Types::eTabKind;
using Panel = QuestSelectFormTypes::eTopPanelArrangement;
using Place = QuestSelectFormTypes::eTabKindListPosNum;

namespace {
constexpr int32_t BOARD_TUTORIAL = GameTuto::eTutoDef::STEP_TUTO_FLAG005;
constexpr const char* PICTURE = "btn_m_quest_top_menu_00";
bool IsSmall(int32_t panel) { return QuestSelectRes::PanelScaleList[panel] == QuestSelectRes::ePanelScale::SMALL; }
}  // namespace

std::span<const Form::TabRow> Form::Tabs() {
    static constexpr TabRow TABS[] = {
        {Tab::STORY, Panel::MAIN_STORY, Place::MAIN_STORY, 491, "00", nullptr, "btn_m_quest_tab_01_on"},
        {Tab::GOLD, Panel::GOLD, Place::GOLD, 498, "07", QUEST_TEXTURE_PACK_3, "btn_m_quest_tab_05_on"},
        {Tab::VASK, Panel::VASK, Place::VASK, 492, "06", nullptr, "btn_m_quest_tab_06_on"},
        {Tab::SUB, Panel::SUB, Place::SUB, 493, "01", nullptr, "btn_m_quest_tab_02_on"},
        {Tab::CHARA, Panel::CHARA, Place::CHARA, 494, "02", nullptr, "btn_m_quest_tab_03_on"},
        {Tab::EVENT, Panel::EVENT, Place::EVENT, 495, "03", nullptr, "btn_m_quest_tab_04_on"},
        {Tab::LIMIT_EVENT, Panel::LIMIT_EVENT, Place::LIMIT_EVENT, 497, nullptr, nullptr, "btn_m_quest_tab_05_on"},
        {Tab::HIGH_LEVEL, Panel::HIGHT_LV, Place::NONE, 496, "04", "m_quest_pack_02_set", nullptr}};
    return TABS;
}

const Form::TabRow* Form::RowOf(eTabKind tab) {
    auto row = std::ranges::find(Tabs(), tab, &TabRow::tab);
    return row == Tabs().end() ? nullptr : &*row;
}
Panel Form::GetPanelKindArrangement(eTabKind tab) {
    auto* row = RowOf(tab);
    return row ? row->panel : Panel::MAIN_STORY;
}
Tab Form::GetPanelTabKind(Panel panel) {
    auto row = std::ranges::find(Tabs(), panel, &TabRow::panel);
    return row == Tabs().end() ? Tab::STORY : row->tab;
}
Tab Form::GetPanelTabKind(Place place) {
    auto row = std::ranges::find(Tabs(), place, &TabRow::place);
    return row == Tabs().end() || place == Place::NONE ? Tab::STORY : row->tab;
}
Place Form::GetPanelKindTabNum(eTabKind tab) {
    auto* row = RowOf(tab);
    return row ? row->place : Place::NONE;
}
int32_t Form::ChkTabChangeHLVtoGOLD(int32_t tabIndex) {
    return tabIndex == Panel::HIGHT_LV ? int32_t(Panel::GOLD) : tabIndex;
}

// --- What there is

const MenuQuest2Types::sQuestDataList* Form::DataOf(eTabKind tab) const {
    if (!GetQuestDataListFunc || tab < 0) return nullptr;
    auto& all = GetQuestDataListFunc();
    return static_cast<size_t>(tab) < all.size() ? all[static_cast<size_t>(tab)].get() : nullptr;
}
const MenuQuest2Types::sUserDifficultyList* Form::DifficultyOf(eTabKind tab, int32_t difficulty) const {
    auto* data = DataOf(tab);
    if (!data || data->userDifficultyList.empty()) return nullptr;
    auto found =
        std::ranges::find_if(data->userDifficultyList, [&](auto& one) { return one->difficulty == difficulty; });
    return (found == data->userDifficultyList.end() ? data->userDifficultyList.front() : *found).get();
}
const Form::Events& Form::GetEvents() const {
    static const Events none;
    return GetEventDataListFunc ? GetEventDataListFunc() : none;
}
const MenuQuest2Types::sOpEventList* Form::SelectedEvent() const {
    const auto index = static_cast<size_t>(SelectedIndex());
    return index < GetEvents().size() ? GetEvents()[index].get() : nullptr;
}
bool Form::HasData(eTabKind tab) const {
    if (tab == Tab::LIMIT_EVENT) return !GetEvents().empty();
    auto* difficulty = DifficultyOf(tab);
    return difficulty && !difficulty->userQuestPartList.empty() && (tab != Tab::SUB || GameUser::m_SubQuestFlg);
}

// --- Their pictures

void Form::SetPanelSlice(GameUiObject& panel, const std::string& slice) {
    panel.SetTextureSlice(PICTURE, slice);
    for (const char* face : {"btn", "btn_ef"}) panel.SetTextureSlice("layer", slice, face, "con_btn_00");
}
void Form::SetPanelPack(GameUiObject& panel, const char* pack, const std::string& slice) {
    auto& set = m_Packs[pack];
    const auto paste = [this, part = Ref<GameUiObject>(&panel), slice, wanted = m_SidePicture](UiDLTexture* loaded) {
        const bool side = part && part == m_Res->m_SidePanelObj;
        if (!part || !loaded || !loaded->IsFound() || (side && wanted != m_SidePicture)) return;
        for (auto* image : {part->GetRawImageEx(PICTURE), part->GetRawImageEx("layer", "btn", "con_btn_00"),
                            part->GetRawImageEx("layer", "btn_ef", "con_btn_00")})
            if (image) loaded->GetTextureData(image, slice);
    };
    if (set && set->IsLoaded()) return paste(set);
    set = New<UiDLTexture>();
    set->LoadAsync(pack, Late(this, paste));
}

void Form::SetPanelLook(Panel panel, eLook look) {
    if (static_cast<size_t>(panel) >= m_Res->m_TopPanelObj.size()) return;
    auto& part = *m_Res->m_TopPanelObj[static_cast<size_t>(panel)];
    const bool small = IsSmall(panel), live = look == eLook::LIVE;
    const std::string layout = small ? "sub_m_quest_panel_s" : "sub_m_quest_panel",
                      glow = small ? "sw_anim_m_quest_top_menu_fr_s_ef_btn_m_quest_top_menu_fr_ef_01_d"
                                   : "sw_anim_m_quest_top_menu_fr_ef_btn_m_quest_top_menu_fr_ef_01_d";
    auto* button = part.GetButton(Btn::Btn00);
    const bool pressed =
        live && button && button->IsEnableTouch() && button->State() != UiButtonAnimeBase::eState::OffIdle;
    if (button && !pressed) {
        button->SetEnableTouch(true);  // else it does not change its look
        live ? button->ForceOffIdle() : button->ForceOffNoEnable(false);
        if (live && !m_BtnEnable) button->SetEnableTouch(false);
    }
    part.SetLayerColor(layout + "_" + PICTURE, live ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 1});
    part.SetSibilingLayerAnime(glow, "s_00", live ? "e_00" : "s_00", live);
    if (look == eLook::GREY) m_TopPanelDrop[static_cast<size_t>(panel)].Show(false, {}, 0);
}

void Form::TopInitLayout() {
    auto& panels = m_Res->m_TopPanelObj;
    const auto& tuto = *GameTuto::Instance();
    const bool guided = tuto.ChkPlayId(BOARD_TUTORIAL);
    for (auto& row : Tabs()) {
        if (row.panel == Panel::HIGHT_LV || static_cast<size_t>(row.panel) >= panels.size()) continue;
        auto& part = *panels[static_cast<size_t>(row.panel)];
        const bool small = IsSmall(row.panel), sub = row.tab == Tab::SUB;
        if (row.pack)
            SetPanelPack(part, row.pack, std::string("btn_m_quest_top_menu_") + row.picture);
        else if (row.picture)
            SetPanelSlice(part, std::string("btn_m_quest_top_menu_") + row.picture + (small ? "_s" : ""));
        else if (!m_Res->m_EventPanelTex.empty()) {
            QuestSelectRes::Paste(part.GetRawImageEx(PICTURE), m_Res->m_EventPanelTex[0]);
            QuestSelectRes::PasteOnButton(part, "con_btn_00", m_Res->m_EventPanelTex[0]);
        }
        const bool hasData = HasData(row.tab), known = row.tab == Tab::LIMIT_EVENT || DataOf(row.tab);
        if (known && (guided || !tuto.ChkPlay())) TopDataLoadEndUpdate(row.tab);
        part.SetText(0, ComMes(row.label));
        const int32_t why = sub && !GameUser::m_SubQuestFlg             ? 500
                            : row.tab == Tab::VASK && known && !hasData ? 499
                            : row.tab == Tab::GOLD && known && !hasData ? 501
                                                                        : -1;
        part.SetText(1, why < 0 ? "" : ComMes(why));
    }
    if (guided) return;
    for (auto [part, canvas] : {std::pair{m_Res->m_BgTcObj.Get(), GameUiObject::eCanvasType::BOTTOM},
                                {m_Res->m_BgTrObj.Get(), GameUiObject::eCanvasType::UI},
                                {m_Res->m_BgBcObj.Get(), GameUiObject::eCanvasType::UI}})
        if (part) part->SetCanvasType(canvas);
}

Form::Drops Form::EventDrops() const {
    Drops all;
    for (auto& event : GetEvents())
        if (event->dropGoldBadgeFlg) MenuQuest2Types::AddDrops(all, event->dropItemData);
    return all;
}

void Form::TopDataLoadEndUpdate(eTabKind tab) {
    if (!m_Res->m_TopLayoutObj || !Is(GetInitTopFlgFunc) || !RowOf(tab)) return;
    const Panel panel = GetPanelKindArrangement(tab);
    const auto index = static_cast<size_t>(panel);
    const bool tutorial = GameTuto::Instance()->ChkPlayId(BOARD_TUTORIAL);
    SetPanelLook(panel, tutorial ? eLook::TUTORIAL : HasData(tab) ? eLook::LIVE : eLook::GREY);
    if (tutorial || !HasData(tab)) return;
    const bool events = tab == Tab::LIMIT_EVENT;
    const Drops drops = events ? EventDrops() : DataOf(tab)->dropItemData;
    m_TopPanelDrop[index].Show(events ? !drops.empty() : DifficultyOf(tab)->dropGoldBadgeFlg, drops, Clock());
}

bool Form::IsSelectTopPanelAnimEnd() const { return !IsMoving(m_Res->m_TopLayoutObj); }
void Form::SetTutorialMarkTopPanel(bool shown) {
    for (auto panel : {Panel::MAIN_STORY, Panel::VASK, Panel::LIMIT_EVENT, Panel::GOLD})
        if (static_cast<size_t>(panel) < m_Res->m_TopPanelObj.size())
            m_Res->m_TopPanelObj[static_cast<size_t>(panel)]->SetImageDisp("layer", shown && panel == Panel::MAIN_STORY,
                                                                           "img_m_quest_ico_tutorial");
}

// --- A choice

void Form::CallBackTopPanelBtnOnClick(eUiBtnType type) {
    if (type != Btn::Btn00 || !IsSelectTopPanelAnimEnd()) return;
    if (TopPanelClickFunc) TopPanelClickFunc();
}
void Form::CallBackTopPanelBtnDecide(eUiBtnType type, int32_t panel) {
    if (type != Btn::Btn00 || !TopPanelSelectFunc) return;
    TopPanelSelectFunc(GetPanelTabKind(static_cast<Panel>(panel)));
}
