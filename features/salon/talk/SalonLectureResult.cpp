// What a talk was worth: intimacy, a new level, a quest, rewards.
#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "engine/base/Number.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/ScrollArea.h"
#include "features/salon/framework/SalonMenuStackBase.h"
#include "features/salon/talk/SalonFormLecture.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/AllReady.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "presentation/CardItemLayout.h"
#include "presentation/EffectManager.h"
#include "ui/Ask.h"
#include "ui/UiMenuBase.h"

namespace {
using LevelColumn = GameParam::eSalonHostessLevelData;
constexpr const char *LEVEL_UP = "sw_anim_m_guild_club_lvup_txt_eff",
                     *REWARD_PANEL = "Layout/c_win/sub_c_win_reward_layout_root",
                     *REWARD_WINDOW = "root_c_win_m_layout_root(Clone)";
ENUM(eMessage, BOOSTED = 287, REWARD_NUM = 743, QUEST_UNLOCKED = 1580, REWARD_TITLE = 1587);
constexpr size_t REWARDS_IN_VIEW = 4;
constexpr float ICON_SIZE = 104;
}  // namespace

// --- Intimacy

bool SalonFormLecture::UpdateResultIntimacy() {
    auto* reply = SalonNetData::NetTalkSelect();
    if (!reply) return Next(&SalonFormLecture::UpdateIntimacyNoUpTalkInit);
    // Copied only when the reply has a list; UpdateSupportTalkInit later reads m_RewardList and
    // ends the talk if it is absent or empty.
    if (reply->pepRewardList.IsPresent()) m_RewardList = reply->pepRewardList;
    m_HostessInfo->UpdateDesignate();
    return Next(m_Intimacy.m_IntimacyCurrent < static_cast<float>(reply->intimacy)
                    ? &SalonFormLecture::UpdateIntimacyUpTalkInit
                    : &SalonFormLecture::UpdateIntimacyNoUpTalkInit);
}

bool SalonFormLecture::UpdateIntimacyUpTalkInit() {
    SetMessageFrame(eMESSAGE_FRAME::HOSTESS);
    TalkPanel(true);
    PlayIn("CL", "sw_anim_m_guild_club_gage_eff_02_base_eff", "st_wait", "st_wait");
    SayResult(&SalonHostessTalkData::m_Intimacy, NoTalk("リザルト：親密度アップ時の"));
    return Next(&SalonFormLecture::UpdateIntimacyUpInit);
}
// Reached only by way of UpdateResultIntimacy with a reply at hand, so the reply is used
// unchecked. Only the difference is added: from 120 shown to 150 in the reply, 30 points.
bool SalonFormLecture::UpdateIntimacyUpInit() {
    const auto now = static_cast<float>(SalonNetData::NetTalkSelect()->intimacy);
    m_Intimacy.AddIntimatePoint(now - m_Intimacy.m_IntimacyCurrent, m_HostessInfo->m_Level);
    // The way back must be stored before IntimacyMoveWait runs, since that step goes on wherever
    // m_RetUpdate points. A level-up on the way leaves it in place.
    m_RetUpdate = &SalonFormLecture::UpdateIntimacyUpTalkWait;
    return Next(&SalonFormLecture::IntimacyMoveWait);
}
// Holds the talk until the gauge has stopped and the effect object is gone. Taking m_RetUpdate out
// as it is used leaves it empty, so that the next interruption can store its own way back.
bool SalonFormLecture::IntimacyMoveWait() {
    SetTouchArea(false);
    NextIconEnable(false);
    if (m_Intimacy.IsMoving() || m_EffObj) return true;
    return Next(std::exchange(m_RetUpdate, nullptr));
}
bool SalonFormLecture::UpdateIntimacyUpTalkWait() {
    // IntimacyMoveWait has switched the icon off, so it has to come back before a tap is awaited.
    NextIconEnable(true);
    return WaitForTap();
}

bool SalonFormLecture::UpdateIntimacyNoUpTalkInit() {
    SetMessageFrame(eMESSAGE_FRAME::HOSTESS);
    TalkPanel(true);
    SayResult(&SalonHostessTalkData::m_Miss, NoTalk("リザルト：親密度アップなし時の"));
    return Next(&SalonFormLecture::UpdateIntimacyNoUpTalkWait);
}
bool SalonFormLecture::UpdateIntimacyNoUpTalkWait() {
    NextIconEnable(true);
    return WaitForTap();
}

