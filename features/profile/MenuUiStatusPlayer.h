#pragma once

// The player-status window. While it opens, the loading overlay stays.
class MenuUiStatusPlayer {
public:
    static inline bool m_InitOpenFlag = false, m_InitOpenWaitFlag = false, m_ChkOpenFlag = false;
};
