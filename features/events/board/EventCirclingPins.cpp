/*
 * Builds the pins of the board and drives its squares and the player's piece.
 * EventCirclingMapPinLayoutRes creates the pins; a square and the piece each wrap one of them and
 * change its look. A square takes its picture from the map data it points to, and writes its blank
 * state back there. The piece runs a job that walks through a list of goals, given by
 * SetGoalPositions(), and keeps its effects at the figure's place on the screen. MoveFunc reports
 * each jump and MoveEndFunc the end of the walk.
 */
#include "features/events/board/EventCirclingPins.h"

#include "assets/GameSound.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/scene/SceneObject.h"
#include "game/GameUpdate.h"
#include "presentation/EffectManager.h"

using Square = EventCirclingMapPinLayoutForm;
using Piece = EventCirclingCharaPinLayoutForm;

namespace {
constexpr const char *SQUARE = "sub_m_event_rote_00_set_m_event_rote_00", *FRAME = "img_m_event_rote_fr_00",
                     *SIGN = "res_mtrl_event_rote", *GREY = "img_m_event_rote_fr_04",
                     *ARROW_BUTTONS = "sw_anim_m_event_rote_yajibtn_all_con_btn_00";
constexpr const char* FIGURES[] = {"sub_m_event_rote_pin_anim_m_event_rote_pin_00",
                                   "sub_m_event_rote_pin_anim_m_event_rote_pin_01"};  // to the right, to the left
// Indexed by eDirection like FIGURES, so both have to keep the same order.
constexpr const char* JUMPS[] = {"sw_anim_m_event_rote_pin_00_img_m_event_rote_pin_00",
                                 "sw_anim_m_event_rote_pin_01_img_m_event_rote_pin_01"};
constexpr const char* ARROWS[] = {
    "sw_anim_m_event_rote_yaji_all_img_m_event_rote_yaji_n", "sw_anim_m_event_rote_yaji_all_img_m_event_rote_yaji_e",
    "sw_anim_m_event_rote_yaji_all_img_m_event_rote_yaji_s", "sw_anim_m_event_rote_yaji_all_img_m_event_rote_yaji_w"};
// Runs parallel to ARROWS: the same arrowKind picks the arrow and its button, and the constructor
// of the piece goes through both up to eConnection::NUM.
constexpr eUiBtnType ARROW_BTNS[] = {eUiBtnType::Btn00, eUiBtnType::Btn01, eUiBtnType::Btn02, eUiBtnType::Btn03};

// By eTextureBack.
constexpr const char* FRAMES[] = {GREY,
                                  "img_m_event_rote_fr_01_a",
                                  "img_m_event_rote_fr_02_a",
                                  "img_m_event_rote_fr_02_b",
                                  "img_m_event_rote_fr_02_c",
                                  "img_m_event_rote_fr_05",
                                  "img_m_event_rote_fr_03",
                                  "img_m_event_rote_fr_00",
                                  "img_m_event_rote_fr_07",
                                  "img_m_event_rote_fr_06",
                                  "img_m_event_rote_fr_08"};
// Together with the range check in TextureImageSet() this keeps the index inside the table.
static_assert(std::size(FRAMES) == Square::eTextureBack::NUM);
// By eMapWayKind, from LD_IN_LS_OUT on.
constexpr const char* ROADS[] = {"1a", "1b", "1c", "2a", "2b", "2c", "3a", "3b",
                                 "3c", "4a", "4b", "4c", "3d", "4d", "1d", "2d"};
}  // namespace

// --- The layouts

void EventCirclingMapPinLayoutRes::ContLoad() {
    const auto make = [this](const char* name) {
        return CreateUI("Layout/m_event_rote/" + std::string(name) + "_layout_root", eCanvasType::NONE);
    };
    // m_SquarePinNum has to be set before loading starts, since the number of squares is fixed
    // here.
    for (size_t i = 0; i < m_SquarePinNum; ++i) m_MapSquarePinArray.push_back(make("sub_m_event_rote_00"));
    for (int32_t i = 0; i < SELECT_PIN_NUM; ++i) m_SelectPinArray.push_back(make("sub_m_event_rote_02"));
    m_PlayerPin = make("sub_m_event_rote_pin");
}