// Whatever goes on stands still while a new level is shown, and then goes on.
void SalonFormLecture::UpdateIntimacyMeter() {
    if (m_Intimacy.Move(GameUpdate::GetFrameSec())) {
        // The rest is set to 0 as it is taken, so it is added only once. The gauge then moves
        // again, and the talk waits for it in IntimacyMoveWait.
        if (const float rest = std::exchange(m_Intimacy.m_IntimatePointRest, 0.0f); rest > 0) {
            m_Intimacy.AddIntimatePoint(rest, m_HostessInfo->m_Level);
            // A way back that is already stored is kept. Overwriting it with a waiting step would
            // lose the point at which the talk has to go on.
            if (!m_RetUpdate) m_RetUpdate = m_Update;
            m_Update = &SalonFormLecture::IntimacyMoveWait;
        }
        if (auto* sounds = GameSound::Instance()) sounds->StopAcbSe();
    }
    // Read before SetIntimacyMeter, which writes the new level into the same field.
    const int32_t before = m_IntimacyMeter->m_IntimateLevel;
    // May follow right after the rest was handled above. In that case the level-up replaces
    // IntimacyMoveWait in m_Update, while m_RetUpdate still holds the step that was running first.
    // When SetIntimacyMeter returns true, the level was set for display, and no level-up is shown.
    if (!SetIntimacyMeter() && m_IntimacyMeter->m_IntimateLevel > before) {
        if (!m_RetUpdate) m_RetUpdate = m_Update;
        m_Update = &SalonFormLecture::UpdateLevelUpInit;
    }
    m_IntimacyMeter->Update();
    // Drawn again only while something moves or when the level has changed.
    if (m_Intimacy.IsMoving() || m_IntimacyMeter->m_IntimateLevel != before) ShowIntimacy();
}

// Brings level, rank and intimacy in line with the gauge, for the hostess and for the meter.
// Returns true only in the special case at its end, where the meter shows something other than her
// real level.
bool SalonFormLecture::SetIntimacyMeter() {
    const int32_t value = ToInt(m_Intimacy.m_IntimacyCurrent);
    auto row = SalonNetData::GetLevelData_from_Intimacy(value);
    auto next = SalonNetData::GetLevelData_from_Level(row[LevelColumn::LEVEL] + 1);
    // A value that stands exactly on the next level's threshold counts as that level already.
    if (next && m_Intimacy.m_IntimacyCurrent == static_cast<float>(next[LevelColumn::INTIMACY_POINT])) row = next;
    m_HostessInfo->m_Level = m_IntimacyMeter->m_IntimateLevel = row[LevelColumn::LEVEL];
    m_HostessInfo->m_Rank = m_IntimacyMeter->m_IntimateRank = row[LevelColumn::RANK];
    // Without a next level the value is held at the last row's threshold: if that is 5000, a gauge
    // at 5200 still stores 5000.
    m_HostessInfo->m_Intimacy = next ? value : row[LevelColumn::INTIMACY_POINT];
    if (m_IntimacyMeter->m_IntimateRank != SalonDefine::INTIMATE_MAX_RNK || m_IntimacyMeter->m_IntimateLevel != 1)
        return false;
    // Level 1 of the highest rank is shown as the last level of the rank below. Only the meter is
    // changed; m_HostessInfo got the real level and rank just above and keeps them.
    m_IntimacyMeter->m_IntimateLevel = SalonDefine::INTIMATE_MAX_LV;
    m_IntimacyMeter->m_IntimateRank = SalonDefine::INTIMATE_MAX_RNK - 1;
    return true;
}

