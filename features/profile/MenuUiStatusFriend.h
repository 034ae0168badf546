#pragma once
#include "features/profile/ProfileCom.h"
#include "framework/screen/UiButtonTypes.h"
#include "net/commands/Guild.h"
#include "ui/home/MenuHomeBase.h"

class MenuStackBase;
class MenuUiStatusFriendForm_Apply;
class MenuUiStatusFriendForm_Normal;
class MenuUiStatusFriendFormBase;
class MenuUiStatusFriendRes;
struct Question;

class UserExecLikeCom : public ProfileCom<NetUserExecLike> {
public:
    void SetSendData(int64_t targetUserId, Task task) { Set({targetUserId}, std::move(task)); }
};

// The first page of another player's profile, which the frame MenuUiStatusFriendBase opens: what he tells of himself,
// and what one can do with him. A button of the page asks for something, which is confirmed and sent here.
class MenuUiStatusFriend : public MenuHomeBase {
public:
    ENUM(eStepMain, NONE = -1, CONT_WAIT, APP_CHECK, APP_ACCESS, UNAPP_CHECK, UNAPP_ACCESS, FRI_RELEASE_CHK,
         FRI_RELEASE, FRI_BLOCK, FRI_BLOCK_CHK, FRI_UN_BLOCK_CHK, FRI_UN_BLOCK, SCOUT_WAIT, SCOUT_ACCESS, SCOUT_END,
         PERMIT_CHECK, PERMIT_ACCESS, REJECT_CHECK, REJECT_ACCESS, RETURN_GUILD, OPEN_CHAT, END_COM, NUM);
    static inline Ref<MenuUiStatusFriend> m_Instance;
    static MenuUiStatusFriend* Instance() { return m_Instance; }
    MenuUiStatusFriend();
    ~MenuUiStatusFriend() override;

    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;

    bool Is_Ready() const { return m_MenuUiStatusFriendForm_Normal; }
    // applyId: of an application or (isScout) an offer that the page answers, or -1.
    void Open(int64_t userId, bool isFriend, bool isGuildMember, int64_t applyId, bool isScout);
    void Close();
    bool IsOpen(bool notWait) const;  // notWait: really, not only on its way
    bool IsClose() const;
    bool IsCloseComp() const;
    void SetInOutAnim(bool isIn);
    void SetArrowVisible(bool visible);
    void ForceStepReset();  // its buttons again, from its first step
    static void SetActiveSpine(bool active);
    void SetOpenSameGuildMenbersStatusFlag();
    int64_t GetUserGuildId() const;
    void WaitChatMode();
    bool IsIdle() const { return m_StepMain == eStepMain::CONT_WAIT && m_StepMainReq == eStepMain::CONT_WAIT; }
    MenuUiStatusFriendForm_Normal* NormalForm() const { return m_MenuUiStatusFriendForm_Normal; }
    MenuUiStatusFriendFormBase* Form() const;  // the one in use
    int32_t SiblingIndexMax() const;
    int32_t SiblingIndexMin() const;

    // Asked for by the page's buttons.
    bool m_FriendAppReq = false, m_FriendUnAppReq = false, m_FriendReleaseReq = false, m_FriendBlockReq = false,
         m_FriendUnBlockReq = false, m_ScoutReq = false, m_ApplyPermitReq = false, m_ApplyRejectReq = false;
    bool m_FriendGuildReq = false;  // his guild over the screen that opened the page; that answers
    // For the screen that opened the page: what has been done.
    std::function<void(int64_t userId)> m_FriendAppFunc, m_FriendUnAppFunc, m_FriendReleaseFunc, m_FriendBlockFunc,
        m_FriendUnBlockFunc;
    std::function<void(const NetGuildApplyScout::DecodeData& reply, int64_t userId)> m_FriendScoutFunc;
    std::function<void(const NetGuildAcceptGuild::DecodeData& reply)> m_FriendJoinFunc;  // the player's guild

private:
    struct Wish;
    static const Wish WISHES[];
    void SetUpForm(MenuUiStatusFriendFormBase& form);
    void SetStep(eStepMain step) { m_StepMainReq = step; }
    void Rest();
    void ContStep();
    void ContWait();
    void AskScout();
    std::function<void(eUiBtnType)> SendOnYes(eStepMain access);  // hears the answer to a question
    void TellAndRest(const Question& notice);
    void RestAfterNotice();
    void ReturnToGuild();
    void Send();
    void Push(Ptr<MenuStackBase> request);
    void Pop();
    void EndRelation(bool success);
    void AddFollow();
    void EndScout(const NetGuildApplyScout::DecodeData* reply, int32_t code);
    void EndApply(bool success, int32_t code);

    Ptr<MenuUiStatusFriendRes> m_MenuUiStatusFriendRes;
    Ptr<MenuUiStatusFriendForm_Normal> m_MenuUiStatusFriendForm_Normal;
    Ptr<MenuUiStatusFriendForm_Apply> m_MenuUiStatusFriendForm_Apply;
    Ref<MenuStackBase> m_Request;
    int32_t m_CntStepMain = -1;
    eStepMain m_StepMain = eStepMain::NONE, m_StepMainReq = eStepMain::NONE;
    bool m_IsApplyLayout = false, m_OpenWait = false, m_HasFollows = false;
};
