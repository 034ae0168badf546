#include "features/quest/CharaQuestUnlockDialog.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Text.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "presentation/CardILayout.h"
#include "ui/GameUiContDialog.h"
#include "ui/UiScrollList.h"

namespace {
class CharaQuestUnlockDialogCell : public UiScrollCell {
public:
    void Create(const ScrollValue&) override {
        m_UiObject = CreateUi("Layout/c_win/sub_c_win_story_layout_root");
        (m_Card = New<CardILayout>())->SetLayout();
    }
    bool IsReady() override { return UiScrollCell::IsReady() && m_Card->GetIsReadyLayout(); }
    void Release() override {
        UiScrollCell::Release();
        if (m_Card) m_Card->ReleaseLayout();
    }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override {
        m_Card->SetRaycastTarget(false);
        m_UiObject->SetAddLayout("res_card_i", m_Card->RootLayout());
        UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
    }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        constexpr int32_t SHOWN_MAX = 9, CUT_TO = 8;
        const auto* id = item.Get<int32_t>();
        if (!id) return;
        const auto* chara = GameParam::GetCharaFromDataIdOrNull(*id);
        const std::string name = chara ? chara->GetFullName() : "";
        m_UiObject->SetText(0, Units(name) > SHOWN_MAX ? CutUnits(name, CUT_TO) + "…" : name);
        m_UiObject->SetActive(true);
        m_Card->SetUnitId(*id);
        m_Card->SetPicture();
        UpdateOffset(scrollRect, offsetX, offsetY);
    }

private:
    Ptr<CardILayout> m_Card;
};

class CharaQuestUnlockDialogForm : public HomeWindowForm {
public:
    static constexpr int32_t CREATE_PANEL_NUM = 15, SIDE_LINE_UP = 5;
    explicit CharaQuestUnlockDialogForm(std::vector<int32_t> ids)
        : HomeWindowForm({"c_win/root_c_win_story", "c_win/sub_c_win_story"}), m_Ids(std::move(ids)) {}

protected:
    void Fill() override {
        Window().SetText(0, ComMes(2318));
        Window().SetText(1, GameUiContDialog::GetConvHeaderSliceToText("img_c_win_hd_05"));
        // One row stands in the middle.
        const Vec2 room = ScrollSupport()->RangeSize(), panel = UiScrollCell::SizeOf(&Part(1));
        const auto count = static_cast<int32_t>(m_Ids.size());
        Vec2 margin;
        if (count <= SIDE_LINE_UP)
            margin = {std::max((room.x - panel.x * static_cast<float>(count)) / 2, 0.0f), (room.y - panel.y) / 2};
        m_List = CreateList<UiScrollList>();
        m_List->Initialize<CharaQuestUnlockDialogCell>(CREATE_PANEL_NUM, SIDE_LINE_UP, margin.x, margin.y, 0, 0);
    }
    void FillList() override {
        m_List->SetItemList(static_cast<int32_t>(m_Ids.size()),
                            Late(this, [this](int32_t i) -> ScrollValue { return m_Ids[static_cast<size_t>(i)]; }),
                            true);
        m_List->SetEnableScrollH(false);
    }
    void PushBtn(eUiBtnType type) override {
        if (type == eUiBtnType::Ok) Close();
    }

private:
    const std::vector<int32_t> m_Ids;
    Ref<UiScrollList> m_List;
};
}  // namespace

Ptr<HomeWindowForm> MenuCharaQuestUnlockDialogStack::CreateForm() {
    auto form = New<CharaQuestUnlockDialogForm>(m_CharaIds);
    form->Gone = m_Closed;
    return form;
}