// Her level, and how far the next one is.
void SalonFormLecture::ShowIntimacy() {
    auto now = SalonNetData::GetLevelData_from_Level(m_HostessInfo->m_Level);
    auto next = SalonNetData::GetLevelData_from_Level(m_HostessInfo->m_Level + 1);
    // Stays at 1, a full gauge, when there is no row for her level or none for the next.
    float part = 1;
    if (now && next) {
        const auto from = static_cast<float>(now[LevelColumn::INTIMACY_POINT]);
        // The part of the way between two thresholds: at 150, between 100 and 300, it is 50 / 200,
        // or 0.25.
        part = (m_Intimacy.m_IntimacyCurrent - from) / (static_cast<float>(next[LevelColumn::INTIMACY_POINT]) - from);
    }
    Ui("CL").SetLayerDisp("root_m_guild_club_lec_cl_info", true);
    // The text takes the meter's level, which SetIntimacyMeter may have set for display, while the
    // gauge above is worked out from her real level.
    Ui("CL").SetText(eTEXT::INFO_RANK, "Lv." + ToText(m_IntimacyMeter->m_IntimateLevel));
    Ui("CL").SetSibilingLayerAnimeLabelPer("sw_anim_m_guild_club_rank_gage_cover", "s_00", "e_00", part);
}

// --- A new level

bool SalonFormLecture::UpdateLevelUpInit() {
    if (auto* levelUp = m_LvUpRes->UiObject()) {
        levelUp->SetActive(true);
        levelUp->SetSibilingLayerAnime(LEVEL_UP, "s_00", "e_00", false);
    }
    PlayIn("BC2", "sw_anim_m_guild_club_lec_eff_img_m_guide_club_lec_eff_02_00", "s_01", "e_01");
    SeSys(eSeSys::CABA_LEVEL_UP);
    return Next(&SalonFormLecture::UpdateLevelUpStartWait);
}
// It has begun in the frame in which it was told to.
bool SalonFormLecture::UpdateLevelUpStartWait() { return Next(&SalonFormLecture::UpdateLevelUpWait); }
// Without a layout object there is nothing to wait for, and the talk goes on at once.
bool SalonFormLecture::UpdateLevelUpWait() {
    if (auto* levelUp = m_LvUpRes->UiObject()) {
        if (levelUp->ChkLayerAnimePlayingSibling(LEVEL_UP)) return true;
        levelUp->SetActive(false);
    }
    // Only noted here. UpdateResultMain or StartSelectBeforeTalk starts the special talk later,
    // when the current talk has come to a point where it fits.
    m_StartSpTalk = &SalonFormLecture::StartSpTalk;
    // The rest may still be on its way.
    return Next(m_Intimacy.IsMoving() ? &SalonFormLecture::IntimacyMoveWait : std::exchange(m_RetUpdate, nullptr));
}

// Notes an unlocked quest for its window and then ends the talk, or first holds the special talk
// that a level-up left pending. That talk comes back to GoEndTalk through m_RetUpdate.
bool SalonFormLecture::UpdateResultMain() {
    if (TakeQuestUnlock()) m_QuestUnlockWindowInit = true;
    if (!m_StartSpTalk) return GoEndTalk();
    m_RetUpdate = &SalonFormLecture::GoEndTalk;
    return Next(std::exchange(m_StartSpTalk, nullptr));
}

// --- A new quest

bool SalonFormLecture::QuestUnlockCheck() const {
    auto* reply = SalonNetData::NetTalkSelect();
    return reply && std::ranges::any_of(reply->subQuestIdList, [](auto& quest) { return quest.subQuestId > 0; });
}
bool SalonFormLecture::TakeQuestUnlock() {
    const bool unlocked = QuestUnlockCheck();
    // Emptied so that a second call finds nothing and the same quest is not announced twice. The
    // reply is known to exist here, since QuestUnlockCheck returns false without one.
    if (unlocked) SalonNetData::NetTalkSelect()->subQuestIdList.clear();
    return unlocked;
}

