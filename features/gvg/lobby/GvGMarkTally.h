#pragma once
#include <algorithm>
#include <array>

#include "features/gvg/lobby/GvGSides.h"

// The marks that both guilds have won wander out of a common pot, ten at a time, and what is shown follows them.
class GvGMarkTally {
public:
    static constexpr int64_t AT_ONCE = 10;
    GvGMarkTally() = default;
    GvGMarkTally(int64_t owner, int64_t enemy)
        : m_Side{{{owner}, {enemy}}}, m_Pool(owner + enemy), m_ShownPool(m_Pool) {}

    bool Launch(eGvGSide which) {  // false: that guild has all of its marks
        Side& side = m_Side[size_t(which)];
        side.last = std::min(AT_ONCE, side.most - side.launched);
        side.launched += side.last;
        m_Pool = std::max<int64_t>(m_Pool - side.last, 0);
        return side.last > 0;
    }
    void Follow() {
        if (m_Pool < m_ShownPool) m_ShownPool = std::max(m_ShownPool - m_Side[0].last - m_Side[1].last, m_Pool);
        for (auto& side : m_Side) side.shown = std::min(side.shown + side.last, side.launched);
    }
    void Skip() {
        m_Pool = m_ShownPool = 0;
        for (auto& side : m_Side) side.launched = side.shown = side.most;
    }
    bool IsOver() const { return m_Pool <= 0; }
    int64_t Pool() const { return m_ShownPool; }
    int64_t Shown(eGvGSide which) const { return m_Side[size_t(which)].shown; }
    int64_t Missing(eGvGSide which) const { return m_Side[size_t(which)].most - Shown(which); }

private:
    struct Side {
        int64_t most = 0, launched = 0, shown = 0, last = 0;
    };
    std::array<Side, 2> m_Side{};
    int64_t m_Pool = 0, m_ShownPool = 0;
};
