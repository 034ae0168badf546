#include <gtest/gtest.h>

#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "localserver/ServerRules.h"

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

TEST(ServerRules, EachAnswersACommandOfTheGame) {
    for (auto& path : ServerRules::All().Paths()) EXPECT_TRUE(CommandRecords::Find(path)) << path;
}
}  // namespace
