#include "devtools/tests/UrlAccessTest.h"

#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "game/GameUpdate.h"
#include "net/GameAddress.h"
#include "net/commands/Debug.h"
#include "net/commands/Home.h"

namespace {
// A request that is made when its step begins. True in the frame in which its answer is there.
template <class Step, class Command>
bool Answered(Step& step, Ptr<Command>& command, typename Command::Keys keys) {
    if (step == Step::INIT_START) {
        command = Send<Command>(std::move(keys));
        step = Step::WAIT_ACCESS;
    }
    return step == Step::WAIT_ACCESS && command->ChkCompleted();
}
std::string Refusal(const GameNetPostBase& command) {
    if (command.ResultCode() == 0) return {};
    return ToText(command.ResultCode()) + " " + command.ErrorMessage();
}
}  // namespace

void SceneTestUrlAccess::DoAwake() {
    ComUpdate::Create();
    GameUpdate::Create();
    m_Back.place = {80, 0, 20, 10};
}
void SceneTestUrlAccess::DoUpdateMain() {
    ContLogin();
    ContLoginId();
    ContUserName();
    ContAccessTest();
}

void SceneTestUrlAccess::ContLogin() {
    constexpr int32_t PLATFORM = 1;
    if (!Answered(m_LoginStep, m_NetDebugLogin, {GameUser::m_LoginId, PLATFORM})) return;
    m_Refused = Refusal(*m_NetDebugLogin);
    if (!m_Refused.empty()) {
        m_LoginStep = eLoginStep::NONE;
        return;
    }
    auto& reply = m_NetDebugLogin->data;
    GameNetPostBase::SetSessionId(reply.sid);
    GameNetPostBase::SetUserId(reply.userId);
    GameUser::m_UserName = reply.userName;
    GameUser::m_UserId = reply.userId;
    m_LoginStep = eLoginStep::COMP;
}
void SceneTestUrlAccess::ContLoginId() {
    if (!Answered(m_LoginIdStep, m_NetDebugRegistLoginId, {GameUser::m_LoginId})) return;
    m_LoginIdStep = m_NetDebugRegistLoginId->ResultCode() == 0 ? eLoginIdStep::COMP : eLoginIdStep::NONE;
}
void SceneTestUrlAccess::ContUserName() {
    if (!Answered(m_UserNameStep, m_NetDebugRegistUserName, {GameUser::m_LoginId, m_MakeUserName})) return;
    m_Refused = Refusal(*m_NetDebugRegistUserName);
    m_UserNameStep = m_Refused.empty() ? eUserNameStep::COMP : eUserNameStep::NONE;
    if (!m_Refused.empty()) return;
    m_LoginStep = eLoginStep::NONE;
    GameUser::m_CustomerCode = m_NetDebugRegistUserName->data.code;
}
void SceneTestUrlAccess::ContAccessTest() {
    const NetHomeGetHomeList::Keys all{1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 0, 1, 1, 1, 1, 1, 0, 1};
    if (!Answered(m_AccessStep, m_NetHomeGetHomeList, all)) return;
    m_AccessText = Refusal(*m_NetHomeGetHomeList);
    for (auto& entry : m_NetHomeGetHomeList->data.commonList)
        m_AccessText += ToText(entry.playerLevel) + " : " + entry.userName + "\n";
    m_AccessStep = eAccessStep::NONE;
}

void SceneTestUrlAccess::Draw() {
    Label({0, 3, 20, 5}, "ログインＩＤ");
    const std::string id = TextField({0, 8, 20, 8}, GameOption::LoginId());
    const bool changed = id != GameOption::LoginId();
    GameOption::SetLoginId(id);
    GameUser::m_LoginId = id;
    if (changed) GameOption::ContSave();
    if (Button({21, 8, 20, 8}, "ログインＩＤ作成")) m_LoginIdStep = eLoginIdStep::INIT_START;
    if (m_NetDebugRegistLoginId) Label({21, 16, 20, 5}, m_NetDebugRegistLoginId->ErrorMessage());
    if (!m_Refused.empty()) Label({42, 16, 50, 5}, m_Refused);
    if (m_LoginStep == eLoginStep::NONE) {
        if (Button({42, 8, 10, 8}, "ログイン")) m_LoginStep = eLoginStep::INIT_START;
    } else if (!GameUser::m_UserName.empty()) {
        Label({0, 20, 50, 8}, "プレイヤー名 [ " + GameUser::m_UserName + " ]");
        Label({0, 30, 50, 8}, "TARGET URL  : " + GameAddress::GetCommonAddress());
        if (Button({20, 60, 10, 8}, "通信テスト")) m_AccessStep = eAccessStep::INIT_START;
        Label({30, 60, 30, 30}, m_AccessText);
    } else {
        Label({42, 3, 20, 5}, "プレイヤー名登録");
        m_MakeUserName = TextField({42, 8, 20, 8}, m_MakeUserName);
        if (!m_MakeUserName.empty() && Button({63, 8, 20, 8}, "プレイヤー作成"))
            m_UserNameStep = eUserNameStep::INIT_START;
    }
}