void EventCirclingMapPinLayoutRes::ContInit() {
    for (auto& pin : m_MapSquarePinArray) pin->SetInOutLayer(SQUARE);
    for (auto& pin : m_SelectPinArray) {
        pin->SetLayerAnime("sw_anim_m_event_rote_frselect_img_m_event_rote_fr_04_ef_1", "logo_act", "loen_act", true,
                           "sub_m_event_rote_02_anim_m_event_rote_frselect");
        pin->SetActive(false);
    }
    for (const char* arrows : {ARROWS[0], ARROW_BUTTONS})
        m_PlayerPin->SetSibilingLayerAnime(arrows, "logo_act", "loen_act", true);
    // Without a picture number the piece keeps the pictures of its layout.
    if (m_PlayerTexId < 1) return;
    // Four pictures make up one piece: those with l go to figure 01 and those with r to figure 00,
    // while h picks the view ending in _h. The same number, padded to eight places, goes into all
    // four file names.
    for (auto [part, view, figure] : {std::tuple{"lh", "img_m_event_rote_pin_01_h", "anim_m_event_rote_pin_01"},
                                      {"lb", "img_m_event_rote_pin_01", "anim_m_event_rote_pin_01"},
                                      {"rh", "img_m_event_rote_pin_00_h", "anim_m_event_rote_pin_00"},
                                      {"rb", "img_m_event_rote_pin_00", "anim_m_event_rote_pin_00"}}) {
        ComImageLoad::SetRequest(
            "res_mtrl_event_koma_" + std::string(part) + "_" + ToTextPadded(m_PlayerTexId, 8) + ".png",
            Late(this, [this, view = std::string(view), figure = std::string(figure)](const TexturePtr& image) {
                // Destroy() empties m_PlayerPin, so a picture that comes later is dropped.
                if (image && m_PlayerPin) m_PlayerPin->SetTextureChange("layer", image, view, figure);
            }));
    }
}

void EventCirclingMapPinLayoutRes::Destroy() {
    HomeResBase::Destroy();
    m_MapSquarePinArray.clear(), m_SelectPinArray.clear();
    m_PlayerPin = nullptr;
}

// --- A square

Square::EventCirclingMapPinLayoutForm(Ptr<GameUiObject> pin, sMapData* square)
    : m_UiObj(std::move(pin)), m_MapData(square) {
    m_UiObj->SetInOutAnimReq("s_00", "e_00");
    // A square cannot be pressed until someone switches its touch on.
    SetEnableTouch(false);
}
Square::~EventCirclingMapPinLayoutForm() = default;

// Blank goes before everything else. Otherwise the bonus picture is used, if it is bonus time and
// the square has one, and the ordinary picture in the remaining cases.
void Square::TextureSet(bool bonusTime) {
    if (m_MapData->blankFlg) {
        m_UiObj->SetTextureSlice(FRAME, GREY);
        m_UiObj->SetImageDisp(SIGN, false);
        // With m_Sign at 0, a sign still being loaded fails the comparison in its callback, and
        // the next real sign is loaded anew instead of being taken for the one already shown.
        m_Sign = 0;
    } else {
        TextureImageSet(bonusTime && m_MapData->bonusSquareImageId > 0 ? m_MapData->bonusSquareImageId
                                                                       : m_MapData->squareImageId);
    }
    // Comes last because the road frame of a branch replaces the frame chosen above, even on a
    // blank square. LD_IN_LS_OUT gives 0 and so "1a"; the kind twelve further on gives "3d". A
    // kind outside the table keeps the frame it has.
    const int32_t road = m_MapData->mapWayKind - eMapWayKind::LD_IN_LS_OUT;
    if (m_MapData->squareType == eMapKind::BRANCH && road >= 0 && road < std::ssize(ROADS))
        m_UiObj->SetTextureSlice(FRAME, std::string("img_m_event_rote_fr_bra_") + ROADS[road]);
}

// The number holds two things: 3000012 means frame 3, here "img_m_event_rote_fr_02_b", and sign
// 12. A frame outside the table leaves the old one in place.
void Square::TextureImageSet(int32_t imageId) {
    constexpr int32_t COLOUR = 1000000;
    const int32_t frame = imageId / COLOUR, sign = m_MapData->blankFlg ? 0 : imageId % COLOUR;
    if (m_MapData->blankFlg)
        m_UiObj->SetTextureSlice(FRAME, GREY);
    else if (frame >= 0 && frame < eTextureBack::NUM)
        m_UiObj->SetTextureSlice(FRAME, FRAMES[frame]);
    // The same sign again needs no new request. A sign of 0 goes on, so that the view is hidden
    // below.
    if (std::exchange(m_Sign, sign) == sign && sign > 0) return;
    // Hidden at once, so that the old sign does not stand on the new frame while the new one
    // loads.
    m_UiObj->SetImageDisp(SIGN, false);
    if (sign < 1) return;
    ComImageLoad::SetRequest("res_mtrl_event_rote_" + ToTextPadded(sign, 8) + ".png",
                             Late(this, [this, sign](const TexturePtr& image) {
                                 // Requests may overlap: if sign 12 is asked for and then 15, the
                                 // picture of 12 finds m_Sign at 15 and is dropped, in whatever
                                 // order they arrive.
                                 if (!image || m_Sign != sign) return;
                                 m_UiObj->SetTextureChange(SIGN, image);
                                 m_UiObj->SetImageDisp(SIGN, true);
                             }));
}

