#pragma once
#include <string>
#include <vector>

namespace QuorveZodo {

// Which account service the client talks to, and as whom.
struct ZodoConfig {
    std::string ZodoAccessToken;  // of the game
    std::string ZodoBaseUrl;
    std::vector<std::string>
        ZodoExportUrls{};               // pages of the account site: with an export token behind it; for restoring
    std::string Base64PublicKey{};      // of the store
    bool EnableDeviceTracking = false;  // the device's identifier goes with every request

    static constexpr const char* OSName = "android";
};

}  // namespace QuorveZodo
