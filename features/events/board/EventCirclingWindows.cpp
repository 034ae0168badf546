#include "features/events/board/EventCirclingWindows.h"

#include "assets/GameSound.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/scene/SceneObject.h"
#include "features/events/board/CirclingText.h"
#include "framework/sys/SystemManager.h"
#include "game/UtilGame.h"
#include "presentation/EffectManager.h"
#include "presentation/RenderTextureMan.h"
#include "story/EventMaterial.h"
#include "ui/GameUiSpine.h"

using Btn = eUiBtnType_;

namespace {
using Layer = GameUiObject::eCanvasType;
constexpr int32_t VOICE_ID = 0;
constexpr const char *REWARD_PLACE = "sw_temp_res_card_item_00_res_card_item_00",
                     *POINTER = "sw_anim_m_event_rote_roul_img_m_event_rote_roul_yaji_00",
                     *MESSAGE = "sw_anim_m_event_rote_mes_00_a_mes", *FIGURE = "tutorial_ch_00";

#define ROW(Name, Way) \
    { "m_event_rote/" Name, Way, Layer::NONE, true, GameUiObject::AnchorPosition::CENTER_CENTER }
constexpr PartRow START[] = {
    ROW("root_m_event_rote_popstart_cc", "root_m_event_rote_popstart_cc_set_m_event_rote_popstart_cc")};
constexpr PartRow REWARD[] = {ROW("root_m_event_rote_rwd_win", "root_m_event_rote_rwd_win_set_m_event_rote_rwd_win")};
constexpr PartRow GOAL[] = {
    ROW("root_m_event_rote_popgoal_cc", "root_m_event_rote_popgoal_cc_sw_set_m_event_rote_popgoal_cc")};
constexpr PartRow FOUND[] = {
    ROW("root_m_event_rote_itemget_cc", "root_m_event_rote_itemget_cc_sw_set_m_event_rote_itemget")};
constexpr PartRow ROULETTE[] = {ROW("root_m_event_rote_roul_cc", "root_m_event_rote_roul_cc_anim_m_event_rote_roul_a"),
                                ROW("sub_m_event_rote_roul", nullptr)};
constexpr PartRow TALK[] = {ROW("root_m_event_rote_msg", MESSAGE)};
#undef ROW
}  // namespace

EventCirclingStartDialogRes::EventCirclingStartDialogRes() : PartsRes(START) {}
EventCirclingRewardWindowRes::EventCirclingRewardWindowRes() : PartsRes(REWARD) {}
EventCirclingGoalDialogRes::EventCirclingGoalDialogRes() : PartsRes(GOAL) {}
EventCirclingItemDiscoveryEffRes::EventCirclingItemDiscoveryEffRes() : PartsRes(FOUND) {}
EventCirclingRouletteRes::EventCirclingRouletteRes() : PartsRes(ROULETTE) {}
EventCirclingAreaClearWindowRes::EventCirclingAreaClearWindowRes() : PartsRes(TALK) {}

// --- What they share

void EventCirclingWindow::SetActive(bool active) {
    if (m_Res && m_Res->IsThere()) Window().SetRaycastTargetTemp(active);
}
void EventCirclingWindow::SetDispActive(bool on) {
    if (m_Res && m_Res->IsThere()) Window().SetActive(on);
}
void EventCirclingWindow::Open() {
    m_Open = true, m_Closing = false;
    Window().SetCanvasType(Layer::OVER);
    Window().SetActive(true);
    Window().SetInOutAnimInReq();
}
void EventCirclingWindow::Close() {
    if (!m_Open || std::exchange(m_Closing, true)) return;
    Window().SetInOutAnimOutReq();
}
void EventCirclingWindow::ContWaitMain() {
    if (!m_Closing || !Window().ChkInOutAnimOutComp()) return;
    m_Open = m_Closing = false;
    Window().SetCanvasType(Layer::NONE);
    if (auto closed = CloseFunc) closed();
}

// --- A lap begins

