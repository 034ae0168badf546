#include "features/skills/learn/LearnSkillWindows.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/EventTrigger.h"
#include "features/skills/learn/LearnSKillMov.h"
#include "features/skills/soulboard/SoulBoardAccess.h"
#include "features/status/CardDataUtil.h"
#include "game/UtilGame.h"
#include "net/Refusal.h"
#include "net/commands/Character.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "ui/Ask.h"
#include "ui/UiButtonNotifyBase.h"

namespace {
using Btn = eUiBtnType;
constexpr int32_t FIRST_RARITY = 3, SURE = 100;
constexpr int16_t ITEMS[][2] = {{271, 272}, {332, 333}, {561, 562}};
int32_t ForRarity(int32_t rarity, std::initializer_list<int32_t> messages) {
    return *(messages.begin() + std::clamp(rarity - FIRST_RARITY, 0, 2));
}
}  // namespace

// --- What both windows share

void LearnWindowMenu::Open(GameUiObject* window, const char* layer) {
    m_Window = window, m_IsOpen = true;
    window->SetInOutLayer(layer);
    window->SetCanvasType(GameUiObject::eCanvasType::OVER);
    window->SetInOutAnimInReq();
    window->AfterClick(Late(this, [this](eUiBtnType type) {
        if (m_IsOpen) Pressed(type);
    }));
    m_BackKey.Set(Late(this, [this] { Close(); }));
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
}
void LearnWindowMenu::Close(std::function<void()> then) {
    if (!std::exchange(m_IsOpen, false)) return;
    m_IsClosing = true, m_Then = std::move(then);
    m_BackKey.Clear();
    m_Window->SetInOutAnimOutReq();
}
void LearnWindowMenu::SetActive(bool active) {
    MenuHomeBase::SetActive(active);
    if (m_Window) m_Window->SetRaycastTargetTemp(active);
}
void LearnWindowMenu::ContMain() {
    if (!m_IsClosing || !m_Window || !m_Window->ChkInOutAnimOutComp()) return;
    m_IsClosing = false;
    const auto then = std::exchange(m_Then, {});
    MenuMan::MenuStackPop();
    if (then) then();
}

// --- Items

void LearnSkillItemWinRes::ContLoad() {
    m_UiObj = CreateUI("Layout/m_learn_skill_win/root_m_learn_skill_win_item_layout_root", eCanvasType::NONE);
    for (auto& item : m_Items) item = New<CardItemLayout>(), item->SetLayout();
}
void LearnSkillItemWinRes::Destroy() {
    UtilGame::SafeReleaseArray(m_Items);
    HomeResBase::Destroy();
}

std::array<int16_t, 2> LearnSkillItemWinMenu::ItemsFor(int32_t rarity) {
    if (rarity < FIRST_RARITY || rarity > FIRST_RARITY + 2) return {};
    const auto& pair = ITEMS[rarity - FIRST_RARITY];
    return {pair[0], pair[1]};
}

void LearnSkillItemWinMenu::ResInsert() {
    m_Res = ResCreate<LearnSkillItemWinRes>();
    MenuHomeBase::ResInsert();
}
void LearnSkillItemWinMenu::FormInsert() {
    auto& window = *m_Res->m_UiObj;
    const auto items = ItemsFor(m_Choice.Rarity());
    m_Choice.items = {items[0], items[1]}, m_Choice.counts = {0, 0};
    const int32_t room = SURE - m_Choice.Rate();
    window.SetBtnText(Btn::Btn00, ComMes(common_GvGBtlButton_Complete));
    window.SetBtnText(Btn::Cancel, ComMes(common_Cancel));
    window.SetText(0, ComMes(common_ItemUseMessage007));
    window.SetText(1, GameMessage::GetUiMes(ForRarity(m_Choice.Rarity(), {470, 535, 616})));
    for (size_t i = 0; i < 2; ++i) {
        window.SetAddLayout("res_card_item_" + ToText(int32_t(i) + 1), m_Res->m_Items[i]->RootLayout());
        m_Res->m_Items[i]->SetItemId(items[i]);
        const auto* item = GameParam::GetItemFromDataId(items[i]);
        window.SetText(i ? 5 : 3, items[i] > 0 ? item->GetItemName() : std::string());
        const int32_t rate = items[i] > 0 ? GameParam::GetSkillLearnItemRate(items[i], m_Choice.Rarity()) : 0;
        m_Limits[i] = rate > 0 ? std::min(room / rate, GameUser::GetOwnerItemNumFromDbId(items[i])) : 0;
    }
    for (size_t i = 0; i < 2; ++i) {
        auto* row = window.Root()->FindBelow("set_m_learn_skill_slider_" + ToText(i + 1) + " (AbsoluteLayout)");
        auto* gauge = row ? row->FindBelow("anim_m_guild_inv_gage (AbsoluteLayout)") : nullptr;
        if (!gauge) continue;
        for (auto event : {ePointerEvent::DOWN, ePointerEvent::DRAG})
            gauge->GetOrAdd<EventTrigger>()->Add(
                event, Late(this, [this, i](const PointerData& pointer) {
                    SlideGauge(i, Canvas::ToCanvas(pointer.m_Position).x + Canvas::BASE_SIZE.x / 2);
                }));
    }
    Refresh();
    Open(&window, "root_m_learn_skill_win_item_set_m_learn_skill_win_item");
}

