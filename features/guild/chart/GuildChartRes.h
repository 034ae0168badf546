#pragma once
#include "ui/home/HomeResBase.h"

// The frame of the organisation chart and its members' places: one boss, one under-boss, four deputies, fourteen
// others.
class GuildChartRes : public HomeResBase {
public:
    static constexpr int32_t PLACES[] = {1, 1, 4, 14};  // by post
    static constexpr int32_t PLACE_NUM = 20;

    void ContLoad() override {
        const auto create = [this](const char* part, AnchorPosition anchor) {
            const bool widens = anchor == AnchorPosition::CENTER_CENTER;
            return CreateUI(std::string("Layout/m_guild/root_m_guild_member_") + part + "_layout_root",
                            eCanvasType::TOP, false, anchor, false, widens);
        };
        m_BgObj = CreateUI("Layout/res_bg/root_res_bg_0000001_layout_root", eCanvasType::TOP, true);
        m_List = create("cc", AnchorPosition::CENTER_CENTER);
        m_Info = create("tc", AnchorPosition::CENTER_TOP);
        m_Bar = create("bc", AnchorPosition::CENTER_BOTTOM);
        while (m_Unit.size() < PLACE_NUM)
            m_Unit.push_back(CreateUI("Layout/m_guild/sub_m_guild_unit_layout_root", eCanvasType::NONE));
    }
    void Destroy() override {
        HomeResBase::Destroy();
        m_BgObj = m_List = m_Info = m_Bar = nullptr;
        m_Unit.clear();
    }
    Ptr<GameUiObject> m_BgObj, m_List, m_Info, m_Bar;
    std::vector<Ptr<GameUiObject>> m_Unit;
};
