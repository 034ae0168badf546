#include "presentation/DialogReward.h"

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "game/UtilGame.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiObject.h"

namespace {
constexpr auto SIZE = GameUiDialogMain::eDialogSize::SIZE_S;
void ShowArea(bool shown) { GameUiContDialog::Window(SIZE)->SetLayerDisp("rewards", shown, false); }
}  // namespace

DialogReward::DialogReward(int32_t kind, int32_t value, int64_t count, int32_t level, int32_t levelMax)
    : m_Panel(GameUiObject::Create("Layout/c_win/sub_c_win_reward_layout_root", GameUiObject::eCanvasType::NONE)),
      m_Icon(GameUiObject::Create(CardILayoutBase::LAYOUT_PATH, GameUiObject::eCanvasType::NONE)),
      m_Card(New<CardILayoutForm>()),
      m_Name(GameParam::GetRewardNameFromRewardKind(kind, value, true)),
      m_Count(ComMes(kind == eRewardKind::MONEY ? common_RewardText : common_ItemNum,
                     {UtilGame::GetNumberMsgComma(count)})) {
    m_Card->SetLayout(m_Icon);
    m_Card->SetUnitId(value);
    m_Card->SetLv(level, levelMax);
    m_Card->SetDispType(CardILayoutBase::eDispStatusType::LEVEL);
    JobAdd(&DialogReward::Cont);
}

void DialogReward::Cont() {
    if (m_IsShown || !m_Panel || !m_Panel->ChkInitLayout() || !m_Icon->ChkInitLayout()) return;
    auto* scroll = GameUiContDialog::GetDialogScroll(SIZE);
    if (!scroll) return;
    m_IsShown = true;
    m_Panel->SetAddLayout("res_card_i", m_Icon);
    auto* picture = m_Icon->Root();  // smaller than in a list: its level stands below it, in the same row
    picture->SetLocalScale({0.8f, 0.8f, 1});
    picture->SetLocalPosition(picture->LocalPosition() + Vec3{10, 0, 0});
    m_Panel->SetText(0, m_Name);
    m_Panel->SetText(1, m_Count);
    ShowArea(true);
    scroll->BeginAddView();
    scroll->AddView(m_Panel->Root(), 0, POS_Y);
    scroll->EndAddView();
}

void DialogReward::Release() {
    JobDestroy();
    auto* scroll = GameUiContDialog::GetDialogScroll(SIZE);
    if (std::exchange(m_IsShown, false) && scroll) {
        scroll->RemoveAllView(false);
        scroll->EndAddView();
        ShowArea(false);
    }
    if (m_Card) std::exchange(m_Card, nullptr)->Destroy();
    UtilGame::SafeRelease(m_Panel);
    UtilGame::SafeRelease(m_Icon);
}
