// What stands beside the list: the panel of the kind that is shown, and the ways to the others.
#include <algorithm>

#include "assets/SoundTypes.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/quest/QuestSelectForm.h"
#include "features/quest/QuestSelectFormTabs.h"
#include "story/GameTuto.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Form = QuestSelectForm;
using Btn = eUiBtnType_;
using Tab = MenuQuest2Types::eTabKind;
using Kind = QuestSelectRes::eTopLayoutKind;

namespace {
constexpr const char *PICTURE = "btn_m_quest_top_menu_00",
                     *GLOW = "sw_anim_m_quest_top_menu_fr_ef_btn_m_quest_top_menu_fr_ef_01_d";
std::string ButtonOf(size_t slot) { return "con_btn_" + ToTextPadded(static_cast<int32_t>(slot) + 1, 2); }
}  // namespace

std::vector<Tab> Form::SideTabs() const {
    std::vector<Tab> tabs;
    if (m_NowTab == Tab::HIGH_LEVEL || m_NowTab == Tab::NONE) return tabs;
    const bool hasVask = m_Res->m_TopLayoutKind == Kind::NORMAL || m_Res->m_TopLayoutKind == Kind::NO_EVENT;
    for (auto& row : Tabs())
        if (row.slot && row.tab != m_NowTab && (row.tab != Tab::VASK || hasVask)) tabs.push_back(row.tab);
    return tabs;
}
int32_t Form::GetSidePanelBtnNum(eTabKindListPosNum kind) const {
    const auto tabs = SideTabs();
    const auto found = std::ranges::find(tabs, GetPanelTabKind(kind));
    return kind == eTabKindListPosNum::NONE || found == tabs.end() ? -1 : static_cast<int32_t>(found - tabs.begin());
}

void Form::SideInitLayout() {
    m_Res->m_SidePanelObj->SetButtonEnableTouch(Btn::Btn00, false);
    m_Res->m_SidePanelObj->SetSibilingLayerAnime(GLOW, "s_00", "e_00", true);
    for (int32_t type = Btn::Btn01; type <= Btn::Btn06; ++type) {
        auto* button = m_Res->m_SideLayoutObj->GetButton(static_cast<eUiBtnType>(type));
        if (!button) continue;
        if (GameTuto::Instance()->ChkPlay())
            button->ForceOffNoEnable(false);
        else
            button->SetOnClickSeReq(eSeSys::TAB_SELECT);
    }
    SideBtnTextureUpdate();
}

void Form::SideBtnTextureUpdate() {
    if (m_NowTab == Tab::NONE || !m_Res->m_SideLayoutObj) return;
    ShowSideSlots();
    ShowSidePanel();
}

// Each slot has its button and its mark; those that are left over are hidden.
void Form::ShowSideSlots() {
    const auto tabs = SideTabs();
    auto& side = *m_Res->m_SideLayoutObj;
    for (size_t slot = 0; slot < QuestSelectRes::SIDE_TAB_NUM; ++slot) {
        const auto type = static_cast<eUiBtnType>(Btn::Btn01 + slot);
        const bool shown = slot < tabs.size() && (tabs[slot] != Tab::LIMIT_EVENT || HasData(Tab::LIMIT_EVENT));
        side.SetButtonVisible(type, shown);
        m_Res->SetSideNewBadgeMarkRelease(static_cast<int32_t>(slot));
        if (!shown) continue;
        const std::string button = ButtonOf(slot);
        if (m_Res->m_EventPanelData)
            for (const char* face : {"btn", "btn_ef"})
                m_Res->m_EventPanelData->SetPanelData(side.GetRawImageEx("layer", face, button));
        for (const char* face : {"btn", "btn_ef"}) side.SetTextureSlice("layer", RowOf(tabs[slot])->slot, face, button);
        if (tabs[slot] == Tab::LIMIT_EVENT && m_Res->m_EventTabOnTex)
            QuestSelectRes::PasteOnButton(side, button, m_Res->m_EventTabOnTex);
        SideDataLoadEndUpdate(tabs[slot]);
        SideNewIconUpdate(tabs[slot]);
    }
}

void Form::SideBtnTouchInit() {
    for (auto tab : SideTabs()) SideDataLoadEndUpdate(tab);
}
void Form::SideDataLoadEndUpdate(eTabKind tab) {
    const int32_t slot =
        m_Res->m_SideLayoutObj && Is(GetInitMainFlgFunc) ? GetSidePanelBtnNum(GetPanelKindTabNum(tab)) : -1;
    auto* button = slot < 0 ? nullptr : m_Res->m_SideLayoutObj->GetButton(static_cast<eUiBtnType>(Btn::Btn01 + slot));
    if (!button) return;
    button->SetEnableTouch(true);  // else it does not change its look
    if (!HasData(tab) || GameTuto::Instance()->ChkPlay()) return button->ForceOffNoEnable(false);
    button->ForceOffIdle();
    button->SetEnableTouch(m_BtnEnable);
}

