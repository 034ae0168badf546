#pragma once
#include "data/Records.h"
#include "features/chat/GvGChatLayoutForm.h"
#include "ui/home/HomeBar.h"

// The guild's chat while guilds fight, shared by the stacks of that screen:
// MenuCreate<MenuGvGChat>(MenuType::GVG_CHAT). It joins the window to the server and takes what the real-time
// connection brings.
class MenuGvGChat : public MenuHomeBase {
public:
    static constexpr int32_t COUNT_MAX = 20;
    struct sCallbackParam {
        int64_t m_SendMsgId;
        int16_t m_MsgType;
        int32_t m_StampId;
        const std::string& m_Msg;
        NetMsgSendMsg& m_Post;
    };
    using Message = NetMsgGetMsgList::sGuildList;

    MenuGvGChat() { m_Instance = this; }
    static MenuGvGChat* Instance() { return m_Instance; }

    void ResInsert() override;
    void FormInsert() override;
    void RestartMenu() override;
    void ContMain() override;
    void ContRelease() override;

    bool HasForm() const { return m_ChatLayoutForm != nullptr; }
    bool IsAccess() const { return m_AccessFlag; }
    void SetSendMsgCallBack(std::function<void(const sCallbackParam&)> callback) {
        m_SendMsgCallBack = std::move(callback);
    }
    void OpenChat(int32_t type);
    bool CloseChat(bool force_flg) { return m_ChatLayoutForm && m_ChatLayoutForm->SetChatLayoutAnimOutReq(force_flg); }
    void CloseEndChat();
    bool IsOpenChat() const { return m_ChatLayoutForm && m_ChatLayoutForm->IsOpenChat(); }
    void UpdateChat();
    int32_t GetChatType() const {
        return m_ChatLayoutForm ? m_ChatLayoutForm->GetChatType() : int32_t(GvGChatLayoutForm::eChatType::NONE);
    }

    void AddGvGChatData(const std::vector<Message>& chat_data, bool is_tactice);
    void AddGvGChatData(const Message& chat_data, bool is_tactice) {
        AddGvGChatData(std::vector{chat_data}, is_tactice);
    }
    void AddGvGBattleLogInfoList(const std::vector<StLogInfo>& list);
    void AddGvGBattleLogData(const std::string& log, int32_t team);
    void CheckChatNotice();

    void SetDispGvGCostHuki(bool is_disp);  // the player asks the guild for help
    void SetVisible(bool enable);
    void SetChatLayoutVisible(bool visible);
    void SetLayoutSiblingLast();  // over what else lies on its canvas
    void SetBtnEnableTouch(bool enable);

    bool BattleSceneFlag = false;                                  // in a fight one only reads
    std::function<void(const sCallbackParam&)> m_SendMsgCallBack;  // after each message that was sent

private:
    void SetRequests();
    void ShowUnread();

    static inline Ref<MenuGvGChat> m_Instance;
    Ptr<GvGChatLayoutRes> m_ChatLayoutRes;
    Ptr<GvGChatLayoutForm> m_ChatLayoutForm;
    UnreadCountList m_ChatUnreadParam;
    HeaderAndBarHidden m_ArrowHidden{HeaderAndBarHidden::BAR};
    bool m_AccessFlag = false, m_ForceSetCostLayout = false;
    int32_t m_OpenChatType = -1;
};
