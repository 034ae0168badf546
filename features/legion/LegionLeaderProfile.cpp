#include "data/master/LegionParam.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/legion/LegionDramaMgr.h"
#include "features/legion/LegionLeaderSelect.h"
#include "features/legion/LegionWasshoiMenuTypes.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "net/ApplyReply.h"
#include "net/AskServer.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/home/HeaderAndBar.h"

using Btn = eUiBtnType_;
using Select = LegionMgr::eLegionSelectType_;
using Part = LegionLeaderProfileRes::eUiObj;
using On = GameUiObject::eCanvasType;

namespace {
constexpr PartRow PARTS[] = {
    {"res_bg/root_res_bg_0000000", nullptr, On::BOTTOM},
    {"m_legion_leader_profile/root_m_legion_leader_profile_bl",
     "sw_anim_m_legion_leader_profile_name_set_m_legion_leader_profile_name"},
    {"mw_status/root_mw_status_unit_fr"},
    {"m_legion_leader_profile/root_m_legion_leader_profile_tr",
     "sw_anim_m_legion_leader_profile_title_set_m_legion_leader_profile_title"},
    {"mw_status/sub_mw_status_unit_01"},
    {"mw_status/root_mw_status_unit_br", "root_mw_status_unit_br_set_mw_status_unit_br", On::UI, true},
    {"m_quest/root_m_quest_bc"}};
}  // namespace

void LegionLeaderProfileMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::LEGION_LEADER_PROFILE);
    auto menu = MenuCreate<LegionLeaderProfileMenu>();
    menu->selectLegionInfo = legionInfo;
    menu->m_ChangeLimitTime = m_ChangeLimitTime, menu->m_SelectType = m_SelectType;
}

// --- What it shows

LegionLeaderProfileRes::LegionLeaderProfileRes() : LegionRes(PARTS) {}
void LegionLeaderProfileRes::ContLoad() {
    LegionRes::ContLoad();
    LoadLeader(legionInfo.legionId, LegionMgr::eSpinePosId::PROFILE);
}
void LegionLeaderProfileRes::ContInit() {
    LegionRes::ContInit();
    const auto& legion = LegionMgr::GetLegionData(legionInfo.legionId);
    auto &title = (*this)[Part::TR], &panel = (*this)[Part::PANEL], &buttons = (*this)[Part::BR_BUTTON];
    (*this)[Part::FR].SetAddLayout("sub_mw_status_unit_01", &panel);
    const std::string id = ToText(legionInfo.legionId);
    title.SetTextureSlice("img_symbol_icon", "img_m_legion_symbol_icon_" + id);
    title.SetTextureSlice("img_legion_name", "img_m_legion_name_" + id);
    title.SetText(1, UiMes(ui_Legion_Level) + ToText(legionInfo.legionLevel));
    title.SetText(2, legionInfo.legionLoveLevel != 0
                         ? LegionMes(legion_Legion_Profile_Position,
                                     {LegionMgr::GetPositionName(legionInfo.legionLoveLevel, legionInfo.legionId)})
                         : LegionMes(legion_Legion_Profile_NoPositon));
    panel.SetText(0, legion.m_LegionName);
    panel.SetText(1, "");
    panel.SetText(2, legion.m_Profile);
    for (int32_t text = 11; text <= 14; ++text) panel.SetText(text, "");
    for (int32_t sign = 1; sign <= 4; ++sign) panel.SetLayerDisp("sw_mw_status_category_" + ToText(sign), false, false);
    (*this)[Part::BL].SetText(0, legion.m_Name);
    for (auto button : {Btn::Btn00, Btn::Btn01}) buttons.SetButtonVisible(button, false);
    buttons.SetBtnText(Btn::Btn07, UiMes(ui_LegionJoinCheckDialogOK));
    buttons.SetBtnText(Btn::Btn08, UiMes(ui_LegionJoinCheckDialogCancel));
    if (legionInfo.legionId == LegionMgr::LegionId()) buttons.SetButtonForceOff(Btn::Btn07, false);
}

// --- The menu

