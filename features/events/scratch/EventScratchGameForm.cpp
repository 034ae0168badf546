#include "features/events/scratch/EventScratchGameForm.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/scene/SceneObject.h"
#include "features/events/ImageName.h"
#include "features/events/scratch/ScratchDraw.h"
#include "features/events/scratch/ScratchRewardsWindow.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"

using Form = EventScratchGameForm;
using Btn = eUiBtnType_;

namespace {
constexpr const char *OPEN = "sw_anim_m_scratch_foil", *REACH = "sw_anim_m_scratch_fr_ef2",
                     *POINT = "sw_anim_m_scratch_hit_pt_img_m_scratch_hit_pt", *MARK = "img_m_scratch_mark",
                     *CHANCE = "root_m_scratch_chance_anim_m_scratch_chance",
                     *INFO = "root_m_scratch_info_01_layout_root",
                     *SHEET = "sw_set_m_scratch_sw_anim_m_scratch_sheet_eff";

std::string Layer(int32_t key, const char* part) {
    const std::string name = "m_scratch_hit" + ToText(key < 1 ? 9 : key);
    return part ? "sw_anim_" + name + part : "root_" + name + "_anim_" + name;
}
std::string Mark(int32_t image, const char* status = "") {
    return "img_m_scratch_mark_" + ToTextPadded(image, 2) + status;
}

std::string RewardName(int32_t kind, int32_t value) {
    auto* chara = kind == eRewardKind::CHARA ? GameParam::GetCharaFromDataIdOrNull(value) : nullptr;
    return chara ? chara->GetRarityString() + chara->GetCardName()
                 : GameParam::GetRewardNameFromRewardKind(kind, value, true);
}
void Join(std::string& text, const std::string& more) {
    text += text.empty() ? more : ComMes(common_EventScratchPlus) + more;
}
bool IsOver(DateTime end) { return end < GameClock::ServerNow(); }
}  // namespace

void Form::Setup(Event_t& event, bool gold) {
    m_QuestOpData = &event, m_Gold = gold;
    m_gradeList = gold ? event.scratchGGradeList
                       : ScratchCard::Grades(event.scratchGradeList.begin(), event.scratchGradeList.end());
}
void Form::SetScratchRewardData(const ScratchCard::Reply& reply, int32_t cards) {
    m_resDrawScratch = reply, m_Cards = cards;
    m_Card = ScratchCard(reply, m_gradeList);
    m_reachCount = m_openBoxAnimCount = 0;
    m_openedBoxList.clear();
    m_Playing = false;
}

// --- The screen

bool Form::InitForm() const { return m_initForm && !ComImageLoad::IsAccess(); }

void Form::ContInitStart() {
    auto& root = Ui(eUI::ROOT);
    const int32_t picture = m_Gold ? m_QuestOpData->imageId4 : m_QuestOpData->imageId5;
    ComImageLoad::SetRequest(ImageNameExtension::Name(ImageName::Event::eFormat::Scratch, picture),
                             Late(this, [this](const TexturePtr& image) {
                                 if (image && m_Res && m_Res->IsThere())
                                     Ui(eUI::ROOT).SetTextureChange("res_mtrl_event_scratch", image);
                             }));
    root.AfterClick(Late(this, &Form::PressedRoot));
    for (auto [button, text] : {std::pair{Btn::Btn00, 2089}, {Btn::Btn01, 2075}, {Btn::Btn02, 2076}})
        root.SetBtnText(button, ComMes(text));
    for (size_t box = 0; box < m_Res->m_boxFoilObjectList.size(); ++box) {
        const std::string place = (m_Gold ? "sub_m_scratch_panel_" : "sub_m_scratch_panel_2_") +
                                  ToTextPadded(static_cast<int32_t>(box) + 1, 2);
        root.SetAddLayout(place, m_Res->m_boxFoilObjectList[box]);
        Box(box).OnClick(Late(this, [this, box] { OnClickBox(box); }));
        if (auto* foil = Box(box).GetButton(Btn::Btn00)) {
            foil->SetOnClickSeReq(eSeSys::SCRATCHING);
            foil->SetDragKeepFlag(true);  // rubbing it does
        }
    }
    for (int32_t key : {1, 2, 3, 4, ScratchCard::BLANK_GRADE_INDEX}) {
        m_Res->Grade(key).OnClick(Late(this, &Form::OnClickGradeToNext));
        m_Res->Grade(key).SetActive(false);
    }
    auto& chance = Ui(eUI::CHANCE);
    chance.SetText(0, ComMes(common_EventMessage013));
    for (auto [button, text] : {std::pair{Btn::Btn00, 2079}, {Btn::Btn01, 2080}, {Btn::Btn02, 2078}})
        chance.SetBtnText(button, ComMes(text));
    chance.AfterClick(
        Late(this,
             [this](eUiBtnType type) {
                 if (type == Btn::Btn02 && !ScratchDraw::CanPay(*m_QuestOpData, m_Gold)) return;
                 CloseChance(type == Btn::Btn00 ? Action([this] { Leave(OnFinishedToTop); })
                             : type == Btn::Btn01
                                 ? Action([this] { Leave(OnFinishedToGacha); })
                                 : Action([this] { m_FastRepeatFlag ? OpenRepeatDialog() : OpenRetryDialog(); }));
             }));
    chance.SetActive(false);
    SetupInfo();
    SetupBox();
    SetupGrade();
    SetTouch(false);
    m_initForm = true;
}

