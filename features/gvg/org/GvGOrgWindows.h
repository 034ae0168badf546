#pragma once
#include "features/guild/GuildLayoutRes.h"
#include "features/gvg/lobby/GvGWindow.h"
#include "features/gvg/org/GvGOrgUtil.h"

class GameCardDataAdapter;

// The kind of deck that is to be put together. `decided` gets CANCEL when the player does not want one.
class MenuDeckEditRecommendWindow : public GvGWindow {
public:
    using eRecommendType = GvGOrgUtil::eRecommendType;
    using DecideFunc = std::function<void(eRecommendType)>;
    MenuDeckEditRecommendWindow()
        : GvGWindow("m_gvg_top/root_m_gvg_top_unit_recommended",
                    "root_m_gvg_top_unit_recommended_sw_set_m_gvg_top_unit_recommended") {}
    void Initialize(DecideFunc decided) { m_DecideFunc = std::move(decided); }
    void ResInsert() override;

protected:
    void InitLayout() override;
    void ContWindow() override;
    void Pressed(eUiBtnType type) override;
    void Closed() override;

private:
    void ChangeSelectBtn(int32_t type);
    DecideFunc m_DecideFunc;
    Ptr<GuildListLayoutRes> m_Buttons;
    int32_t m_type = eRecommendType::ANNIHILATION;
    bool m_Decided = false;
};
using MenuStackDeckEditRecommendWindow = GvGWindowStack<MenuDeckEditRecommendWindow>;

// The special moves that a deck brings into a battle, each once, and the guild's orders.
class MenuGvGOrgOugiList : public GvGWindow {
public:
    static constexpr int32_t csOugiLevelMax = 5;
    struct OugiValue {
        int32_t m_type = 0;  // 1: an order
        int32_t m_OugiId = -1, m_OugiLevel = 1;
        std::vector<GameCardDataAdapter*> m_charaList;  // who have it
    };
    using List = std::vector<OugiValue>;
    static List CreateOugiList(int32_t corpsNo);
    static List CreateGoreiList();

    MenuGvGOrgOugiList() : GvGWindow("m_gvg/root_m_gvg_hg_check", "root_m_gvg_hg_check_set_m_gvg_hg_check") {}
    void Initialize(int32_t corpsNo);
    void ResInsert() override;
    void ContMain() override;
    void ContRelease() override;

protected:
    void InitLayout() override;

private:
    struct Half {
        List values;
        Ptr<GuildLayoutRes> res;
        Ref<UiScrollList> list;
        bool filled = false;
    };
    Half m_Halves[2];  // special moves, orders
};
using MenuGvGOrgOugiListStack = GvGWindowStack<MenuGvGOrgOugiList>;

class MenuGvGOrgOugiListCell : public GvGCell {
public:
    void Create(const ScrollValue& option) override;  // a bool: for orders
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    using Value = MenuGvGOrgOugiList::OugiValue;
    void Ready() override;
    void ShowOrder(const Value& value, int32_t index);
    void ShowOugi(const Value& value);
    std::vector<CardILayout*> m_cardI;
    bool m_Orders = false;

public:
    struct Item {
        const Value* value;
        int32_t index;
    };
};