void EventCirclingStartDialogForm::SetStartData(int32_t circlCount) {
    Window().SetText(0, ComMes(common_CyclingLap, {circlCount}));
    Open();
    auto* sound = GameSound::Instance();
    sound->PlaySeSys(eSeSys::SUGO_START);
    sound->PlayVoice(GameMessage::GetCycleMes(0), VOICE_ID);
}
void EventCirclingStartDialogForm::ContWaitMain() {
    if (m_Open && !m_Closing && !Window().ChkInOutAnimPlayingAll()) Close();
    EventCirclingWindow::ContWaitMain();
}

// --- A square's reward

void EventCirclingRewardWindowForm::ContInitStart() {
    m_Card.Load();
    m_Card.AddTo(Window(), REWARD_PLACE);
    Window().SetTextBestFit(0, true);
    Window().SetTextBestFit(2, true);
    Window().OnClick(Late(this, [this] {
        if (m_Open && !m_Closing && PushFunc) PushFunc();
    }));
}
void EventCirclingRewardWindowForm::ContRelease() {
    m_Card.Release();
    EventCirclingWindow::ContRelease();
}

void EventCirclingRewardWindowForm::WindowOpen(const Found& found) {
    auto& window = Window();
    auto* sound = GameSound::Instance();
    const auto text = CirclingText::Read(found.text);
    if (!text.voice.empty()) sound->PlayVoice(text.voice, VOICE_ID);
    m_Card.Show(found.kind, found.id);
    window.SetText(0, found.title);
    window.SetText(1, text.body);
    const std::string count = ComMes(common_CyclingCount, {UtilGame::GetNumberMsgComma(found.count)});
    window.SetText(2, GameParam::GetRewardNameFromRewardKind(found.kind, found.id, false) +
                          (found.boost ? "<color=orange>" + count + "</color>" : count));
    const std::string dress = found.bonusTime ? "02" : "01";
    window.SetTextureSlice("img_m_event_rote_win_item_01", "img_m_event_rote_win_item_" + dress);
    for (const char* band : {"img_m_event_rote_win_item_obi_01_t", "img_m_event_rote_win_item_obi_01_b"})
        window.SetTextureSlice(band, "img_m_event_rote_win_item_obi_" + dress);
    sound->PlaySeSys(eSeSys::SUGO_DIALOGUE_APPEAR);
    // It opens with its picture, or without one when there is none.
    ComImageLoad::SetRequest(found.picture, Late(this, [this](const TexturePtr& image) {
                                 if (!m_Res || !m_Res->IsThere()) return;
                                 Window().SetImageDisp("res_mtrl_event_ev_00000001", image != nullptr);
                                 if (image) Window().SetTextureChange("res_mtrl_event_ev_00000001", image);
                                 Open();
                                 if (EventRewardWindowOpenFunc) EventRewardWindowOpenFunc();
                             }));
}

// --- A lap is done

void EventCirclingGoalDialogForm::ContInitStart() {
    m_Card.Load();
    m_Card.AddTo(Window(), REWARD_PLACE);
    Window().OnClick(Late(this, [this] { Close(); }));
    Window().SetLayerAnime("sw_anim_home_menu_touch_btn_c_win_close_click_ef", "logo_act", "loen_act", true);
}
void EventCirclingGoalDialogForm::ContRelease() {
    m_Card.Release();
    EventCirclingWindow::ContRelease();
}

