#include "features/legion/LeaderTaskMenu.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "battle/core/BtlMasterEnums.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasText.h"
#include "features/missions/MissionJumps.h"
#include "framework/screen/MenuButton.h"
#include "game/UtilGame.h"
#include "scenes/SceneHome.h"
#include "scenes/StoreReview.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/home/HeaderAndBar.h"

using Btn = eUiBtnType_;
using On = GameUiObject::eCanvasType;
using Anchor = GameUiObject::AnchorPosition;
using Part = LeaderTaskRes::eLayoutAnchorPos;
using Tab = SceneHome::SceneTab;

namespace {
constexpr const char* CLEAR = "sw_anim_m_legion_leader_task_clear_clear_particle";
constexpr PartRow PARTS[] = {
    {"res_bg/root_res_bg_0000000", nullptr, On::BOTTOM},
    {"m_legion_leader_task/root_m_legion_leader_task_bc", "root_m_legion_leader_task_bc_img_m_legion_leader_task_grad",
     On::UI, false, Anchor::CENTER_BOTTOM},
    {"m_legion_leader_task/root_m_legion_leader_task_bl",
     "root_m_legion_leader_task_bl_anim_m_legion_leader_task_text_00", On::UI, false, Anchor::LEFT_BOTTOM},
    {"m_legion_leader_task/root_m_legion_leader_task_cl",
     "root_m_legion_leader_task_cl_set_m_legion_leader_task_panel_num", On::UI, false, Anchor::LEFT_CENTER},
    {"m_legion_leader_task/root_m_legion_leader_task_cr", "root_m_legion_leader_task_cr_set_m_legion_leader_task_group",
     On::UI, false, Anchor::RIGHT_CENTER}};
constexpr const char* CARD = "temp_res_card_item_res_card_item";
}  // namespace

void LeaderTaskMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::LEGION_TASK);
    MenuCreate<LeaderTaskMenu>();
}

// --- The layouts

LeaderTaskRes::LeaderTaskRes() : LegionRes(PARTS) {}
void LeaderTaskRes::ContLoad() {
    LegionRes::ContLoad();
    for (size_t i = 0; i < m_PanelNum; ++i)
        m_PanelObj.push_back(CreateUI("Layout/m_legion_leader_task/sub_m_legion_leader_task_layout_root", On::NONE));
    m_Cards.resize(m_PanelNum + 1);
    for (auto& card : m_Cards) card.Load(RewardCard::eFrame::SHOWN);
    LoadLeader(LegionMgr::LegionId(), LegionMgr::eSpinePosId::TASK);
    m_LeaderTexture = New<UiDLTexture>();
    m_LeaderTexture->LoadAsync("m_legion_leader_task_" + ToText(LegionMgr::LegionId()) + "_pack_set");
}
bool LeaderTaskRes::IsResReady() {
    return m_LeaderTexture->IsLoaded() && std::ranges::all_of(m_Cards, &RewardCard::IsReady) &&
           LegionRes::IsResReady();
}
void LeaderTaskRes::ContInit() {
    LegionRes::ContInit();
    auto& page = (*this)[Part::cr];
    m_LeaderTexture->GetTextureData(page.GetRawImageEx("layer", "img_m_legion_leader_task_base"),
                                    "img_m_legion_leader_task_panel_" + ToText(LegionMgr::LegionId()));
    for (size_t i = 0; i < m_PanelNum; ++i)
        page.SetAddLayout("sub_m_legion_leader_task_" + ToText(static_cast<int32_t>(i) + 1), m_PanelObj[i]);
    Move("s_00", "s_00");
}
void LeaderTaskRes::Destroy() {
    for (auto& card : std::exchange(m_Cards, {})) card.Release();
    LegionRes::Destroy();
    m_PanelObj.clear();
}

// --- The page

