#include "features/quest/CharaQuestUnlockDialog.h"

#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "features/quest/QuestDropBalloon.h"
#include "features/quest/QuestSelectTitleForm.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "ui/GameUiContDialog.h"
#include "ui/UiScrollList.h"

namespace {
class CharaQuestUnlockDialogCell : public UiScrollCell {
public:
    static constexpr const char* PANEL = "m_quest/sub_m_quest_list_ch";
    void Create(const ScrollValue&) override { m_UiObject = CreateUi("Layout/" + std::string(PANEL) + "_layout_root"); }
    // How far its quests are is for the map to tell.
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override {
        for (const char* mark : {"img_m_quest_orb_", "img_m_quest_lock_"})
            for (char which : {'a', 'b', 'c'}) m_UiObject->SetImageDisp(mark + std::string(1, which), false);
        m_UiObject->SetImageDisp("layer", false, "btn_img_01");  // nothing opens here
        QuestDropBalloon::SetShown(*m_UiObject, "sw_set_m_quest_titlebar", QuestDropBalloon::eSize::SMALL, false);
        m_UiObject->SetRaycastTargetTempOff();
        UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
    }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        const auto* id = item.Get<int32_t>();
        if (!id) return;
        const auto* chara = GameParam::GetCharaFromDataIdOrNull(*id);
        m_UiObject->SetText(0, chara ? QuestSelectCharaTitleForm::NameText(chara->GetFullName()) : "");
        QuestSelectCharaTitleForm::ShowPerson(*m_UiObject, chara ? chara->GetPerson(true) : nullptr);
        m_UiObject->SetActive(true);
        UpdateOffset(scrollRect, offsetX, offsetY);
    }
};

class CharaQuestUnlockDialogForm : public HomeWindowForm {
public:
    static constexpr int32_t CREATE_PANEL_NUM = 15, SIDE_LINE_UP = 5;
    explicit CharaQuestUnlockDialogForm(std::vector<int32_t> ids)
        : HomeWindowForm({"c_win/root_c_win_story", CharaQuestUnlockDialogCell::PANEL}), m_Ids(std::move(ids)) {}
    void ContRelease() override {
        for (const char* pack : std::exchange(m_Packs, {})) UiDLTextureCache::Instance()->Unload(pack);
        HomeWindowForm::ContRelease();
    }

protected:
    bool IsFilled() const override { return m_Packs.empty() || UiDLTextureCache::Instance()->IsLoaded(); }
    void Fill() override {
        Window().SetText(0, ComMes(common_CharaQuestUnlocked));
        Window().SetText(1, GameUiContDialog::GetConvHeaderSliceToText("img_c_win_hd_05"));
        auto* cache = UiDLTextureCache::Instance();
        for (const char* pack : QuestSelectCharaTitleForm::PACKS)
            if (cache && !cache->IsChaced(pack)) {
                cache->LoadAsync(pack);
                m_Packs.push_back(pack);
            }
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
        ScrollSupport()->SetContentWidth(1);  // no bar for the free places of a row
    }
    void PushBtn(eUiBtnType type) override {
        if (type == eUiBtnType::Ok) Close();
    }

private:
    const std::vector<int32_t> m_Ids;
    std::vector<const char*> m_Packs;  // of pictures, which it has loaded for itself
    Ref<UiScrollList> m_List;
};
}  // namespace

Ptr<HomeWindowForm> MenuCharaQuestUnlockDialogStack::CreateForm() {
    auto form = New<CharaQuestUnlockDialogForm>(m_CharaIds);
    form->Gone = m_Closed;
    return form;
}
