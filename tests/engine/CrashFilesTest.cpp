/*
 * Checks the records that are left behind when the program crashes or its main loop hangs. The
 * first two tests let a child process fail inside EXPECT_EXIT; it writes into the temporary folder
 * of the fixture, and the parent then reads the record with Left. The last test runs in the test
 * process itself and checks that signal handlers already there are kept.
 */
#include <gtest/gtest.h>

#include <csignal>
#include <thread>

#include "engine/AppFolders.h"
#include "engine/CrashFiles.h"
#include "engine/CrashRecord.h"

// Each run ends in a process of its own, in which nobody else answers to signals.
class CrashFilesTest : public testing::Test {
protected:
    CrashFilesTest() {
        std::string name = "/tmp/norwend-test-XXXXXX";
        // mkdtemp replaces the X's in place, so it needs a buffer that can be written. The path
        // copies the result before the name goes away.
        folder_ = ::mkdtemp(name.data());
    }
    ~CrashFilesTest() override { std::filesystem::remove_all(folder_); }
    void Watch() const {
        // Has to come before Watch, which keeps away from signals that somebody answers already.
        std::signal(SIGSEGV, SIG_DFL);
        CrashFiles::SetFacts("world_id 1001\n");
        CrashFiles::Watch(folder_, {});
    }
    // Reads the first file found. An empty folder gives an empty record, so the comparisons fail
    // instead of the reading.
    CrashRecord Left() const {
        const std::filesystem::directory_iterator files(folder_);
        return files == std::filesystem::directory_iterator() ? CrashRecord() : CrashRecord::Read(files->path());
    }
    std::filesystem::path folder_;
};

// Not inlined, so that it has a frame of its own whose name can be found in the stack.
__attribute__((noinline)) static void FallOverHere() {
    for (int i = 0; i < 100; ++i)
        CrashFiles::Note("step " + std::to_string(i));
    std::raise(SIGSEGV);
}

TEST_F(CrashFilesTest, ACrashTellsWhereAndWhatWasBefore) {
    EXPECT_EXIT((Watch(), FallOverHere()), testing::KilledBySignal(SIGSEGV), "");
    const CrashRecord record = Left();
    EXPECT_EQ(record.reason, "SIGSEGV: Segmentation fault");
    EXPECT_EQ(record.facts, (std::map<std::string, std::string>{{"world_id", "1001"}}));
    // Only the last 64 of the 100 notes are kept: 100 - 64 = 36 is the oldest left.
    ASSERT_EQ(record.notes.size(), 64u);
    EXPECT_EQ(record.notes.front() + ", " + record.notes.back(), "step 36, step 99");
    std::string stack;
    for (const auto& line : record.stack)
        stack += line + "\n";
    EXPECT_NE(stack.find("FallOverHere()"), stack.npos) << stack;
}

TEST_F(CrashFilesTest, AMainLoopThatStandsStillGoesOnWithAReport) {
    const auto hang = [this] {
        Watch();
        // Never beats, so the watcher must take this for a hang. It waits for the file for at most
        // 600 times 100 ms, a minute.
        for (int waits = 0; waits < 600 && std::filesystem::is_empty(folder_); ++waits)
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        // The first beat after the hang tells of it, the second no longer does. The exit code
        // carries both answers to the parent.
        std::_Exit(CrashFiles::Beat() && !CrashFiles::Beat() ? 0 : 1);
    };
    EXPECT_EXIT(hang(), testing::ExitedWithCode(0), "");
    EXPECT_EQ(Left().kind, CrashRecord::Kind::Hang);
}

TEST_F(CrashFilesTest, WhoAnswersAlreadyIsLeftInPeace) {
    // The word struct is needed, because sigaction is also the name of the function.
    struct sigaction before {
    }, after{};
    sigaction(SIGSEGV, nullptr, &before);
    if (before.sa_handler == SIG_DFL)
        GTEST_SKIP() << "nobody does in this build";
    CrashFiles::Watch(folder_, {});
    sigaction(SIGSEGV, nullptr, &after);
    EXPECT_EQ(before.sa_sigaction, after.sa_sigaction);
    // One signal that is taken keeps Watch away from the others too: SIGABRT must still have its
    // default.
    sigaction(SIGABRT, nullptr, &after);
    EXPECT_EQ(after.sa_handler, SIG_DFL);
}
