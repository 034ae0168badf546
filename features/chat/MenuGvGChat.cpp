/*
 * Connects the guild battle chat window to the server. The form receives its request functions
 * when it is created; their answers come back through callbacks that hand over messages, phrases
 * and unread counts. Messages and log lines pushed by the real-time connection enter through the
 * Add methods and go to the same form. The unread counts are kept here and passed to the form
 * after each change, so both paths end in ShowUnread.
 */
#include "features/chat/MenuGvGChat.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "engine/scene/SceneObject.h"
#include "features/chat/ChatAccess.h"
#include "framework/screen/MenuButton.h"
#include "story/GameTuto.h"
#include "ui/home/HomeResource.h"

void MenuGvGChat::ResInsert() {
    m_ChatLayoutRes = ResCreate<GvGChatLayoutRes>();
    MenuHomeBase::ResInsert();
}

void MenuGvGChat::FormInsert() {
    // During this tutorial step both the bar and the chat button are hidden.
    if (GameTuto::Instance() && GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG001)) {
        SetVisible(false);
        SetChatLayoutVisible(false);
    }
    m_ChatLayoutRes->DispChatButtonChagnge(BattleSceneFlag);
    m_ChatLayoutForm = FormCreate<GvGChatLayoutForm>();
    m_ChatLayoutForm->SetResBase(m_ChatLayoutRes);
    m_ChatUnreadParam = {};
    // Needs the form created above, because SetRequests dereferences it.
    SetRequests();
    MenuHomeBase::FormInsert();
}

// BattleSceneFlag may have changed since the menu was last shown, so the matching button is chosen
// again.
void MenuGvGChat::RestartMenu() {
    if (m_ChatLayoutRes) m_ChatLayoutRes->DispChatButtonChagnge(BattleSceneFlag);
}
void MenuGvGChat::ContMain() {
    // Carries out a request to show the cost balloon that came before the bottom panel was
    // initialized. The flag is lowered first, so SetDispGvGCostHuki can raise it again if it still
    // has to wait.
    if (!m_ForceSetCostLayout || !m_ChatLayoutRes || !m_ChatLayoutRes->IsResReady()) return;
    m_ForceSetCostLayout = false;
    SetDispGvGCostHuki(true);
}
void MenuGvGChat::ContRelease() {
    // A newer menu may have registered itself in its constructor already, and its entry must not
    // be cleared by the older one.
    if (m_Instance == this) m_Instance = nullptr;
}

// --- Requests

namespace {
// Changes the counts in place, so callers pass the stored copy: 35 becomes 20, while 7 stays 7.
void Capped(UnreadCountList& counts) {
    for (int32_t* count : {&counts.guildGvg, &counts.guildStrategy})
        *count = std::min(*count, int32_t(MenuGvGChat::COUNT_MAX));
}
}  // namespace

void MenuGvGChat::SetRequests() {
    // Answers can arrive after the menu is gone, so the callbacks hold this reference and test it
    // before they touch anything.
    const Ref<MenuGvGChat> self = this;
    GvGChatLayoutForm& form = *m_ChatLayoutForm;
    form.GetChatList = [self](int16_t type, int16_t page, auto task) {
        if (!self) return;
        // Holds the form's list back until the answer lowers the flag again. m_AccessFlag tells
        // users of the menu the same through IsAccess().
        self->m_ChatLayoutForm->SetIsAccess(true);
        self->m_AccessFlag = true;
        self->ComCreate<MsgGetMsgListComAccess>()->SetSendData(
            type, page, [self, task](NetMsgGetMsgList::DecodeData& data) {
                if (!self) return;
                GvGChatLayoutForm& window = *self->m_ChatLayoutForm;
                window.SetIsAccess(false);
                // Must come before the task, which builds the rows in the given order and sets
                // each day header by comparing with the row before.
                std::ranges::reverse(data.guildList);  // the oldest first
                window.StopListMovement();
                if (task) task(data);
                for (auto& phrase : data.templateMsgList) window.SetPhrase(phrase.msgNo, phrase.msg, false);
                if (!data.unreadCountList.empty()) Capped(self->m_ChatUnreadParam = data.unreadCountList[0]);
                self->ShowUnread();
                self->m_AccessFlag = false;
            });
    };
    form.SendMessage = [self](int16_t type, int64_t friend_id, int32_t stamp_id, const std::string& msg) {
        if (!self) return;
        GameSound::Instance()->PlaySeSys(eSeSys::CHAT_MSG_STAMP_SEND);
        self->ComCreate<MsgSendMsgComAccess>()->SetSendData(
            type, friend_id, stamp_id, msg, [self, type, stamp_id, msg](NetMsgSendMsg& post) {
                if (!self) return;
                // The parameter holds references to msg and post, so the receiver may use them
                // only during the call. At this point guildList is still in the server's order,
                // since it is reversed further down.
                if (self->m_SendMsgCallBack) self->m_SendMsgCallBack({post.data.sendMsgId, type, stamp_id, msg, post});
                UnreadCountList& counts = self->m_ChatUnreadParam;
                if (!post.data.unreadCountList.empty()) Capped(counts = post.data.unreadCountList[0]);
                // Writing in a room counts as having read it. This follows the assignment above,
                // which would otherwise bring the server's count back.
                if (type == 8) counts.guildStrategy = 0;
                if (type == 2) counts.guildGvg = 0;
                self->ShowUnread();
                std::ranges::reverse(post.data.guildList);
                self->m_ChatLayoutForm->UpdateChat_SendMsg(post.data.guildList);
            });
    };
    form.ChangeEditChatAct = [self](int32_t index, const std::string& msg, bool reset) {
        if (self) self->ComCreate<MsgEditMsgListComAccess>()->SetSendData(index, msg, reset);
    };
    form.EditFavoriteStampAct = [self](std::vector<int32_t> ids, auto task) {
        if (self)
            self->ComCreate<StampEditFavoriteStampComAccess>()->SetSendData(
                std::move(ids), [task](auto& data) { task(data.stampList); });
    };
}