void Form::ContRelease() {
    m_BackKey.Clear();
    HomeForm::ContRelease();
}
void Form::SetActive(bool active) {
    if (m_Res && m_Res->IsThere()) m_Res->SetTouch(active);
}
void Form::SetTouch(bool on) {
    m_TouchOn = on;
    auto& root = Ui(eUI::ROOT);
    for (int32_t button : {Btn::Btn01, Btn::Btn02})
        root.SetButtonForceOff(static_cast<eUiBtnType>(button), on && !m_FastRepeatFlag);
    root.SetButtonEnableTouch(Btn::Btn00, on || m_FastRepeatFlag);
    for (size_t box = 0; box < m_Res->m_boxFoilObjectList.size(); ++box)
        Box(box).SetButtonEnableTouch(Btn::Btn00, on && !IsOpened(box));
}

void Form::Sound(eSeSys se, float wait) { m_Sounds.push_back({se, wait}); }
void Form::ContWaitMain() {
    for (auto& sound : m_Sounds)
        if ((sound.rest -= GameUpdate::GetFrameSec()) <= 0) GameSound::Instance()->PlaySeSys(sound.se);
    std::erase_if(m_Sounds, [](auto& sound) { return sound.rest <= 0; });
}

void Form::Open() {
    m_isAutoOpen = false;
    SetupBox();
    SetupGrade();
    SetFastRepeat(m_FastRepeatFlag);
    Ui(eUI::ROOT).SetSibilingLayerAnime("root_m_scratch_sw_set_m_scratch", "go_in", "st_in", false, {},
                                        Late(this, [this] {
                                            m_Playing = true;
                                            SetTouch(true);
                                            Ui(eUI::ROOT).SetLayerAnime(SHEET, "s_00", "e_00", true);
                                            if (m_FastRepeatFlag) ExecAllOpen(true);
                                        }));
}

void Form::SetupBox() {
    for (size_t box = 0; box < m_Res->m_boxFoilObjectList.size(); ++box) {
        auto& panel = Box(box);
        panel.SetImageDisp(MARK, false);
        panel.SetLayerAnime(OPEN, "s_00", "s_00", false);
        panel.SetLayerAnime(REACH, "s_00", "s_00", false);
        panel.SetLayerAnime(POINT, "s_00", "s_00", false);
    }
}

// --- The boxes

bool Form::IsOpened(size_t box) const { return std::ranges::find(m_openedBoxList, box) != m_openedBoxList.end(); }

void Form::PressedRoot(eUiBtnType type) {
    if (type == Btn::Btn00) {
        if (m_FastRepeatFlag) return SetFastRepeat(false);
        if (m_Playing && m_openBoxAnimCount == 0) OpenRepeatDialog();
    }
    if (!m_Playing || !m_TouchOn) return;
    if (type == Btn::Btn01) ExecAllOpen(false);
    if (type != Btn::Btn02) return;
    Ui(eUI::INFO).SetActive(true);
    Ui(eUI::INFO).SetInOutAnimInReq();
    m_BackKey.Set(Late(this, [this] { Ui(eUI::INFO).SetInOutAnimOutReq(), m_BackKey.Clear(); }));
}

