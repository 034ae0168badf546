#include "data/messages/GameMessage.h"

#include <cstdlib>

#include "data/messages/GameTextData.h"
#include "engine/base/Number.h"
#include "framework/util/MessageManager.h"

const std::array<const char*, GameMessage::eMesType::NUM> GameMessage::m_MessageFileName = {
    "msg_common", "msg_ngword",    "msg_chat_ngword", "msg_errorcode",    "msg_system_mail", "msg_tutorial", "msg_tips",
    "msg_staff",  "msg_cycle_msg", "msg_cut_scene",   "msg_hostess_chat", "msg_ui",          "msg_legion"};
const std::array<const char*, GameMessage::eMesType::NUM> GameMessage::m_BankName = {
    "COMMON", "NGWORD", "CHATNGWORD", "ERRORCODE", "SYSTEM", "TUTORIAL", "TIPS",
    "STAFF",  "CYCLE",  "CUTSCENE",   "SALON",     "UI",     "LEGION"};
std::array<MessageBank*, GameMessage::eMesType::NUM> GameMessage::m_MsgBank;
std::vector<int32_t> GameMessage::m_ErrorCodeList;

namespace {
MessageBank* Bank(int32_t type) {
    return type >= 0 && type < GameMessage::eMesType::NUM ? GameMessage::m_MsgBank[type] : nullptr;
}
}  // namespace

std::string GameMessage::GetMes(int32_t type, int32_t index, const TextArgs& args) {
    MessageBank* bank = Bank(type);
    return bank ? bank->GetMessageByIndexAdd(index, args) : "";
}
std::string GameMessage::GetMes(int32_t type, const std::string& label, const TextArgs& args) {
    MessageBank* bank = Bank(type);
    return bank ? bank->GetMessageByLabelAdd(label, args) : "";
}

std::string GameMessage::GetComErrorCodeMes(int32_t code, const TextArgs& args) {
    code = code == INT32_MIN ? INT32_MAX : std::abs(code);
    if (auto text = GameTextData::GetErrorTextData(code, args)) return *text;
    if (m_ErrorCodeList.empty()) return args.empty() ? "" : args[0].Text();
    for (size_t i = 1; i < m_ErrorCodeList.size(); ++i)
        if (m_ErrorCodeList[i] == code) return GetMes(eMesType::ERRORCODE, static_cast<int32_t>(i), args);
    return GetMes(eMesType::ERRORCODE, 0, {ToTextPadded(code, 5)});
}

void GameMessage::InitErrorCodeData() {
    MessageBank* bank = Bank(eMesType::ERRORCODE);
    m_ErrorCodeList.assign(bank ? bank->count() : 0, 0);
    // The first line of each message ends in its code; message 0 serves all codes without one.
    for (size_t i = 1; i < m_ErrorCodeList.size(); ++i) {
        const std::string text = bank->GetMessageByIndex(static_cast<int32_t>(i));
        const std::string_view line = std::string_view(text).substr(0, text.find('\n'));
        m_ErrorCodeList[i] = line.size() < 5 ? -1 : ParseInt(line.substr(line.size() - 5), -1);
    }
}

std::string GameMessage::GetCycleMes(int32_t id) { return GetMes(eMesType::CYCLE, id); }
std::string GameMessage::GetCycleMes(int32_t id, bool is_title) {
    return GetMes(eMesType::CYCLE, (is_title ? "Title_" : "Text_") + ToTextPadded(id, 4));
}
std::optional<std::string> GameMessage::GetCycleAreaMes(int32_t eventId, int32_t lap, int32_t id, int32_t page) {
    MessageBank* bank = Bank(eMesType::CYCLE);
    if (!bank) return std::nullopt;
    return bank->GetMessageOrNullByLabel("Area_" + ToTextPadded(eventId, 3) + "_" + ToTextPadded(lap, 2) + "_" +
                                         ToTextPadded(id, 3) + "_" + ToTextPadded(page, 1));
}
