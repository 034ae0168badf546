#include "features/legion/LegionWasshoiMenu.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "features/legion/LegionDramaMgr.h"
#include "framework/screen/MenuButton.h"
#include "framework/sys/SystemManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "net/ApplyReply.h"
#include "scenes/SceneHome.h"

using Btn = eUiBtnType_;
using On = GameUiObject::eCanvasType;
using Event = eSeEvent_;
using Layer = EffectManager::eEffectLayer_;
using Part = LegionWasshoiRes::eUiObj;
using State = LegionWasshoiMenu::eBigPanelState_;

namespace {
void Play(eSeSys sound) { GameSound::Instance()->PlaySeSys(sound); }
void PlayEvent(eSeEvent sound) { GameSound::Instance()->PlaySeEvent(sound); }
int32_t OwnCharacter() {
    auto* avatar = GameUser::GetOwnerCharaFromDbIdOrNull(GameUser::m_UserAvaterId);
    return avatar ? avatar->POwnerChara()->GetParam(OwnerChara::DATA_ID) : 0;
}
}  // namespace

void LegionWasshoiMenuStack::MenuInsert() { MenuCreate<LegionWasshoiMenu>(); }

// --- The rewards come with the first request

LegionWasshoiMenu::LegionWasshoiMenu() { GameSound::Instance()->StopBgm(); }

void LegionWasshoiMenu::ComInsert() {
    ComCreate<LegionExecFeverCom>()->onSucceeded = Late(this, [this](Reply& reply) {
        m_NetLegionExecFeverData = reply;
        std::ranges::stable_sort(m_NetLegionExecFeverData.feverRankingList, {}, &FeverRankingList::pointRank);
        LegionDramaMgr::Instance()->m_FeverRank = reply.myPointRank;
        m_WasshoiRewardData->rewardDataList.assign(reply.rewardList.begin(), reply.rewardList.end());
        m_WasshoiRewardData->convertDataList.assign(reply.convertList.begin(), reply.convertList.end());
        ApplyReply(reply);
    });
}

void LegionWasshoiMenu::ResInsert() {
    m_Res = ResCreate<LegionWasshoiRes>();
    const auto& players = m_NetLegionExecFeverData.feverRankingList;
    dispUpperRank = std::min(static_cast<int32_t>(players.size()), UPPER_RANK_NUM);
    for (int32_t rank = dispUpperRank; rank > 0; --rank)
        if (auto* player = GetFeverRanking_Rank(rank)) m_Res->spineCutin.SetLoadData(player->mCharaId);
    m_Res->spineCutin.SetLoadData(OwnCharacter());
    WholeScreen::ResInsert();
}

void LegionWasshoiMenu::FormInsert() {
    WholeScreen::FormInsert();
    m_BackKey.Set(Late(this, &LegionWasshoiMenu::SkipAll));
    m_MenuButton->AddButton(&(*m_Res)[Part::SK_TR], {}, Late(this, &LegionWasshoiMenu::SkipAll), {});
    for (auto part : {Part::SUB_CASE, Part::SUB_TOUCH})
        m_MenuButton->AddButton(
            &(*m_Res)[part], {},
            Late(this,
                 [this] {
                     if (m_BPState == State::NONE && m_Touchable && !std::exchange(isClickedTrunk, true))
                         Next(State::TRUNK_OPEN);
                 }),
            {});
    GameManager::FadeOut(0.2f, GameManager::eFadeType::WHITE);
    m_WhiteSec = 0.5f;
}
void LegionWasshoiMenu::ContMain() {
    if (m_WhiteSec > 0 && (m_WhiteSec -= GameUpdate::GetFrameSec()) > 0) return;
    WholeScreen::ContMain();
}

// --- The show

void LegionWasshoiMenu::Shown() {
    LegionMgr::PlayLegionBgm(LegionMgr::eLegionBgmKind::WASSOI);
    // A narrow screen sees as much of the crowd.
    constexpr float WIDE = 16.0f / 9;
    const float scale = std::min(SystemManager::ScreenAspect / WIDE, 1.0f);
    effGaya = EffectManager::SetEffectReqSpine(175, {GameUiSpine::MoveCameraX, -1.5f / scale, 10});
    if (effGaya && effGaya->m_ObjEffect) effGaya->m_ObjEffect->SetLocalScale(scale);
    SetCrowdLight(1);
    waitMan.Add(0.5f, [this] { Effect(176, SystemManager::BaseScreenHalfSize); });
    waitMan.Add(1, [this] { StartSmallPanels(); });
}

