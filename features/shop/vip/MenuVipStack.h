#pragma once
#include "data/player/VipUtils.h"
#include "presentation/CardItemLayout.h"
#include "ui/UiScrollList.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeWindow.h"

class ParamItem;
class ParamVipEffect;

// The window about the player's VIP passes: how long each runs, what it does and where that helps. Passes are used from
// here.
class MenuBaseVipForm : public HomeWindowForm {
public:
    explicit MenuBaseVipForm(std::function<void()> updateVipPassAction)
        : HomeWindowForm({"home/root_home_vip_win"}, "root_home_vip_win_sw_set_home_vip_win"),
          _updateVipPassAction(std::move(updateVipPassAction)) {}
    void ContRelease() override;
    static const VipUtils::Effects& PlayerEffects();
    static std::vector<const ParamItem*> Passes();  // that there are
    static int32_t VipIdOf(const ParamItem& pass);
    static bool MayUse(const ParamItem& pass);  // it would not run longer than any may

protected:
    int32_t OpeningSound() const override;
    void Fill() override;
    bool IsFilled() const override;
    void FillList() override;
    void Cont() override;
    void PushBtn(eUiBtnType type) override;

private:
    void SetUpPassStrip();
    void ShowStrip();
    void SwitchEffect(int32_t vipId);
    void ShowEffects();
    void ShowCheckTransitionDialog(const ParamVipEffect& vipEffect);
    void Leave(int32_t vipEffectType);
    void UsePass();
    void OnUseVipPass();

    std::function<void()> _updateVipPassAction;
    std::vector<const ParamItem*> _vipPassList;
    int32_t _selectedVipId = 0;
    Ref<UiScrollList> _effectScrollList, _vipPassScrollList;
    Ptr<CardItemLayout> m_PointCard;
    bool m_Used = false;
};

class MenuVipStack : public HomeWindowStack {
public:
    explicit MenuVipStack(std::function<void()> useVipPassAction) : _useVipPassAction(std::move(useVipPassAction)) {
        m_BarsOff.Set(true);
    }

protected:
    Ptr<HomeWindowForm> CreateForm() override { return New<MenuBaseVipForm>(_useVipPassAction); }
    std::function<void()> _useVipPassAction;

private:
    HeaderAndBarOff m_BarsOff;  // windows above this one switch them on again
};

// A pass, and how long it still runs. The large one also has its name.
class VipPassCell : public UiScrollList::CellBase {
public:
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent onClickEvent) override;
    int32_t VipId() const { return m_VipId; }
    void SetSelected(bool selected);

protected:
    explicit VipPassCell(bool large) : m_Large(large) {}

private:
    const bool m_Large;
    Ptr<CardItemLayout> _itemLayout;
    int32_t m_VipId = 0;
};
class VipPassCellL : public VipPassCell {
public:
    VipPassCellL() : VipPassCell(true) {}
};
class VipPassCellS : public VipPassCell {
public:
    VipPassCellS() : VipPassCell(false) {}
};

// What a pass does, and the way to where it does that while it runs.
class VipEffectCell : public UiScrollList::CellBase {
public:
    struct Row {
        int32_t vipId;
        const ParamVipEffect* effect;
    };
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent onClickEvent) override;

private:
    Row _vipEffect{};
};
