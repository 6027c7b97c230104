/*
 * Answers a device's web requests about achievements and keeps what it has unlocked in one JSON
 * file. A device signs in first and gets a session token; later requests carry that token, which
 * leads back to the device and so to its set of keys. A page gets a random token of its own, which
 * is enough to open it. Answer holds the lock throughout, so the private methods it calls must not
 * take it again.
 */
#include "GamesService.h"

#include <algorithm>

#include "Authority.h"
#include "Service.h"
#include "WorldTables.h"
#include "engine/AppFolders.h"
#include "masterdata/AchievementTable.h"
#include "masterdata/NorwendDatabase.h"

namespace LocalWorld {

using Json = nlohmann::json;

// Those that the game reports, in the words of its own tables.
static auto ReadAchievements() {
    // The settings map an index_1, written as text, to a list of entries. For a row with index_1 7
    // and index_1_value 30, the entries under "7" are searched, and those whose unlockingPoint is
    // 30 give their key.
    const Json setting = Json::parse(Files::Read(AppFolders::Content() / "Settings" / "Achievements.json"));
    std::vector<GamesService::Achievement> achievements;
    for (const auto& [code, row] : WorldTables().AchievementTable) {
        const auto contents = setting.find(std::to_string(row->index_1));
        if (contents == setting.end())
            continue;
        for (const Json& content : *contents)
            if (content.at("unlockingPoint") == row->index_1_value)
                achievements.push_back({content.at("key"), row->description.Str()});
    }
    return achievements;
}

GamesService::GamesService(const std::filesystem::path& folder)
    : file_(folder / "achievements.json"), achievements_(ReadAchievements()) {
    // On a first run there is no file, and nobody has unlocked anything.
    if (std::filesystem::exists(file_))
        unlocked_ = Json::parse(Files::Read(file_)).get<decltype(unlocked_)>();
}
void GamesService::Save() const {
    Files::Write(file_, Json(unlocked_).dump(), true);
}
void GamesService::SetAddress(const std::string& address) {
    address_ = address;
}
// Pages stay open, but a device has to sign in again: its old token now gets a 401.
void GamesService::ForgetSessions() {
    const std::lock_guard guard(lock_);
    sessions_.clear();
}

WebAnswer GamesService::Answer(const WebRequest& request) {
    const std::lock_guard guard(lock_);
    const std::string pages = "/pages/", bearer = "Bearer ";
    // A browser sends neither a JSON body nor a session, so pages are answered before either is
    // looked at.
    if (request.path.starts_with(pages)) {
        const auto page = pages_.find(request.path.substr(pages.size()));
        return page == pages_.end() ? WebAnswer{"", 404, "text/plain"}
                                    : WebAnswer{ShowPage(page->second), 200, "text/html"};
    }
    return AnswerWith([&]() -> Json {
        const Json question = Json::parse(request.body);
        if (request.path == "/sign_in")
            return SignIn(question);
        // substr throws when it starts past the end; the min turns a header shorter than seven
        // characters into an empty token instead.
        const auto session =
            sessions_.find(request.authorization.substr(std::min(bearer.size(), request.authorization.size())));
        if (session == sessions_.end())
            throw ServiceError("invalid_session", "", {}, 401);
        if (request.path == "/achievements")
            return {{"unlocked", unlocked_[session->second]}};
        if (request.path == "/achievements/unlock")
            return Unlock(session->second, question);
        if (request.path == "/screens" && question.at("screen") == "achievements")
            return MakePage(session->second);
        throw ServiceError("not_found", "", {}, 404);
    });
}

Json GamesService::SignIn(const Json& request) {
    const std::string device = request.at("device"), session = RandomToken();
    // asks_player is read for an unknown device alone; a known one signs in without it.
    if (!unlocked_.contains(device) && !request.at("asks_player"))
        throw ServiceError("sign_in_required", "this device's player has never signed in", {}, 403);
    if (unlocked_.try_emplace(device).second)
        Save();
    sessions_[session] = device;
    return {{"session", session}};
}
Json GamesService::Unlock(const std::string& device, const Json& request) {
    const std::string key = request.at("id");
    const auto isIt = [&](const Achievement& one) { return one.key == key; };
    if (std::none_of(achievements_.begin(), achievements_.end(), isIt))
        throw ServiceError("not_found", "no such achievement", {}, 404);
    // insert tells whether the key is new, so unlocking twice succeeds without a second write.
    if (unlocked_[device].insert(key).second)
        Save();
    return Json::object();
}

// Its address is a secret of the player's, so that his browser needs no other.
Json GamesService::MakePage(const std::string& device) {
    const std::string page = RandomToken();
    pages_[page] = device;
    return {{"url", address_ + "/pages/" + page}};
}
std::string GamesService::ShowPage(const std::string& device) const {
    // The entry exists: pages are made for signed-in devices, and SignIn has given those one that
    // nothing removes.
    const auto& own = unlocked_.at(device);
    std::string done, others;
    for (const Achievement& one : achievements_)
        (own.contains(one.key) ? done : others) += "<li>" + one.description + "\n";
    // A list without entries loses its heading too.
    return "<!doctype html><meta charset=utf-8><title>Device medals</title><body>\n<h1>Your medals on this "
           "device</h1>\n<p>Your device keeps a medal for each of these deeds, just to be proud of. "
           "Rewards come with Achievements, in your menu.</p>\n<p>" +
           std::to_string(own.size()) + " of " + std::to_string(achievements_.size()) + "\n" +
           (done.empty() ? "" : "<h2>Done</h2>\n<ul>" + done + "</ul>\n") +
           (others.empty() ? "" : "<h2>Still to come</h2>\n<ul>" + others + "</ul>\n");
}

}  // namespace LocalWorld
