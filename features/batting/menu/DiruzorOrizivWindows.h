#pragma once
#include "net/commands/Batting.h"
#include "ui/home/HomeWindow.h"

// The tickets with which a course can be challenged; the first kind that suffices is taken.
struct DiruzorOrizivTicketInfo {
    struct ItemInfo {
        int32_t item_id, use_num, have_num;
        std::string item_name;
    };
    explicit DiruzorOrizivTicketInfo(const BattingInfoList* course);
    int32_t GetUseItemIdx() const;  // -1: none
    std::vector<ItemInfo> m_ItemInfoList;
};

// The windows of the batting centre. `chosen` gets the button, or Close.
struct DiruzorOrizivWindows {
    using Chosen = std::function<void(eUiBtnType button)>;
    static constexpr eUiBtnType CHALLENGE = eUiBtnType_::Btn00, PRACTICE = eUiBtnType_::Btn01,
                                RETRY = eUiBtnType_::Btn00, BACK = eUiBtnType_::Btn01;
    static void OpenPracticeStartConfirm(const BattingInfoList& course, Chosen chosen);
    static void OpenRewardList();
    // Without a reply it was practice.
    static void OpenResult(int32_t homeRuns, int32_t twoBreaks, const NetBattingEndBatting::DecodeData* reply,
                           bool retry, Chosen chosen);
};
