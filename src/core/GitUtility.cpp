/*
 * Asks the git command line about the working copy and cuts its answers down to a name, a version
 * or a hash. Each query runs inside OrLog, which turns an exception into a line in the log and an
 * empty result. The two branch queries share CurrentBranch, which picks the line that git marks
 * with '*'.
 */
#include "GitUtility.h"

#include "engine/Log.h"
#include "engine/ParseText.h"
#include "engine/Pattern.h"
#include "engine/Process.h"

using Answer = std::optional<std::string>;

// Both texts say in Japanese that the branch name or the commit ID couldn't be got for some
// reason; the exception's message is put right behind.
static constexpr const char* kNoBranch = "何らかの原因でブランチ名の取得に失敗しました.";
static constexpr const char* kNoCommit = "何らかの原因でコミットIDの取得に失敗しました.";

static std::string FirstWord(std::string_view text) {
    text = TrimText(text);
    // Without a blank, find_first_of gives npos and substr keeps the whole text.
    return std::string(text.substr(0, text.find_first_of(" \t\r\n")));
}

// What git tells of the branch that is checked out.
static Answer CurrentBranch(std::vector<std::string> command) {
    const std::string branches = Process::Output(std::move(command));
    // From "* main" this returns " main", with the blank still in front, so callers trim it or
    // search in it.
    for (const std::string_view line : SplitText(branches, '\n'))
        if (line.starts_with('*'))
            return std::string(line.substr(1));
    return std::nullopt;
}

template <class F>
static Answer OrLog(const char* failure, F ask) {
    try {
        // Only what derives from std::exception is caught here; anything else passes through to
        // the caller.
        return ask();
    } catch (const std::exception& error) {
        Log::Error(failure + std::string(error.what()));
        return std::nullopt;
    }
}

Answer GitUtility::GetLocalBranch() {
    return OrLog(kNoBranch, [] {
        const Answer branch = CurrentBranch({"git", "branch"});
        return branch ? FirstWord(*branch) : branch;
    });
}

Answer GitUtility::GetTrackingBranch() {
    return OrLog(kNoBranch, [] {
        const Pattern version(R"([0-9]+\.+[0-9]+\.+[0-9]+\.+[0-9])", Pattern::kAnyCase);
        const Answer branch = CurrentBranch({"git", "branch", "-vv"});
        const auto found = branch ? version.Match(*branch) : std::nullopt;
        // No current branch stays nullopt, while a branch without a version becomes an empty
        // string, so callers can tell the two apart.
        return branch ? Answer(found ? std::string(found->front()) : "") : branch;
    });
}

Answer GitUtility::GetLocalCommitID() {
    // -s leaves out the diff and %H prints the full hash, so the hash is the first word.
    return OrLog(kNoCommit, [] { return FirstWord(Process::Output({"git", "show", "-s", "--format=%H"})); });
}

Answer GitUtility::GetHeadShortCommitHash() {
    return OrLog(kNoCommit, [] { return FirstWord(Process::Output({"git", "rev-parse", "--short", "HEAD"})); });
}