void Form::OnClickBox(size_t box) {
    if (m_Playing && m_TouchOn && !IsOpened(box) && m_openedBoxList.size() < m_Card.Stop()) OpenBox(box);
}

void Form::OpenBox(size_t box) {
    using Kind = ScratchCard::BoxIconType;
    const size_t position = m_openedBoxList.size();
    const auto picture = m_Card.At(position);
    const bool late = position >= m_Card.Stop();  // it is only shown what was there
    auto& panel = Box(box);
    panel.SetButtonEnableTouch(Btn::Btn00, false);
    panel.SetImageDisp(MARK, picture.kind != Kind::Continue);
    panel.SetTextureSlice(MARK, Mark(picture.image, late && picture.kind == Kind::Hit ? "_miss" : ""));
    panel.SetTextureSlice("img_m_scratch_mark_base", Mark(5, late ? "_miss" : ""));
    if (picture.kind >= Kind::Hit && picture.kind <= Kind::Stop)
        Sound(picture.kind == Kind::Hit    ? eSeSys::SCRATCH_HIT
              : picture.kind == Kind::Stop ? eSeSys::SCRATCH_STOP
                                           : eSeSys::SCRATCH_CONTINUE,
              0.6f);
    if (picture.kind == Kind::Hit) panel.SetLayerAnime(POINT, "s_00", "e_00", false);
    m_openedBoxList.push_back(box);
    ++m_openBoxAnimCount;
    if (m_openedBoxList.size() == m_Card.Stop()) SetTouch(false);
    panel.SetLayerAnime(OPEN, "s_00", "e_00", false, {}, Late(this, &Form::OnAnimEndBoxOpen));
}

// In columns, from the left.
void Form::OpenRest(size_t until) {
    std::vector<std::pair<Vec2, size_t>> closed;
    for (size_t box = 0; box < m_Res->m_boxFoilObjectList.size(); ++box)
        if (!IsOpened(box)) {
            const Vec3 at = Box(box).Root()->Position();
            closed.push_back({{std::trunc(at.x), -std::trunc(at.y)}, box});
        }
    std::ranges::sort(closed, {}, [](auto& one) { return std::pair{one.first.x, one.first.y}; });
    for (auto& [at, box] : closed)
        if (m_openedBoxList.size() < until) OpenBox(box);
}
void Form::ExecAllOpen(bool automatic) {
    m_isAutoOpen = automatic;
    SetTouch(false);
    OpenRest(m_Card.Stop());
    if (m_Card.Stop() == 0) ++m_openBoxAnimCount, OnAnimEndBoxOpen();
}

void Form::PlayReachEffect() {
    for (size_t position = 0; position < m_openedBoxList.size(); ++position)
        if (m_Card.IsReach(position, m_openedBoxList.size()))
            Box(m_openedBoxList[position]).SetLayerAnime(REACH, "s_00", "e_00", true);
    const int32_t reaches = m_Card.GetReachNum(m_openedBoxList.size());
    if (std::exchange(m_reachCount, reaches) < reaches) Sound(eSeSys::SCRATCH_REACH);
}