void LearnSkillItemWinMenu::Refresh() {
    auto& window = *m_Res->m_UiObj;
    window.SetText(2, GameMessage::GetUiMes(ui_SkillInheritanceRate, {m_Choice.Rate()}));
    for (size_t i = 0; i < 2; ++i) {
        const int32_t used = m_Choice.counts[i], held = GameUser::GetOwnerItemNumFromDbId(m_Choice.items[i]);
        window.SetText(i ? 6 : 4,
                       GameMessage::GetUiMes(ui_LearnSkillHaveItem, {UtilGame::GetNumberMsgComma(held),
                                                                     UtilGame::GetNumberMsgComma(held - used)}));
        window.SetText(i ? 11 : 10, GameMessage::GetUiMes(ui_LearnSkillUseItem, {used}));
        const float share = used > 0 ? static_cast<float>(used) / static_cast<float>(m_Limits[i]) : 0;
        for (const char* moved : {"learn_lever_", "learn_bar_"})
            window.SetSibilingLayerAnimeLabelPer(moved + ToText(i + 1), "s_00", "e_00", share);
        window.SetButtonForceOff(i ? Btn::Btn04 : Btn::Btn02, used > 0);
        window.SetButtonForceOff(i ? Btn::Btn05 : Btn::Btn03, used < m_Limits[i] && m_Choice.Rate() < SURE);
    }
}

void LearnSkillItemWinMenu::Pressed(eUiBtnType type) {
    if (type == Btn::Cancel) return Close();
    if (type == Btn::Btn00)
        return Close([choice = m_Choice] { MenuMan::MenuStackPush(New<LearnSkillConfirmWinMenuStack>(choice)); });
    if (type < Btn::Btn02 || type > Btn::Btn05) return;
    const size_t item = type >= Btn::Btn04;
    int32_t& count = m_Choice.counts[item];
    const bool more = type == Btn::Btn03 || type == Btn::Btn05;
    count = std::clamp(count + (more ? 1 : -1), 0, m_Limits[item]);
    Refresh();
}

void LearnSkillItemWinMenu::SlideGauge(size_t item, float x) {
    if (!IsOpen() || !UiButtonNotifyBase::EndClick() || !IsOpen()) return;
    const int32_t at = std::clamp(ToInt(x), SLIDE_LIMIT_LEFT, SLIDE_LIMIT_RIGHT) - SLIDE_LIMIT_LEFT,
                  reach = std::max(m_Limits[item] - m_Choice.counts[1 - item], 0),
                  most = reach * at / (SLIDE_LIMIT_RIGHT - SLIDE_LIMIT_LEFT);
    int32_t& count = m_Choice.counts[item];
    const int32_t before = std::exchange(count, 0);
    while (count < most && m_Choice.Rate() < SURE) ++count;  // one item can bring more than the other
    if (count != before) GameSound::Instance()->PlaySeSys(eSeSys::WORD);
    Refresh();
}

// --- The question

