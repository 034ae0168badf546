#include "features/legion/LegionLeaderSelect.h"

#include "assets/LayoutCache.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/events/UtilEvent.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/home/HeaderAndBar.h"

using Select = LegionMgr::eLegionSelectType_;
using Part = LegionLeaderSelectRes::eUiObj;
using On = GameUiObject::eCanvasType;

namespace {
constexpr PartRow BUTTON{"m_legion_leader_select/sub_m_legion_leader_select", "sub_m_legion_leader_select_con_btn_00"};
constexpr PartRow PARTS[] = {
    {"res_bg/root_res_bg_0000000", nullptr, On::BOTTOM},
    {"m_legion_leader_select/root_m_legion_leader_select_cc", "root_m_legion_leader_select_cc_txt_00"},
    BUTTON,
    BUTTON,
    BUTTON};
}  // namespace

void LegionLeaderSelectMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::LEGION_SELECT);
    auto menu = MenuCreate<LegionLeaderSelectMenu>();
    menu->m_TutoFg = m_TutoFg, menu->m_SelectType = m_SelectType;
}

// --- The layouts

LegionLeaderSelectRes::LegionLeaderSelectRes() : LegionRes(PARTS) {}
void LegionLeaderSelectRes::ContInit() {
    LegionRes::ContInit();
    auto& root = (*this)[Part::CC];
    root.SetText(1, UiMes(ui_Legion_Leader_Select));
    for (int32_t legion = 1; legion <= MAX_SUB_LAYOUT; ++legion)
        root.SetAddLayout("sub_m_legion_leader_select_0" + ToText(legion - 1), &Leader(legion));
}
void LegionLeaderSelectRes::SetLeaderTouch(bool on) const {
    for (int32_t legion = 1; legion <= MAX_SUB_LAYOUT; ++legion) Leader(legion).SetRaycastTargetTemp(on);
}

// --- The menu

void LegionLeaderSelectMenu::ComInsert() {
    ComCreate<LegionLeaderSelectCom>()->onSucceeded =
        Late(this, [this](auto& reply) { m_NetLegionSelectInfoData = reply; });
}
void LegionLeaderSelectMenu::ResInsert() {
    m_res = ResCreate<LegionLeaderSelectRes>();
    WholeScreen::ResInsert();
}

void LegionLeaderSelectMenu::FormInsert() {
    WholeScreen::FormInsert();
    for (auto& legion : m_NetLegionSelectInfoData.legionSelectInfoList) {
        const int32_t id = legion.legionId;
        if (id < 1 || id > LegionLeaderSelectRes::MAX_SUB_LAYOUT) continue;
        auto& button = m_res->Leader(id);
        button.SetTextureSlice("img_leader_chara", "img_m_legion_leader_chara_select_" + ToText(id));
        button.SetTextureSlice("img_leader_chara_name", "img_m_legion_leader_chara_name_" + ToText(id));
        LayoutCache::GetIconChara(LegionMgr::GetLeaderSpineId(id), button.GetRawImageEx("res_card_i"));
        button.SetText(0, UiMes(ui_Legion_Level) + ToText(legion.legionLevel));
        m_MenuButton->AddButton(&button, {}, Late(this, [this, id] { Choose(id); }), {});
    }
    const bool moves = m_SelectType == Select::MOVE;
    m_ChatHidden.Set(!moves);
    if (auto* header = HomeResource::Instance()) header->SetBtnEnable(moves);
    // The first choice has to be made.
    if (!moves && !GameTuto::Instance()->Chk_LegionTutorialClear()) m_BackKey.Block();
}

void LegionLeaderSelectMenu::Shown() {
    LegionMgr::PlayLegionBgm(LegionMgr::eLegionBgmKind::LEADERSELECT);
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
    m_res->Move("s_00", "e_00");
    if (!m_TutoFg) return;
    m_Explaining = true;
    m_res->SetLeaderTouch(false);
    UtilEvent::ShowTutorialWindow(LegionMgr::GetLeaderSelectInfoImageIdList());
}
void LegionLeaderSelectMenu::Cont() {
    if (!m_Explaining || UtilEvent::IsTutorialWindowExist()) return;
    m_Explaining = false;
    m_res->SetLeaderTouch(true);
}

void LegionLeaderSelectMenu::Choose(int32_t legion_id) {
    if (!IsIdle() || m_Explaining) return;
    const LegionSelectInfo* chosen = nullptr;
    for (auto& legion : m_NetLegionSelectInfoData.legionSelectInfoList)
        if (legion.legionId == legion_id) chosen = &legion;
    ChangeTo(New<LegionLeaderProfileMenuStack>(*chosen, m_NetLegionSelectInfoData.changeLimitDay, m_SelectType));
}