void Form::OnAnimEndBoxOpen() {
    if (--m_openBoxAnimCount > 0) return;
    if (m_openedBoxList.size() < m_Card.Stop()) return PlayReachEffect();
    for (size_t box : m_openedBoxList) Box(box).SetLayerAnime(REACH, "s_00", "s_00", false);
    Ui(eUI::ROOT).SetLayerAnime(SHEET, "e_00", "e_00", false);
    if (const size_t boxes = m_Res->m_boxFoilObjectList.size(); m_openedBoxList.size() < boxes) return OpenRest(boxes);
    for (size_t position = 0; position < std::min(m_Card.Stop(), m_openedBoxList.size()); ++position)
        if (m_Card.WinningImage() > 0 && m_Card.At(position).image == m_Card.WinningImage())
            Box(m_openedBoxList[position]).SetTextureSlice(MARK, Mark(m_Card.WinningImage(), "_hit"));
    Sound(m_Card.IsBlank()  ? eSeSys::SCRATCH_LOSE
          : m_Card.IsHigh() ? eSeSys::SCRATCH_WIN_HIGH
                            : eSeSys::SCRATCH_WIN_LOW);
    auto& grade = m_Res->Grade(m_Card.GradeKey());
    grade.SetActive(true);
    grade.SetButtonEnableTouch(Btn::Scr, false);  // until all of it can be seen
    grade.SetAnimeSpeed(m_FastRepeatFlag ? FAST_REPEAT_ANIM_SPEED : 1);
    const std::string panel = Layer(m_Card.GradeKey(), nullptr);
    grade.SetLayerAnime(panel, "s_00", "e_00", false);
    grade.SetSibilingLayerAnime(panel, "s_00", "e_00", false, {}, Late(this, &Form::OnAnimEndGradeOpen));
}

// --- The grade

void Form::SetupGrade() {
    constexpr int32_t LIGHTS = 6;
    auto& grade = m_Res->Grade(m_Card.GradeKey());
    std::string text;
    for (auto& reward : m_resDrawScratch.rewardList) {
        std::string count = UtilGame::GetNumberMsgComma(reward.count);
        const bool points = reward.kind == eRewardKind::ITEM && reward.value == m_QuestOpData->itemId3;
        if (points && m_resDrawScratch.addScratchPoint > 0)
            count += "(+" + ToText(m_resDrawScratch.addScratchPoint) + "pt)";
        Join(text, ComMes(common_EventScratchItemNameAndNum, {RewardName(reward.kind, reward.value), count}));
    }
    grade.SetText(0, text.empty() ? "" : ComMes(common_EventScratchRewardGet, {text}));
    if (m_Card.GradeKey() != ScratchCard::LAW_GRADE_INDEX) return;
    // The low ones share a panel; each has a title and a light of its own.
    grade.SetTextureSlice("img_m_scratch_hit4_text", "img_m_scratch_hit" + ToText(m_resDrawScratch.grade) + "_text");
    for (int32_t low = ScratchCard::LAW_GRADE_INDEX; low <= LIGHTS; ++low)
        for (const char* light : {"_1", "_2"})
            grade.SetImageDisp("img_m_scratch_hit_ef_" + ToText(low) + light, low == m_resDrawScratch.grade);
}

void Form::OnAnimEndGradeOpen() {
    const int32_t key = m_Card.GradeKey();
    auto& grade = m_Res->Grade(key);
    grade.SetLayerAnime(Layer(key, "_sw_anim_home_next_touch"), "logo_act", "loen_act", true);
    grade.SetLayerAnime(Layer(key, "_ef_hit1_ef_03_00"), "s_00", "e_00", true);
    if (m_FastRepeatFlag) return OnClickGradeToNext();
    grade.SetButtonEnableTouch(Btn::Scr, true);
    m_BackKey.Set(Late(this, &Form::OnClickGradeToNext));
}
void Form::OnClickGradeToNext() {
    auto& grade = m_Res->Grade(m_Card.GradeKey());
    if (!std::exchange(m_Playing, false)) return;
    m_BackKey.Clear();
    grade.SetSibilingLayerAnime(Layer(m_Card.GradeKey(), nullptr), "s_02", "e_02", false, {}, Late(this, [this] {
                                    m_Res->Grade(m_Card.GradeKey()).SetActive(false);
                                    AfterGrade();
                                }));
}

