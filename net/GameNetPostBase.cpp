/*
 * Builds the JSON form of a server command and judges the head of its reply. Start collects the
 * fields of the key record, and SetRequest adds the common keys and the signature and turns two
 * parallel lists into the form, one for the first send and one for a resend. ResultEvent later
 * sets the result code and message. The sequence number, session and user id are static, so what
 * one reply changes goes out with the next command of whatever class.
 */
#include "net/GameNetPostBase.h"

#include "data/GameClock.h"
#include "data/messages/GameTextData.h"
#include "data/messages/PlainText.h"
#include "engine/base/Codec.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "framework/util/GameSetting.h"
#include "net/ComNetUtil.h"
#include "net/GameAddress.h"
#include "net/web/WebRequestManager.h"
#include "net/web/WebSocketExtention.h"

using Code = GameNetErrorCode;
using Text = GameTextData::eTextNo;

GameNetPostBase::GameNetPostBase(std::string address) : NetBase(std::move(address)) {
    m_ActParams.reserve(32);
    m_ActRetryParams.reserve(32);
}

void GameNetPostBase::AddActParams(std::string_view key, std::string_view value, bool allay) {
    m_ActParams.push_back({std::string(key), std::string(value), allay});
    // Every key goes into both lists, so that a resend differs only by what is added to the retry
    // list alone.
    AddActRetryParams(key, value, allay);
}

void GameNetPostBase::AddActParams(std::string_view key, int64_t value, bool allay) {
    AddActParams(key, std::string_view(ToText(value)), allay);
}

void GameNetPostBase::AddActRetryParams(std::string_view key, std::string_view value, bool allay) {
    m_ActRetryParams.push_back({std::string(key), std::string(value), allay});
}

void GameNetPostBase::InsertActParams(int32_t index, std::string_view key, std::string_view value, bool allay) {
    // The index is clamped to each list's own size, as the lists may differ in length: -1 inserts
    // at the front, 99 in a list of three appends.
    for (auto* list : {&m_ActParams, &m_ActRetryParams})
        list->insert(list->begin() + std::clamp<ptrdiff_t>(index, 0, std::ssize(*list)),
                     {std::string(key), std::string(value), allay});
}

void GameNetPostBase::SetRequest(const std::string& url, bool full, bool addSignature) {
    // The number starts at -1, so commands go out without "seq" until a reply or SetSeqNo has
    // given one; 0 is sent.
    if (m_SeqId >= 0) AddActParams("seq", m_SeqId, false);
    if (m_SessionId) AddActParams("sid", *m_SessionId, false);
    AddActParams("secure", "1", false);
    // Added before the signature but to the retry list only: the signature is computed without it,
    // and both sends carry the same one.
    AddActRetryParams("rt", "1", false);
    SetAction(full ? url : GameAddress::GetMakeAddress(url));
    // Must follow all other keys, since it covers the form as it stands here, and must precede the
    // two strings below, which would otherwise lack it.
    if (addSignature) AddSignature(url);
    AddParam("param", GetSendParamString());
    AddRetryParam("param", GetSendRetryParamString());
    m_ResultCode = Code::ERR_ACCESS_BEFORE;
    if (!IsSendWebSocket()) return;
    // Each request uses up one of the counted WebSocket sends; at 0 the next one goes the normal
    // way again.
    --m_SendWebSocketCount;
    std::string path = Replace(mActionName, GameAddress::GetCommonAddress() + "/", "");
    AddParam("command", "php");
    AddParam("message", path);
    mAccessType = eAccessType::WebSocket;
    WebRequestWebSocket::OnFiltererdMsg = OnFilteredWebSocketMsg;
}

bool GameNetPostBase::OnFilteredWebSocketMsg(const std::string& text) {
    size_t at = text.find("\"command\":\"http_message_add\"");
    return at != text.npos && at > 0;
}

void GameNetPostBase::AddSignature(const std::string& url) {
    std::string input = ToText(m_UserId) + url + GetSendParamString();
    std::erase(input, '\\');
    AddActParams("qeld_signature", CreateMd5ByStr(ToLower(input)), false);
}

std::string GameNetPostBase::CreateMd5ByStr(std::string_view text) { return ToHex(Md5(text)); }

// All arrays first, each once, then all single values.
std::string GameNetPostBase::ParamString(std::vector<ActParam>& params) {
    // The same list is written more than once, for the signature and for the form, so marks of the
    // last pass must go first.
    for (auto& param : params) param.m_SetFg = false;
    JsonWriter writer(JsonWriter::Escape::Ascii);
    writer.BeginObject();
    for (auto first = params.begin(); first != params.end(); ++first) {
        // An entry already taken into an earlier array is passed over, or its key would appear
        // twice.
        if (!first->m_Allay || first->m_SetFg) continue;
        writer.Key(first->m_Key).BeginArray();
        for (auto param = first; param != params.end(); ++param) {
            if (param->m_Key != first->m_Key) continue;
            param->m_SetFg = true;
            writer.Text(param->m_Value);
        }
        writer.EndArray();
    }
    for (auto& param : params)
        if (!param.m_Allay) writer.Key(param.m_Key).Text(param.m_Value);
    return writer.EndObject().Result();
}