bool SalonFormLecture::QuestUnlockWindowInit() {
    m_BackKey.Block();  // the dialog's own comes above it
    Ask({.text = ComMes(eMessage::QUEST_UNLOCKED),
         .buttons = eAsk::OK,
         .header = GameTextData::GetTextData(GameTextData::eTextNo::TITLE_CONFIRM)},
        this, &SalonFormLecture::UnlockQuestWindowRead);
    SeSys(eSeSys::CABA_QUEST_OPEN);
    // UnlockQuestWindowWait holds the talk until the dialog's answer calls UnlockQuestWindowRead,
    // which sets the next step.
    return Next(&SalonFormLecture::UnlockQuestWindowWait);
}
void SalonFormLecture::UnlockQuestWindowRead() {
    // While the player is leaving, m_UpdateRetire is the step to move on, and m_Update must stay
    // untouched. Otherwise the normal talk goes on to its end.
    if (m_UpdateRetire)  // he is leaving
        m_UpdateRetire = &SalonFormLecture::UpdateMidStreamSupportItemChk;
    else
        m_Update = &SalonFormLecture::GoEndTalk;
}

// --- A new rank

bool SalonFormLecture::UpdateRankUpInit() {
    m_RankUp = New<SalonMenuStackBase>(SalonDefine::eMenuStack::HOSTESS_RANKUP);
    MenuMan::MenuStackPush(m_RankUp);
    return Next(&SalonFormLecture::UpdateRankUpWait);
}
// Waits for the pushed menu to end, takes it off the stack and clears m_RankUp in the same move.
// The special talk starts directly, without a pass through m_StartSpTalk.
bool SalonFormLecture::UpdateRankUpWait() {
    if (!m_RankUp->IsEnd()) return true;
    MenuMan::MenuStackPop(std::exchange(m_RankUp, nullptr));
    return StartSpTalk();
}

// --- Rewards

bool SalonFormLecture::UpdateSupportTalkInit() {
    if (!m_RewardList || m_RewardList->empty()) {
        TalkEndClose();
        return true;
    }
    m_BackKey.Block();
    auto& dialog = *GameUiDialogMain::Instance();
    dialog.SetDispDialogClose(GameUiDialogMain::eDialogSize::SIZE_M, {}, GameMessage::GetComMes(eMessage::REWARD_TITLE),
                              "img_c_win_hd_01", true);
    dialog.SetOpenSe(eSeSys::CABA_CHOOSE);
    dialog.SetOkSe(eSeSys::CABA_DEC);
    if (!InTutorial()) dialog.SetDispDialogScrButton();
    NextIconEnable(false);
    return Next(&SalonFormLecture::UpdateSupportItemListCreateInit);
}

// Makes one panel and one icon layout for each reward. Both lists are cleared first, because the
// later steps pair panel, layout and reward by the same index.
bool SalonFormLecture::UpdateSupportItemListCreateInit() {
    m_SupportItemObjectList.clear();
    m_ItemLayoutList.clear();
    for (size_t i = 0; i < m_RewardList->size(); ++i) {
        m_SupportItemObjectList.push_back(GameUiObject::Create(REWARD_PANEL, GameUiObject::eCanvasType::NONE));
        m_ItemLayoutList.push_back(New<CardItemLayout>());
        m_ItemLayoutList.back()->SetLayout();
    }
    return Next(&SalonFormLecture::UpdateSupportItemIconCreateWait);
}
// The icon layouts are awaited first and the panels in the next step; InitSupportItemFrame puts
// the one into the other and needs both ready.
bool SalonFormLecture::UpdateSupportItemIconCreateWait() {
    return !AllReady(m_ItemLayoutList) || Next(&SalonFormLecture::UpdateSupportItemListPanelCreateWait);
}

bool SalonFormLecture::UpdateSupportItemListPanelCreateWait() {
    if (!AllReady(m_SupportItemObjectList)) return true;
    m_BoostList.clear();
    for (size_t i = 0; i < m_RewardList->size(); ++i) {
        InitSupportItemFrame(*m_SupportItemObjectList[i], *m_ItemLayoutList[i], i);
        if ((*m_RewardList)[i].boostFlg == 1) m_BoostList.push_back(m_SupportItemObjectList[i]);
    }
    m_CreateBoost = static_cast<int32_t>(m_BoostList.size());
    if (auto* window = GetCwinMenuBase()) {
        // Called once after the loop, when the last panel has been added.
        if (window->ScrollSp()) window->ScrollSp()->EndAddView();
        // Up to four rewards fit without scrolling. With six the content becomes six panel
        // intervals high, so that the last one can be reached.
        if (m_RewardList->size() > REWARDS_IN_VIEW) {
            if (auto* area = window->Owner()->GetBelow<ScrollArea>()) area->m_Vertical = true;
            if (auto* content = window->Owner()->GetBelow<ContentSize>())
                content->SetMin({content->MinWidth(),
                                 SalonDefine::REWARD_PANEL_INTERVAL * static_cast<float>(m_RewardList->size())});
        }
    }
    return Next(&SalonFormLecture::UpdateGetSupportItemWindowWait);
}

