/*
 * Checks the file and git helpers inside a folder made for one test. GitAnswers() puts a script
 * named git at the front of PATH, so the helpers start it instead of the real one and read
 * whatever text the test chose.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "TestFolder.h"
#include "core/FileUtility.h"
#include "core/GitUtility.h"
#include "engine/Log.h"

namespace {

// With a git that answers what the test wants.
class ToolHelpersTest : public testing::Test {
protected:
    void TearDown() override { ::setenv("PATH", path.c_str(), 1); }
    void GitAnswers(const std::string& text) {
        const auto git = folder / "git";
        // The script ignores its arguments and gives every question the same answer. The quoted
        // END keeps the shell from changing the text.
        Files::Write(git, "#!/bin/sh\ncat <<'END'\n" + text + "\nEND\n");
        std::filesystem::permissions(git, std::filesystem::perms::owner_all);
        ::setenv("PATH", (folder.string() + ":" + path).c_str(), 1);
    }
    const TestFolder device;
    // Read after device has been built, since that is what points the app's folders at the test's
    // own.
    const std::filesystem::path folder = AppFolders::Data();
    const std::string path = ::getenv("PATH");
};

}  // namespace

TEST_F(ToolHelpersTest, FilesAndFolders) {
    const std::string file = (folder / "x").string();
    Files::Write(file, "a\r\nb\rc\n");
    // A lone \r doesn't end a line, and the final \n leaves an empty last one.
    EXPECT_EQ(FileUtility::ReadFileAsLineList(file), (std::vector<std::string>{"a", "b\rc", ""}));
    EXPECT_THROW(FileUtility::ReadFileAsLineList(file + "y"), std::runtime_error);

    const nlohmann::json object{{"name", "日本"}, {"counts", {1, 2.5, -3}}};
    FileUtility::SerializeObject(file, object);
    EXPECT_EQ(FileUtility::DeserializeObject(Files::Read(file)), object);
    EXPECT_TRUE(FileUtility::DeserializeObject("\xff garbage").is_null());

    // A leading slash makes no difference.
    EXPECT_EQ(FileUtility::GetFullPath("/a/b"), FileUtility::GetFullPath("a/b"));
    EXPECT_FALSE(FileUtility::IsFolderExists("a/b"));
    FileUtility::CreateFolder("a/b");
    EXPECT_TRUE(FileUtility::IsFolderExists("/a/b"));
    EXPECT_FALSE(FileUtility::IsFolderExists(""));
}

TEST_F(ToolHelpersTest, GitTellsBranchAndCommit) {
    // The star marks the current branch. Of the bracketed part, the last piece of the path is
    // kept, without "ahead 1".
    GitAnswers("  main\n* release 0a1b2c3 [origin/release/1.12.345.0: ahead 1] x");
    EXPECT_EQ(GitUtility::GetLocalBranch(), "release");
    EXPECT_EQ(GitUtility::GetTrackingBranch(), "1.12.345.0");
    GitAnswers("0a1b2c3");
    EXPECT_EQ(GitUtility::GetHeadShortCommitHash(), "0a1b2c3");
    EXPECT_EQ(GitUtility::GetLocalBranch(), std::nullopt);
    EXPECT_EQ(GitUtility::GetTrackingBranch(), std::nullopt);
    ::setenv("PATH", folder.c_str(), 1);
    // PATH now holds this folder alone, so no git can be found once the script is gone.
    std::filesystem::remove(folder / "git");
    const Log::Capture log;
    EXPECT_EQ(GitUtility::GetLocalCommitID(), std::nullopt);
    EXPECT_TRUE(log.Contains("can't start git"));
}