void EventCirclingGoalDialogForm::SetGoalData(const std::vector<CircleGoalRewardList>& rewards, int32_t remainingCount,
                                              int32_t circlCount) {
    constexpr int32_t EFFECT = 9;
    auto& window = Window();
    const auto* reward = !rewards.empty() && rewards[0].kind != 0 ? &rewards[0] : nullptr;
    window.SetImageDisp("img_m_event_rote_itemline_2", reward);
    if (reward) {
        window.SetText(0, ComMes(common_CyclingGoal, {reward->circle}));
        window.SetText(1, ComMes(common_CyclingGoalReward,
                                 {GameParam::GetRewardNameFromRewardKind(reward->kind, reward->value, false),
                                  UtilGame::GetNumberMsgComma(reward->count)}));
        window.SetText(2, "");
        m_Card.Show(reward->kind, reward->value);
    } else {
        window.SetText(0, ""), window.SetText(1, "");
        window.SetText(2, remainingCount > 0 ? ComMes(common_CyclingGoalNext, {circlCount, remainingCount})
                                             : ComMes(common_CyclingGoalLast, {circlCount}));
        m_Card.Hide();
    }
    Open();
    window.SetLayerAnime("sw_anim_m_event_rote_goal_eff_img_m_gvg_top_win_eff_light_01_01", "logo_00", "loen_00", true);
    const Vec2 middle = SystemManager::BaseScreenHalfSize;
    EffectManager::SetEffectReqOnFade(EFFECT, middle.x - 25, middle.y, 0, 0.15f);
    GameSound::Instance()->PlaySeSys(eSeSys::SUGO_GOAL);
}

// --- Something found

void EventCirclingItemDiscoveryEffForm::StartAnim(std::function<void()> closeFunc, int32_t rewardKind, int32_t itemId) {
    CloseFunc = std::move(closeFunc);
    auto* item = rewardKind == eRewardKind::ITEM ? GameParam::GetItemFromDataIdOrNull(itemId) : nullptr;
    const bool point = rewardKind == eRewardKind::EV_BONUS_POINT ||
                       (item && item->GetParam(ParamItem::TYPE) == eItemKind::CIRCLING_EVENT_POINT);
    Open();
    GameSound::Instance()->PlaySeSys(point                              ? eSeSys::SUGO_MASU_PT
                                     : rewardKind == eRewardKind::MONEY ? eSeSys::SUGO_MASU_MONEY
                                                                        : eSeSys::SUGO_MASU_ITEM);
}
void EventCirclingItemDiscoveryEffForm::ContWaitMain() {
    if (m_Open && !m_Closing && !Window().ChkInOutAnimPlayingAll()) Close();
    EventCirclingWindow::ContWaitMain();
}

// --- The roulette

EventCirclingRouletteForm::eLotteryResult EventCirclingRouletteForm::ResultOf(int32_t rewardKind, int32_t itemId) {
    using Result = eLotteryResult;
    switch (rewardKind) {
        case eRewardKind::MONEY:
            return Result::MONEY;
        case eRewardKind::TOKU:
            return Result::FRIEND_POINT;
        case eRewardKind::EV_BONUS_POINT:
            return Result::BONUS_POINT;
        case eRewardKind::ITEM:
            break;
        default:
            return Result::TALOSK_STONE;
    }
    auto* item = GameParam::GetItemFromDataIdOrNull(itemId);
    switch (item ? item->GetParam(ParamItem::TYPE) : 0) {
        case eItemKind::ITEM:
            return Result::TALOSK_STONE;
        case eItemKind::MONEY:
            return Result::MONEY;
        case eItemKind::TOKU:
            return Result::FRIEND_POINT;
        case eItemKind::RARE_GACHA_TICKET:
            return Result::BATTLE;
        case eItemKind::CONFIRM_DICE:
            return Result::CONFIRM_DICE;
        case eItemKind::CIRCLING_BOOST_DRINK:
        case eItemKind::CIRCLING_EVENT_POINT:
            return Result::SUGOROKU_POINT;
        default:
            return Result::DOUBLE_DICE;
    }
}

void EventCirclingRouletteForm::ContInitStart() {
    Window().SetAddView(&(*m_Res)[1], "sw_anim_m_event_rote_roul_sub_m_event_rote_roul");
    // A touch during the spin brings the end of it.
    Window().OnClick(Late(this, [this] {
        if (m_Mode == MODE::ROULETTE_ANIM) Window().SetLayerAnime(POINTER, "act_00", "e_00", false);
    }));
}
void EventCirclingRouletteForm::ContRelease() {
    StopSound();
    EventCirclingWindow::ContRelease();
}
void EventCirclingRouletteForm::StopSound() {
    if (m_RouletteSe >= 0) GameSound::Instance()->StopSeEventLoop(std::exchange(m_RouletteSe, -1));
}