void LegionWasshoiMenu::StartSmallPanels() {
    waitMan.Add(0.2f, [this] {
        lerpMan.Add([this](float light) { SetCrowdLight(light); }, 1, 0.5f, 0.6f);
        lerpMan.Add([this](float light) { m_Res->m_Leader.Chara()->SetColor(light, light, light); }, 1, 0.5f, 0.6f);
        Effect(177, SystemManager::BaseScreenHalfSize);
    });
    EffectManager::SetEffectReqCanvas(179, SystemManager::BaseScreenHalfSize.x, 0, Layer::CANVAS_UI_UNDER);
    for (int32_t i = 0; i < LegionWasshoiRes::RANKING_PANEL_NUM; ++i) {
        auto* entry = GetFeverRanking_Rank(RANKING_NUM - i);
        m_Res->rankingPanelList[static_cast<size_t>(i)].InitUI(
            i, entry, entry && entry->pointRank == m_NetLegionExecFeverData.myPointRank);
    }
    m_Falling = true;
    NextAfter(5, State::SETUP_FIRST);
}

void LegionWasshoiMenu::Cont() {
    const float frame = GameUpdate::GetFrameSec();
    m_Res->m_Leader.SpineMoveUpdate();
    m_Res->spineCutin.UpdateLoad();
    if (isEnd) return;
    waitMan.Update(frame);
    lerpMan.Update(frame);
    if (m_Falling)
        for (auto& panel : m_Res->rankingPanelList) panel.Update(frame);
    BigPanelExec();
}

void LegionWasshoiMenu::BigPanelExec() {
    const float frame = GameUpdate::GetFrameSec();
    auto& cutin = m_Res->spineCutin;
    const auto appear = [&] {
        if (cutin.Step() <= 1) cutin.AppearCutin(frame);
    };
    switch (m_BPState) {
        case State::SETUP_FIRST:
            (*m_Res)[Part::BOARD_BR].SetCanvasType(On::TOP);
            (*m_Res)[Part::BOARD_BR].SetInOutAnimReq("s_00", "lp_e_00");
            cutin.ResetIndex();
            lerpMan.Add([this](float light) { m_Res->m_Leader.Chara()->SetColor(light, light, light); }, 0.5f, 1, 0.2f);
            m_Res->m_Leader.React("10_atk", "10_sml");
            LegionLeaderVoice::PlayVoice("overjoy");
            return Next(State::SETUP);
        case State::SETUP: {
            auto* entry = dispUpperRank > 0 ? GetFeverRanking_Rank(dispUpperRank) : nullptr;
            if (!entry) return Next(State::MY_CUTIN);
            ShowCutinPanel(*entry, entry->pointRank == m_NetLegionExecFeverData.myPointRank);
            return Next(State::ACT);
        }
        case State::ACT:
            appear();
            if (IsPanelMoving()) return;
            NextAfter(0.8f, State::ACT2);
            return Next(State::WAIT);
        case State::WAIT:
            return appear();
        case State::ACT2:
            (*m_Res)[Part::LIST_B_BR].SetInOutAnimReq("s_01", "e_01");
            return Next(State::WAIT2);
        case State::WAIT2:
            if (cutin.AppearCutin(frame) || IsPanelMoving()) return;
            cutin.IncIndex();
            if (--dispUpperRank > 0) return Next(State::SETUP);
            LegionLeaderVoice::StopVoice();
            return Next(State::MY_CUTIN);
        case State::MY_CUTIN: {
            FeverRankingList own;
            own.feverPoint = m_NetLegionExecFeverData.myFeverPoint,
            own.pointRank = m_NetLegionExecFeverData.myPointRank;
            own.userName = GameUser::m_UserName, own.mCharaId = OwnCharacter();
            cutin.ShowLast();
            ShowCutinPanel(own, true);
            m_Res->m_Leader.React("10_atk", "10_sml");
            LegionLeaderVoice::PlayVoice("pay_reward");
            return Next(State::MY_ACT);
        }
        case State::MY_ACT:
            appear();
            if (IsPanelMoving()) return;
            NextAfter(1.3f, State::TRUNK_IN);
            return Next(State::WAIT);
        case State::TRUNK_IN:
            for (auto part : {Part::BOARD_BR, Part::LIST_B_BR, Part::CASE_BC}) (*m_Res)[part].SetCanvasType(On::UI);
            (*m_Res)[Part::SUB_CASE].SetInOutAnimReq("s_00", "lp_e_00");
            waitMan.Add(0.2f, [this] { ChestEffect(178); });
            waitMan.Add(0.5f, [this] {
                (*m_Res)[Part::WORD_BC].SetCanvasType(On::UI);
                (*m_Res)[Part::SUB_TOUCH].SetInOutAnimReq("s_00", "lp_e_00");
            });
            Play(eSeSys::GACHA_BALL_SET);
            m_Touchable = true;
            return Next(State::NONE);
        case State::TRUNK_OPEN:
            OpenTrunk();
            return Next(State::NONE);
        case State::EXIT:
            return SkipAll();
        default:
            return;
    }
}

