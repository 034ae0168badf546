#pragma once
#include <array>

#include "data/messages/MessageLabels.h"
#include "engine/base/Base.h"
#include "engine/base/TextArg.h"

class MessageBank;

// The downloaded message banks. A missing number gives "", a missing label "!!!-label-!!!".
class GameMessage {
public:
    ENUM(eMesType, COMMON, NGWORD, CHATNGWORD, ERRORCODE, SYSTEM, TUTORIAL, TIPS, STAFF, CYCLE, CUTSCENE, SALON, UI,
         LEGION, NUM);
    ENUM(eLoadType, DOWNLOAD_REQ, DOWNLOAD_WAIT, COMPLETE, NUM);

    static std::string GetMes(int32_t type, int32_t index, const TextArgs& args = {});
    static std::string GetMes(int32_t type, const std::string& label, const TextArgs& args = {});
    static std::string GetComMes(int32_t index, const TextArgs& args = {}) {
        return GetMes(eMesType::COMMON, index, args);
    }
    static std::string GetUiMes(int32_t index, const TextArgs& args = {}) { return GetMes(eMesType::UI, index, args); }
    // The text for a server result code; before the banks are loaded that is the first argument.
    static std::string GetComErrorCodeMes(int32_t code, const TextArgs& args = {});
    static std::string GetCycleMes(int32_t id);
    static std::string GetCycleMes(int32_t id, bool is_title);
    static std::optional<std::string> GetCycleAreaMes(int32_t eventId, int32_t lap, int32_t id, int32_t page);

    // Advances the load of one bank; 1 when it is registered, below 0 when it cannot be had.
    static float ContMessageLoad(int32_t type);
    static void SetResetAll();
    static void InitErrorCodeData();

    static const std::array<const char*, eMesType::NUM> m_MessageFileName;
    static const std::array<const char*, eMesType::NUM> m_BankName;
    static std::array<MessageBank*, eMesType::NUM> m_MsgBank;
    static std::vector<int32_t> m_ErrorCodeList;
};

// What screens say, by name: common_Voted, ui_OK.
inline std::string ComMes(int32_t index, const TextArgs& args = {}) { return GameMessage::GetComMes(index, args); }
inline std::string UiMes(int32_t index, const TextArgs& args = {}) { return GameMessage::GetUiMes(index, args); }