void Form::SetupInfo() {
    constexpr int32_t ROWS = 6;
    constexpr const char* POINT_MARKS[] = {"img_m_scratch_mark_04", "img_m_scratch_mark_03", "img_m_scratch_mark_02"};
    auto& info = Ui(eUI::INFO);
    info.SetInOutLayer(INFO);
    info.OnClick(Late(this, [this] { Ui(eUI::INFO).SetInOutAnimOutReq(), m_BackKey.Clear(); }));
    const auto& pictures = m_QuestOpData->scratchPictureList;
    info.SetText(10, ComMes(common_EventScratchInfoDetails1));
    info.SetText(11, pictures.empty()
                         ? ""
                         : ComMes(common_EventScratchInfoDetails2, {UtilGame::GetNumberMsgComma(pictures[0].point)}));
    for (size_t i = 0; i < std::size(POINT_MARKS); ++i) {
        const bool shown = i < pictures.size() && pictures[i].point > 0;
        info.SetLayerDisp(std::string("sw_set_m_scratch_info_02_") + POINT_MARKS[i], shown);
        if (shown) info.SetTextureSlice(POINT_MARKS[i], Mark(pictures[i].imageId));
    }
    info.SetText(12, ComMes(common_EventScratchInfoDetails3, {3}));
    info.SetText(15, ComMes(common_EventScratchButtonRewardTitle));
    for (int32_t grade = 1; grade <= ROWS; ++grade) {
        std::string text;
        const ScratchGradeList* first = nullptr;
        for (auto& line : m_gradeList) {
            if (line.grade != grade) continue;
            if (!first) first = &line;
            if (const auto name = RewardName(line.kind, line.value); line.kind != 0 && !name.empty())
                Join(text, ComMes(common_EventScratchItemNameAndNum, {name, UtilGame::GetNumberMsgComma(line.count)}));
            if (line.point > 0)
                Join(text, ComMes(common_EventScratchPointNum, {UtilGame::GetNumberMsgComma(line.point)}));
        }
        const std::string row = "sub_m_scratch_info_dtl_" + ToText(grade);
        info.SetLayerDisp(row, first);
        if (!first) continue;
        info.SetTextureSlice("mark_" + ToText(grade), Mark(first->imageId));
        info.SetText(20 + grade, ComMes(common_EventScratchInfoDetailsNum, {first->imageCount}) +
                                     ComMes(common_EventScratchInfoDetailsDottedLine));
        info.SetText(grade, text);
    }
    info.SetActive(false);
}

// --- After the card

void Form::AfterGrade() {
    if (m_Cards < 2 || m_resDrawScratch.rewardList.empty()) return AfterRewards();
    constexpr int32_t GRADES = 7;
    using Rewards = ScratchRewardsWindowStack;
    std::vector<Rewards::Row> rows;
    for (int32_t grade = 1; grade <= GRADES; ++grade)
        for (auto& line : m_resDrawScratch.lotteryList)
            if (const int32_t count = ParseInt(line.count, 0); line.grade == grade && count > 0)
                rows.push_back({.text = grade == GRADES
                                            ? ComMes(common_EventScratchMultiRewardDialog03, {count})
                                            : ComMes(common_EventScratchMultiRewardDialog02, {grade, count})});
    for (auto& reward : m_resDrawScratch.rewardList) {
        rows.push_back(Rewards::Reward(reward.kind, reward.value, reward.count));
        if (reward.kind != eRewardKind::ITEM || reward.value != m_QuestOpData->itemId3 ||
            m_resDrawScratch.addScratchPoint < 1)
            continue;
        rows.push_back(Rewards::Reward(reward.kind, reward.value, m_resDrawScratch.addScratchPoint));
        rows.back().text += ComMes(common_EventScratchMultiRewardDialog04);
    }
    MenuMan::MenuStackPush(New<Rewards>(ComMes(common_EventScratchMultiRewardDialog01), std::move(rows),
                                        m_FastRepeatFlag ? FAST_REPEAT_ARRIVAL_DIALOG_WAIT_SEC : 0,
                                        Late(this, &Form::AfterRewards)));
}

void Form::AfterRewards() {
    if (m_resDrawScratch.arrivalRewardList.empty()) return AfterArrival();
    int64_t reached = 0;
    for (auto& arrival : m_QuestOpData->scratchArrivalList)
        if (arrival.point <= m_QuestOpData->scratchPoint) reached = std::max<int64_t>(reached, arrival.point);
    std::vector<ScratchRewardsWindowStack::Row> rows;
    for (auto& reward : m_resDrawScratch.arrivalRewardList)
        rows.push_back(ScratchRewardsWindowStack::Reward(reward.kind, reward.value, reward.count));
    MenuMan::MenuStackPush(New<ScratchRewardsWindowStack>(
        ComMes(common_EventScratchArrivalRewardDialog, {UtilGame::GetNumberMsgComma(reached)}), std::move(rows),
        m_FastRepeatFlag ? FAST_REPEAT_ARRIVAL_DIALOG_WAIT_SEC : 0, Late(this, &Form::AfterArrival)));
}

