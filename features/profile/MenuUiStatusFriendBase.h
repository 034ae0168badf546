#pragma once
#include "features/profile/StatusFrame.h"
#include "game/BackKey.h"

// The window of another player's profile around MenuUiStatusFriend, which takes over the header.
//     MenuUiStatusFriendBase::Instance()->Initialize(userId, isFriend, isGuildMember, -1, false);
class MenuUiStatusFriendBase : public StatusFrame {
public:
    static inline Ref<MenuUiStatusFriendBase> m_Instance;
    static MenuUiStatusFriendBase* Instance() { return m_Instance; }

    MenuUiStatusFriendBase() { m_Instance = this; }
    void ContRelease() override;

    // applyId: of an application or (isScout) an offer that waits for the player's answer, or -1.
    void Initialize(int64_t userId, bool isFriend, bool isGuildMember, int64_t applyId, bool isScout);
    void Close();
    void SetButtonActive(bool enable);
    void SetForceSibling();

    int64_t m_UserID = -1, m_ApplyID = -1;
    bool m_IsFriend = false, m_IsGuildMember = false, m_IsScout = false;

protected:
    void ContStep() override;
    void ShowMain(bool shown) override;
    void ShowFigure(bool shown) override;
    void OpenPlate() override;
    void OpenChara() override;

private:
    BackKey m_OpeningKey;  // else the screen below would hear it until the page has come
};
