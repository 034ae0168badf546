#pragma once
#include "features/gvg/lobby/GvGWindow.h"

class ParamOugi;

// --- The guild's orders: which ones it may give, and from which rank on the others

class MenuGvGTopOrderSettingGoureiCell : public GvGCell {
public:
    struct GoureiValue {
        int32_t m_index = 0;  // from 0
        const ParamOugi* m_gourei = nullptr;
    };
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    static int32_t RankOf(int32_t index);  // the guild's, with which this order becomes its own

private:
    void Ready() override;
    Ref<GameUiObject> m_SubLayoutLock;
};
class MenuGvGTopOrderSetting : public GvGWindow {
public:
    MenuGvGTopOrderSetting()
        : GvGWindow("m_gvg_top/root_m_gvg_top_order", "root_m_gvg_top_order_set_m_gvg_top_order") {}

protected:
    void InitLayout() override;
    void Pressed(eUiBtnType type) override;
};
using MenuGvGTopOrderSettingStack = GvGWindowStack<MenuGvGTopOrderSetting>;

// --- When the guild wants to fight. Its leaders choose; `decided` gets the kinds of the first and the second time.

class MenuGvGTopTimeSetting : public GvGWindow {
public:
    using EndFunc = std::function<void(int16_t, int16_t)>;
    MenuGvGTopTimeSetting() : GvGWindow("m_gvg_top/root_m_gvg_top_time", "root_m_gvg_top_time_set_m_gvg_top_time") {}
    void Initialize(EndFunc decided) { m_EndFunc = std::move(decided); }

protected:
    void InitLayout() override;
    void Pressed(eUiBtnType type) override;

private:
    static constexpr int32_t OPTIONS = 3;
    void SetTime1st(int32_t place);  // from 1
    void SetTime2nd(int32_t place);
    int16_t m_GvGDtType1 = 1, m_GvGDtType2 = 1;
    EndFunc m_EndFunc;
};
using MenuGvGTopTimeSettingStack = GvGWindowStack<MenuGvGTopTimeSetting>;

// --- What both guilds are to achieve in the day's rounds

class MenuGvGTopRoundEffect : public GvGWindow {
public:
    MenuGvGTopRoundEffect()
        : GvGWindow("m_gvg_top/root_m_gvg_top_rule_detail", "root_m_gvg_top_rule_detail_set_m_gvg_top_mvp") {}

protected:
    void InitLayout() override;
};
using MenuGvGTopRoundEffectStack = GvGWindowStack<MenuGvGTopRoundEffect>;
