#include "data/messages/GameMessage.h"

#include "engine/base/Number.h"
#include "framework/util/MessageBank.h"

const std::array<const char*, GameMessage::eMesType::NUM> GameMessage::m_MessageFileName = {
    "msg_common", "msg_ngword", "msg_chat_ngword", "msg_errorcode", "msg_system_mail",  "msg_tutorial", "msg_tips",
    "msg_staff",  "msg_cycle_msg", "msg_cut_scene", "msg_hostess_chat", "msg_ui", "msg_legion"};
const std::array<const char*, GameMessage::eMesType::NUM> GameMessage::m_BankName = {
    "COMMON", "NGWORD", "CHATNGWORD", "ERRORCODE", "SYSTEM", "TUTORIAL", "TIPS",
    "STAFF",  "CYCLE",  "CUTSCENE",   "SALON",     "UI",     "LEGION"};
std::array<MessageBank*, GameMessage::eMesType::NUM> GameMessage::m_MsgBank;
std::vector<int32_t> GameMessage::m_ErrorCodeList;

std::string GameMessage::GetMes(int32_t type, int32_t index, const TextArgs& args) {
    MessageBank* bank = m_MsgBank[static_cast<size_t>(type)];
    return bank ? bank->GetMessageByIndexAdd(index, args) : std::string();
}
std::string GameMessage::GetMes(int32_t type, const std::string& label, const TextArgs& args) {
    MessageBank* bank = m_MsgBank[static_cast<size_t>(type)];
    return bank ? bank->GetMessageByLabelAdd(label, args) : std::string();
}
