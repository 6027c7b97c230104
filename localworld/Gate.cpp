/*
 * Tells clients which version they need, which versions are in review and which worlds there are,
 * as three JSON documents. The setters swap in new values and Answer builds its text afresh from
 * them, so a change shows in the next answer. One lock covers both sides. SetServers has to come
 * before the worlds are asked for, as the login port has no value until then.
 */
#include "Gate.h"

#include <nlohmann/json.hpp>

namespace LocalWorld {

using Json = nlohmann::ordered_json;

void Gate::SetServers(Servers servers) {
    const std::lock_guard guard(lock_);
    servers_ = std::move(servers);
}
void Gate::SetWorlds(std::vector<ListedWorld> worlds) {
    const std::lock_guard guard(lock_);
    worlds_ = std::move(worlds);
}
void Gate::DemandVersion(int major, int minor, int revision) {
    const std::lock_guard guard(lock_);
    version_[0] = major;
    version_[1] = minor;
    version_[2] = revision;
}
void Gate::SetInReview(std::vector<std::string> versions) {
    const std::lock_guard guard(lock_);
    inReview_ = std::move(versions);
}

// Answer already holds the lock, which can't be taken twice, so this must not lock.
std::string Gate::WorldsJson() const {
    Json worlds = Json::array();
    for (const ListedWorld& world : worlds_) {
        // An empty loginHost or a loginPort of 0 falls back to that of the servers, one
        // independently of the other.
        worlds.push_back({{"id", world.id},
                          {"name", world.name},
                          {"login_sv_host", world.loginHost.empty() ? servers_.loginHost : world.loginHost},
                          {"login_sv_port", world.loginPort ? world.loginPort : servers_.loginPort},
                          {"zodo_url", servers_.account},
                          {"account_svr_url", servers_.pages},
                          {"zodo_access_token", servers_.accountToken},
                          {"cdn_url", servers_.content},
                          {"replay_svr_url", servers_.replays},
                          {"is_maintenance", world.isMaintenance},
                          {"is_visible", world.isVisible},
                          {"status", world.status}});
        if (!world.region.empty())
            worlds.back()["service_region_code"] = world.region;
    }
    return Json{{"worlds", worlds}}.dump();
}

WebAnswer Gate::Answer(const WebRequest& request) const {
    const std::lock_guard guard(lock_);
    // The end of the path decides, so any folder may stand before it.
    if (request.path.ends_with("/version.json"))
        return {Json{{"master_version", {{"major", version_[0]}, {"minor", version_[1]}, {"revision", version_[2]}}}}
                    .dump()};
    if (request.path.ends_with("/in_review_versions.json"))
        return {Json{{"versions", inReview_}}.dump()};
    if (request.path.ends_with("/worlds.json"))
        return {WorldsJson()};
    return {"", 404, "text/plain"};
}

}  // namespace LocalWorld
