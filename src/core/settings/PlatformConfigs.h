#pragma once
#include <optional>
#include <string>

enum class SystemLanguage { Japanese, ChineseTraditional };

// Where this client is at home. To servers and path builders it is the Android client.
struct PlatformConfigs {
    enum class ServiceRegionCode { Japan, Taiwan };
    static constexpr const char* PlatformName = "Android";
    static constexpr bool IsOrisonSiteApplication = false;  // the companion site's application
    static constexpr bool IsPurchaseOnOrisonSite = false;
    static constexpr bool EnablePCInput = false;

    static ServiceRegionCode CurrentServiceRegionCode();  // Taiwan until one is chosen
    static void SetCurrentServiceRegionCode(ServiceRegionCode code);
    static void ResetServiceRegionCode();
    static SystemLanguage Language();  // of the region at the first question
    static SystemLanguage EmbeddedLanguage();
};

namespace GlobalConstants {

inline constexpr const char* NORWEND_DATA_PATH = "Masters/NorwendData.bytes";
inline constexpr const char* NORWEND_DATA_PATH_2 = "Masters/NorwendData2.bytes";
inline constexpr const char* MASTER_TABLES_PATH = "/ExternalResources/Masters/";
inline constexpr const char* STRING_TABLE_PATH = "Settings/Table/StringTable.bytes";
inline constexpr const char* LOCAL_SEASON_TABLE_PATH = "Settings/Table/LocalSeasonTable.bytes";
inline constexpr const char* LOCAL_SEASON_LOADING_TABLE_PATH = "Settings/Table/LocalSeasonLoadingTable.bytes";
inline constexpr const char* BUILD_HASH_JSON_FILE_NAME = "BuildHash";
inline constexpr const char* BUILD_HASH_PATH = "Settings/BuildHash";
inline constexpr const char* SETTINGS_PATH = "Settings/";
inline constexpr const char* DRAMA_TABLE_PATH_FORMAT = "Masters/DramaData_{0}.bytes";
inline constexpr float UI_EFFECT_SCALE_RATE = 1000.0f;
std::string DOWNLOAD_DIRECTORY_PATH();

}  // namespace GlobalConstants