void EventCirclingRouletteForm::RouletteStart(eLotteryResult result, eRouletteKind kind) {
    auto &frame = Window(), &wheel = (*m_Res)[1];
    const bool bonus = kind == eRouletteKind::Bonus;
    const std::string look = bonus ? "b" : "a";
    StopSound();
    m_RouletteSe = GameSound::Instance()->PlaySeEventLoop(eSeEvent::EVENT_CMN_018_SUGO_ROULETTE_SPIN_LOOP);
    wheel.SetImageDisp("img_m_event_rote_roul_a", !bonus);
    wheel.SetImageDisp("img_m_event_rote_roul_b", bonus);
    for (const char* ring : {"00", "01"})
        frame.SetTextureSlice("layer", "img_m_event_rote_roul_ani_" + look + "_" + ring,
                              std::string("img_m_event_rote_roul_ani_a_") + ring);
    for (auto [base, shown] : {std::pair{"a", !bonus}, {"b", bonus}})
        frame.SetLayerDisp(std::string("sw_anim_m_event_rote_roul_img_m_event_rote_roul_base_") + base, shown);
    wheel.Root()->SetLocalTurn(static_cast<float>(result) * ROULETTE_ROTATE_ANGLE);
    Open();
    m_Mode = MODE::IN_ANIM;
}

void EventCirclingRouletteForm::ContWaitMain() {
    auto& frame = Window();
    if (m_Mode == MODE::IN_ANIM && !frame.ChkInOutAnimPlayingAll()) {
        frame.SetLayerAnime(POINTER, "s_00", "e_00", false);
        m_Mode = MODE::ROULETTE_ANIM;
    } else if (m_Mode == MODE::ROULETTE_ANIM &&
               frame.GetAnimeCount(POINTER) >= frame.GetAnimeLabelKeyFrame(POINTER, "act_00")) {
        StopSound();
        GameSound::Instance()->PlaySeEvent(eSeEvent::EVENT_CMN_019_SUGO_ROULETTE_STOP);
        m_Mode = MODE::CONFIRM_ANIM;
    } else if (m_Mode == MODE::CONFIRM_ANIM && !frame.ChkLayerAnimePlaying(POINTER)) {
        m_Mode = MODE::IDLE;
        Close();
    }
    EventCirclingWindow::ContWaitMain();
}

// --- People on the way

void EventCirclingAreaClearWindowForm::ContInitStart() {
    Window().OnClick(Late(this, &EventCirclingAreaClearWindowForm::Next));
    Window().SetLayerAnime("sw_anim_m_event_rote_next_img_tuto_next", "lo_go", "lo_en", true);
}
void EventCirclingAreaClearWindowForm::ContRelease() {
    UtilGame::SafeRelease(m_SpineObj);
    EventCirclingWindow::ContRelease();
}

void EventCirclingAreaClearWindowForm::Open(int32_t eventId, int32_t circlingCount, int32_t squareId,
                                            std::function<void()> closeFunc) {
    CloseFunc = std::move(closeFunc);
    m_EventId = eventId, m_CirclingCount = circlingCount, m_SquareId = squareId, m_MessagePageNo = 1;
    m_TouchCount = 0;
    if (auto page = GameMessage::GetCycleAreaMes(eventId, circlingCount, squareId, 1)) return ShowPage(*page, true);
    if (CloseFunc) CloseFunc();
}

void EventCirclingAreaClearWindowForm::Next() {
    if (!m_Open || m_Closing || m_TouchCount < TOUCH_COUNT) return;
    const auto page = GameMessage::GetCycleAreaMes(m_EventId, m_CirclingCount, m_SquareId, ++m_MessagePageNo);
    page ? ShowPage(*page, false) : Close();
}

