#pragma once
#include "framework/screen/MenuHomeBase.h"

// The first page of another player's profile.
class MenuUiStatusFriend : public MenuHomeBase {
public:
    static constexpr bool IS_BUILT = false;  // goes with its page: callers then open it
    static inline Ref<MenuUiStatusFriend> m_Instance;
    static MenuUiStatusFriend* Instance() { return m_Instance; }
    MenuUiStatusFriend() { m_Instance = this; }

    bool Is_Ready() const { return false; }
    void Open(int64_t /*userId*/, bool /*isFriend*/, bool /*isGuildMember*/, int64_t /*applyId*/, bool /*isScout*/) {
        NotBuilt("MenuUiStatusFriend::Open");
    }
    void ForceStepReset() { NotBuilt("MenuUiStatusFriend::ForceStepReset"); }  // its buttons again, from its first step
    bool IsOpen(bool /*notWait*/) const { return false; }
    bool IsClose() const { return true; }
    bool IsCloseComp() const { return true; }
    void SetInOutAnim(bool /*isIn*/) {}
    void SetArrowVisible(bool /*visible*/) {}
    static void SetActiveSpine(bool /*active*/) {}
    int32_t SiblingIndexMax() const { return 0; }
    int32_t SiblingIndexMin() const { return 0; }
};