void LeaderTaskMenu::ComInsert() {
    auto com = New<CommandCom<NetAchieveGetAchieveCompleteList>>(
        NetAchieveGetAchieveCompleteList::Keys{static_cast<int16_t>(GameUser::m_TaskKind)});
    com->onSucceeded = Late(this, [this](sAchieveData& reply) { m_AchieveData = reply; });
    ComAdd(com);
}
void LeaderTaskMenu::ResInsert() {
    for (auto& task : m_AchieveData.achieveCompleteList)
        if (task.presentFlg == 1) m_AchieveRewardList.push_back({task.kind, task.value, task.count});
    for (auto& reward : m_AchieveData.rewardCompleteList)
        m_CompleteRewardList.push_back({reward.kind, reward.value, reward.count});
    m_res = ResCreate<LeaderTaskRes>();
    m_res->m_PanelNum = std::min(m_AchieveData.achieveCompleteList.size(), LeaderTaskRes::PANELS);
    WholeScreen::ResInsert();
}
void LeaderTaskMenu::FormInsert() {
    WholeScreen::FormInsert();
    SetUp();
    // The page before this one is no place to go back to.
    if (SceneHome::GetPrevSceneTab() == Tab::SCENE_LEGION_TASK)
        m_HeaderBack.Set(Late(this, [] { Leave(Tab::SCENE_HOME); }));
}

void LeaderTaskMenu::SetUp() {
    const auto& data = m_AchieveData;
    auto &number = (*m_res)[Part::cl], &reward = (*m_res)[Part::bl];
    number.SetText(
        5, ToText(data.currentCompleteNum + (data.completeFlg < 1 ? 1 : 0)) + "/" + ToText(data.maxCompleteNum));
    reward.SetText(6, LegionMes(legion_Legion_Task_Claer_Reward));
    for (const char* light : {"0", "1"})
        reward.SetLayerAnime(
            std::string("sw_anim_m_legion_leader_task_eff_light_01_img_m_legion_top_eff_light_01_") + light, "go_in",
            "st_in", true);
    if (!data.rewardCompleteList.empty()) {
        auto& first = data.rewardCompleteList[0];
        reward.SetText(7, GameParam::GetRewardNameFromRewardKind(first.kind, first.value, true) + "<size=20>×</size>" +
                              ToText(first.count));
        m_res->m_Cards.back().AddTo(reward, CARD);
        m_res->m_Cards.back().Show(first.kind, first.value);
    }
    for (size_t i = 0; i < m_res->m_PanelNum; ++i) ShowPanel(i);
}

void LeaderTaskMenu::ShowPanel(size_t i) {
    const auto& task = m_AchieveData.achieveCompleteList[i];
    auto& panel = *m_res->m_PanelObj[i];
    panel.SetText(0, task.kind == eRewardKind::MONEY ? UtilGame::GetMoneyMsgComma(task.count, false)
                                                     : "<size=20>×</size>" + ToTextGrouped(task.count));
    panel.SetText(1, ToText(task.qualityCount) + "/" + ToText(task.targetCount));
    auto& categories = GameParam::ParamLegionAchieveBuf();
    auto category = std::ranges::find(categories, task.tranType, &LegionAchieveCategory::m_TransType);
    if (category != categories.end()) {
        panel.SetText(2, category->m_CategoryName);
        panel.SetTextureSlice("m_legion_goal_icon", category->m_CategoryIconFileName);
    }
    if (auto* text = panel.GetText(2)) text->SetLineSpacing(0.5f);
    panel.SetText(3, LegionMes(legion_Legion_Task_Reward));
    panel.SetText(4, task.achieveContent);
    const char* look = task.rewardFlg == 1 && task.presentFlg == 0 ? "e_00" : "sw_wait";
    panel.SetSibilingLayerAnime(CLEAR, look, look, false);
    m_res->m_Cards[i].AddTo(panel, CARD);
    m_res->m_Cards[i].Show(task.kind, task.value);
    m_MenuButton->AddButton(&panel, {}, {}, Late(this, [this, i](eUiBtnType type) {
        if (type == Btn::Btn00)
            MissionModeChange(static_cast<SceneHome::eSceneTranType>(m_AchieveData.achieveCompleteList[i].tranType));
    }));
}

// --- What was done

int32_t LeaderTaskMenu::GetCheck() const {
    for (size_t i = 0; i < m_res->m_PanelNum; ++i)
        if (m_AchieveData.achieveCompleteList[i].presentFlg == 1) return static_cast<int32_t>(i);
    return -1;
}