void EventCirclingAreaClearWindowForm::ShowPage(const std::string& text, bool first) {
    const auto page = CirclingText::ReadTalk(text);
    m_SpineSkin = page.skin.empty() ? "00_nml" : page.skin;
    m_VoiceCue = first ? page.voice : "";
    // Words of nobody in particular are told beside the last speaker.
    const bool told = page.person == 0 && !page.skin.empty();
    if (!told && page.figure != m_Figure) LoadFigure(page.figure);
    auto* person = page.person > 0 ? GameParam::GetPersonFromDataIdOrNull(page.person) : nullptr;
    Window().SetText(0, person ? person->GetFullName() : "");
    Window().SetText(1, page.body);
    if (m_SpineObj && m_Placed) Pose();
    if (first) m_Open = true, m_FigureWait = FIGURE_WAIT;
}

void EventCirclingAreaClearWindowForm::LoadFigure(int32_t figure) {
    constexpr auto PLACE = RenderTextureMan::TYPE::EV_CIRCLING_AREA;
    UtilGame::SafeRelease(m_SpineObj);
    m_Figure = figure, m_Placed = false;
    auto* image = Window().GetRawImageEx(FIGURE);
    if (image) image->SetEnabled(figure > 0);
    if (figure < 1) return;
    std::string asset, model;
    ParamChara::GetSpineNameFromSpineNo(asset, model, figure);
    m_SpineObj = New<GameUiSpine>(PLACE);
    m_SpineObj->InitModelStartAssetbundle(model, asset);
    if (!image) return;
    m_SpineObj->SetLayer(image);
    const Rect part = image->UvRect();
    image->SetUvRect({0, 0, 1, 1});
    image->m_MaterialMul = LoadEventMaterial("FadeEdgeTuto");
    image->m_MaterialMul->SetVector("_TextureUVOffsetScale", {part.x, part.y, part.width, part.height});
    image->SetMaterial(image->m_MaterialMul);
}
void EventCirclingAreaClearWindowForm::PlaceFigure() {
    float x = 0, y = 0, turn = 0, scale = 1, speed = 1;
    GameParam::GetSpineParam(x, y, turn, scale, speed, m_Figure, GameParamSpine::eKindType::BASE_FACE);
    const Vec4 place = RenderTextureMan::Instance()->EnableDrawRect(RenderTextureMan::TYPE::EV_CIRCLING_AREA);
    m_SpineObj->SetPos(place.x + place.w * x, place.y + place.w * y, place.z);
    m_SpineObj->SetScale(place.w * scale);
    m_SpineObj->SetRotZ(turn);
    m_SpineObj->SetAnimeSpeed(speed);
    Pose();
}
void EventCirclingAreaClearWindowForm::Pose() {
    m_SpineObj->SetAnimeName("00_wait", true, GameUiSpine::eSpineAnimType::MENU, m_SpineSkin);
}

void EventCirclingAreaClearWindowForm::ContWaitMain() {
    if (m_SpineObj) m_SpineObj->ContMain();
    if (m_SpineObj && !m_Placed && m_SpineObj->IsReady()) {
        m_Placed = true;
        PlaceFigure();
    }
    // The window comes together with the speaker, if he can be had.
    if (m_FigureWait > 0 && (--m_FigureWait == 0 || !m_SpineObj || m_Placed)) {
        m_FigureWait = 0;
        EventCirclingWindow::Open();
        auto* sound = GameSound::Instance();
        sound->PlaySeSys(eSeSys::WINDOW_OPEN);
        if (!m_VoiceCue.empty()) sound->PlayVoice(m_VoiceCue, VOICE_ID);
    }
    if (m_Open && m_FigureWait == 0 && m_TouchCount < TOUCH_COUNT) ++m_TouchCount;
    EventCirclingWindow::ContWaitMain();
    if (!m_Open && m_SpineObj) LoadFigure(0);
}
