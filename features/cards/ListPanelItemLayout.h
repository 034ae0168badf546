#pragma once
#include "features/cards/ListPanelLayout.h"

class CardItemLayout;

// One item or one piece of equipment in a list. It is the part root of layouts whose panel has the word
// "paste=itempanel".
class ListPanelItemLayout : public ListPanelLayout {
public:
    std::function<void()> DecNumAction;

    bool InitializeFromLayout(Layout* layout, TexUVListManager* uvMan) override;
    int32_t ID() const { return m_DataId; }
    int64_t EquipDbId() const { return m_EquipDbId; }
    CardItemLayout* CardLayout() const { return m_CardLayout; }

    void SetEnable(bool enable);
    void SetCardLayout(Ptr<CardItemLayout> icon);
    void SetItemId(int32_t id);
    void SetEquipId(int64_t id);
    void UpDateItem();
    void SetSelectNo(int32_t no) override;
    void SetSelectState(bool flag, bool playSe) override;
    void EnableSelectFlg(bool flag);
    // Every frame from all its buttons; `id` is the entry's place in its list.
    void SetCallBackUpdateAction(const UiButtonHandler& update, int32_t id) {
        ListPanelLayout::SetCallBackUpdateAction(update, id);
    }
    void Release();

private:
    void CheckBtnDecide(eUiBtnType button) override;
    CardGageLayout* Gage() const override;
    Ptr<CardItemLayout> m_CardLayout;
    int32_t m_DataId = -1;
    int64_t m_EquipDbId = -1;
};
