#include "engine/base/File.h"

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/Path.h"
#include "engine/base/Preferences.h"
#include "engine/base/Reader.h"

namespace {
struct File : testing::Test {
    std::string folder = testing::TempDir() + "file_test_" + std::to_string(getpid());
    ~File() override { (void)DeleteFolder(folder); }
};

TEST(Path, RefusesNamesThatLeaveTheFolder) {
    const std::string refused[] = {"",     "/etc/passwd",          "../a", "a/../b",    "a/..", "..", "file://a", "C:a",
                                   "a\\b", std::string("a\0b", 3), "a\nb", "http://x/y"};
    for (auto& name : refused) EXPECT_FALSE(SafePath("/data", name)) << name;
    EXPECT_EQ(*SafePath("/data", "a/b..c/.d"), "/data/a/b..c/.d");
    EXPECT_EQ(*SafePath("/data/", "日本.bytes"), "/data/日本.bytes");
    EXPECT_TRUE(IsBelow("/data", "/data/x/../y"));
    EXPECT_FALSE(IsBelow("/data", "/data/x/../../y"));
    EXPECT_FALSE(IsBelow("/data", "/database/y"));
    EXPECT_FALSE(IsBelow("/data", "/data"));
}

TEST_F(File, AFailedWriteLeavesTheOldFileWhole) {
    std::string path = folder + "/a/b.txt";
    ASSERT_TRUE(WriteFile(path, "old"));
    ASSERT_TRUE(WriteFile(path, "new", FileAccess::Private));
    EXPECT_EQ(*ReadTextFile(path), "new");
    struct stat info {};
    stat(path.c_str(), &info);
    EXPECT_EQ(info.st_mode & 0777, 0600u);
    std::filesystem::create_directory(folder + "/taken");
    EXPECT_FALSE(WriteFile(folder + "/taken", "x"));               // a folder of that name
    EXPECT_EQ(ListFiles(folder), std::vector<std::string>{path});  // nothing is left beside
    EXPECT_FALSE(ReadFile(folder + "/none"));
}

TEST_F(File, AKilledWriteLeavesNothingForEver) {
    const std::string path = folder + "/large", large(20 << 20, 'x');
    for (int i = 0; i < 5; ++i) {
        const pid_t child = fork();
        if (child == 0)
            for (;;) (void)WriteFile(path, large);
        usleep(20'000);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
    }
    ASSERT_TRUE(WriteFile(path, "whole"));
    EXPECT_EQ(ListFiles(folder), std::vector<std::string>{path});
    EXPECT_EQ(*ReadTextFile(path), "whole");
}

TEST_F(File, KnowsTheSpaceForAFolderThatIsStillToBeMade) {
    EXPECT_LT(FreeSpaceMiB(folder + "/not/there/yet"), 99999999);
}

TEST_F(File, DeletingAFolderDoesNotFollowLinks) {
    ASSERT_TRUE(WriteFile(folder + "/keep/x", "x"));
    ASSERT_TRUE(WriteFile(folder + "/go/y", "y"));
    std::filesystem::create_directory_symlink(folder + "/keep", folder + "/go/link");
    EXPECT_TRUE(DeleteFolder(folder + "/go"));
    EXPECT_FALSE(FolderExists(folder + "/go"));
    EXPECT_TRUE(FileExists(folder + "/keep/x"));
    EXPECT_TRUE(DeleteFolder(folder + "/go"));
}

TEST_F(File, PreferencesLastAndADamagedFileIsKeptAside) {
    std::string path = folder + "/preferences";
    Preferences first;
    ASSERT_TRUE(first.Open(path));
    first.SetInt("volume", -5);
    first.SetText("name", "漢\"\n");
    EXPECT_FALSE(FileExists(path));
    ASSERT_TRUE(first.Save());
    Preferences second;
    ASSERT_TRUE(second.Open(path));
    EXPECT_EQ(second.Int("volume"), -5);
    EXPECT_EQ(second.Text("name"), "漢\"\n");
    EXPECT_EQ(second.Int("name", 3), 3);
    second.SetInt("volume", -5);
    EXPECT_FALSE(second.IsChanged());
    for (auto [damaged, aside] : {std::pair{"{\"volume\":", ".damaged"}, {"", ".damaged2"}}) {
        ASSERT_TRUE(WriteFile(path, std::string_view(damaged)));
        EXPECT_FALSE(second.Open(path));
        EXPECT_FALSE(second.Has("volume"));
        EXPECT_EQ(*ReadTextFile(path + aside), damaged);
    }
}

TEST(Reader, ReadsInOrderAndNeverPastTheEnd) {
    const Bytes bytes{1, 0xFE, 0xFF, 2, 0, 0, 0, 'a', 0, 'b', 0, 0, 0x80, 0x3F};
    Reader reader(bytes, "m_item");
    EXPECT_EQ(reader.Byte(), 1);
    EXPECT_EQ(reader.Int16(), -2);
    EXPECT_EQ(reader.Count(2), 2);
    EXPECT_EQ(reader.Ascii(3), "a");
    EXPECT_EQ(reader.Float(), 1.0f);
    EXPECT_TRUE(reader.IsEnd());
    reader.Record("row", 7);
    try {
        reader.Int32("price");
        GTEST_FAIL();
    } catch (const FormatError& error) {
        EXPECT_NE(std::string(error.what()).find("m_item: row 7: price"), std::string::npos) << error.what();
    }
    EXPECT_THROW(reader.Take(-1), FormatError);
    EXPECT_THROW(reader.Seek(15), FormatError);
    EXPECT_THROW(reader.Seek(-1), FormatError);
    reader.Seek(3);
    EXPECT_THROW(reader.Count(4), FormatError);  // 2 * 4 bytes, 7 are left
    EXPECT_THROW(reader.Take(INT64_MAX), FormatError);
}
}  // namespace