// Changes the map data itself, so everyone who reads this sMapData sees it. The square does not
// remember the bonus time, so the caller has to pass it for the redraw.
void Square::SetBlankSquare(bool blank, bool bonusTime) {
    m_MapData->blankFlg = blank;
    TextureSet(bonusTime);
}
void Square::SetPanelEnable(bool active) { m_UiObj->SetLayerColor(SQUARE, active ? Color() : NONE_ACTIVE); }
void Square::SetEnableTouch(bool active) { m_UiObj->SetButtonEnableTouch(eUiBtnType::Btn00, active); }

// --- The piece

Piece::EventCirclingCharaPinLayoutForm(Ptr<GameUiObject> pin, Vec2 pos) : m_UiObj(std::move(pin)), m_PinPos(pos) {
    for (int32_t arrow = 0; arrow < eConnection::NUM; ++arrow)
        SetViewArrow(arrow, false), SetArrowBtnView(arrow, false);
    LoopFigure("logo_", "loen_", true);
    // From here on ContMain() moves the piece and its effects, until Destroy() ends the job.
    JobAdd(&Piece::ContMain);
}
void Piece::Destroy() {
    // The job ends first, so ContMain() no longer works on effects that are being taken down.
    JobDestroy();
    for (auto* effect : {&m_Boost, &m_Found})
        if (auto shown = std::exchange(*effect, nullptr)) shown->SetDestroy();
}

void Piece::SetPosition(Vec2 pos) {
    // Board positions count y downwards and the canvas upwards: {120, 80} is placed at {120, -80}.
    // m_PinPos keeps the board's value, which Hop() and Middle() reckon with.
    m_PinPos = pos;
    m_UiObj->Root()->GetRect()->SetAnchoredPosition({pos.x, -pos.y});
}
// Of its figure, on the board.
Vec2 Piece::Middle() const {
    // Measures the figure that looks right, whichever is shown. At {200, 300} with a size of 100
    // by 120 the middle is {250, 360}; without the figure it is the pin's own position.
    auto* figure = m_UiObj->GetRawImageEx("layer", "img_m_event_rote_pin_00", "anim_m_event_rote_pin_00");
    return figure ? m_PinPos + figure->Owner()->GetRect()->Size() * 0.5f : m_PinPos;
}
void Piece::SetDirection(eDirection direction) {
    m_Direction = direction;
    for (int32_t side : {eDirection::RIGHT, eDirection::LEFT}) m_UiObj->SetLayerDisp(FIGURES[side], side == direction);
    // Hop() calls this in every frame of the turn, so the standing loop is left alone while the
    // piece moves.
    if (!IsMoving()) LoopFigure("logo_", "loen_", true);
}
void Piece::SetViewArrow(int32_t arrowKind, bool shown) { m_UiObj->SetLayerDisp(ARROWS[arrowKind], shown); }
void Piece::SetArrowBtnView(int32_t arrowKind, bool shown) { m_UiObj->SetButtonVisible(ARROW_BTNS[arrowKind], shown); }
void Piece::LoopFigure(const char* from, const char* to, bool loop) {
    m_UiObj->SetSibilingLayerAnime(JUMPS[m_Direction], from, to, loop);
}

// Replaces a walk that is still running and starts the clock of the first hop anew. The goals must
// be in walking order; forcedStop only adds a sound at the end.
void Piece::SetGoalPositions(std::vector<Goal> goals, bool forcedStop) {
    m_Goals = std::move(goals), m_GoalIndex = 0;
    m_MoveRestSec = TIME_REQUIRED, m_MoveAnimFg = false;
    m_ForcedStopFg = forcedStop;
}