void LegionWasshoiMenu::OpenTrunk() {
    constexpr int32_t BEST = 7;
    const bool best =
        std::ranges::any_of(m_WasshoiRewardData->rewardDataList, [](auto& reward) { return reward.rarity == BEST; });
    (*m_Res)[Part::SUB_TOUCH].SetInOutAnimReq("s_01", "e_01");
    (*m_Res)[Part::SUB_CASE].SetInOutAnimReq("lp_e_00", "lp_e_01");
    ChestEffect(best ? 183 : 181);
    ChestEffect(best ? 182 : 180);
    waitMan.Add(0.8f, [] { PlayEvent(Event::EVENT_CMN_029_WASSHOI_VO_GAYA); });
    if (best) waitMan.Add(1.4f, [] { PlayEvent(Event::EVENT_CMN_028_WASSHOI_UI_SUCCESS); });
    lerpMan.Add([this](float light) { SetCrowdLight(light); }, 0.5f, 1, 0.5f);
    Play(eSeSys::GACHA_BALL_DEC);
    PlayEvent(Event::EVENT_CMN_027_WASSHOI_TRUNK_OPEN);
    NextAfter(5, State::EXIT);
}

void LegionWasshoiMenu::SkipAll() {
    if (!IsShown() || std::exchange(isEnd, true)) return;
    m_BackKey.Clear();
    LegionLeaderVoice::StopVoice();
    SceneHome::Transition(SceneHome::SceneTab::SCENE_LEGION_AUDIENCE, m_WasshoiRewardData);
}
void LegionWasshoiMenu::ContRelease() {
    effGaya = nullptr;
    EffectManager::SetEffectDeleteAll();
}

// --- Small things

void LegionWasshoiMenu::NextAfter(float seconds, eBigPanelState state) {
    waitMan.Add(seconds, [this, state] { Next(state); });
}
void LegionWasshoiMenu::ShowCutinPanel(const FeverRankingList& entry, bool isMine) {
    m_Res->SetupCutinPanel(entry, isMine);
    (*m_Res)[Part::LIST_B_BR].SetCanvasType(On::TOP);
    (*m_Res)[Part::LIST_B_BR].SetInOutAnimReq("s_00", "lp_e_00");
    Play(eSeSys::GVG_CUTIN);
}
bool LegionWasshoiMenu::IsPanelMoving() const { return (*m_Res)[Part::LIST_B_BR].ChkInOutAnimPlayingAll(); }
// By place: several players can have one rank.
const FeverRankingList* LegionWasshoiMenu::GetFeverRanking_Rank(int32_t place) const {
    const auto& players = m_NetLegionExecFeverData.feverRankingList;
    const auto index = static_cast<size_t>(place - 1);
    return index < players.size() ? &players[index] : nullptr;
}

void LegionWasshoiMenu::Effect(int32_t number, Vec2 at) {
    EffectManager::SetEffectReqCanvas(number, at.x, at.y, Layer::CANVAS_UI_OVER);
}
void LegionWasshoiMenu::ChestEffect(int32_t number) {
    const Vec2 chest =
        (*m_Res)[Part::CASE_BC].GetLayerAppPos("root_m_legion_runk_mov_case_bc_sub_m_legion_runk_mov_case");
    Effect(number, {chest.x, chest.y - 30});
}
void LegionWasshoiMenu::SetCrowdLight(float light) {
    if (!effGaya || !effGaya->m_ObjEffect) return;
    for (auto* particles : effGaya->m_ObjEffect->GetAllBelow<ParticleSystem>())
        if (auto material = particles->FirstMaterial(); material && material->HasProperty("_Color"))
            material->SetColor({light, light, light, material->Color().a});
}
