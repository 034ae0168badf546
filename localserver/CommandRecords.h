#pragma once
#include <map>
#include <span>
#include <string>

#include "engine/base/Json.h"

// What the game sends with a command and what it understands of the answer: the records that it uses itself. A single
// member that it does not know, or that is of another kind, would end on its error page.
struct CommandRecords {
    std::string_view path;
    const ValueType &keys, &reply;
    std::span<const int32_t> claimed;  // the refusals that its screens explain

    static const CommandRecords* Find(std::string_view path);  // none: the game has no such command
};

// The members of replies, each below the one in which it lies: all that the game knows, or those that were sent with
// something in them.
struct ReplyMembers {
    std::map<std::string, ReplyMembers, std::less<>> below;

    static ReplyMembers Known();  // below each command's path
    void Add(const Json& value);
    std::string Text(const std::string& place = "") const;  // "/Home/getHomeList.commonList.funds", one a line
};

// What of a value can be read with this type. All else is left out and named in `wrong`, but for members that belong to
// the server's rules ("_rank") or are nothing. Without a type only the latter go.
Json OnlyKnown(const Json& value, const ValueType* type, const std::string& where, std::vector<std::string>& wrong);

// What came with a request. Keys that the game never sends with the command are named when a rule asks for them.
class RequestKeys {
public:
    RequestKeys(Json sent = {}, const CommandRecords* command = nullptr)
        : m_Sent(std::move(sent)), m_Command(command) {}
    const Json& operator[](std::string_view key) const;
    const Json& IfSent(std::string_view key) const { return m_Sent[key]; }
    std::vector<std::string>& Wrong() const { return m_Wrong; }

private:
    Json m_Sent;
    const CommandRecords* m_Command;
    mutable std::vector<std::string> m_Wrong;
};
