#pragma once
#include <filesystem>
#include <map>
#include <mutex>
#include <nlohmann/json_fwd.hpp>
#include <set>

#include "Site.h"

namespace LocalWorld {

// The phone's games service: who has achieved what, by his device, and a page that shows it. A device signs in by
// itself once its player has agreed to it, which he always does here.
class GamesService {
public:
    explicit GamesService(const std::filesystem::path& folder);

    WebAnswer Answer(const WebRequest& request);
    void SetAddress(const std::string& address);  // where players find its pages
    void ForgetSessions();

    struct Achievement {
        std::string key, description;
    };

private:
    nlohmann::json SignIn(const nlohmann::json& request);
    nlohmann::json Unlock(const std::string& device, const nlohmann::json& request);
    nlohmann::json MakePage(const std::string& device);
    std::string ShowPage(const std::string& device) const;
    void Save() const;

    const std::filesystem::path file_;
    const std::vector<Achievement> achievements_;
    std::string address_;
    std::mutex lock_;
    std::map<std::string, std::set<std::string>> unlocked_;  // by device
    std::map<std::string, std::string> sessions_, pages_;    // whose they are
};

}  // namespace LocalWorld
