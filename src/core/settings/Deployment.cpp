/*
 * Reads and writes the description of an installation as a JSON file and puts it into use. One
 * table joins each JSON key to its member, and both Read and Write go through it. Read only checks
 * and returns; it is Use that hands the keys to the network, encryption, report and location code
 * and makes the deployment the one that Current gives. Until then Current has nothing but empty
 * texts.
 */
#include "Deployment.h"

#include <algorithm>
#include <iterator>
#include <nlohmann/json.hpp>
#include <sstream>

#include "core/Crypt.h"
#include "core/LogReport.h"
#include "engine/AppFolders.h"
#include "engine/Http.h"
#include "engine/Location.h"

namespace {

// A pointer to a member lets one loop serve all fields. A new field needs its line in the table,
// or it is neither read nor written.
struct Entry {
    const char* key;
    std::string Deployment::*member;
};
constexpr Entry kEntries[] = {
    {"gate_server", &Deployment::gateServer},
    {"store_server", &Deployment::storeServer},
    {"games_server", &Deployment::gamesServer},
    {"authority", &Deployment::authority},
    {"crypt_password", &Deployment::cryptPassword},
    {"crypt_salt", &Deployment::cryptSalt},
    {"report_log_key", &Deployment::reportLogKey},
    {"report_log_vector", &Deployment::reportLogVector},
    {"store_public_key", &Deployment::storePublicKey},
    {"deep_link", &Deployment::deepLink},
    {"twitter_page", &Deployment::twitterPage},
    {"share_page", &Deployment::sharePage},
    {"films_page", &Deployment::filmsPage},
    {"store_page", &Deployment::storePage},
    {"analytics_server", &Deployment::analyticsServer},
    {"analytics_app", &Deployment::analyticsApp},
    {"crash_server", &Deployment::crashServer},
    {"chat_server", &Deployment::chatServer},
    {"chat_token", &Deployment::chatToken},
    {"chat_hook", &Deployment::chatHook},
    {"chat_channel", &Deployment::chatChannel},
    {"location", &Deployment::location},
    {"developers", &Deployment::developers},
};

Deployment current;

}  // namespace

Deployment Deployment::Read(const std::filesystem::path& file) {
    // The false turns off exceptions: broken text gives a discarded value, which is no object
    // either, so one check covers both cases.
    const auto json = nlohmann::json::parse(Files::Read(file), nullptr, false);
    if (!json.is_object())
        throw std::runtime_error(file.string() + " is no JSON object");
    Deployment deployment;
    // Keys that the table doesn't have are ignored, and a missing one leaves its member empty.
    for (const Entry& entry : kEntries)
        if (const auto value = json.find(entry.key); value != json.end()) {
            if (!value->is_string())
                throw std::runtime_error(file.string() + ": \"" + entry.key + "\" is no text");
            deployment.*entry.member = value->get<std::string>();
        }
    // The one entry that can't be left out; an empty text counts as missing.
    if (deployment.gateServer.empty())
        throw std::runtime_error(file.string() + " names no \"gate_server\"");
    return deployment;
}

bool Deployment::IsDeveloper(const std::string& displayId) const {
    // Splits at white space, so "A1 B2" names two ids. An empty displayId can match only the star,
    // and HasPlayers uses that to ask whether everybody is a developer.
    std::istringstream names(developers);
    return std::any_of(std::istream_iterator<std::string>(names), {},
                       [&](const std::string& name) { return name == "*" || name == displayId; });
}

void Deployment::Write(const std::filesystem::path& file) const {
    nlohmann::ordered_json json;
    for (const Entry& entry : kEntries)
        if (!(this->*entry.member).empty())
            json[entry.key] = this->*entry.member;
    Files::Write(file, json.dump(4) + "\n", true);
}

const Deployment& Deployment::Current() {
    return current;
}

void Deployment::Use(const Deployment& deployment) {
    if (!deployment.authority.empty())
        HttpRequest::TrustAuthority(deployment.authority);
    Norwend::Zoz::Crypt::Provision(deployment.cryptPassword, deployment.cryptSalt);
    LogReport::Provision(deployment.reportLogKey, deployment.reportLogVector);
    Location::Provision(deployment.location);
    // Comes last: if one of the calls above throws, Current still gives the former deployment.
    current = deployment;
}
