#pragma once
#include "ui/UiMenuBase.h"

class GameUiObject;

// One entry of a list: its icon, and how it shows that it is chosen. It is the part root of its layout; pictures that a
// layout lacks are left out.
class ListPanelLayout : public UiMenuBase {
public:
    // Whoever asks for `SelectUnitAction2` decides whether the choice changes.
    std::function<void()> SelectUnitAction;
    std::function<bool(int64_t id, bool select, bool playSe, bool force)> SelectUnitAction2;

    bool InitializeFromLayout(Layout* layout, TexUVListManager* uvMan) override;
    void Update() override;
    bool IsReady() const { return m_IsReady; }
    bool IsEnable() const { return m_Enable; }
    bool IsSelect() const { return m_IsSelect; }
    bool IsMarked() const;                 // something shows that it is chosen
    virtual void SetSelectNo(int32_t no);  // its place among the chosen ones, from 1
    virtual void SetSelectStateClear();
    virtual void SetSelectState(bool flag, bool playSe) = 0;
    void ContSelectStateUpdate();
    void SetGauge(int32_t rate);
    void SetTouchEnable(bool enable);

protected:
    using Images = std::vector<Ref<RawImageEx>>;
    Images Find(const std::string& name) const;  // all whose name begins like that
    static void Show(const Images& images, bool shown);
    void ShowNumber(int32_t no);
    void CallbackItemPanelAnimEnd(const UiButtonAnimeEventArgs& args) { CheckBtnDecide(args.BtnType()); }
    virtual void CheckBtnDecide(eUiBtnType button) = 0;
    virtual class CardGageLayout* Gage() const = 0;
    void SetCallBackUpdateAction(const UiButtonHandler& update, int32_t id);
    void Nest(GameUiObject* icon, const char* place);
    static void Tint(GameUiObject* icon, const char* layer, float light);

    Images m_SelectCursorImage, m_One_SelectNoImage, m_Two_SelectNoImage, m_Multi_SelectNoImage;
    TexUVListManager* m_UvList = nullptr;  // the layout's
    int32_t m_SelectNo = -1;
    bool m_IsReady = false, m_IsSelect = false, m_Enable = true;
};