void LeaderTaskMenu::Shown() {
    m_res->Move("s_00", "e_00");
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
    LegionMgr::PlayLegionBgm(LegionMgr::eLegionBgmKind::TASK);
    if (m_AchieveRewardList.empty()) {
        if (GameUser::m_ReviewTargetUserFlg && std::exchange(GameUser::m_ReviewStackingFlg, false))
            AskForReview(eReviewAfter::LEGION_TASK);
        return Wait();
    }
    if (auto* header = HomeResource::Instance()) header->UpdateHomeList();  // the reply told of no belongings
    LegionLeaderVoice::LegionTaskClearVoice();
    m_res->m_Leader.React("10_atk", "10_sml");
    m_BackKey.Block();
    m_BarsOff.Set(true);
    ClearNext();
}
void LeaderTaskMenu::Wait() {
    m_Waiting = true;
    m_BackKey.Clear();
    m_BarsOff.Set(false);
}

void LeaderTaskMenu::Cont() {
    m_res->m_Leader.SpineMoveUpdate();
    if (m_AbsIndex < 0) return;
    auto& panel = *m_res->m_PanelObj[static_cast<size_t>(m_AbsIndex)];
    if (panel.ChkLayerAnimePlayingSibling(CLEAR)) return;
    panel.SetLayerDisp("sub_m_panel_anim_m_panel_clear", false);
    ClearNext();
}
void LeaderTaskMenu::ClearNext() {
    m_AbsIndex = GetCheck();
    if (m_AbsIndex < 0)
        return Ask([&](auto&) { ShowLegionRewards(m_AchieveRewardList); }, this, &LeaderTaskMenu::OnClickRewardDialog);
    m_AchieveData.achieveCompleteList[static_cast<size_t>(m_AbsIndex)].presentFlg = -1;
    m_res->m_PanelObj[static_cast<size_t>(m_AbsIndex)]->SetSibilingLayerAnime(CLEAR, "s_00", "e_00", false);
    GameSound::Instance()->PlaySeSys(eSeSys::LEVELUP);
}

void LeaderTaskMenu::OnClickRewardDialog() {
    if (m_AchieveData.completeFlg > 0) {
        if (m_CompleteRewardList.empty()) return OnClickCompleteDialog();
        return Ask([&](auto&) { ShowLegionRewards(m_CompleteRewardList); }, this,
                   &LeaderTaskMenu::OnClickCompleteDialog);
    }
    if (std::exchange(GameUser::m_ReviewStackingFlg, false)) AskForReview(eReviewAfter::LEGION_TASK);
    Wait();
}
void LeaderTaskMenu::OnClickCompleteDialog() {
    const auto& data = m_AchieveData;
    // Asked at the next visit.
    if (GameUser::m_ReviewTargetUserFlg && data.reviewRequestFlg == 1) GameUser::m_ReviewStackingFlg = true;
    if (!GameTuto::Instance()->Chk_GuildTutorialClear() &&
        data.currentCompleteNum == GameParam::GetBtlOtherData(BtlOtherData::LEGION_TUTORIAL_TASK_PAGE))
        return Ask({.text = LegionMes(legion_Gvg_Unlock), .buttons = eAsk::OK}, this,
                   [] { SceneHome::Transition(Tab::SCENE_HOME); });
    SceneHome::Transition(data.currentCompleteNum == data.maxCompleteNum ? Tab::SCENE_HOME : Tab::SCENE_LEGION_TASK);
}

// --- To where a task is done

void LeaderTaskMenu::MissionModeChange(SceneHomeTypes::eSceneTranType tranType) {
    const bool isAnywhere = tranType == SceneHomeTypes::eSceneTranType::NONE;
    if (!m_Waiting || !IsIdle() || (!isAnywhere && !SceneHome::HasWay(tranType))) return;
    const auto question = MissionJumps::FromTask(tranType);
    if (question.answer == MissionJumps::eAnswer::STOP) return;
    const bool asks = question.answer == MissionJumps::eAnswer::CONFIRM;
    Ask({.text = question.text, .title = question.title, .buttons = asks ? eAsk::YES_NO : eAsk::OK}, this,
        [this, tranType](eUiBtnType answer) {
            if (answer != Btn::Yes) return;
            m_Waiting = false;
            SceneHome::Transition(tranType);
        });
}
