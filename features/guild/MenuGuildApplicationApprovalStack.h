#pragma once
#include "scenes/StackInWork.h"

// Lists who wants to join the player's guild, or which guilds want him.
class MenuGuildApplicationApprovalStack : public StackInWork {
public:
    ENUM(ApplyListType, NONE, GUILD, SCOUT);
    MenuGuildApplicationApprovalStack() : StackInWork("加入の申請") {}

    // What another screen has answered meanwhile.
    static void UpDataApplyList(ApplyListType type, std::vector<int64_t> applyIds) {
        m_UpDateType = type, m_applyId = std::move(applyIds);
    }
    static inline ApplyListType m_UpDateType = ApplyListType::NONE;
    static inline std::vector<int64_t> m_applyId;
};
