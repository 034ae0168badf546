#include "localserver/GameServer.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cmath>
#include <future>

#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "engine/scene/AssetBundle.h"
#include "localserver/ServerRules.h"

namespace {
constexpr std::string_view SIGNATURE = ",\"qeld_signature\":\"";

constexpr const char *BEGAN = "began", *SEQUENCE = "seqId";  // the next login names the latter
// "later" of earlier servers also had what was wrong with the machine's clock.
constexpr const char *LATER = "movedBy", *LATEST = "latest", *ZONE = "zone";

constexpr int32_t NOTICE = -10122;
constexpr const char *NOT_SAVED =
                         "冒険の記録を保存できませんでした。\nディスクの空きと、保存先に書き込めるかを\n"
                         "確かめてください。続きはこのまま遊べます。",
                     *NOT_READ = "冒険の記録を読めませんでした。\n新しい冒険が始まります。元の記録は、\n",
                     *NOT_READ_END = "\nに残してあります。", *IS_DONE = "先ほどの操作は済んでいます。";

// What every request carries.
constexpr std::string_view ENVELOPE[] = {"seq", "sid", "secure", "rt", "qeld_signature"};

// Before there is a session.
bool IsOpen(const std::string& path) {
#ifdef DEVTOOLS
    if (path == "/Debug/login" || path == "/Debug/registLoginId" || path == "/Debug/registUserName") return true;
#endif
    return path.starts_with("/System/") || path.starts_with("/Login/");
}

// Of a refusal whose rule has none: many screens show them.
const char* WordsFor(int32_t refusal) {
    switch (refusal) {
        case eRefusal::NO_MONEY:
            return "銭が足りません。";
        case eRefusal::NO_ITEM:
            return "道具が足りません。";
        case eRefusal::OLD_PRICE:
            return "費用が変わりました。";
        case eRefusal::GUILD_GONE:
            return "この連合は、もうありません。";
        case eRefusal::GUILD_FULL:
            return "この連合は、もういっぱいです。";
        default:
            return "いまはできません。";
    }
}

std::string Lower(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c = char(c + 32);
    return text;
}

// Two servers would undo what was played with the other one: each writes all of the player's file.
std::shared_ptr<void> LockPlayer(const std::string& stateFile) {
    if (stateFile.empty()) return {};
    (void)MakeFolder(std::string(FolderOf(stateFile)));
    const int file = ::open((stateFile + ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    std::shared_ptr<void> lock(nullptr, [file](void*) { ::close(file); });
    if (file >= 0 && ::flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
        throw std::runtime_error("the game is already running with the player of " + stateFile);
    return lock;
}
}  // namespace

int64_t ServerCall::Number(const char* key) const {
    (void)keys[key];
    return Number(key, 0);
}
int64_t ServerCall::Number(const char* key, int64_t other) const {
    const Json& sent = keys.IfSent(key);
    const Json& value = sent.GetKind() == Json::Array ? sent[0] : sent;
    return value.IsInteger() ? value.AsLong() : ParseLong(value.AsText(), other);
}
std::vector<int64_t> ServerCall::Numbers(const char* key) const {
    std::vector<int64_t> numbers;
    for (auto& one : keys[key].Items()) numbers.push_back(ParseLong(one.AsText(), one.AsLong()));
    return numbers;
}

void ServerCall::SetLog(const char* member, const Json& log, const char* date) {
    constexpr int64_t LINES = 100;
    const std::string& month = Text("ym");
    const int64_t wanted = std::max<int64_t>(Number("page"), 1);
    int64_t found = 0;
    Json page = Json::MakeArray();
    for (auto& line : log.Items()) {
        const std::string& at = line[date].AsText();
        if (!month.empty() && at.substr(0, 4) + at.substr(5, 2) != month) continue;
        if (found++ / LINES + 1 == wanted) page.Add(line);
    }
    Set(member, std::move(page));
    Set("maxPage", (found + LINES - 1) / LINES);
}

bool ServerCall::Agrees(const char* key, int64_t value) const {
    return Number(key) == value || !keys.IfSent(key);  // the game sends all of a command's keys, a test may not
}
bool ServerCall::Expect(const char* key, int64_t value) {
    if (Agrees(key, value)) return true;
    Forged(std::string(key) + " is " + std::to_string(Number(key)) + ", not " + std::to_string(value));
    return false;
}
void ServerCall::Forged(std::string what) {
    Refuse(FORGED);
    forged = std::move(what);
}

GameServer::~GameServer() {
    m_Http.Stop();
    Write();
    m_Held.clear();  // with the connections that features keep
}

Json GameServer::NewPlayer() const {
    Json state = Json::MakeObject();
    state.Set("userId", 0);
    state.Set("userName", "");
    state.Set("sid", "");
    state.Set(BEGAN, Now().ToText());
    return state;
}

// Only who has no file is new. One that cannot be read is kept aside.
Json GameServer::ReadPlayer() {
    const std::string& file = m_Options.stateFile;
    if (file.empty() || !FileExists(file)) return NewPlayer();
    try {
        const auto saved = ReadTextFile(file);
        if (!saved) throw FormatError(saved.Error());
        std::vector<std::string> nothing;  // files of earlier servers have members that are null
        Json state = OnlyKnown(Json::Parse(*saved, file), nullptr, "", nothing);
        Belongings::CheckShape(state);
        m_Later = {state[LATER].AsLong()};
        if (state[ZONE]) m_Zone = {state[ZONE].AsLong() * TimeSpan::SECOND};
        m_Latest =
            std::max(DateTime(state[LATEST].AsLong()), DateTime::Parse(state[BEGAN].AsText()).value_or(DateTime()));
        return state;
    } catch (const FormatError& e) {
        const auto aside = KeepAside(file);
        if (!aside) throw std::runtime_error(std::string(e.what()) + "; " + aside.Error());
        LogWarning("starting with a new player, the old one is kept as " + *aside + ": " + e.what());
        m_Notice = NOT_READ + std::string(FileName(*aside)) + NOT_READ_END;
        return NewPlayer();
    }
}

static std::string ReadVersion(const std::string& content) {
    std::string version = ReadTextFile(content + "/version").ValueOr("1");
    while (!version.empty() && version.back() == '\n') version.pop_back();
    return version;
}

GameServer::GameServer(Options options)
    : m_Options(std::move(options)),
      m_Lock(LockPlayer(m_Options.stateFile)),
      m_Rules(m_Options.rules ? *m_Options.rules : ServerRules::All()),
      m_Version(ReadVersion(m_Options.content)),
      m_Zone(DateTime::LocalOffset(DateTime::UtcNow())),
      m_State(ReadPlayer()),
      m_Http({.request = [this](const ServerRequest& request) { return Answer(request); },
              .opened =
                  [this](auto& line) {
                      m_Log.push_back(line->Path());
                      auto* talk = m_Rules.FindTalk(line->Path());
                      if (!talk) LogError("The local server has no rules for a WebSocket at " + line->Path());
                      if (!talk) return line->Close();
                      if (talk->second.opened) talk->second.opened(*this, line);
                  },
              .received = [this](auto& line, const std::string& text) { Hear(line, text); },
              .closed =
                  [this](auto& line) {
                      auto* talk = m_Rules.FindTalk(line->Path());
                      if (talk && talk->second.closed) talk->second.closed(*this, line);
                  }},
             m_Options.port) {}

void GameServer::Run(std::function<void()> action) {
    if (m_Http.IsOnThread()) return action();
    std::promise<void> done;
    m_Http.Post([&] {
        action();
        done.set_value();
    });
    done.get_future().wait();
}

void GameServer::AddFault(Fault fault) {
    Run([&] { m_Faults.push_back(std::move(fault)); });
}

void GameServer::ClearFaults() {
    Run([&] { m_Faults.clear(); });
}

std::vector<std::string> GameServer::Log() {
    std::vector<std::string> log;
    Run([&] { log = m_Log; });
    return log;
}

std::vector<std::string> GameServer::Wrong() {
    std::vector<std::string> wrong;
    Run([&] { wrong = m_Wrong; });
    return wrong;
}

ReplyMembers GameServer::Sent() {
    ReplyMembers sent;
    Run([&] { sent = m_Sent; });
    return sent;
}

void GameServer::ForgetPlayer() {
    Run([&] {
        m_State = NewPlayer();
        m_CheckedBelongings.clear();
        Save();
    });
}

void GameServer::MoveClock(double seconds) {
    Run([&] {
        m_Later = m_Later + TimeSpan::FromSeconds(seconds);
        Save();
    });
}

DateTime GameServer::Now() const {
    constexpr int64_t A_WHILE = 600 * TimeSpan::SECOND;  // for which the time may stand
    const DateTime now = DateTime::UtcNow() + m_Zone + m_Later;
    // After more, the machine's clock was wrong or is so now. Whole days are added, so that the hours stay right.
    const int64_t behind = (m_Latest - now).ticks - A_WHILE, days = behind > 0 ? behind / TimeSpan::DAY + 1 : 0;
    return m_Latest = std::max(m_Latest, now + TimeSpan{days * TimeSpan::DAY});
}
DateTime GameServer::Began() const { return DateTime::Parse(m_State[BEGAN].AsText()).value_or(Now()); }
DateTime GameServer::Round() const {
    const DateTime began = Began();
    return began.AddDays(std::floor((Now() - began).TotalDays() / ROUND_DAYS) * ROUND_DAYS);
}
DateTime GameServer::ToldRound() const { return DateTime::Parse(m_State["round"].AsText()).value_or(Round()); }

bool GameServer::HasPassed(const Json& time) const {
    const auto when = DateTime::Parse(time.AsText());
    return when && Now() >= *when;
}

void GameServer::Forget(const std::vector<const char*>& states) {
    Json rest = Json::MakeObject();
    for (size_t i = 0; i < m_State.Count(); ++i)
        if (std::ranges::find(states, m_State.Key(i)) == states.end()) rest.Set(m_State.Key(i), m_State[i]);
    m_State = std::move(rest);
}

void GameServer::Keep(std::string_view name, Json value) {
    m_State.Set(name, std::move(value));
    Save();
}
void GameServer::Keep(std::string_view list, std::string_view name, Json value) {
    Json all = m_State[list] ? m_State[list] : Json::MakeObject();
    all.Set(name, std::move(value));
    Keep(list, std::move(all));
}
void GameServer::Change(std::string_view list, std::string_view name, JsonValues::Values values) {
    Json one = m_State[list][name] ? m_State[list][name] : Json::MakeObject();
    JsonValues::Set(one, values);
    Keep(list, name, std::move(one));
}

void GameServer::Save() {
    if (m_Options.stateFile.empty() || std::exchange(m_Unsaved, true)) return;
    m_Http.Post([this] { Write(); });  // when no command does it earlier
}

void GameServer::Write() {
    if (!m_Unsaved) return;
    m_State.Set(LATEST, Now().ticks), m_State.Set(LATER, m_Later.ticks);
    m_State.Set(ZONE, m_Zone.ticks / TimeSpan::SECOND);
    auto written = WriteFile(m_Options.stateFile, m_State.ToText(), FileAccess::Private);  // with it one could log in
    m_Unsaved = !written;  // the next command tries again
    if (!written) LogWarning("the player's state was not saved: " + written.Error());
}

void GameServer::NewSession(int64_t userId) {
    m_State.Set("userId", userId);
    m_State.Set("sid", RandomGuid());
    m_CheckedBelongings.clear();
    Save();
}

ServerReply GameServer::Answer(const ServerRequest& request) {
    m_Log.push_back(request.path);
    ServerReply reply;
    try {
        if (request.path.starts_with("/data/"))
            reply = AnswerFile(request.path.substr(6));
        else if (request.path == "/local" && request.form.contains("order"))
            return {.status = Order(request.form.at("order")) ? 200 : 400, .type = "text/plain"};
        else if (request.method == "POST")
            reply = AnswerCommand(request);
        else
            reply = AnswerPage(request.path);
    } catch (const std::exception& e) {
        LogError(request.path + ": " + e.what());
        reply = {.status = 500, .type = "text/plain", .body = e.what()};
    }
    Apply(request.path, reply);
    return reply;
}

ServerReply GameServer::AnswerPage(const std::string& path) {
    auto safe = SafePath(m_Options.content + "/server/pages", path.substr(1) + ".html");
    auto text = ReadTextFile(safe.ValueOr(""));
    if (!text) return {.status = 404, .type = "text/html", .body = "<h1>Not here</h1>"};
    return {.type = "text/html", .body = *text};
}

ServerReply GameServer::AnswerFile(const std::string& path) {
    // The version folder only serves to miss old copies; every version has the same files.
    const std::string data = m_Options.content + "/data", folder = path.substr(0, path.find('/'));
    const bool isVersion = folder.size() < path.size() && !FolderExists(data + "/" + folder);
    const std::string name = isVersion ? path.substr(folder.size() + 1) : path;
    auto safe = SafePath(data, name);
    if (safe) {
        if (auto bytes = ReadFile(*safe))
            return {.type = "application/octet-stream", .body = std::string(ByteView(*bytes).Text())};
    }
    // A bundle that nobody has made yet is an empty one, so that a screen under construction goes on without it.
    if (name.starts_with("Assets/And/") && !name.ends_with(".csv"))
        return {.type = "application/octet-stream", .body = std::string(ByteView(AssetBundle::Pack({})).Text())};
    if (name.ends_with(".png")) LogError(m_Wrong.emplace_back("nobody has drawn " + name));
    return {.status = 404, .type = "text/plain", .body = "no such file"};
}

bool GameServer::CheckSignature(const std::string& path, const std::string& text) const {
    size_t at = text.rfind(SIGNATURE);
    if (at == text.npos) return false;
    std::string given = text.substr(at + SIGNATURE.size(), 32);
    std::string signedText = text.substr(0, at) + "}";
    for (std::string_view resend : {",\"rt\":\"1\"", "\"rt\":\"1\","})
        if (size_t found = signedText.rfind(resend); found != signedText.npos) {
            signedText.erase(found, resend.size());
            break;
        }
    std::erase(signedText, '\\');
    auto fits = [&](int64_t user) { return ToHex(Md5(Lower(std::to_string(user) + path + signedText))) == given; };
    return fits(UserId()) || fits(0);
}

ServerReply GameServer::AnswerCommand(const ServerRequest& request) {
    auto field = request.form.find("param");
    if (field == request.form.end()) return {.status = 400, .body = "no param"};
    if (!CheckSignature(request.path, field->second))
        return {.status = 403, .type = "text/plain", .body = "wrong signature"};

    const Json sent = Json::Parse(field->second, request.path);
    const bool again = sent["rt"].AsText() == "1", open = IsOpen(request.path);
    const std::string& signature = sent["qeld_signature"].AsText();     // of all but "rt"
    const int64_t number = ParseLong(sent["seq"].AsText(), INT64_MAX);  // one more than the last answer that he got
    Answered& last = open ? m_LastOfTitle : m_LastOfSession;
    if (again && signature == last.request) {
        m_CutOff |= !open;
        return last.reply;
    }
    const bool own = sent["sid"].AsText() == m_State["sid"].AsText(), counts = !open && own;
    const bool tellsNewData = std::exchange(m_ToldVersion, m_Version) != m_Version;
    if (own) m_CutOff = open || tellsNewData;
    Told told{.code = NOTICE};
    if (!m_Notice.empty() && !request.path.starts_with("/System/")) {  // the title passes over what goes wrong there
        told.message = std::exchange(m_Notice, {});
    } else if (!open && !counts) {
        told = {.code = eRefusal::OTHER_SESSION, .message = "the session has ended"};
    } else if (counts && again && last.request.empty() && number <= m_State[SEQUENCE].AsLong()) {
        told.message = IS_DONE;  // by the server that ran before this one: its answer is lost
    } else {
        Json keys = Json::MakeObject();
        for (size_t i = 0; i < sent.Count(); ++i)
            if (std::ranges::find(ENVELOPE, sent.Key(i)) == std::end(ENVELOPE)) keys.Set(sent.Key(i), sent[i]);
        told = Ask(request.path, keys);
        if (!told.forged.empty())
            LogError(m_Wrong.emplace_back(request.path + ": " + told.forged + ": " + keys.ToText()));
    }

    if (counts) m_State.Set(SEQUENCE, m_State[SEQUENCE].AsLong() + 1);
    Write();  // what is answered has happened
    if (!m_Unsaved)
        m_ToldUnsaved = false;
    else if (!std::exchange(m_ToldUnsaved, true))
        told = {.code = NOTICE, .message = NOT_SAVED};

    Json param = Json::MakeObject();
    param.Set("sc", std::to_string(told.code));
    param.Set("em", told.message);
    param.Set("ver", "0");
    param.Set("fv", m_Version);
    param.Set("st", Now().ToText());
    if (counts) param.Set("seq", std::to_string(m_State[SEQUENCE].AsLong()));
    for (size_t i = 0; i < told.reply.Count(); ++i) param.Set(told.reply.Key(i), told.reply[i]);
    ServerReply reply{.body = "{\"param\":" + param.ToText() + "}"};
    if (open || own) last = {signature, reply};
    return reply;
}

GameServer::Told GameServer::Ask(const std::string& path, const Json& keys) {
    const CommandRecords* command = CommandRecords::Find(path);
    std::vector<std::string> wrong;
    Told told;
    m_Rules.BeginEvents(*this, path);
    Call call{.path = path,
              .keys = {OnlyKnown(keys, command ? &command->keys : nullptr, "request", wrong), command},
              .reply = &told.reply};
    if (Json sample = Sample(path)) told.reply = std::move(sample), call.hasSample = true;
    const auto fault = std::ranges::find_if(m_Faults, [&](auto& one) { return path.starts_with(one.path); });
    if (!wrong.empty()) {  // nothing of it happens
        told.reply = Json::MakeObject();
        call.Forged(std::exchange(wrong, {}).front());
    } else if (fault != m_Faults.end() && fault->Name() == "deny") {
        told.reply = Json::MakeObject();
        call.code = ParseInt(fault->Value(), 0);
        call.message = "told to refuse";
    } else if (m_Rules.Follow(*this, call)) {
        if (m_Options.checks && !IsOpen(path)) Belongings::Check(*this, wrong);
        if (call.code != 0)
            told.reply = Json::MakeObject();
        else if (!call.ownLists)
            Belongings::Show(*this, told.reply, command);
        if (call.code != 0 && call.forged.empty() && call.message != Call::EVENT_IS_OVER && command &&
            !std::ranges::count(command->claimed, call.code))
            wrong.push_back("the game claims no refusal " + std::to_string(call.code));
#ifdef DEVTOOLS
    } else if (path.starts_with("/Debug/")) {
        LogWarning("Nothing was changed: the local server has no rule for " + path);
#endif
    } else {
        call.code = Call::FORGED;  // the game shows the message
        call.message = "The local server has neither rule nor sample for " + path;
        LogError(call.message);
    }
    told.reply = OnlyKnown(told.reply, command ? &command->reply : nullptr, "reply", wrong);
    wrong.insert(wrong.end(), call.keys.Wrong().begin(), call.keys.Wrong().end());
    for (auto& what : wrong) LogError(m_Wrong.emplace_back(path + ": " + what));
    if (call.code != 0 && call.message.empty() && call.forged.empty()) call.message = WordsFor(call.code);
    if (m_Options.notesSent) m_Sent.below[path].Add(told.reply);
    told.code = call.code, told.message = call.message, told.forged = call.forged;
    return told;
}

Json GameServer::Sample(const std::string& path) const {
    auto safe = SafePath(m_Options.content + "/server", path.substr(1) + ".json");
    auto text = ReadTextFile(safe.ValueOr(""));
    return text ? Fill(Json::Parse(*text, *safe)) : Json();
}

const ServerTable& GameServer::Table(const std::string& name) {
    if (m_Tables.empty()) m_Tables = ServerTable::ReadAll(m_Options.content);
    auto table = m_Tables.find(name);
    if (table == m_Tables.end()) throw FormatError("there is no table " + name);
    return table->second;
}

const Json& GameServer::Once(const std::string& name, const std::function<Json(GameServer&)>& make) {
    auto made = m_Made.find(name);
    if (made == m_Made.end()) made = m_Made.emplace(name, make(*this)).first;
    return made->second;
}

Json GameServer::Fill(const Json& value) const {
    if (value.GetKind() == Json::Array) {
        Json list = Json::MakeArray();
        for (auto& item : value.Items()) list.Add(Fill(item));
        return list;
    }
    if (value.GetKind() == Json::Object) {
        Json object = Json::MakeObject();
        for (size_t i = 0; i < value.Count(); ++i) object.Set(value.Key(i), Fill(value[i]));
        return object;
    }
    const std::string& text = value.AsText();
    if (!text.starts_with('$')) return value;
    if (text.starts_with("$url")) return Url() + text.substr(4);
    for (auto [name, time] : {std::pair{std::string("$now"), Now()},
                              {"$today", Now().Date()},
                              {"$round", ToldRound()},
                              {"$began", Began()}})
        if (text.starts_with(name)) {
            const size_t sign = text.starts_with(name + "+") ? name.size() + 1 : name.size();  // "+-60": a minute ago
            return time.AddSeconds(ParseInt(text.substr(sign), 0)).ToText();
        }
    if (text == "$zone") return ToText(m_Zone.ticks / TimeSpan::SECOND);
    const Json& member = m_State[std::string_view(text).substr(1)];
    return member ? member : Json::MakeArray();  // as it stands: players name themselves
}

std::optional<GameServer::Fault> GameServer::TakeFault(const std::string& path, bool isTold) {
    constexpr std::string_view OF_TOLD[] = {"late", "swap", "twice", "lost"};
    for (auto fault = m_Faults.begin(); fault != m_Faults.end(); ++fault) {
        if (!path.starts_with(fault->path) || std::ranges::count(OF_TOLD, fault->Name()) != isTold) continue;
        const Fault taken = *fault;
        if (--fault->times == 0) m_Faults.erase(fault);
        return taken;
    }
    return std::nullopt;
}

void GameServer::Apply(const std::string& path, ServerReply& reply) {
    const auto fault = TakeFault(path);
    if (!fault) return;
    const std::string command = fault->Name(), value = fault->Value();
    const int32_t number = ParseInt(value, 0);
    if (command == "delay") reply.delay = ParseFloat(value, 0.0f);
    if (command == "cut") reply.cutAfter = number;
    if (command == "pieces") reply.pieces = number;
    if (command == "status") reply.status = number;
    if (command == "refuse") reply.refuse = true;
    if (command == "silent") reply.silent = true;
    if (command == "body") reply.body = value;
    if (command == "with") {
        Json param = Json::Parse(reply.body, path)["param"];
        const Json members = Json::Parse(value, path);
        for (size_t i = 0; i < members.Count(); ++i) param.Set(members.Key(i), members[i]);
        reply.body = "{\"param\":" + param.ToText() + "}";
    }
    if (command != "code") return;
    Json param = Json::MakeObject();
    for (auto [key, text] :
         {std::pair{"sc", value}, {"em", "told to refuse"}, {"ver", "0"}, {"fv", m_Version}, {"st", Now().ToText()}})
        param.Set(key, text);
    reply.body = "{\"param\":" + param.ToText() + "}";
}

void GameServer::Hear(const std::shared_ptr<ServerSocket>& line, const std::string& text) {
    auto* talk = m_Rules.FindTalk(line->Path());
    if (!talk) return;
    try {
        const Json message = Json::Parse(text, line->Path());
        const std::string command = message["command"].AsText(), path = talk->first + command;
        m_Log.push_back(path);
        auto rule = talk->second.said.find(command);
        if (rule == talk->second.said.end()) rule = talk->second.said.find("");
        if (rule == talk->second.said.end()) return LogError("The local server has no rule for " + path);
        const auto fault = TakeFault(path);
        const std::string wrong = fault ? fault->Name() : "";
        if (wrong == "refuse") return line->Close();
        if (wrong == "body") return line->Send(fault->Value());
        if (wrong == "silent") return;
        if (wrong != "delay") return rule->second(*this, line, message);
        After(ParseFloat(fault->Value(), 0.0f), [=, this] { rule->second(*this, line, message); });
    } catch (const std::exception& e) {
        LogError(line->Path() + ": " + e.what());
    }
}

void GameServer::Tell(const std::shared_ptr<ServerSocket>& line, const std::string& command, std::string text) {
    auto* talk = m_Rules.FindTalk(line->Path());
    const auto fault = TakeFault((talk ? talk->first : "/") + command, true);
    const std::string wrong = fault ? fault->Name() : "";
    if (wrong == "lost") return line->Close();
    if (wrong == "swap") {
        m_HeldBack[line->Id()] = std::move(text);
        return;
    }
    if (wrong == "late")
        return After(ParseFloat(fault->Value(), 0.0f), [held = std::weak_ptr(line), text] {
            if (auto same = held.lock()) same->Send(text);
        });
    if (wrong == "twice") line->Send(text);
    line->Send(std::move(text));
    if (auto before = m_HeldBack.extract(line->Id())) line->Send(std::move(before.mapped()));
}

bool GameServer::Order(const std::string& order) {
    const auto words = Split(order, ' ');
    if (words.size() == 2 && words[0] == "later") {
        MoveClock(ParseFloat(words[1], 0.0f));
    } else if (words.size() == 2 && words[0] == "data") {  // the same files, as a newer version
        Run([&] { m_Version = words[1]; });
    } else if (words.size() > 2 && words[0] == "fault") {  // "fault /Shop/ refuse", or "fault /Shop/ 20 refuse"
        const int32_t times = ParseInt(words[2], 0);
        const size_t command = words[0].size() + words[1].size() + 2 + (times > 0 ? words[2].size() + 1 : 0);
        if (command >= order.size()) return false;
        AddFault({words[1], order.substr(command), std::max(times, 1)});
    } else if (words.size() > 2 && words[0] == "know") {  // "know MEMBER JSON": of the player's state; or "MEMBER.PART"
        const std::string value = order.substr(words[0].size() + words[1].size() + 2);
        const auto names = Split(words[1], '.');
        Run([&] {
            Json known = Fill(Json::Parse(value));
            if (names.size() > 1) {
                Json whole = m_State[names[0]] ? m_State[names[0]] : Json::MakeObject();
                whole.Set(names[1], std::exchange(known, {}));
                known = std::move(whole);
            }
            m_State.Set(names[0], std::move(known));
        });
    } else if (words.size() == 4 && words[0] == "give") {  // "give 1 16 200": a reward's kind, value and count
        Json reward = Json::MakeObject();
        reward.Set("kind", ParseLong(words[1], 0)), reward.Set("value", ParseLong(words[2], 0));
        reward.Set("count", ParseLong(words[3], 0));
        Run([&] { Belongings::AddReward(*this, reward); });
    } else if (words.size() == 2 && words[0] == "grown") {  // "grown 30": the player's characters, as far as they can
        const int64_t level = ParseInt(words[1], 1);
        Run([&] {
            const Json cards = Belongings::Get(*this, "userCharaList");
            for (auto& card : cards.Items())
                Belongings::Change(*this, "userCharaList", "userCharaId", card["userCharaId"].AsLong(),
                                   [&](Json& own) { own.Set("level", std::min(level, own["levelMax"].AsLong())); });
        });
    } else {
        return false;
    }
    return true;
}
