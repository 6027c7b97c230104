/*
 * Keeps the region and the language in one shared slot, both empty at first. The language is
 * worked out from the region when it is first asked for.
 */
#include "PlatformConfigs.h"

#include "core/Instances.h"
#include "engine/AppFolders.h"

using Region = PlatformConfigs::ServiceRegionCode;

namespace {

struct Choice {
    std::optional<Region> region;
    std::optional<SystemLanguage> language;
};
Choice& Chosen() {
    static Choice& slot = Instances::Slot<Choice>();
    return slot;
}

}  // namespace

Region PlatformConfigs::CurrentServiceRegionCode() {
    return Chosen().region.value_or(Region::Taiwan);
}
void PlatformConfigs::SetCurrentServiceRegionCode(Region code) {
    Chosen().region = code;
}
void PlatformConfigs::ResetServiceRegionCode() {
    Chosen().region.reset();
}
SystemLanguage PlatformConfigs::EmbeddedLanguage() {
    return CurrentServiceRegionCode() == Region::Taiwan ? SystemLanguage::ChineseTraditional : SystemLanguage::Japanese;
}
SystemLanguage PlatformConfigs::Language() {
    // The first answer is stored. If the region becomes Japan after this has answered
    // ChineseTraditional, the language stays, and resetting the region does not clear it.
    auto& language = Chosen().language;
    if (!language)
        language = EmbeddedLanguage();
    return *language;
}

std::string GlobalConstants::DOWNLOAD_DIRECTORY_PATH() {
    return (AppFolders::Cache() / "Download/").string();
}
