#pragma once
#include "data/Records.h"
#include "features/chat/ChatLayoutFormTypes.h"
#include "framework/screen/GameUpdateTypes.h"
#include "framework/screen/UiButtonTypes.h"
#include "framework/util/OfPlayer.h"
#include "ui/home/HomeBar.h"

class ChatLayoutForm;
class ChatLayoutRes;
class GameUiObject;
class HomeBottomButtonForm;
class HomeBottomButtonRes;

// The menu bar of the home scene's screens, shared by their stacks: MenuCreate<HomeBottomButton>(MenuType::LAUNCHER).
// It also owns the chat window, asks the server for it, and counts the unread messages.
class HomeBottomButton : public HomeBar, public ChatLayoutFormTypes {
public:
    static constexpr int32_t CHAT_MES_MAX = 100;
    ENUM(eRequestType, SCOUT, ACCEPT);

    HomeBottomButton();
    ~HomeBottomButton() override;
    static HomeBottomButton* Instance() { return m_Instance; }

    void ResInsert() override;
    void FormInsert() override;
    void ReleaseLayout();
    static void ResetHomeState();  // a jump to another feature forgets where the player was

    static bool IsExist();  // with its layouts
    bool Is_Ready() const override;
    bool IsOpen() const;
    bool IsOpenChat() const;
    eChatType GetChatType() const;
    int64_t GetForrowChatId() const;  // of the followed player whose talk is open, or -1

    void SetOpen(bool enable, bool is_anim);
    void SetBtnForceEnableTouch(bool enable);
    void SetBtnEnable(bool enable);
    void SetButtonActive(eUiBtnType type, bool active);
    void EnableChatBtn(bool enable);
    void ChangeSetCanvas(GameUpdateTypes::eCanvasType type);
    void ResetBanner();
    void SetBanner(int32_t slot, const BannerList& banner);

    void CheckChatNotice();
    void OpenChat(int32_t type = -1);
    bool CloseChat(bool force_flg = false);
    void ResetChat(int32_t type = -1);  // when that room is open; -1: whichever
    void UpdateChat();
    void ResetGuildChat();
    void SetRequestNoticeNum(eRequestType type, int32_t num);
    void DimRequestNotice(eRequestType type);
    void OpenFriendChat(int64_t user_id, const std::string& user_name, bool is_follow);

    bool m_AccessFlag = false;  // asks for what is unread

private:
    void ShowOrHide() override;
    template <class F>
    void ForLayouts(F act) const;
    int32_t& RequestNum(eRequestType type);
    void OpenDirectChat();
    void ShowUnread();
    void SetChatRequests();
    void TakeBanners(const ReplyList<BannerList>& banners);

    static inline Ref<HomeBottomButton> m_Instance;
    Ptr<HomeBottomButtonRes> m_HomeBtnLayoutRes;
    Ptr<HomeBottomButtonForm> m_HomeBtnLayoutForm;
    Ptr<ChatLayoutRes> m_ChatLayoutRes;
    Ptr<ChatLayoutForm> m_ChatLayoutForm;
    static inline OfPlayer<UnreadCountList> m_ChatUnreadParam;  // known also after a fight
    // A talk that is to be opened
    int64_t m_DirectChatUserId = -1;
    std::string m_DirectChatUserName;
    bool m_IsFollow = false;
};
