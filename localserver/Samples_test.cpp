#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "localserver/RulesTest.h"

namespace {
// As a fresh player would get them.
TEST(ServerSamples, EachIsAReplyOfItsCommand) {
    GameServer server({.content = "content"});
    const std::string folder = "content/server";
    std::vector<std::string> wrong;
    for (auto& file : ListFiles(folder)) {
        const std::string path(WithoutExtension(std::string_view(file).substr(folder.size())));
        if (path.starts_with("/rules/") || path.starts_with("/pages/")) continue;
        if (auto* command = CommandRecords::Find(path))
            OnlyKnown(server.Sample(path), &command->reply, path, wrong);
        else
            ADD_FAILURE() << file << ": there is no such command; what only rules read lies in server/rules";
    }
    for (auto& what : wrong) ADD_FAILURE() << what;
}

// Whatever is asked for, game and rule mean the same keys and members.
TEST(ServerRules, AnswerCommandsOfTheGame) {
    GameServer server({.content = RulesTest::Content()});
    for (const char* value : {"0", "1", "2", "3", "1"}) {
        server.MoveClock(3 * 86400);  // others have acted meanwhile, seasons and events have ended
        for (auto& path : ServerRules::All().Paths()) {
            const auto* command = CommandRecords::Find(path);
            ASSERT_TRUE(command) << path;
            Json keys = Json::MakeObject();
            for (auto& field : command->keys.record().fields) {
                Json& sent = keys.Set(field.name, value);
                if (field.type->kind == ValueType::List) sent = Json::MakeArray(), sent.Add(value);
            }
            EXPECT_NO_THROW(server.Ask(path, keys)) << path << " " << value;
        }
    }
    for (auto& what : server.Wrong()) ADD_FAILURE() << what;
}
}  // namespace