void GameNetPostBase::Start(const std::string& path, const RecordType& keysType, void* keys, const ValueType& dataType,
                            void* data) {
    // Only pointers are kept and DoResult writes through m_Data, so both records must live until
    // the reply has been read.
    m_KeysType = &keysType;
    m_Keys = keys;
    m_DataType = &dataType;
    m_Data = data;
    // The field is known by its address only, so each integer width needs its own cast. Whatever
    // is no integer is read as std::string; a key record may hold no other kinds.
    auto add = [this](std::string_view name, const ValueType& value, const void* from, bool allay) {
        switch (value.kind) {
            case ValueType::Int16:
                AddActParams(name, int64_t(*static_cast<const int16_t*>(from)), allay);
                break;
            case ValueType::Int32:
                AddActParams(name, int64_t(*static_cast<const int32_t*>(from)), allay);
                break;
            case ValueType::Int64:
                AddActParams(name, *static_cast<const int64_t*>(from), allay);
                break;
            default:
                AddActParams(name, AsTyped(*static_cast<const std::string*>(from)), allay);
        }
    };
    for (auto& field : keysType.fields) {
        const void* from = static_cast<const char*>(keys) + field.offset;
        if (field.type->kind != ValueType::List) {
            add(field.name, *field.type, from, false);
            continue;
        }
        // Each item becomes an entry of its own under the same key, and ParamString joins them
        // again: {3, 4} goes out as ["3","4"]. An empty list adds nothing, so its key is missing
        // from the form.
        for (size_t i = 0, count = field.type->count(from); i < count; ++i)
            add(field.name, *field.type->item, field.type->at(from, i), true);
    }
    SetRequest(path, false, true);
    if (auto* manager = WebRequestManager::Instance()) manager->Request(this);
}

void GameNetPostBase::DoResult() {
    // Without Start there is no record to read into.
    if (!m_DataType) return;
    m_Reply->Read("param", *m_DataType, m_Data);
    MakePlain(*m_DataType, m_Data);
}

void GameNetPostBase::ResultEvent() {
    // Cleared before any return below, so the request to skip covers exactly one reply, even a
    // failed one.
    bool skip = std::exchange(m_SkipCheckFg, false);
    auto fail = [this](int32_t code, Text text) {
        m_ResultCode = code;
        m_ErrorMessage = GameTextData::GetTextData(text);
    };
    // Comes before the test for an object: a text that could not be parsed has none either and
    // would pass for a timeout.
    if (mReturnCode == Code::ERR_JSON_CONVERT2) return fail(Code::ERR_JSON_CONVERT, Text::ERROR_PAGE_JSON_CONVERT);
    if (m_ResultJson.GetKind() != Json::Object) return fail(Code::ERR_TIMEOUT, Text::ERROR_PAGE_TIMEOUT);
    if (mReturnCode == Code::ERR_JSON_CONVERT) return fail(Code::ERR_JSON_CONVERT, Text::ERROR_PAGE_JSON_CONVERT);

    auto result = ParseInt(ComNetUtil::GetJsonString(m_ResultJson, "sc"));
    m_ResultCode = result.value_or(Code::ERR_DATA_LESS);
    // Without a readable code nothing else in the head is used; sequence number and clock stay as
    // they were.
    if (!result) return;
    CheckHeader(skip);
    if (ComNetUtil::ChkJsonArray(m_ResultJson, "seq")) {
        m_SeqId = ComNetUtil::GetJsonLong(m_ResultJson, "seq");
        // The next command sends the number after the server's: 5 becomes 6, while 0 stays 0. This
        // happens even if CheckHeader turned the reply into a failure.
        if (m_SeqId > 0) ++m_SeqId;
    }
    if (auto* clock = GameClock::Instance()) clock->SetServerClockJdata(m_ResultJson, "st");
}

void GameNetPostBase::CheckHeader(bool skip) {
    std::string message = ComNetUtil::GetJsonString(m_ResultJson, "em");
    // Maintenance counts as success here, and neither the versions nor the maintenance texts are
    // looked at.
    if (skip) {
        if (m_ResultCode == Code::ERR_19005) m_ResultCode = Code::SUCCESS;
        m_ErrorMessage = message;
        return;
    }
    // During maintenance the versions are not compared, so their codes cannot replace the
    // maintenance code.
    if (m_ResultCode != Code::ERR_19005) {
        std::string data = ComNetUtil::GetJsonString(m_ResultJson, "fv");
        // A reply without "fv" is treated like one that asks for a newer application. This code
        // and the one for new data replace whatever the server answered, also a failure.
        if (GameVersion::ChkNewApriUpdate(ComNetUtil::GetJsonString(m_ResultJson, "ver")) || data.empty()) {
            m_ResultCode = Code::ERR_NEW_APRI;
            m_ErrorMessage = GameTextData::GetTextData(Text::ERROR_PAGE_NEW_APRI_001_AND);
            return;
        }
        if (data != "0") {
            // A client still at "0" takes the first version named without an error. From "7" to
            // "8" the new one is stored and ERR_NEW_VERSION reported once; the next reply with "8"
            // passes.
            if (GameVersion::m_FileVerName == "0") GameVersion::m_FileVerName = data;
            if (GameVersion::m_FileVerName != data) {
                GameVersion::m_FileVerName = data;
                m_ResultCode = Code::ERR_NEW_VERSION;
                m_ErrorMessage = GameTextData::GetTextData(Text::ERROR_PAGE_NEW_BINARY_001);
                return;
            }
        }
    }
    m_ErrorMessage = message;
    if (m_ResultCode == Code::ERR_19005) {
        m_MainteMessage = ComNetUtil::GetJsonString(m_ResultJson, "maintenanceText");
        m_MainteUrl = ComNetUtil::GetJsonString(m_ResultJson, "maintenanceUrl");
    }
}
