#include "PlatformConfigs.h"

#include "engine/AppFolders.h"

using Region = PlatformConfigs::ServiceRegionCode;

static std::optional<Region> chosenRegion;
static std::optional<SystemLanguage> chosenLanguage;

Region PlatformConfigs::CurrentServiceRegionCode() {
    return chosenRegion.value_or(Region::Taiwan);
}
void PlatformConfigs::SetCurrentServiceRegionCode(Region code) {
    chosenRegion = code;
}
void PlatformConfigs::ResetServiceRegionCode() {
    chosenRegion.reset();
}
SystemLanguage PlatformConfigs::EmbeddedLanguage() {
    return CurrentServiceRegionCode() == Region::Taiwan ? SystemLanguage::ChineseTraditional : SystemLanguage::Japanese;
}
SystemLanguage PlatformConfigs::Language() {
    if (!chosenLanguage)
        chosenLanguage = EmbeddedLanguage();
    return *chosenLanguage;
}
void PlatformConfigs::SetLanguage(SystemLanguage language) {
    chosenLanguage = language;
}

std::string GlobalConstants::DOWNLOAD_DIRECTORY_PATH() {
    return (AppFolders::Cache() / "Download/").string();
}