void Piece::ContMain() {
    if (IsMoving()) Hop();
    // Taken after Hop(), so the effects follow the piece in the same frame.
    const Vec2 at = ScreenPos();
    if (m_Boost) EffectManager::SetEffectPosOnCanvas(m_Boost, at.x, at.y);
    // Step() stands first so that the tap watch goes on in every frame; the other way round it
    // would be skipped while no effect runs.
    if (m_Tap.Step() && m_Found) m_Found->SetEraseReq();
    // An effect asked to vanish is held until it has really ended, and ChkPlayingEffect() stays
    // true for as long.
    if (m_Found && !m_Found->ChkAlive()) m_Found = nullptr;
    if (m_Found) EffectManager::SetEffectPosOnCanvas(m_Found, at.x, at.y);
}

// It turns, and then stands on the next square at once: the jump is in its picture.
void Piece::Hop() {
    // m_MoveRestSec runs down from TIME_REQUIRED for each goal. If that were 0.5 and TIME_START
    // 0.1, the piece would turn while more than 0.4 is left, jump in the first frame after that,
    // and wait until nothing is left.
    const Goal& goal = m_Goals[m_GoalIndex];
    if (m_MoveRestSec <= 0) {
        // Set again because one long frame can use up the rest of the time before the jump below
        // has placed the piece.
        SetPosition(goal.pos);
        m_MoveRestSec = TIME_REQUIRED, m_MoveAnimFg = false;
        if (++m_GoalIndex < m_Goals.size()) return;
        // The list is emptied before MoveEndFunc runs, so that callback may start a new walk
        // without losing it here. The reference goal is no longer valid from this line on.
        m_Goals.clear(), m_GoalIndex = 0;
        if (m_ForcedStopFg) GameSound::Instance()->PlaySeSys(eSeSys::SUGO_FORCED_STOP);
        LoopFigure("logo_", "loen_", true);
        if (MoveEndFunc) MoveEndFunc();
        return;
    }
    if (m_MoveRestSec > TIME_REQUIRED - TIME_START) {
        // Compares with the square the piece still stands on, so it has to come before the jump. A
        // goal straight above or below has the same x and turns the piece to the left.
        SetDirection(goal.pos.x > m_PinPos.x ? eDirection::RIGHT : eDirection::LEFT);
    } else if (!std::exchange(m_MoveAnimFg, true)) {
        LoopFigure("s_01", "e_01", false);
        GameSound::Instance()->PlaySeSys(eSeSys::SUGO_MOVING);
        SetPosition(goal.pos);
        // The second number is the square just left, or -1 on the first hop, as the starting
        // square is not in the list. Goals 4, 5, 6 give (4, -1), (5, 4), (6, 5).
        if (MoveFunc) MoveFunc(goal.index, m_GoalIndex > 0 ? m_Goals[m_GoalIndex - 1].index : -1);
    }
    m_MoveRestSec -= GameUpdate::GetFrameSec();
}

// --- What rises from it

Vec2 Piece::ScreenPos() const { return m_UiObj->GetLayerAppPos(FIGURES[m_Direction]); }

void Piece::SetBoostEffect(bool on) {
    constexpr int32_t EFFECT = 169;
    // Asking for the state it already has changes nothing, so this may be called again and again.
    if (on == static_cast<bool>(m_Boost)) return;
    // Past the test above, a running effect means that off was asked for. It is let go at once and
    // fades where it is, since ContMain() no longer moves it.
    if (auto running = std::exchange(m_Boost, nullptr)) return running->SetEraseReq();
    const Vec2 at = ScreenPos();
    m_Boost = EffectManager::SetEffectReqOnCanvas(EFFECT, at.x, at.y);
}
void Piece::StartEffect(eEffectName effect) {
    // One row for each eEffectName in its order, as the value is used as the index without a
    // check.
    constexpr struct {
        int32_t number;
        eSeSys sound;
    } EFFECTS[] = {{169, eSeSys::NO_SOUND},        {171, eSeSys::SUGO_MASU_PT}, {172, eSeSys::SUGO_MASU_ITEM},
                   {170, eSeSys::SUGO_MASU_MONEY}, {-1, eSeSys::NO_SOUND},      {174, eSeSys::SUGO_MASU_ITEM}};
    const Vec2 at = ScreenPos();
    m_Found = EffectManager::SetEffectReqOnCanvas(EFFECTS[effect].number, at.x, at.y);
    GameSound::Instance()->PlaySeSys(EFFECTS[effect].sound);
}
// m_Found is emptied only in the job, so an effect that has ended since then must still be asked
// whether it is alive.
bool Piece::ChkPlayingEffect() const { return m_Found && m_Found->ChkAlive(); }
// Touches the boost effect only; the one in m_Found stays as it is.
void Piece::SetForcedDispClearReq(bool hidden) {
    if (m_Boost) m_Boost->SetForcedDispClearReq(hidden);
}
