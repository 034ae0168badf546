#include <gtest/gtest.h>

#include <map>

#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "localserver/ServerRules.h"
#include "net/commands/All.h"

namespace {
struct Command {
    const char* path;
    void (*read)(const std::string& reply, const std::string& file);
};
#define COMMANDS_AGAIN
#undef COMMAND
#define COMMAND(Name, Path, ...)                                   \
    {Path, [](const std::string& reply, const std::string& file) { \
         decltype(Name::data) data;                                \
         ReadJson(reply, data, file);                              \
     }},
const Command COMMANDS[] = {
#include "net/commands/All.h"
};

const Command* Find(const std::string& path) {
    for (auto& command : COMMANDS)
        if (path == command.path) return &command;
    return nullptr;
}

// As a fresh player would get them.
TEST(ServerSamples, EachIsAReplyOfItsCommand) {
    GameServer server({.content = "content"});
    const std::string folder = "content/server";
    for (auto& file : ListFiles(folder)) {
        const std::string path(WithoutExtension(std::string_view(file).substr(folder.size())));
        if (path.starts_with("/rules/") || path.starts_with("/pages/")) continue;
        auto* command = Find(path);
        EXPECT_TRUE(command) << file << ": there is no such command; what only rules read lies in server/rules";
        if (!command) continue;
        try {
            command->read(GameServer::ForTheGame(server.Sample(path)).ToText(), file);
        } catch (const FormatError& error) {
            ADD_FAILURE() << error.what();
        }
    }
}

TEST(ServerRules, EachAnswersACommandOfTheGame) {
    for (auto& path : ServerRules::All().Paths()) EXPECT_TRUE(Find(path)) << path;
}
}  // namespace
