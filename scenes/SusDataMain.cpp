#include "scenes/SusDataMain.h"

#include "data/GameClock.h"
#include "data/player/GameUser.h"
#include "engine/base/File.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "features/dispatch/DispatchStack.h"
#include "framework/util/Cipher.h"
#include "framework/util/DeviceCipher.h"
#include "net/GameNetPostBase.h"

namespace {
constexpr std::string_view BATTLE = "GameBattle[", QUEST = "QuestParam[[<", FRIEND = "FriendParam[[<",
                           RECORD_END = ">]]", CONTINUE = "[<[ContinueNum:", CONTINUE_END = "]>]",
                           LEVEL = "<[<PlayerLv:", LEVEL_END = ">]>";

void ForFields(GameBattle::QuestParamData& quest, auto&& f) {
    f("m_EndDt", quest.m_EndDt);
    f("m_QuestName", quest.m_QuestName);
    f("m_DramaId1", quest.m_DramaId1);
    f("m_DramaId2", quest.m_DramaId2);
    f("m_UserQuestId", quest.m_UserQuestId);
    f("m_QuestSallyType", quest.m_QuestSallyType);
    f("m_QuestSallyItemId", quest.m_QuestSallyItemId);
    f("m_QuestCost", quest.m_QuestCost);
}
void ForFields(GameBattle::FriendParamData& helper, auto&& f) {
    f("m_FriendName", helper.m_FriendName);
    f("m_ReserveUserId", helper.m_ReserveUserId);
    f("m_CharaId", helper.m_CharaId);
    f("m_CharaLevel", helper.m_CharaLevel);
    f("m_SkillLevel", helper.m_SkillLevel);
    f("m_Power", helper.m_Power);
    f("m_Toku", helper.m_Toku);
    f("m_GuildFg", helper.m_GuildFg);
    f("m_FriendFg", helper.m_FriendFg);
}

// Dates are stored in the server's time.
std::string ToStored(const std::string& text) { return text; }
std::string ToStored(DateTime date) {
    return date == DateTime() ? "" : (date - (GameClock::ToClientTime(date) - date)).ToText();
}
std::string ToStored(int64_t number) { return ToText(number); }
void FromStored(const std::string& text, std::string& value) { value = text; }
void FromStored(const std::string& text, DateTime& date) {
    auto read = DateTime::Parse(text);
    if (!read && !text.empty()) throw FormatError("\"" + text + "\" is no date");
    date = read ? GameClock::ToClientTime(*read) : DateTime();
}
template <class T>
void FromStored(const std::string& text, T& number) {
    auto read = ParseLong(text);
    if (!read || *read != static_cast<T>(*read)) throw FormatError("\"" + text + "\" is no such number");
    number = static_cast<T>(*read);
}

template <class Record>
std::string WriteRecord(Record record) {
    JsonWriter json;
    json.BeginObject();
    ForFields(record, [&](const char* key, auto& value) { json.Key(key).Text(ToStored(value)); });
    json.EndObject();
    return Replace(json.Result(), "[", "\\u005B");  // no name may look like a mark of the file
}
template <class Record>
Record ReadRecord(const std::string& text) {
    Json json = Json::Parse(text, SusDataMain::FILE_NAME);
    Record record;
    ForFields(record, [&](const char* key, auto& value) { FromStored(json[key].AsText(), value); });
    return record;
}

// Takes what stands between a mark and its end off the end of the text; none when the mark is missing.
std::optional<std::string> CutPiece(std::string& text, std::string_view mark, std::string_view end) {
    size_t at = text.rfind(mark);
    if (at == text.npos) return {};
    std::string piece = text.substr(at + mark.size());
    text.resize(at);
    if (piece.ends_with(end)) piece.resize(piece.size() - end.size());
    return piece;
}
bool CutBattle(std::string& text) {
    size_t at = text.rfind(BATTLE);
    if (at == text.npos || !GameBattle::SetSuspensionText(text.substr(at))) return false;
    text.resize(at);
    return true;
}
void CutContinue(std::string& text) {
    if (auto number = ParseInt(CutPiece(text, CONTINUE, CONTINUE_END).value_or("")))
        GameBattle::m_SuspensionContinueNum = *number;
}

void EmptyArray(std::string& reply, std::string_view key) {
    auto array = JsonMemberText(reply, key);
    if (array.starts_with('[')) reply.replace(static_cast<size_t>(array.data() - reply.data()), array.size(), "[]");
}

// That of the server's next reply.
int64_t NextNumber() {
    return GameNetPostBase::SeqNo() > 0 ? GameNetPostBase::SeqNo() : int64_t(GameUser::m_LastSeqId) + 1;
}

template <class Reply>
std::shared_ptr<Reply> ReadReply(const std::string& text) {
    auto reply = std::make_shared<Reply>();
    ReadJson(text, *reply, SusDataMain::FILE_NAME);
    auto number = ParseLong(reply->seq);  // of the last reply, or of the next one, which may never have come
    return number && (*number == GameUser::m_LastSeqId || *number == GameUser::m_LastSeqId + 1) ? reply : nullptr;
}
}  // namespace

