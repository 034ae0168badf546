#include "features/events/tower/EventTowerSallyConfirmation.h"

#include <algorithm>

#include "battle/GameBattle.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasText.h"
#include "features/events/NetTowerCache.h"
#include "features/raid/UtilRaid.h"
#include "framework/screen/MenuMan.h"
#include "scenes/SceneHome.h"
#include "ui/BoostForms.h"

using Form = EventTowerSallyConfirmationForm;
using Btn = eUiBtnType_;

namespace {
NetTowerCache& Tower() { return *NetTowerCache::Instance(); }
}  // namespace

Form::EventTowerSallyConfirmationForm(int32_t difficulty, bool boost)
    : SallyWindowForm({.layout = "m_quest/root_m_quest_start_tower",
                       .place = "m_quest_unit_",
                       .type = DeckEditType::TOWER,
                       .name = 9,
                       .power = 10,
                       .leader = 12,
                       .costs = 14,
                       .starts = {Btn::Decide, Btn::Btn10}}),
      m_Difficulty(difficulty),
      m_BoostFlg(boost) {
    if (m_BoostFlg) m_BoostRes = New<BoostDtlRes>();
}
Form::~EventTowerSallyConfirmationForm() = default;
void Form::ContRelease() {
    if (auto badge = std::exchange(m_BoostForm, nullptr)) badge->Destroy();
    if (auto badge = std::exchange(m_BoostRes, nullptr)) badge->Destroy();
    SallyWindowForm::ContRelease();
}

// --- What it shows

void Form::Fill() {
    auto& window = Window();
    SallyWindowForm::Fill();
    window.SetLayerAnime("sw_set_m_quest_start_tower_anim_m_quest_arrow", "logo_act", "loen_act", true);
    window.SetText(32, UiMes(ui_QuestStartConfirmation));
    window.SetText(35, "消費イベントスタミナ");
    for (auto [button, words] : {std::pair{Btn::Cancel, 2}, {Btn::Decide, 181}, {Btn::Btn05, 190}, {Btn::Btn10, 370}})
        window.SetBtnText(button, UiMes(words));
    for (int32_t text : {35, 38})
        if (auto* words = window.GetText(text)) words->SetItalic(true);
    Cont();
}
bool Form::IsFilled() const { return SallyWindowForm::IsFilled() && (!m_BoostRes || m_BoostRes->IsReady()); }
void Form::FillList() {
    SallyWindowForm::FillList();
    if (!m_BoostRes) return;
    Window().SetAddView(m_BoostRes->UiObject(), "sw_set_m_quest_start_tower_c_parts_boost_dtl");
    m_BoostForm = New<BoostDtlForm>();
    m_BoostForm->SetResBase(m_BoostRes);
    m_BoostForm->AddBoostType(BoostDtlForm::eBoostType::STAMINA_CUT);
    m_BoostForm->StartBoostAnime();
}

void Form::Cont() {
    auto& window = Window();
    const int32_t now = Tower().eventStamina(), max = Tower().eventStaminaMax();
    const float part = max < 1 ? 0 : static_cast<float>(now) / static_cast<float>(max);
    window.SetText(36, UtilRaid::GetRaidEventCostText(now, max));
    window.SetText(37, Tower().eventStaminaRecoverTimeStr());
    window.SetSibilingLayerAnimeLabelPer("sw_anim_eventstamina_timegauge_gage_m_gvg_hp_bar", "go_in", "st_in",
                                         std::clamp(part, 0.0f, 1.0f));
    const char* colour = !Tower().CouldSally(m_Difficulty) ? "red" : m_BoostFlg ? "orange" : "white";
    window.SetText(38, "<color=" + std::string(colour) + ">" + ToText(Tower().GetQuestCost(m_Difficulty)) + "</color>");
}

// --- What the player does

void Form::PushBtn(eUiBtnType type) {
    switch (static_cast<int32_t>(type)) {
        case Btn::Cancel:
            return Close();
        case Btn::Btn10:
        case Btn::Decide:
            return Sally(type == Btn::Btn10);
        case Btn::Btn05:
            return EditCorps();
        case Btn::Btn03:
            return TurnCorps(-1);
        case Btn::Btn04:
            return TurnCorps(1);
        case Btn::Btn31:
            return Recover();
        default:
            break;
    }
}

void Form::Sally(bool repeat) {
    const auto* quest = Tower().Quest(m_Difficulty);
    if (!quest) return;
    if (!Tower().CouldSally(m_Difficulty)) return Recover();
    SetActive(false);
    GameBattle::SetParamBeforeTowerBattle(quest->userQuestId, Tower().Folder()->mFolderId, quest->mQuestId,
                                          GameUser::m_SelectTowerCorpsNo);
    GameBattle::SetQuestParam(false, "", 0, quest->sallyType, quest->sallyItemId, quest->cost, quest->beforeDramaId,
                              quest->afterDramaId, {});
    if (repeat) GameBattle::SetBtlAutoRepeat();
    SceneHome::Transition(SceneHome::SceneTab::BATTLE_SCENE);
}

MenuUseItemStack::sArgument Form::Recovery() {
    MenuUseItemStack::sArgument argument;
    argument.UseType = MenuUseItemStack::eUseType::TOWER;
    argument.GetNowValue = [] { return Tower().eventStamina(); };
    argument.GetMaxValue = [] { return Tower().eventStaminaMax(); };
    return argument;
}
void Form::Recover() { MenuMan::MenuStackPush(New<MenuUseItemStack>(Recovery(), Tower().GetQuestCost(m_Difficulty))); }

Ptr<HomeWindowForm> EventTowerSallyConfirmationMenuStack::CreateForm() {
    return New<EventTowerSallyConfirmationForm>(m_Param.diffuculty, m_Param.boostFlg);
}
