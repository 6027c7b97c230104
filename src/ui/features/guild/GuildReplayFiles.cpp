#include "GuildReplayFiles.h"

#include <filesystem>
#include <map>

#include "battle/colosseum/ColosseumReplayShareUtility.h"
#include "engine/Http.h"
#include "net/Replay.h"

using Norwend::Network::Replay;
namespace Server = Norwend::Zoz::ColosseumReplayShareUtility;

struct Search {
    HttpRequest request{};
    bool isThere = false;
};
static std::map<std::string, Search> searches;  // by address

static std::string AddressOf(const std::string& fileName) {
    return Server::DownloadUrl() + fileName + Replay::Extension;
}

std::optional<std::string> GuildReplayFiles::Find(const std::vector<std::string>& fileNames) {
    for (const std::string& name : fileNames) {
        const auto [found, isNew] = searches.try_emplace(AddressOf(name));
        Search& search = found->second;
        if (isNew)  // its first byte is enough
            search.request = HttpRequest::Get(found->first, {.headers = {"Range: bytes=0-0"}, .timeoutSeconds = 20});
        if (search.request) {
            if (!search.request.IsDone())
                return {};
            search.isThere = !search.request.HasFailed() && !search.request.Bytes().empty();
            search.request = {};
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
    return !fileName.empty() && std::filesystem::exists(Replay::GetPath(fileName));
}
