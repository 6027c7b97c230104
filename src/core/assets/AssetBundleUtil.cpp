/*
 * Holds the name of the content variant in use and derives it from the service region.
 * ChangeCurrentVariant tells the listeners once the new name is in place, while SetCurrentVariant
 * changes it silently.
 */
#include "AssetBundleUtil.h"

#include "core/Instances.h"

namespace AssetBundles {

static std::string& Variant() {
    struct Chosen {
        std::string variant = AssetBundleUtil::DefaultVariant;
    };
    static Chosen& slot = Instances::Slot<Chosen>();
    return slot.variant;
}

const std::string& AssetBundleUtil::CurrentVariant() {
    return Variant();
}
void AssetBundleUtil::SetCurrentVariant(std::string variant) {
    Variant() = std::move(variant);
}
std::string AssetBundleUtil::ToAssetBundleVariant(PlatformConfigs::ServiceRegionCode code) {
    return code == PlatformConfigs::ServiceRegionCode::Taiwan ? TaiwanVariant : DefaultVariant;
}
std::vector<std::string> AssetBundleUtil::ActiveVariants() {
    if (IsVariantCurrentEqualDefault())
        return {DefaultVariant};
    return {CurrentVariant(), DefaultVariant};
}
Event<const std::string&, const std::string&>& AssetBundleUtil::OnChangeCurrentVariant() {
    static Event<const std::string&, const std::string&> event;
    return event;
}
void AssetBundleUtil::ChangeCurrentVariant(PlatformConfigs::ServiceRegionCode code) {
    // A copy, because CurrentVariant returns a reference to the very string that the next line
    // overwrites.
    const std::string before = CurrentVariant();
    SetCurrentVariant(ToAssetBundleVariant(code));
    // Raised even if the variant stays the same; listeners can compare the two names.
    OnChangeCurrentVariant().Raise(before, CurrentVariant());
}

}  // namespace AssetBundles
