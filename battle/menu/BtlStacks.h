#pragma once
#include "framework/screen/MenuStackBase.h"

class BtlComFriendAccess;
class BtlMenuResultBoard;

// The stacks that lie over the battle's own, each with the request that must have ended before its menu begins.
class BtlPauseStackBase : public MenuStackBase {
public:
    void MenuInsert() override;
};
class BtlLogoWinStackBase : public MenuStackBase {
public:
    void ComInsert() override;
    void MenuInsert() override;
};
class BtlLogoLoseStackBase : public MenuStackBase {
public:
    void ComInsert() override;
    void MenuInsert() override;
};
class BtlResultBoardStackBase : public MenuStackBase {
public:
    void MenuInsert() override;
};

// Without a menu: they tell the result board, over which they lie, that their request has ended.
class BtlBoardRequestStack : public MenuStackBase {
public:
    explicit BtlBoardRequestStack(BtlMenuResultBoard* board);
    ~BtlBoardRequestStack() override;
    Ref<BtlMenuResultBoard> m_MenuResultBoard;
};
class BtlNextQuestStackBase : public BtlBoardRequestStack {
public:
    using BtlBoardRequestStack::BtlBoardRequestStack;
    void ComInsert() override;
    void MenuInsert() override;
};
class BtlFriendStackBase : public BtlBoardRequestStack {
public:
    using BtlBoardRequestStack::BtlBoardRequestStack;
    void ComInsert() override;
    void MenuInsert() override;
    Ptr<BtlComFriendAccess> m_ComFriendAccess;
};