void MenuGvGChat::OpenChat(int32_t type) {
    // Kept in a member until the stamps arrive. If OpenChat is called again before that, the
    // window opens on the type given last.
    m_OpenChatType = type;
    ComCreate<StampGetStampComAccess>()->SetSendData([self = Ref<MenuGvGChat>(this)](auto& data) {
        if (!self || !self->m_ChatLayoutForm) return;
        // The stamp list is set before the window opens, so it is in place from the start.
        ChatWritingForm::SetStampInfoList(data.stampList);
        self->m_ChatLayoutForm->SetChatLayoutAnimInReq(self->m_OpenChatType);
    });
}

void MenuGvGChat::CheckChatNotice() {
    m_AccessFlag = true;
    ComCreate<MsgGetUnreadCountComAccess>()->SetSendData(0, [self = Ref<MenuGvGChat>(this)](auto& data) {
        if (!self || !self->m_ChatLayoutForm) return;
        if (!data.unreadCountList.empty()) self->m_ChatUnreadParam = data.unreadCountList[0];
        self->ShowUnread();
        // A null pointer tells the form that there is no new message.
        self->m_ChatLayoutForm->SetNewMessage(data.newMsgList.empty() ? nullptr : &data.newMsgList[0]);
        self->m_AccessFlag = false;
    });
}

void MenuGvGChat::ShowUnread() {
    if (m_ChatLayoutForm) m_ChatLayoutForm->SetNoticeNum(m_ChatUnreadParam);
}
void MenuGvGChat::CloseEndChat() {
    if (m_ChatLayoutForm) m_ChatLayoutForm->CloseEndChat();
}
void MenuGvGChat::UpdateChat() {
    if (m_ChatLayoutForm) m_ChatLayoutForm->ResetScrollList();
}

// --- From the real-time connection

void MenuGvGChat::AddGvGChatData(const std::vector<Message>& chat_data, bool is_tactice) {
    if (!m_ChatLayoutForm || chat_data.empty()) return;
    const Message& last = chat_data.back();
    // Only the last message redraws the list: of three, the first two are passed with no_SetList
    // true. The comparison by address works because the loop variable refers to the vector's own
    // elements.
    for (auto& message : chat_data) m_ChatLayoutForm->AddGvGChatData(message, is_tactice, &message != &last);
    (is_tactice ? m_ChatUnreadParam.guildStrategy : m_ChatUnreadParam.guildGvg) +=
        static_cast<int32_t>(chat_data.size());
    // The last element of the batch stands for the newest message. This is a local object, so its
    // address is good only for the duration of the SetNewMessage call.
    const GvGChatLayoutForm::Newest newest{.mCharaId = last.mCharaId,
                                           .userName = last.userName,
                                           .msg = last.msg,
                                           .sendDt = last.sendDate,
                                           .stampId = last.stampId};
    m_ChatLayoutForm->SetNewMessage(&newest);
    ShowUnread();
}
void MenuGvGChat::AddGvGBattleLogInfoList(const std::vector<StLogInfo>& list) {
    if (m_ChatLayoutForm && !list.empty()) m_ChatLayoutForm->AddGvGBattleLogData(list);
}
void MenuGvGChat::AddGvGBattleLogData(const std::string& log, int32_t team) {
    if (m_ChatLayoutForm) m_ChatLayoutForm->AddGvGBattleLogData(log, team);
}

// --- Looks

void MenuGvGChat::SetDispGvGCostHuki(bool is_disp) {
    auto* bottom =
        m_ChatLayoutRes ? m_ChatLayoutRes->m_GvGChatLayout[GvGChatLayoutRes::eLayout::BOTTOM].Get() : nullptr;
    // An uninitialized panel cannot switch its layer yet. A request to show is then noted for
    // ContMain, while a request to hide needs no such note.
    if (bottom && bottom->ChkInitLayout())
        bottom->SetLayerDisp("sw_set_ms_chat_phone_gvg_bl_anim_ms_chat_huki_cost_rec", is_disp);
    else if (is_disp)
        m_ForceSetCostLayout = true;
}
// The member records what is hidden, so the flag is inverted.
void MenuGvGChat::SetVisible(bool enable) { m_ArrowHidden.Set(!enable); }
// Affects only the button of the current scene; the other one is left to DispChatButtonChagnge.
void MenuGvGChat::SetChatLayoutVisible(bool visible) {
    if (auto* button = m_ChatLayoutRes ? m_ChatLayoutRes->ChatLayout() : nullptr) button->SetActive(visible);
}
void MenuGvGChat::SetLayoutSiblingLast() {
    if (!m_ChatLayoutRes || !m_ChatLayoutRes->HasPanels()) return;
    // Moving each panel to the end in enum order keeps their stacking: BG ends up lowest of the
    // four and TOP in front.
    for (auto& layout : m_ChatLayoutRes->m_GvGChatLayout) layout->Root()->SetLastSibling();
}
void MenuGvGChat::SetBtnEnableTouch(bool enable) { m_MenuButton->SetTempEnableTouch(enable); }