// Puts the reward's icon in the middle of its panel, adds the panel to the window and writes name
// and number. Missing parts of the layout are passed over, and the texts are still set.
void SalonFormLecture::InitSupportItemFrame(GameUiObject& panel, CardItemLayout& layout, size_t i) {
    auto& reward = (*m_RewardList)[i];
    layout.SetRewardItem(reward.kind, reward.value);
    SceneObject* place = panel.Root() ? panel.Root()->FindBelow("res_card_item_00 (AbsoluteLayout)") : nullptr;
    if (SceneObject* icon = layout.RootLayout() ? layout.RootLayout()->Root() : nullptr; icon && place) {
        icon->SetParent(place);
        if (auto* rect = icon->GetRect()) {
            rect->SetAnchors({0, 1});
            rect->SetPivot({0, 1});
            // Anchor and pivot are both the upper left corner, with y pointing up, so moving down
            // is negative. A place of 124 by 144 leaves 20 by 40, and the icon goes to (10, -20).
            const Vec2 room = place->GetRect()->Size() - Vec2{ICON_SIZE, ICON_SIZE};
            rect->SetAnchoredPosition({room.x / 2, -room.y / 2});  // in its middle
        }
        icon->SetLocalScale(1);
    }
    if (auto* window = GetCwinMenuBase(); window && window->ScrollSp()) {
        // The first panel clears out what the window held before. The panels must therefore come
        // in order from 0, or those already added would be lost.
        if (i == 0) window->ScrollSp()->RemoveAllView();
        window->ScrollSp()->AddViewV(panel.Root(), 0, SalonDefine::REWARD_PANEL_INTERVAL);
    }
    std::string count = GameMessage::GetComMes(eMessage::REWARD_NUM, {reward.count});
    // The finished number text is put into the boosted text, so the order of these two lines
    // matters.
    if (reward.boostFlg == 1) count = GameMessage::GetComMes(eMessage::BOOSTED, {count});
    panel.SetText(eTEXT::ITEM_NAME, GameParam::GetRewardNameFromRewardKind(reward.kind, reward.value, true));
    panel.SetText(eTEXT::ITEM_NUM, count);
}

// Looks through the canvas for the window by its object name and keeps it once found. Until then
// it returns null and searches again on the next call, so callers have to check the result. Unity
// adds "(Clone)" to the names of instantiated objects.
UiMenuBase* SalonFormLecture::GetCwinMenuBase() {
    if (!m_CWinMenuBase)
        for (auto* menu : GameUpdate::GetCanvasSystem()->Owner()->GetAllBelow<UiMenuBase>())
            if (menu->ObjectName() == REWARD_WINDOW) {
                m_CWinMenuBase = menu;
                break;
            }
    return m_CWinMenuBase;
}

bool SalonFormLecture::UpdateGetSupportItemWindowWait() {
    if (!GameUiDialogMain::Instance()->GetDialogCloseComp()) return true;
    if (auto* window = GetCwinMenuBase(); window && window->ScrollSp()) {
        // The panels leave the scroll area before they are released below, so the window holds
        // none that are gone. Its content goes back to the start position.
        window->ScrollSp()->RemoveAllView();
        if (auto* content = window->Owner()->FindBelow("Content"); content && content->GetRect())
            content->GetRect()->SetAnchoredPosition({});
    }
    // Both lists are emptied by the exchange before their elements are released, so the members no
    // longer refer to them.
    for (auto& icon : std::exchange(m_ItemLayoutList, {})) icon->ReleaseLayout();
    for (auto& panel : std::exchange(m_SupportItemObjectList, {}))
        if (panel->Root()) panel->SetRelease();
    TalkEndClose();
    return true;
}