void LegionLeaderProfileMenu::ResInsert() {
    m_Res = ResCreate<LegionLeaderProfileRes>();
    m_Res->legionInfo = selectLegionInfo;
    WholeScreen::ResInsert();
}
void LegionLeaderProfileMenu::FormInsert() {
    WholeScreen::FormInsert();
    m_MenuButton->AddButton(&(*m_Res)[Part::BR_BUTTON], {}, Late(this, &LegionLeaderProfileMenu::OnClickButton), {});
    m_ChatHidden.Set(m_SelectType != Select::MOVE);
    if (GameTuto::Instance()->Chk_LegionTutorialClear() && m_SelectType != Select::MOVE) return;
    m_BackKey.Set(Late(this, &LegionLeaderProfileMenu::BackToSelection));
    m_HeaderBack.Set(Late(this, &LegionLeaderProfileMenu::BackToSelection));
}
void LegionLeaderProfileMenu::Shown() {
    m_Res->Move("go_in", "logo_act_01");
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
    LegionMgr::PlayLegionBgm(LegionMgr::eLegionBgmKind::LEADERPROFILE);
}

void LegionLeaderProfileMenu::BackToSelection() {
    if (IsIdle()) ChangeTo(New<LegionLeaderSelectMenuStack>(false, m_SelectType));
}

void LegionLeaderProfileMenu::OnClickButton(eUiBtnType type) {
    if (!IsIdle()) return;
    if (type == Btn::Btn08) BackToSelection();
    if (type == Btn::Btn07) ShowConfirmWindow();
}

// What a member of his position pays for going to another legion.
int32_t LegionLeaderProfileMenu::Funds() {
    auto* position = LegionMgr::GetLoveLevelParam(LegionMgr::LoveLevel());
    return position ? position->m_UseFunds : 0;
}

void LegionLeaderProfileMenu::ShowConfirmWindow() {
    const auto& legion = LegionMgr::GetLegionData(selectLegionInfo.legionId);
    if (!LegionMgr::IsAssigned()) {
        m_FirstJoin = true;
        return Ask({.text = ComMes(common_LegionJoinCheckDialog, {legion.m_Name, legion.m_LegionName})}, this,
                   [this](eUiBtnType answer) {
                       if (answer == Btn::Yes) Join();
                   });
    }
    m_FirstJoin = selectLegionInfo.legionLoveLevel == 0;
    Ask({.text =
             LegionMes(legion_Legion_Change_Dialog, {LegionMgr::GetLegionData().m_LegionName, legion.m_Name,
                                                     legion.m_LegionName, ToTextGrouped(Funds()), m_ChangeLimitTime})},
        this, &LegionLeaderProfileMenu::OnClickSecondDialog);
}
void LegionLeaderProfileMenu::OnClickSecondDialog(eUiBtnType answer) {
    if (answer != Btn::Yes) return;
    const bool allowed = m_FirstJoin || LegionMgr::EnableChangeLegion();
    if (allowed && GameUser::m_Money >= Funds()) return Join();
    ShowQuestion({.text = allowed ? LegionMes(legion_Legion_NoMoney_Dialog) : LegionMgr::AfterChangeTimeStr(),
                  .buttons = eAsk::CLOSE});
}

void LegionLeaderProfileMenu::Join() {
    AskServer<NetLegionJoinLegion>({.legionId = static_cast<int16_t>(selectLegionInfo.legionId),
                                    .useFunds = LegionMgr::IsAssigned() ? Funds() : 0},
                                   this, &LegionLeaderProfileMenu::Joined);
}
void LegionLeaderProfileMenu::Joined(const NetLegionJoinLegion::DecodeData& reply) {
    ApplyReply(reply);
    LegionDramaMgr::Release();
    GameUser::m_LegionId = selectLegionInfo.legionId;
    LegionDramaMgr::Instance()->m_FirstJoin = m_FirstJoin;
    Leave(SceneHome::SceneTab::SCENE_LEGION_AUDIENCE,
          New<LegionWasshoiMenuTypes::sWasshoiTransitionArgument>(eLegionTalkKind::LEGION_ENTRY));
}
