// The drinks that may be ordered with a question: each helps once.
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "features/salon/talk/SalonFormLecture.h"
#include "game/UtilGame.h"
#include "story/GameTuto.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiPasteMarking.h"

namespace {
using Effect = SalonDefine::eOrderEffect;
constexpr const char *YELLOW = "<color=#ffc406>", *RED = "<color=#ff0000>", *GREY = "<color=#666666>",
                     *END = "</color>";
constexpr const char* m_IconTextureArray[Effect::NUM] = {
    "img_m_guild_club_order_icon_00", "img_m_guild_club_order_icon_01", "img_m_guild_club_order_icon_03",
    "img_m_guild_club_order_icon_00", "img_m_guild_club_order_icon_02", "img_m_guild_club_order_icon_00"};
constexpr int32_t TITLE = 1591, MONEY_TEXT = 7, MORE_TIME = 10, MONEY_FRAMES = 30;
constexpr int64_t MONEY_SHOWN = 9'999'999'999;

void Offer(GameUiObject& menu, bool enable) { menu.SetButtonForceOff(eUiBtnType::Btn00, enable); }
}  // namespace

int32_t SalonFormLecture::OrderSelectNo() const {
    const auto slot = static_cast<size_t>(m_OrderSelectNo);
    return slot < m_CurrentOrderList.size() ? m_CurrentOrderList[slot].m_No : 0;
}

void SalonFormLecture::SelectOrder(int32_t menuNo) {
    if (m_OrderSelectNo >= 0 || m_RetBtnOn || !m_UpdateOrder ||
        static_cast<size_t>(menuNo) >= m_CurrentOrderList.size())
        return;
    SeSys(eSeSys::CABA_DEC);
    m_OrderSelectNo = menuNo;
    LectureOrderBtnEnable(false);
}
void SalonFormLecture::LectureOrderBtnEnable(bool enable) {
    for (int32_t type = eBTN::ORDER_0; type <= eBTN::ORDER_2; ++type)
        Ui("TR").SetButtonEnableTouch(static_cast<eUiBtnType>(type), enable);
}
void SalonFormLecture::OrderEnable(bool show) {
    Ui("TR").SetLayerDisp("root_m_guild_club_lec_tr_anim_m_guild_club_lec_menu", show);
}
void SalonFormLecture::SetOrderButtonEnable(size_t menu, bool enable) {
    SceneObject* root = m_OrderMenuResList[menu]->UiObject()->Root();
    if (SceneObject* face = root ? root->FindBelow(UiButtonAnimeBase::BTN_DEF_RECT_BTN) : nullptr)
        if (auto* image = face->GetBelow<ImageBase>()) image->SetRaycastTarget(enable);
}
void SalonFormLecture::CloseOrderMenu() {
    if (!std::exchange(m_UpdateOrder, nullptr)) return;
    PlayIn("TR", "sw_anim_m_guild_club_lec_menu_set_m_guild_club_lec_menu", "go_out", "st_out");
}

void SalonFormLecture::UpdateOrderMenuInit() {
    OrderEnable(true);
    PlayIn("TR", "sw_anim_m_guild_club_lec_menu_set_m_guild_club_lec_menu", "go_in", "st_in");
    TalkPanel(true);
    m_HostessInfo->SetTouchEnable(false);
    m_CurrentOrderList.clear();
    for (auto& order : m_OrderDataList)
        if (order.m_GroupNo == Question().m_GroupNo) m_CurrentOrderList.push_back(order);
    Ui("TR").SetText(eTEXT::ORDER_TITLE, GameMessage::GetComMes(TITLE));

    // The salon's tutorial offers all of them before the player can pay.
    const bool free = InTutorial() && GameTuto::Instance()->GetStepScript() < SalonDefine::TUTO_ORDER_FIRST_STEP;
    for (size_t i = 0; i < m_OrderMenuResList.size(); ++i) {
        GameUiObject& menu = *m_OrderMenuResList[i]->UiObject();
        const bool offered = i < m_CurrentOrderList.size();
        menu.SetActive(offered);
        if (!offered) continue;
        auto& order = m_CurrentOrderList[i];
        const bool paid = free || GameUser::m_Money >= order.m_Price, used = !free && m_OrderUseList[i];
        SetOrderButtonEnable(i, true);
        if (auto* name = menu.GetTextView("con_txts_00")) name->Get<CanvasText>()->SetText(order.m_MenuName);
        if (auto* price = menu.GetTextView("con_txts_01"))
            price->Get<CanvasText>()->SetText((used   ? GREY
                                               : paid ? YELLOW
                                                      : RED) +
                                              UtilGame::GetMoneyMsgComma(order.m_Price, true) + END);
        menu.SetTextureSlice("order_icon",
                             m_IconTextureArray[std::clamp<int32_t>(order.m_EffType, 0, Effect::NUM - 1)]);
        Offer(menu, paid && !used);
    }
    m_UserMoneyValue = GameUser::m_Money;
    ShowMoney();
    m_OrderSelectNo = -1;
    m_UpdateOrder = &SalonFormLecture::UpdateOrderSelect;
}
void SalonFormLecture::ShowMoney() {
    Ui("TR").SetText(MONEY_TEXT, UtilGame::GetMoneyMsgComma(std::min(m_UserMoneyValue, MONEY_SHOWN), false));
}