void Form::SideNewIconUpdate(eTabKind tab) {
    const int32_t badge = GetSideBadgeArrangement(GetPanelKindTabNum(tab));
    if (badge < 0) return;
    bool unread = false;
    if (tab == Tab::LIMIT_EVENT) {
        unread = std::ranges::any_of(GetEvents(), [](auto& event) { return event->unreadFlg; });
    } else if (auto* difficulty = tab == Tab::EVENT || !HasData(tab) ? nullptr : DifficultyOf(tab)) {
        unread = difficulty->GetUnread(GetPanelKindArrangement(tab)) > 0;
    }
    unread ? m_Res->SetSideNewBadgeMark(badge) : m_Res->SetSideNewBadgeMarkRelease(badge);
}

// --- The panel

void Form::ShowSidePanel() {
    auto& panel = *m_Res->m_SidePanelObj;
    ++m_SidePicture;
    if (m_Res->m_EventPanelData)
        for (auto* image : {panel.GetRawImageEx(PICTURE), panel.GetRawImageEx("layer", "btn", "con_btn_00"),
                            panel.GetRawImageEx("layer", "btn_ef", "con_btn_00")})
            m_Res->m_EventPanelData->SetPanelData(image);
    panel.SetText(1, "");
    if (m_NowTab == Tab::HIGH_LEVEL) {
        m_Res->HideSideNewBadge();
        return UpdateSideInfo(SelectedIndex());
    }
    auto* row = RowOf(m_NowTab);
    panel.SetText(0, row ? ComMes(row->label) : "");
    if (m_NowTab == Tab::LIMIT_EVENT) return ShowEventPanel();
    const std::string slice = std::string("btn_m_quest_top_menu_") + row->picture;
    row->pack ? SetPanelPack(panel, row->pack, slice) : SetPanelSlice(panel, slice);
    const bool hasDifficulty = m_NowTab == Tab::STORY || m_NowTab == Tab::VASK;
    auto* difficulty = DifficultyOf(m_NowTab, hasDifficulty ? m_DifficultyState : eDifficultyState::NORMAL);
    ShowSideDrops(difficulty && difficulty->dropGoldBadgeFlg, difficulty ? difficulty->dropItemData : Drops());
}

void Form::ShowEventPanel() {
    const auto index = static_cast<size_t>(SelectedIndex());
    auto& panel = *m_Res->m_SidePanelObj;
    if (index < m_Res->m_EventPanelTex.size()) {
        QuestSelectRes::Paste(panel.GetRawImageEx(PICTURE), m_Res->m_EventPanelTex[index]);
        QuestSelectRes::PasteOnButton(panel, "con_btn_00", m_Res->m_EventPanelTex[index]);
    }
    auto* event = SelectedEvent();
    ShowSideDrops(event && event->dropGoldBadgeFlg, event ? event->dropItemData : Drops());
}

void Form::ShowSideDrops(bool shown, const Drops& drops) {
    m_SidePanelDrop.Show(shown, drops, Clock());
    if (shown) m_SidePanelDrop.Open(Clock());
}

void Form::UpdateSideInfo(int32_t partIndex) {
    struct Look {
        int32_t label;
        const char *pack, *slice;
    };
    static constexpr Look LOOKS[] = {{496, "m_quest_pack_02_set", "btn_m_quest_top_menu_04"},
                                     {2477, QUEST_TEXTURE_PACK_3, "btn_m_quest_top_menu_08"}};
    auto* difficulty = DifficultyOf(m_NowTab);
    if (!difficulty || !m_Res->m_SidePanelObj || partIndex < 0 ||
        static_cast<size_t>(partIndex) >= difficulty->userQuestPartList.size())
        return;
    auto& folders = difficulty->userQuestPartList[static_cast<size_t>(partIndex)]->userQuestFolderList;
    auto folder = std::ranges::find_if(folders, [](auto& one) { return one->dropGoldBadgeFlg; });
    ShowSideDrops(folder != folders.end(), folder != folders.end() ? (*folder)->dropItemData : Drops());
    if (static_cast<size_t>(partIndex) >= std::size(LOOKS)) return;
    const auto& look = LOOKS[partIndex];
    ++m_SidePicture;
    SetPanelPack(*m_Res->m_SidePanelObj, look.pack, look.slice);
    m_Res->m_SidePanelObj->SetText(0, ComMes(look.label));
    m_Res->m_SidePanelObj->SetText(1, "");
}

void Form::SetTutorialMarkSidePanel(bool shown) {
    if (m_Res && m_Res->m_SidePanelObj) m_Res->m_SidePanelObj->SetImageDisp("layer", shown, "img_m_quest_ico_tutorial");
}

// --- To another kind

void Form::OnClickButtonSide(int32_t slot) {
    const auto tabs = SideTabs();
    if (slot < 0 || static_cast<size_t>(slot) >= tabs.size() || !TabChange) return;
    const Tab tab = tabs[static_cast<size_t>(slot)];
    if (TabChange(tab)) SideBtnUpdate();
}
void Form::SideBtnUpdate() {
    if (m_Mode == MODE::HD_TAB_CHANGE) {
        m_SideChangeFlg = true;
    } else if (m_Mode == MODE::UPDATE && m_Res->m_SideLayoutObj) {
        if (m_View == eView::LIST) Play(m_Res->m_SideLayoutObj, "s_02", "e_02");
        m_Mode = MODE::SIDE_TAB_CHANGE;
    } else {
        SideBtnTextureUpdate();
    }
}
