#pragma once
#include "features/chat/ChatLayoutFormTypes.h"
#include "framework/screen/MenuHomeBase.h"
#include "framework/shell/GameUpdateTypes.h"
#include "net/Records.h"
#include "ui/UiButtonTypes.h"

class GameUiObject;
class HomeBottomButtonForm;
class HomeBottomButtonRes;

// The menu bar of the home scene's screens, shared by their stacks: MenuCreate<HomeBottomButton>(MenuType::LAUNCHER). It
// also counts the unread messages. What concerns the chat window itself waits for that window.
class HomeBottomButton : public MenuHomeBase, public ChatLayoutFormTypes {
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
    bool Is_Ready() const;
    bool IsOpen() const;
    bool IsOpenChat() const { return false; }
    bool GetChatLayoutVisible() const;
    eChatType GetChatType() const { return eChatType::NONE; }
    int64_t GetForrowChatId() const { return -1; }

    void SetOpen(bool enable, bool is_anim);
    void SetVisible(bool enable);
    void SetChatLayoutVisible(bool visible);
    void SetBtnEnableTouch(bool enable);
    void SetBtnForceEnableTouch(bool enable);
    void SetBtnEnable(bool enable);
    void SetButtonActive(eUiBtnType type, bool active);
    void EnableChatBtn(bool enable);
    void ChangeSetCanvas(GameUpdateTypes::eCanvasType type);
    void SetLegionFlag(bool flag);
    void ResetBanner();
    void SetBanner(int32_t slot, const BannerList& banner);

    void CheckChatNotice();
    void OpenChat(int32_t type = -1);
    bool CloseChat(bool /*force_flg*/ = false) { return true; }
    void ResetChat(int32_t /*type*/ = -1) {}
    void UpdateChat() {}
    void ResetGuildChat();
    void SetRequestNoticeNum(eRequestType type, int32_t num);
    void DimRequestNotice(eRequestType type);
    void OpenFriendChat(int64_t user_id, const std::string& user_name, bool is_follow);

    bool m_AccessFlag = false;  // asks for what is unread

private:
    template <class F>
    void ForLayouts(F act) const;
    int32_t& RequestNum(eRequestType type);
    void ShowUnread();
    void TakeBanners(const ReplyList<BannerList>& banners);

    static inline Ref<HomeBottomButton> m_Instance;
    Ptr<HomeBottomButtonRes> m_HomeBtnLayoutRes;
    Ptr<HomeBottomButtonForm> m_HomeBtnLayoutForm;
    UnreadCountList m_ChatUnreadParam;
};
