#pragma once
#include <array>

#include "ui/home/HomeResBase.h"

// The frame of a list of players.
class GuildUserListRes : public HomeResBase {
public:
    ENUM(eUi, FR, FR2, TC, TR, TL, BC, NUM);  // list, what an empty one says, title, pages, search, lower band
    void ContLoad() override {
        using Anchor = AnchorPosition;
        static constexpr std::pair<const char*, Anchor> PARTS[eUi::NUM] = {
            {"fri_fr", Anchor::RIGHT_TOP}, {"fri_cc", Anchor::RIGHT_CENTER}, {"all_tc", Anchor::CENTER_TOP},
            {"fri_tr", Anchor::RIGHT_TOP}, {"scout_tl", Anchor::LEFT_TOP},   {"fri_bc", Anchor::CENTER_BOTTOM}};
        CreateBackground(eCanvasType::UI);
        for (size_t i = 0; i < m_Part.size(); ++i)
            m_Part[i] = CreateUI(std::string("Layout/mw_list/root_mw_list_") + PARTS[i].first + "_layout_root",
                                 eCanvasType::UI, true, PARTS[i].second, i == eUi::FR);
    }
    void Destroy() override {
        HomeResBase::Destroy();
        m_Part = {};
    }
    std::array<Ptr<GameUiObject>, eUi::NUM> m_Part;
};
