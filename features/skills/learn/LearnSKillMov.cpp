#include "features/skills/learn/LearnSKillMov.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Late.h"
#include "features/skills/learn/SkillInheritance.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardLLayout.h"
#include "presentation/EffectDefine.h"
#include "presentation/EffectManager.h"
#include "ui/Ask.h"
#include "ui/home/HomeResource.h"

namespace {
constexpr float START_WAIT = 2, RESULT_WAIT = 2.8f, SHAKE_WAIT = 0.1f, TOUCH_WAIT = 1, CENTRE_X = 667, CENTRE_Y = 375;
constexpr int32_t VOICE_ID = 0;  // the soul board below has loaded them
constexpr const char *CARD = "sub_m_learn_skill_act_card", *LEARNED = "learn_success", *MISSED = "learn_failed",
                     *TOUCH = "learn_touch";
void PlayEffect(int32_t effect) { EffectManager::SetEffectReqOnCanvas(effect, CENTRE_X, CENTRE_Y); }
}  // namespace

void LearnSKillMovStack::MenuInsert() {
    auto menu = MenuCreate<LearnSKillMovMenu>();
    menu->charaDbId = charaDbId;
    menu->isSuccess = m_Reply.result == 0;
    menu->m_Reply = m_Reply;
}

void LearnSKillMovRes::ContLoad() {
    bg = CreateBackground(eCanvasType::OVER);
    layoutCC = CreateUI("Layout/m_learn_skill_mov/root_m_learn_skill_mov_cc_layout_root", eCanvasType::OVER);
    subLayoutCardL = CreateUI("Layout/res_card/Resources/sub_res_card_l_layout_root", eCanvasType::NONE);
    cardLayout = New<CardLLayout>();
    cardLayout->SetLayout(subLayoutCardL, 4, CardLLayout::Slot::CARD_LARGE);
}
void LearnSKillMovRes::Destroy() {
    UtilGame::SafeRelease(cardLayout);
    HomeResBase::Destroy();
}

void LearnSKillMovMenu::ResInsert() {
    m_Res = ResCreate<LearnSKillMovRes>();
    MenuHomeBase::ResInsert();
}
void LearnSKillMovMenu::FormInsert() {
    auto& scene = *m_Res->layoutCC;
    m_BackKey.Block();
    m_BarsHidden.Set(true);
    scene.SetAddLayout("res_card_l", m_Res->subLayoutCardL);
    m_Res->cardLayout->SetDispEventIconFlg(false);
    m_Res->cardLayout->SetUnitDbId(charaDbId);
    scene.SetText(0, GameMessage::GetUiMes(ui_LearnSKillMovDispTap));
    scene.SetBtnText(eUiBtnType::Btn00, GameMessage::GetUiMes(ui_LearnSkillMovBtnSKip));
    scene.AfterClick(Late(this, &LearnSKillMovMenu::Pressed));
    waitMan.Add(START_WAIT, Late(this, &LearnSKillMovMenu::Start));
}
void LearnSKillMovMenu::ContMain() { waitMan.Update(GameUpdate::GetFrameSec()); }

void LearnSKillMovMenu::Start() {
    m_Started = true;
    m_Res->layoutCC->SetLayerAnime(CARD, "go_in", "st_in", false, {}, Late(this, [this] {
                                       waitMan.Add(RESULT_WAIT, Late(this, &LearnSKillMovMenu::SkipAll));
                                   }));
    PlayEffect(EffectDefine::EFF_SYNTHETIC_IN);
    GameSound::Instance()->PlaySeSys(eSeSys::SKILL_INHERIT_EFX);
}

void LearnSKillMovMenu::Pressed(eUiBtnType type) {
    if (type == eUiBtnType::Btn00 && m_Started) SkipAll();
    if (type == eUiBtnType::Scr && std::exchange(m_CanTap, false)) Tap();
}

void LearnSKillMovMenu::SkipAll() {
    if (std::exchange(isSkip, true)) return;
    auto& scene = *m_Res->layoutCC;
    EffectManager::SetEffectDeleteAll();
    scene.SetButtonVisible(eUiBtnType::Btn00, false);
    scene.SetLayerDisp(isSuccess ? LEARNED : MISSED, true);
    PlayEffect(isSuccess ? EffectDefine::EFF_SYNTHETIC_SUCCESS : EffectDefine::EFF_SYNTHETIC_FAILD);
    GameSound::Instance()->PlaySeSys(isSuccess ? eSeSys::SKILL_INHERIT_SUCCESS : eSeSys::SKILL_INHERIT_MISS);
    if (isSuccess) {
        GameSound::Instance()->PlayVoice(eVoice::TALK_KAKUSEI, VOICE_ID);
        waitMan.Add(SHAKE_WAIT, Late(this, [this] { m_Res->layoutCC->SetLayerAnime(CARD, "s_01", "e_01", false); }));
    }
    waitMan.Add(TOUCH_WAIT, Late(this, [this] {
                    m_Res->layoutCC->SetLayerDisp(TOUCH, true);
                    m_CanTap = true;
                }));
}

// What came in place of the skill is shown before the end.
void LearnSKillMovMenu::Tap() {
    if (isSuccess || m_Reply.rewardList.empty()) return onEnd();
    auto rewards = std::make_shared<std::vector<GameUiDialogMain::sRewardList>>();
    for (auto& one : m_Reply.rewardList) {
        auto& row = rewards->emplace_back();
        row.kind = one.kind, row.value = one.value, row.count = one.count;
    }
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogRewardList(rewards, {}, GameMessage::GetUiMes(ui_PvPSeasonResultRewardHeader));
        },
        this, &LearnSKillMovMenu::onEnd);
}

void LearnSKillMovMenu::onEnd() {
    EffectManager::SetEffectDeleteAll();
    MenuMan::MenuStackPop();
    auto screen = MenuMan::FindStackType<SkillInheritanceMenuStack>();
    if (screen && screen->m_BackBtn) screen->m_BackBtn();
}
