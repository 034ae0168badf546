#pragma once

// Picks what the leader of the legion says.
class LegionDramaMgr {
public:
    static void Release();
};