// --- Files

bool GameOutputFile::ContOutputFileSave(const std::string& file_name, const std::string& data) {
    auto written = WriteFile(JoinPath(Folders().cache, file_name), data + "\n", FileAccess::Private);
    if (!written) LogWarning(written.Error());
    return static_cast<bool>(written);
}
std::optional<std::string> GameOutputFile::ContOutputFileLoad(const std::string& file_name) {
    auto text = ReadTextFile(JoinPath(Folders().cache, file_name));
    if (!text) return {};
    return text->substr(0, text->find('\n'));
}
void GameOutputFile::ContOutputFileDelete(const std::string& file_name) {
    if (auto deleted = DeleteFile(JoinPath(Folders().cache, file_name)); !deleted) LogWarning(deleted.Error());
}

// --- The suspended battle

const CipherRijndael& SusDataMain::Cipher() {
    static const CipherRijndael cipher(Password, DeviceCipher::Salt);
    return cipher;
}

void SusDataMain::Save(std::string text) {
    m_ResData = std::move(text);
    GameOutputFile::ContOutputFileSave(FILE_NAME, Cipher().EncryptToBase64(*m_ResData));
}

void SusDataMain::ContSusDataSaveQuest(const std::string& dt1) {
    std::string text = dt1;
    for (const char* key : {"commonList", "userItemList"}) EmptyArray(text, key);
    auto add = [&](std::string_view mark, const std::string& piece, std::string_view end) {
        text.append(mark).append(piece).append(end);
    };
    text += GameBattle::GetSuspensionText();
    add(QUEST, WriteRecord(GameBattle::GetQuestParam(false)), RECORD_END);
    add(FRIEND, WriteRecord(GameBattle::GetFriendParam(false)), RECORD_END);
    add(CONTINUE, "0", CONTINUE_END);
    add(LEVEL, ToText(GameUser::m_UserLevel), LEVEL_END);
    Save(text + QUEST_ID);
    m_Followed = 0;
}

void SusDataMain::ContSusDataSaveTrouble(const std::string& dt1, int32_t area_id) {
    std::string text = dt1 + GameBattle::GetSuspensionText();
    text.append(CONTINUE).append("0").append(CONTINUE_END);
    Save(text + TROUBLE_AREA_ID + ToText(area_id) + TROUBLE_ID);
}

bool SusDataMain::ChkSusData() {
    auto line = GameOutputFile::ContOutputFileLoad(FILE_NAME);
    if (!line) return false;
    try {
        m_ResData = Cipher().DecryptFromBase64(*line);
        m_Followed = 0;
        if (m_ResData->ends_with(QUEST_ID)) {
            m_DataType = eDataType::QUEST;
            if (ReadQuest(*m_ResData)) return true;
        } else if (m_ResData->ends_with(TROUBLE_ID)) {
            m_DataType = eDataType::TROUBLE;
            if (ReadTrouble(*m_ResData)) return true;
        }
    } catch (const std::exception& error) {
        LogWarning(std::string("the suspended battle cannot go on: ") + error.what());
    }
    ContSusDataDelete();
    GameBattle::SetParamClear();
    GameBattle::m_SuspensionContinueNum = 0;  // the next battle has used no continue
    return false;
}

