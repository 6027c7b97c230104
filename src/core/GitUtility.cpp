#include "GitUtility.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Pattern.h"
#include "engine/Process.h"

using Answer = std::optional<std::string>;

static constexpr const char* kNoBranch = "何らかの原因でブランチ名の取得に失敗しました.";
static constexpr const char* kNoCommit = "何らかの原因でコミットIDの取得に失敗しました.";

static std::vector<std::string> Split(const std::string& text, std::string_view separators) {
    std::vector<std::string> pieces(1);
    for (const char c : text)
        if (separators.find(c) != separators.npos)
            pieces.emplace_back();
        else
            pieces.back() += c;
    return pieces;
}

static std::vector<std::string> AskForWords(std::vector<std::string> arguments) {
    arguments.insert(arguments.begin(), "git");
    return Split(Process::Output(std::move(arguments)), " \t\r\n");
}

template <class F>
static Answer OrLog(const char* failure, F ask) {
    try {
        return ask();
    } catch (const std::exception& error) {
        Log::Error(failure + std::string(error.what()));
        return std::nullopt;
    }
}

Answer GitUtility::GetLocalBranch() {
    return OrLog(kNoBranch, []() -> Answer {
        const auto words = AskForWords({"branch"});
        const auto star = std::find(words.begin(), words.end(), "*");
        return words.end() - star > 2 ? Answer(star[1]) : std::nullopt;
    });
}

Answer GitUtility::GetTrackingBranch() {
    return OrLog(kNoBranch, []() -> Answer {
        const Pattern version(R"([0-9]+\.+[0-9]+\.+[0-9]+\.+[0-9])", Pattern::kAnyCase);
        for (const std::string& line : Split(Process::Output({"git", "branch", "-vv"}), "\n"))
            if (line.starts_with('*')) {
                const auto found = version.Match(line);
                return found ? std::string(found->front()) : "";
            }
        return std::nullopt;
    });
}

Answer GitUtility::GetLocalCommitID() {
    return OrLog(kNoCommit, [] { return AskForWords({"show", "-s", "--format=%H"}).front(); });
}

Answer GitUtility::GetHeadShortCommitHash() {
    return OrLog(kNoCommit, [] { return AskForWords({"rev-parse", "--short", "HEAD"}).front(); });
}
