#include "presentation/RewardCard.h"

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiObject.h"

std::string RewardCount(int32_t kind, int64_t count, int32_t value) {
    auto* item = kind == eRewardKind::ITEM && value > 0 ? GameParam::GetItemFromDataIdOrNull(value) : nullptr;
    const int32_t type = item ? item->GetParam(ParamItem::TYPE) : 0;
    if (type == eItemKind::STAMP || type == eItemKind::EVENT_PLATE) return {};
    const std::string number = UtilGame::GetNumberMsgComma(count);
    return kind == eRewardKind::MONEY ? number : ComMes(common_ItemNum, {number});
}

void RewardCard::Load(eFrame frame) {
    m_Frame = frame;
    (m_CardI = New<CardILayout>())->SetLayout();
    (m_CardItem = New<CardItemLayout>())->SetLayout();
    // What they lie on takes the touches.
    const auto draw = [](auto* card) { card->SetPicture(), card->SetRaycastTarget(false); };
    m_CardI->SetCallbackInitLayout(draw);
    m_CardItem->SetCallbackInitLayout(draw);
}
bool RewardCard::IsReady() const { return m_CardI && m_CardI->GetIsReadyLayout() && m_CardItem->GetIsReadyLayout(); }
void RewardCard::Release() {
    UtilGame::SafeRelease(m_CardI);
    UtilGame::SafeRelease(m_CardItem);
}
void RewardCard::AddTo(GameUiObject& part, const std::string& exid, const std::string& parent) {
    part.SetAddView(m_CardI->RootLayout(), exid, parent);
    part.SetAddView(m_CardItem->RootLayout(), exid, parent);
}
void RewardCard::Show(int32_t kind, int32_t value) {
    const bool character = kind == eRewardKind::CHARA;
    m_CardI->RootLayout()->SetActive(character);
    m_CardItem->RootLayout()->SetActive(!character);
    if (character) return m_CardI->SetUnitId(value, CardILayout::eDispLeaderType::NONE);
    m_CardItem->SetRewardItem(kind, value);
    if (m_Frame == eFrame::HIDDEN) m_CardItem->SetRenderFlgRare(false);
}
void RewardCard::SetNumber(const std::string& text) {
    m_CardI->SetNumTxt(text);
    m_CardItem->SetItemNumTxt(text);
}
void RewardCard::Hide() {
    m_CardI->RootLayout()->SetActive(false);
    m_CardItem->RootLayout()->SetActive(false);
}
GameUiObject& RewardCard::Character() const { return *m_CardI->RootLayout(); }
