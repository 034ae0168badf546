#pragma once
#include "features/quest/MenuQuest2Types.h"
#include "features/quest/QuestPanels.h"
#include "ui/UiScrollListBase.h"

class CardILayoutForm;

class QuestHelperPanelRes : public QuestPanelRes {
    void ContInit() override;
};

// One helper in the list: a touch takes him along, a finger that rests on him opens the window about his character.
class QuestHelperPanelForm : public QuestPanelForm {
public:
    using Helper = MenuQuest2Types::sReserveUnitList;
    QuestHelperPanelForm();
    ~QuestHelperPanelForm() override;
    QuestHelperPanelForm* Setup(Ptr<GameUiObject> obj, const Helper& friendData, int32_t index,
                                Ptr<CardILayoutForm> cardObj, bool eventBoostFlg, int32_t eventId);
    void ChangeUnitListData(const Helper& data);
    void SetEventId(int32_t eventId) { m_EventId = eventId; }
    // A picture that ships with the game, whole; false: the panel has no such image, or there is no such picture.
    bool SetRawImageEx(const std::string& layerName, const std::string& texPath);
    void EquipmentSet() {}
    void HiddenSet() {}

    std::function<void(const Helper&)> SelectHelper;
    std::function<void(const Helper&, int32_t cardIIndex, int32_t totalPower)> UnitTextureSetFunc;

protected:
    void Bound() override;
    void PanelInitLayout() override;

private:
    void Fill();
    void Choose();
    void Held(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);
    Ptr<CardILayoutForm> m_CardIForm;
    Helper m_FriendData;
    int32_t m_Index = 0, m_EventId = -1;
    float m_UiCardLongPressTimer = 0;
    bool m_EventBoostFlg = false;
};

// A place of the list: it borrows one of the panels, which are fewer than the helpers.
class QuestHelperPanelCell : public UiScrollCell {
public:
    struct QuestHelperArgument {
        std::function<QuestHelperPanelForm*()> HelperForm;
    };
    void Create(const ScrollValue& option) override;
    bool IsReady() override { return true; }
    void Release() override { m_UiObject = nullptr, m_PanelObject = nullptr; }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX,
              float offsetY) override;  // a const Helper*

private:
    Ptr<QuestHelperPanelForm> m_PanelObject;
};
