// The dice of EventCirclingLayoutForm.
#include <algorithm>

#include "assets/GameSound.h"
#include "engine/base/Number.h"
#include "features/events/board/EventCirclingLayoutForm.h"

using Form = EventCirclingLayoutForm;

struct Form::Die {
    eUI panel;
    const char *layer, *image, *parent, *slice, *place;
    static const Die ALL[];
};

namespace {
constexpr const char *FIRST = "root_m_event_rote_dice_pos_cc_sub_m_event_rote_dice_1",
                     *SECOND = "root_m_event_rote_dice_pos_cc_sub_m_event_rote_dice_w_2";
constexpr auto SCREEN = eUiBtnType::Scr;
}  // namespace

#define DICE(Panel, Name, ...) \
    { eUI::Panel, "sub_m_event_rote_dice_" Name "_img_m_event_rote_dice_3_2", __VA_ARGS__ }
const Form::Die Form::Die::ALL[] = {
    DICE(SUB_DICE_1, "1", "layer", "img_m_event_rote_confirmdice", "img_m_event_rote_confirmdice_", FIRST),
    DICE(SUB_DICE_1_R, "r_1", "img_m_event_rote_confirmdice_r1", "", "img_m_event_rote_confirmdice_r", FIRST),
    DICE(SUB_DICE_1_W, "w_1", "img_m_event_rote_confirmdice_w1", "", "img_m_event_rote_confirmdice_w", FIRST),
    DICE(SUB_DICE_2_W, "w_2", "img_m_event_rote_confirmdice_w1", "", "img_m_event_rote_confirmdice_w", SECOND)};
#undef DICE

void Form::AddDice() {
    for (auto& die : Die::ALL) {
        Ui(eUI::CC3).SetAddView(&Ui(die.panel), die.place);
        Ui(die.panel).SetActive(false);
    }
    Ui(eUI::CC3).SetActive(false);
}

void Form::DiceThrow(int32_t diceNumber, int32_t diceNumber2, bool item) {
    enum { PLAIN, ITEM, DOUBLE_1, DOUBLE_2 };
    m_Mode = MODE::DICE_THROW;
    m_Dice.clear();
    const auto& all = Die::ALL;
    if (diceNumber > 0) m_Dice.push_back(&all[diceNumber2 > 0 ? DOUBLE_1 : item ? ITEM : PLAIN]);
    if (diceNumber2 > 0) m_Dice.push_back(&all[DOUBLE_2]);
    auto& stage = Ui(eUI::CC3);
    stage.SetActive(true);
    stage.SetButtonEnableTouch(SCREEN, true);
    for (auto& die : all) {
        auto& panel = Ui(die.panel);
        const bool rolls = std::ranges::find(m_Dice, &die) != m_Dice.end();
        panel.SetActive(rolls);
        if (!rolls) continue;
        stage.SetLayerDisp(die.place, true);
        const int32_t pips = die.place == SECOND ? diceNumber2 : diceNumber;
        panel.SetTextureSlice(die.image, die.slice + ToText(pips), die.parent);
        panel.SetLayerAnime(die.layer, "go_in", "st_in", false);
    }
    m_DiceLoopSeNo = GameSound::Instance()->PlaySeEventLoop(eSeEvent::EVENT_CMN_021_SUGO_DICE_ROLLING_LOOP);
    UpdateRemainMoveOnNum(diceNumber + diceNumber2);
}

// A touch shows the faces at once.
void Form::ContDice() {
    auto* sound = GameSound::Instance();
    const auto panel = [this](const Die* die) -> GameUiObject& { return Ui(die->panel); };
    const bool rolling =
        std::ranges::any_of(m_Dice, [&](auto* die) { return panel(die).ChkLayerAnimePlaying(die->layer); });
    if (rolling) {
        auto& first = *m_Dice[0];
        const float at = panel(&first).GetAnimeCount(first.layer);
        const auto reached = [&](const char* label) {
            return at >= panel(&first).GetAnimeLabelKeyFrame(first.layer, label);
        };
        if (m_Touched && !reached("act_1")) {
            sound->StopSeEventLoop(std::exchange(m_DiceLoopSeNo, -1));
            sound->StopAcbSe();
            for (auto* die : m_Dice) panel(die).SetLayerAnime(die->layer, "act_1", "st_in", false);
        } else if (m_DiceLoopSeNo >= 0 && reached("act_0")) {
            sound->StopSeEventLoop(std::exchange(m_DiceLoopSeNo, -1));
            sound->PlaySeEvent(m_Dice.size() > 1 ? eSeEvent::EVENT_CMN_023_SUGO_DICE_ROLL_OPEN02
                                                 : eSeEvent::EVENT_CMN_022_SUGO_DICE_ROLL_OPEN01);
        }
        return;
    }
    if (m_DiceLoopSeNo >= 0) sound->StopSeEventLoop(std::exchange(m_DiceLoopSeNo, -1));
    Ui(eUI::CC3).SetButtonEnableTouch(SCREEN, false);
    Ui(eUI::CC3).SetActive(false);
    m_Mode = MODE::UPDATE;
    if (DiceResultEndFunc) DiceResultEndFunc();
}

void Form::UpdateRemainMoveOnNum(int32_t num) {
    if (num < 0) return;
    constexpr const char* SLICE = "img_m_event_rote_txt_masu_num_0";
    auto& counter = Ui(eUI::TR1);
    counter.SetTextureSlice("img_m_event_rote_txt_masu_num_a", SLICE + ToText(num % 10));
    counter.SetImageDisp("img_m_event_rote_txt_masu_num_b", num > 9);
    counter.SetTextureSlice("img_m_event_rote_txt_masu_num_b", SLICE + ToText(num / 10 % 10));
}