void Form::AfterArrival() {
    if (IsChance()) return OpenChanceDialog();
    if (!ExecRetryOrRepeat()) Leave(OnFinishedToTop);
}

bool Form::ExecRetryOrRepeat() {
    if (!ScratchDraw::CanPay(*m_QuestOpData, m_Gold)) return false;
    if (!m_FastRepeatFlag) {
        OpenRetryDialog();
    } else if (IsOver(m_QuestOpData->endDt)) {
        Ask({.text = ComMes(common_QuestTimeEnd_Error_Event), .buttons = eAsk::OK}, this,
            [this](eUiBtnType) { Leave(OnFinishedToHome); });
    } else if (OnRequestRepeat) {
        OnRequestRepeat();
    }
    return true;
}

void Form::Leave(const Action& where) {
    Ui(eUI::ROOT).SetInOutAnimOutReq();
    if (where) where();
}

// Who opens card after card can have set that it does not hold him up.
bool Form::IsChance() const {
    return m_resDrawScratch.chanceFlg == 1 && !(m_isAutoOpen && AppPreferences().Int("KEY_SKIPCHANCE") == 1);
}
void Form::OpenChanceDialog() {
    auto& chance = Ui(eUI::CHANCE);
    chance.SetActive(true);
    chance.SetBtnText(Btn::Btn02, ComMes(m_FastRepeatFlag ? common_EventScratchButtonChanceToRepeat
                                                          : common_EventScratchButtonChanceToRetry));
    chance.SetButtonForceOff(Btn::Btn02, ScratchDraw::CanPay(*m_QuestOpData, m_Gold));
    Sound(eSeSys::SCRATCH_CHANCE);
    chance.SetLayerAnime(CHANCE, "s_00", "e_00", false, {},
                         Late(this, [this] { Ui(eUI::CHANCE).SetLayerAnime(CHANCE, "s_01", "e_01", true); }));
}
void Form::CloseChance(Action then) {
    Ui(eUI::CHANCE).SetLayerAnime(CHANCE, "s_02", "e_02", false, {}, Late(this, [this, then] {
                                      Ui(eUI::CHANCE).SetActive(false);
                                      then();
                                  }));
}

void Form::OpenRetryDialog() {
    ScratchDraw::Open(*m_QuestOpData, m_Gold, Late(this, [this] { Leave(OnFinishedToRetry); }),
                      Late(this, [this] { IsChance() ? OpenChanceDialog() : Leave(OnFinishedToTop); }));
}

// --- The quick game

void Form::OpenRepeatDialog() {
    const int32_t ticket = ScratchDraw::PriceOf(*m_QuestOpData, m_Gold).item;
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogUse(eRewardKind::ITEM, ticket, 0, ComMes(common_EventScratchRepeatDialogMain), "",
                                    ComMes(common_CWinCommonHdText01));
        },
        this, &Form::RepeatAnswered);
}
void Form::RepeatAnswered(eUiBtnType answer) {
    const bool yes = answer == Btn::Yes;
    if (m_Playing) {
        if (!yes) return;
        SetFastRepeat(true);
        return ExecAllOpen(true);
    }
    if (!yes || !ExecRetryOrRepeat()) IsChance() ? OpenChanceDialog() : Leave(OnFinishedToTop);
}
void Form::SetFastRepeat(bool on) {
    m_FastRepeatFlag = on;
    Ui(eUI::ROOT).SetBtnText(Btn::Btn00,
                             ComMes(on ? common_EventScratchButtonRepeatStop : common_EventScratchButtonRepeatStart));
    Ui(eUI::ROOT).SetAnimeSpeed(on ? FAST_REPEAT_ANIM_SPEED : 1);
    SetTouch(m_TouchOn);
}
