#pragma once
#include "framework/screen/MenuHomeBase.h"
#include "framework/shell/GameUpdateTypes.h"
#include "ui/UiButtonTypes.h"

struct BannerList;
class ChatLayoutForm;
class ChatLayoutRes;
class HomeBottomButtonForm;
class HomeBottomButtonRes;

// The menu bar below the home scene's screens, shared by their stacks:
// MenuCreate<HomeBottomButton>(MenuType::LAUNCHER). It also holds the chat window. Its layouts are still to come.
class HomeBottomButton : public MenuHomeBase {
public:
    static constexpr int32_t CHAT_MES_MAX = 100;
    ENUM(eRequestType, SCOUT, ACCEPT);
    using eChatType = int32_t;  // ChatLayoutForm's; -1 = none

    HomeBottomButton();
    ~HomeBottomButton() override;
    static HomeBottomButton* Instance() { return m_Instance; }

    void ReleaseLayout();

    static bool IsExist() { return m_Instance; }
    bool Is_Ready() const;
    bool IsOpen() const;
    bool IsOpenChat() const;
    bool GetChatLayoutVisible() const;
    eChatType GetChatType() const;
    int64_t GetForrowChatId() const;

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
    void OpenChat(eChatType type = -1);
    bool CloseChat(bool force_flg = false);
    void ResetChat(eChatType type = -1);
    void UpdateChat();
    void ResetGuildChat();
    void SetRequestNoticeNum(eRequestType type, int32_t num);
    void DimRequestNotice(eRequestType type);
    void OpenFriendChat(int64_t user_id, const std::string& user_name, bool is_follow);

    bool m_AccessFlag = false;

private:
    static inline Ref<HomeBottomButton> m_Instance;
    Ptr<HomeBottomButtonRes> m_HomeBtnLayoutRes;
    Ptr<HomeBottomButtonForm> m_HomeBtnLayoutForm;
    Ptr<ChatLayoutRes> m_ChatLayoutRes;
    Ptr<ChatLayoutForm> m_ChatLayoutForm;
};
