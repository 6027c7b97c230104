#pragma once
#include <cstdint>
#include <mutex>

#include "Site.h"

namespace LocalWorld {

// A world as the gate lists it. Its servers are those of the local world, unless a test names others.
struct ListedWorld {
    std::uint32_t id = 1001;
    std::string name = "Local world";
    std::string region{};  // "Japan" or "Taiwan"; empty: everywhere
    bool isMaintenance = false, isVisible = true;
    int status = 0;  // 0 comfortable, 1 recommended, 2 crowded, 3 full
    std::string loginHost{};
    int loginPort = 0;
};

// The gate: which clients may play, and on which worlds.
class Gate {
public:
    struct Servers {
        std::string loginHost;
        int loginPort;
        std::string accountToken;  // encrypted
        std::string account, pages, content, replays;
    };
    static constexpr std::uint32_t kReviewWorld = 99999997;

    void SetServers(Servers servers);
    void SetWorlds(std::vector<ListedWorld> worlds);
    void DemandVersion(int major, int minor, int revision);  // older clients must be renewed
    void SetInReview(std::vector<std::string> versions);     // such as "5.5.0": they see the review world alone
    WebAnswer Answer(const WebRequest& request) const;

private:
    std::string WorldsJson() const;

    mutable std::mutex lock_;
    Servers servers_;
    std::vector<ListedWorld> worlds_{{}, {kReviewWorld, "Review world"}};
    int version_[3] = {5, 5, 0};
    std::vector<std::string> inReview_;
};

}  // namespace LocalWorld
