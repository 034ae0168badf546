#pragma once
#include <vector>

#include "features/gvg/core/GvGUnitData.h"

// What special moves add to both sides of a guild battle, in percent.
struct GvGOugiBuf {
    int32_t m_AttackerOffence = 0, m_AttackerDefence = 0, m_DefenderOffence = 0, m_DefenderDefence = 0, m_Chain = 0;

    void Add(const std::vector<sUnitAbility>& ougis, bool isOwner);
    void Add(int32_t ougiId, int32_t level, bool isOwner);
};
