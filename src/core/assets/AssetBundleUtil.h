#pragma once
#include <string>
#include <vector>

#include "core/assets/AssetBundlePath.h"
#include "core/settings/PlatformConfigs.h"
#include "engine/Event.h"

namespace AssetBundles {

// Which copy of the content is in use: that of the service region, else the common one.
struct AssetBundleUtil {
    static constexpr const char* DefaultVariant = "common";
    static constexpr const char* TaiwanVariant = "tw";

    static const std::string& CurrentVariant();
    static void SetCurrentVariant(std::string variant);
    static bool IsVariantCurrentEqualDefault() { return CurrentVariant() == DefaultVariant; }
    static void ChangeCurrentVariant(PlatformConfigs::ServiceRegionCode code);
    static std::string ToAssetBundleVariant(PlatformConfigs::ServiceRegionCode code);
    static std::vector<std::string> ActiveVariants();                                // the preferred one first
    static Event<const std::string&, const std::string&>& OnChangeCurrentVariant();  // before, after
};

}  // namespace AssetBundles
