#pragma once
#include "features/presents/PresentRules.h"
#include "ui/GlowingRow.h"
#include "ui/UiScrollList.h"

class CardILayoutForm;
class CardItemLayoutForm;

// One present.
class PresentPanelForm : public GlowingRow, public MenuPresent2Types {
public:
    void Setup(Ptr<GameUiObject> row, Ptr<GameUiObject> effect);
    void SetCards(Ptr<CardILayoutForm> chara, Ptr<CardItemLayoutForm> item) {
        m_CardIForm = std::move(chara), m_CardItemForm = std::move(item);
    }
    void SetPresentData(std::shared_ptr<sPresentData> data) { m_PresentData = std::move(data); }
    void ChangePresentData(std::shared_ptr<sPresentData> data);
    void SetBtnEnableTouch(bool enable);

    std::function<void(int64_t presentId)> PresentGetComStartFunc;
    std::function<void(std::vector<PresentRules::sNotGetItem>)>
        UnitNotGetFunc;  // a character for whom there is no room
    std::function<void(bool on)> CheckBoxChangeFunc;
    std::function<void(bool enable)> PushReceivedBtnFunc;

private:
    void InitButtons() override;
    void CallBackBtnDecideLayout(eUiBtnType type);
    void DataSetLayout();
    void ShowReward();
    void ShowCheck();
    void ShowButtons(bool shown);

    std::shared_ptr<sPresentData> m_PresentData;
    Ptr<CardILayoutForm> m_CardIForm;
    Ptr<CardItemLayoutForm> m_CardItemForm;
};

class PresentPanelCell : public UiScrollList::CellBase {
public:
    struct PresentArgument {
        std::function<PresentPanelForm*()> GetFormFunc;  // the next free row
    };
    using Item = std::shared_ptr<MenuPresent2Types::sPresentData>;
    void Create(const ScrollValue& option) override;
    bool IsReady() override { return true; }
    void Release() override { m_PresentPanelForm = nullptr, m_UiObject = nullptr; }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    Ref<PresentPanelForm> m_PresentPanelForm;
};
