#include "features/events/scratch/ScratchRewardsWindow.h"

#include "data/messages/GameMessage.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/RewardCard.h"
#include "ui/UiVariableSizeScrollList.h"
#include "ui/home/HomeUtil.h"

namespace {
using Row = ScratchRewardsWindowStack::Row;

class EventScratchMultiRewardCell : public UiScrollCell {
public:
    void Create(const ScrollValue&) override {
        m_UiObject = CreateUi("Layout/m_scratch/sub_m_scratch_reward_layout_root");
        m_Card.Load();
    }
    bool IsReady() override { return UiScrollCell::IsReady() && m_Card.IsReady(); }
    void Release() override {
        UiScrollCell::Release();
        m_Card.Release();
    }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override {
        m_Card.AddTo(*m_UiObject, "sw_temp_res_card_item_00_res_card_item_00");
        UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
    }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        const Row& row = **item.Get<const Row*>();
        const bool reward = row.kind != 0;
        m_UiObject->SetLayerDisp("reward", reward);
        m_UiObject->SetText(0, reward ? row.text : "");
        m_UiObject->SetText(1,
                            reward ? ComMes(common_ZoveradPresentCount, {UtilGame::GetNumberMsgComma(row.count)}) : "");
        m_UiObject->SetText(2, reward ? "" : row.text);
        reward ? m_Card.Show(row.kind, row.value) : m_Card.Hide();
        m_UiObject->SetActive(true);
        UpdateOffset(scrollRect, offsetX, offsetY);
    }

private:
    RewardCard m_Card;
};

class ScratchRewardsWindowForm : public HomeWindowForm {
public:
    ScratchRewardsWindowForm(std::string title, std::vector<Row> rows, float closeSec)
        : HomeWindowForm({"m_scratch/root_m_scratch_rewards"}),
          m_Title(std::move(title)),
          m_Rows(std::move(rows)),
          m_CloseSec(closeSec) {}

protected:
    void Fill() override {
        constexpr int32_t CELLS = 8;
        Window().SetText(0, m_Title);
        m_List = CreateList<UiVariableSizeScrollList>();
        m_List->Initialize<EventScratchMultiRewardCell>(CELLS, 1, 0, 0, 0, 0);
    }
    void FillList() override {
        m_List->SetItemList(
            static_cast<int32_t>(m_Rows.size()),
            Late(this, [this](int32_t i) -> ScrollValue { return const_cast<const Row*>(&m_Rows[size_t(i)]); }), true);
    }
    void Cont() override {
        if (m_CloseSec > 0 && (m_CloseSec -= GameUpdate::GetFrameSec()) <= 0) Close();
    }

private:
    const std::string m_Title;
    std::vector<Row> m_Rows;
    float m_CloseSec;
    Ref<UiVariableSizeScrollList> m_List;
};
}  // namespace

Row ScratchRewardsWindowStack::Reward(int32_t kind, int32_t value, int32_t count) {
    Row row{.kind = kind, .value = value, .count = count};
    std::string number;
    HomeUtil::SetItemText(static_cast<eRewardKind>(kind), value, count, row.text, number);
    return row;
}
Ptr<HomeWindowForm> ScratchRewardsWindowStack::CreateForm() {
    auto form = New<ScratchRewardsWindowForm>(m_Title, m_Rows, m_CloseSec);
    form->Gone = m_Closed;
    return form;
}
