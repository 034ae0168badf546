#pragma once
#include "features/cards/MenuListStack.h"
#include "ui/UiMenuBase.h"

class CardILayout;

// One character in a list: a panel with its card, that can be chosen. It is the part root of layouts whose panel has
// the word "paste=unitpanel".
class ListPanelUnit01Layout : public UiMenuBase {
public:
    // Whoever asks for `SelectUnitAction2` decides whether the choice changes.
    std::function<void()> SelectUnitAction;
    std::function<bool(int64_t dbid, bool select, bool playSe, bool force)> SelectUnitAction2;

    bool InitializeFromLayout(Layout* layout, TexUVListManager* uvMan) override;
    int32_t UserId() const { return m_UserId; }  // place in the player's stock
    int64_t DbId() const { return m_DbId; }
    bool IsReady() const { return m_IsReady; }
    bool IsEnable() const { return m_Enable; }
    bool IsSelect() const { return m_IsSelect; }
    CardILayout* ILayout() const { return m_ILayout; }

    void SetEnable(bool enable) { m_Enable = enable; }
    void SetCardLayout(Ptr<CardILayout> icon);
    void SetUnitId(int32_t id, int64_t dbId, int64_t compareDbId);
    void SetChangeMode();
    void SetGauge(int32_t rate);
    void SetDispEditImage(bool visible);
    void SetSelectStateClear();
    void SetSelectState(bool flag, bool playSe);
    void ChangeState(bool flag);  // the cursor
    // Every frame from all its buttons; their id is the card's place in the player's stock.
    void SetCallBackUpdateAction(const UiButtonHandler& update);
    void Release();

private:
    void CheckBtnDecide(eUiBtnType button);
    void ShowImages(const char* name, bool shown);
    void Tint();
    Ptr<CardILayout> m_ILayout;
    int32_t m_UserId = -1;
    int64_t m_DbId = -1;
    bool m_IsReady = false, m_IsSelect = false, m_Enable = true;
};
