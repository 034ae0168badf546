#pragma once
#include "ui/home/PartsRes.h"

class CardILayout;
class CardItemLayout;
class UiDLTexture;

// The layouts of the dispatch: its areas, and an area's stores with the party.
class DispatchRes : public PartsRes {
public:
    enum { LEFT, RIGHT, STORES };  // from there on the panels of the stores
    static constexpr int32_t TENANT_ITEM_NUM = 8;
    DispatchRes();
    void ContLoad() override;
    bool IsResReady() override;
    void ContInit() override;
    void Destroy() override;
    GameUiObject& Store(int32_t store) const { return (*this)[STORES + static_cast<size_t>(store)]; }
    bool IsSliding() const;  // areas or stores come or go
    // The root's view for a panel, from 1.
    std::string AreaView(int32_t panel) const;

    Ptr<GameUiObject> m_AreaSelectLayout, m_AreaEventInfoLayout;  // the latter only with an event's area
    std::vector<Ptr<GameUiObject>> m_AreaPanel, _boostVipRes;
    std::vector<Ptr<CardILayout>> m_CardLayout;
    std::vector<Ptr<CardItemLayout>> m_TenantItem;

private:
    const bool m_Event;
};

// An area's building in its view; shown for as long as the answer is kept.
Ptr<UiDLTexture> ShowBuilding(GameUiObject& ui, int32_t area, bool large);
