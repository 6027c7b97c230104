/*
 * Finds out which shared recordings the server has by asking for one byte of each, without
 * waiting: callers repeat the call until an answer is there. What is learnt is kept by address and
 * shared by all callers.
 */
#include "GuildReplayFiles.h"

#include <chrono>
#include <filesystem>
#include <map>

#include "battle/colosseum/ColosseumReplayShareUtility.h"
#include "core/replay/Replay.h"
#include "engine/Http.h"

using Norwend::Network::Replay;
namespace Server = Norwend::Zoz::ColosseumReplayShareUtility;

using Clock = std::chrono::steady_clock;
struct Search {
    HttpRequest request{};
    bool isThere = false;
    Clock::time_point until{};  // then it may be there, or the connection be back
};
static constexpr std::chrono::seconds kPatience(20);
static std::map<std::string, Search> searches;  // by address

static std::string AddressOf(const std::string& fileName) {
    return Server::DownloadUrl() + fileName + Replay::Extension;
}

std::optional<std::string> GuildReplayFiles::Find(const std::vector<std::string>& fileNames) {
    for (const std::string& name : fileNames) {
        const std::string address = AddressOf(name);
        Search& search = searches[address];
        if (!search.request && !search.isThere && Clock::now() >= search.until)  // its first byte is enough
            search.request = HttpRequest::Get(
                address, {.headers = {"Range: bytes=0-0"}, .timeoutSeconds = static_cast<int>(kPatience.count())});
        if (search.request) {
            // A later name isn't tried while an earlier one is open, so the order of the names
            // decides, not the speed of the answers.
            if (!search.request.IsDone())
                return {};
            search.isThere = !search.request.HasFailed() && !search.request.Bytes().empty();
            search.request = {};
            // Matters only for a file that wasn't found: it is asked for again after 20 seconds at
            // the earliest, and until then the loop goes on to the next name.
            search.until = Clock::now() + kPatience;
        }
        if (search.isThere)
            return name;
    }
    return "";
}
void GuildReplayFiles::Forget(const std::string& fileName) {
    searches.erase(AddressOf(fileName));
}
bool GuildReplayFiles::IsHere(const std::string& fileName) {
    // Find gives an empty name for no file, which must not count as a recording.
    return !fileName.empty() && std::filesystem::exists(Replay::GetPath(fileName));
}