bool SusDataMain::ReadQuest(std::string text) {
    text.resize(text.size() - std::string_view(QUEST_ID).size());
    if (auto level = ParseInt(CutPiece(text, LEVEL, LEVEL_END).value_or(""))) GameUser::m_UserLevel = *level;
    CutContinue(text);
    auto helper = CutPiece(text, FRIEND, RECORD_END), quest = CutPiece(text, QUEST, RECORD_END);
    if (!helper || !quest) return false;
    m_Friend = ReadRecord<GameBattle::FriendParamData>(*helper);
    m_Quest = ReadRecord<GameBattle::QuestParamData>(*quest);
    if (!CutBattle(text)) return false;
    m_NetStartQuest = ReadReply<NetQuestStartQuestBattle::DecodeData>(text);
    DateTime started, now = GameClock::ServerNow();
    return m_NetStartQuest && m_NetStartQuest->endDt >= now &&
           GameClock::ConvFromJdataToDatetime(m_NetStartQuest->st, started) &&
           GameClock::ToClientTime(started).AddHours(24) >= now;
}

bool SusDataMain::ReadTrouble(std::string text) {
    m_Friend = {};
    m_Quest = {};
    auto area = ParseInt(CutPiece(text, TROUBLE_AREA_ID, TROUBLE_ID).value_or(""));
    if (!area) return false;
    m_TroubleAreaId = *area;
    CutContinue(text);
    if (!CutBattle(text)) return false;
    m_NetStartTrouble = ReadReply<NetAreaStartTroubleBattle::DecodeData>(text);
    if (!m_NetStartTrouble) return false;
    DispatchStack::SetNowSelectArea(m_TroubleAreaId);
    DispatchStack::m_DispatchStep = DispatchStack::eDispatchStep::RESULT;
    return true;
}

void SusDataMain::ContSusDataSetParam() {
    if (m_Quest) GameBattle::GetQuestParam(false) = *m_Quest;
    if (m_Friend) GameBattle::GetFriendParam(false) = *m_Friend;
    if (m_DataType == eDataType::TROUBLE) {
        GameBattle::m_QuestListInt[GameBattle::eQuestInt::CORPS_NO] = m_TroubleAreaId;
        DispatchStack::BattleReturn = true;
    }
    GameBattle::m_SuspensionFg = true;
}

void SusDataMain::ContSusDataSetCancel() {
    GameBattle::SetParamClear();
    GameBattle::m_QuestListInt[GameBattle::eQuestInt::RETURN_SCENE] = 0;
}

void SusDataMain::ContSusDataDelete() {
    GameOutputFile::ContOutputFileDelete(FILE_NAME);
    GameBattle::m_SuspensionFg = false;
    m_ResData.reset();  // else a later fight would bring it back
}

void SusDataMain::ContSusDataFollow() {
    if (m_Followed < 0 || m_Followed == NextNumber()) return;
    m_Followed = NextNumber();
    TakeNumber(ToText(m_Followed));
}
void SusDataMain::ContSusDataReport() {
    m_Followed = -1;
    TakeNumber(ToText(NextNumber() - 1));
}

void SusDataMain::TakeNumber(const std::string& number, bool continued) {
    if (!m_ResData) return;
    std::string text = *m_ResData;
    auto before = JsonMemberText(std::string_view(text).substr(0, text.rfind(BATTLE)), "seq");
    if (before.empty()) return;
    text.replace(static_cast<size_t>(before.data() - text.data()), before.size(), "\"" + number + "\"");
    if (continued)
        text = Replace(text, std::string(CONTINUE).append("0").append(CONTINUE_END),
                       std::string(CONTINUE).append("1").append(CONTINUE_END));
    Save(std::move(text));
}

void SusDataMain::ContSusDataConvertNew(const GameNetReceiveBase* dat, const GameNetReceiveBase* dat2,
                                        const GameNetReceiveBase* dat3) {
    if (const auto* newer = dat ? dat : dat2 ? dat2 : dat3) TakeNumber(newer->seq, dat2);
}
