/*
 * Finds the environment files among the program's data and sets up ZodoSystem from a chosen one.
 * ConfigNames gives the names without their ending, and Initialize puts the ending back, so a
 * listed name leads to its file.
 */
#include "ZodoConfigLoader.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "account/ZodoDictionary.h"
#include "account/ZodoSystem.h"
#include "engine/AppFolders.h"

namespace QuorveZodo::Sample {

static std::filesystem::path Folder() {
    return AppFolders::Data() / "QuorveZodo" / "Config";
}

std::vector<std::string> ZodoConfigLoader::ConfigNames() {
    std::vector<std::string> names;
    // A folder that is missing gives an empty list here; without the error code the iterator would
    // throw.
    std::error_code none;
    for (const auto& file : std::filesystem::directory_iterator(Folder(), none))
        if (file.path().extension() == ".json")
            names.push_back(file.path().stem().string());
    // A directory is listed in no fixed order.
    std::sort(names.begin(), names.end());
    return names;
}

void ZodoConfigLoader::Initialize(const std::string& configName) {
    const auto file = Folder() / (configName + ".json");
    const JsonObject json = ParseObject(Files::Read(file));
    if (!json)
        throw std::runtime_error(file.string() + " is no JSON object");
    using Read = ZodoDictionaryExtensions;
    ZodoConfig config{.ZodoAccessToken = Read::GetStringOrDefault(*json, "ZodoAccessToken"),
                      .ZodoBaseUrl = Read::GetStringOrDefault(*json, "ZodoBaseUrl"),
                      .Base64PublicKey = Read::GetStringOrDefault(*json, "Base64PublicKey"),
                      .EnableDeviceTracking = Read::GetBoolOrDefault(*json, "EnableDeviceTracking")};
    // The list may be absent; the config then goes out with no export URLs.
    if (json->contains("ZodoExportUrls"))
        for (const Json& url : json->at("ZodoExportUrls"))
            config.ZodoExportUrls.push_back(url.get<std::string>());
    ZodoSystem::Initialize(config);
    ZodoSystem::Log("Initialized as Env:" + configName);
}

}  // namespace QuorveZodo::Sample