void SalonFormLecture::UpdateOrderSelect() {
    if (m_OrderSelectNo < 0) return;
    const auto chosen = static_cast<size_t>(m_OrderSelectNo);
    SetOrderResult(m_CurrentOrderList[chosen]);
    m_OrderUseList[chosen] = true;
    for (size_t i = 0; i < std::min(m_CurrentOrderList.size(), m_OrderMenuResList.size()); ++i) {
        GameUiObject& menu = *m_OrderMenuResList[i]->UiObject();
        if (i == chosen) {
            SetOrderButtonEnable(i, false);
            continue;
        }
        Offer(menu, false);
        auto* price = menu.GetTextView("con_txts_01");
        if (auto* text = price ? price->Get<CanvasText>() : nullptr; text && Contains(text->Text(), YELLOW))
            text->SetText(GREY + UtilGame::GetMoneyMsgComma(m_CurrentOrderList[i].m_Price, false) + END);
    }
}

void SalonFormLecture::SetOrderResult(const SalonOrderData& order) {
    OrderEffect(order);
    if (InTutorial()) return CloseOrderMenu();
    m_NetOrder = true;
    m_UpdateOrder = &SalonFormLecture::UpdateOrderNetWait;
}

void SalonFormLecture::OrderEffect(const SalonOrderData& order) {
    const auto value = static_cast<float>(order.m_Reaction.m_Point);
    switch (order.m_EffType) {
        case Effect::EXTENSION:
            m_SelectTime += MORE_TIME;
            break;
        case Effect::UP_MOOD:
            AddMoodPoint(value, 0);
            break;
        case Effect::UP_RATIO:
            m_Mood.m_MoodUpRatio += value * 0.01f;
            break;
        default: {
            const auto wrong = SalonTalkRules::WrongAnswers(Question(), order.m_EffType);
            for (int32_t answer : wrong)
                Ui("BC1").SetButtonEnableTouchAndGray(static_cast<eUiBtnType>(eBTN::NML_SEL_1 + answer), false);
            if (order.m_EffType != Effect::ANSWER || !InTutorial()) break;
            // The tutorial leaves only the right one to be touched.
            for (int32_t answer = 0; answer < 3; ++answer)
                if (std::ranges::find(wrong, answer) == wrong.end())
                    Ui("BC1").SetRaycastTarget("layer", true, "btn", "con_btn_0" + std::to_string(7 + answer));
        }
    }
}

// --- What it cost: the money shown counts down to what is left

void SalonFormLecture::UpdateOrderNetWait() {
    if (m_NetOrder) return;
    m_MoneyTarget = (m_UserMoneyValue - GameUser::m_Money) / MONEY_FRAMES;
    if (m_MoneyTarget == 0) m_UserMoneyValue = GameUser::m_Money;  // too little to count
    m_UpdateOrder = &SalonFormLecture::UpdateOrderMoneyDown;
}
void SalonFormLecture::UpdateOrderMoneyDown() {
    m_UserMoneyValue = std::max<int64_t>(m_UserMoneyValue - m_MoneyTarget, GameUser::m_Money);
    ShowMoney();
}
