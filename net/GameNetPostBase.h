#pragma once
#include "engine/base/RecordMacros.h"
#include "net/GameNetErrorCode.h"
#include "net/web/NetBase.h"

// What every reply carries beside the command's own keys.
RECORD(GameNetReceiveBase, (std::string, sc, em, maintenanceText, maintenanceUrl, botcmd, botprm, ver, fv, st, seq))

// The envelope of every server command: its keys, the sequence, the session and the signature, and the check of the
// reply's head.
class GameNetPostBase : public NetBase {
public:
    struct ActParam {
        std::string m_Key, m_Value;
        bool m_Allay = false;  // all entries with this key go out as one array
        bool m_SetFg = false;
    };

    static constexpr std::array<int32_t, 0> CLAIMED{};  // of commands that say nothing else (CLAIMS)

    explicit GameNetPostBase(std::string address = {});

    void AddActParams(std::string_view key, std::string_view value, bool allay);
    void AddActParams(std::string_view key, const char* value, bool allay) {
        AddActParams(key, std::string_view(value), allay);
    }
    void AddActParams(std::string_view key, int64_t value, bool allay);
    void AddActParams(std::string_view key, int32_t value, bool allay) { AddActParams(key, int64_t(value), allay); }
    void AddActRetryParams(std::string_view key, std::string_view value, bool allay);
    void InsertActParams(int32_t index, std::string_view key, std::string_view value, bool allay);

    // Finishes the request: its address (`full`: the url as it is), the common keys and the form.
    void SetRequest(const std::string& url, bool full, bool addSignature);
    void AddSignature(const std::string& url);
    std::string GetSendParamString() { return ParamString(m_ActParams); }
    std::string GetSendRetryParamString() { return ParamString(m_ActRetryParams); }
    static std::string CreateMd5ByStr(std::string_view text);

    int32_t ResultCode() const { return m_ResultCode; }
    int32_t GetErrorCode() const { return m_ResultCode; }
    const std::string& ErrorMessage() const { return m_ErrorMessage; }

    static const std::optional<std::string>& SessionId() { return m_SessionId; }
    static void SetSessionId(std::optional<std::string> id) { m_SessionId = std::move(id); }
    static int64_t SeqNo() { return m_SeqId; }
    static void SetSeqNo(int64_t number) { m_SeqId = number; }
    static int64_t UserId() { return m_UserId; }
    static void SetUserId(int64_t id) { m_UserId = id; }
    static const std::string& MainteMessage() { return m_MainteMessage; }
    static const std::string& MainteUrl() { return m_MainteUrl; }
    // The next reply is read without the checks for new versions and maintenance.
    static void SetCheckSkipReq() { m_SkipCheckFg = true; }
    // The next requests go over the open WebSocket.
    static int32_t SendWebSocketCount() { return m_SendWebSocketCount; }
    static void SetSendWebSocketCount(int32_t count) { m_SendWebSocketCount = count; }
    static bool IsSendWebSocket() { return m_SendWebSocketCount > 0; }
    static void RequestSendWebSocket() { ++m_SendWebSocketCount; }

    std::vector<ActParam> m_ActParams, m_ActRetryParams;  // of the first send, of a resend
    std::string m_ErrorMessage;
    int32_t m_ResultCode = GameNetErrorCode::ERR_ACCESS_BEFORE;

    // The command's own keys and reply record, for whoever treats all commands alike.
    const RecordType* m_KeysType = nullptr;
    const ValueType* m_DataType = nullptr;
    void *m_Keys = nullptr, *m_Data = nullptr;

protected:
    void ResultEvent() override;
    void DoResult() override;

    // What every command does when it is made: adds its keys in their order, signs, and queues itself. Its reply is
    // read into `data`.
    void Start(const std::string& path, const RecordType& keysType, void* keys, const ValueType& dataType, void* data);

private:
    static std::string ParamString(std::vector<ActParam>& params);
    void CheckHeader(bool skip);
    static bool OnFilteredWebSocketMsg(const std::string& text);

    static inline int64_t m_SeqId = -1;
    static inline std::optional<std::string> m_SessionId;
    static inline std::string m_MainteMessage, m_MainteUrl;
    static inline bool m_SkipCheckFg = false;
    static inline int64_t m_UserId = 0;
    static inline int32_t m_SendWebSocketCount = 0;
};
