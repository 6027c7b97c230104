/*
 * Writes the version numbers out as text, as one integer and as JSON, and reads the build hash
 * from a text asset.
 */
#include "ClientVersion.h"

#include <nlohmann/json.hpp>

#include "core/settings/PlatformConfigs.h"
#include "engine/Assets.h"
#include "engine/TextFormat.h"

namespace Norwend {

std::string ClientVersion::ToIndication() const {
    return FormatText("{0}.{1}.{2}", Major(), Minor(), Revision());
}
std::string ClientVersion::ToPath() const {
    return FormatText("{0}.{1}", Major(), Minor());
}
// Minor and revision get two decimal digits each: 5.5.0 gives (5 * 100 + 5) * 100 + 0 = 50500. The
// order of versions holds only while both stay below 100.
int ClientVersion::ToInt() const {
    return (Major() * 100 + Minor()) * 100 + Revision();
}
std::string ClientVersion::ToJson() const {
    return FormatText(R"({{"master_version": {{"major": {0}, "minor": {1}, "revision": {2}}}}})", Major(), Minor(),
                      Revision());
}

std::string ClientVersion::GetBuildHash() const {
    const auto file = std::dynamic_pointer_cast<TextAsset>(Assets::Load(GlobalConstants::BUILD_HASH_PATH));
    // The false turns exceptions off: a missing file or broken text gives a discarded value, which
    // isn't an object and so ends as the empty string.
    const auto json = nlohmann::json::parse(file ? file->bytes : "", nullptr, false);
    return json.is_object() && json.contains("hash") && json["hash"].is_string() ? json["hash"].get<std::string>() : "";
}

}  // namespace Norwend