void LearnSkillConfirmWinRes::ContLoad() {
    const auto ui = [this](const char* path) { return CreateUI(path, eCanvasType::NONE); };
    m_UiObj = ui("Layout/m_learn_skill_win/root_m_learn_skill_win_cfm_layout_root");
    for (auto [box, card] :
         {std::pair(&m_CurrentLearnObj, &m_CurrentCardLayout), {&m_NextLearnObj, &m_NextCardLayout}}) {
        *box = ui("Layout/mw_status/sub_mw_status_unit_learnskill_layout_root");
        *card = New<CardILayout>();
        (*card)->SetLayout();
    }
}
void LearnSkillConfirmWinRes::Destroy() {
    for (auto* card : {&m_CurrentCardLayout, &m_NextCardLayout}) UtilGame::SafeRelease(*card);
    HomeResBase::Destroy();
}

void LearnSkillConfirmWinMenu::ResInsert() {
    m_Res = ResCreate<LearnSkillConfirmWinRes>();
    MenuHomeBase::ResInsert();
}
void LearnSkillConfirmWinMenu::FormInsert() {
    auto& window = *m_Res->m_UiObj;
    CardDataUtil::SetCurrentLearnSkillLayout(m_Res->m_CurrentLearnObj, m_Choice.learner, m_Res->m_CurrentCardLayout,
                                             false);
    CardDataUtil::SetNextLearnSkillLayout(m_Res->m_NextLearnObj, m_Choice.source, m_Res->m_NextCardLayout, false);
    window.SetAddLayout("sub_mw_status_unit_learnskill_1", m_Res->m_CurrentLearnObj);
    window.SetAddLayout("sub_mw_status_unit_learnskill_2", m_Res->m_NextLearnObj);
    for (auto* box : {&m_Res->m_CurrentLearnObj, &m_Res->m_NextLearnObj})
        (*box)->SetLayerDisp("sub_mw_status_unit_learnskill_anim_mw_status_fr_2", false);
    window.SetBtnText(Btn::Btn00, GameMessage::GetUiMes(ui_DecideSkillInheritance));
    window.SetBtnText(Btn::Cancel, GameMessage::GetUiMes(ui_DialogCancel));
    window.SetText(0, ComMes(common_BattleResultButtonComfirm));
    const auto* source = GameUser::GetOwnerCharaFromDbId(m_Choice.source)->POwnerChara();
    window.SetText(1, GameMessage::GetUiMes(
                          ForRarity(m_Choice.Rarity(), {471, 536, 617}),
                          {source->GetMasterParam()->GetCardName(), static_cast<int32_t>(m_Choice.materials.size()),
                           m_Choice.counts[0], m_Choice.counts[1]}));
    window.SetText(2, GameMessage::GetUiMes(ui_SkillInheritanceRate, {m_Choice.Rate()}));
    Open(&window, "root_m_learn_skill_win_cfm_set_m_learn_skill_win_cfm");
}

int32_t LearnSkillConfirmWinMenu::ErrorText(int32_t code) {
    return code == eRefusal::NO_CARD ? 489 : CardDataUtil::InUseText(code, 477, 561);
}

void LearnSkillConfirmWinMenu::Pressed(eUiBtnType type) {
    if (type == Btn::Cancel) return Close();
    if (type != Btn::Btn00) return;
    // The request lies over this window: until the reply is there nothing closes it and nothing sends it again.
    using Learn = NetCharacterLearnSkill;
    const auto answered = [this](const Learn::DecodeData& reply, bool success, int32_t code) {
        if (!success) {
            const int32_t text = ErrorText(code);
            return Tell(text > 0 ? GameMessage::GetUiMes(text) : std::string());
        }
        Close([learner = m_Choice.learner, reply] { MenuMan::MenuStackPush(New<LearnSKillMovStack>(learner, reply)); });
    };
    auto access = New<SoulBoardAccess<Learn>>(Learn::Keys{.userCharacterId = m_Choice.learner,
                                                          .learnUserCharacterId = m_Choice.source,
                                                          .materialUserCharacterId = m_Choice.materials,
                                                          .useFunds = 0,
                                                          .itemId = m_Choice.items,
                                                          .itemCount = m_Choice.counts},
                                              Late(this, answered));
    access->m_TellsRefusal = false;
    MenuMan::MenuStackPush(access);
}
