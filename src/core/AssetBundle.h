#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/Assets.h"

// A file of many assets: "NWB1", the digest of all that follows it, the count, and for each asset its full name, size
// and bytes. A file that doesn't match its digest is refused.
class AssetBundle {
public:
    explicit AssetBundle(std::string bytes);  // throws std::runtime_error
    static std::string Pack(const std::map<std::string, std::string>& assets);

    Shared<Asset> LoadAsset(const std::string& assetName);  // null when it isn't there
    std::vector<std::string> GetAllAssetNames() const;

private:
    const std::string bytes_;
    std::map<std::string, std::string_view> entries_;
    std::map<std::string, std::weak_ptr<Asset>> loaded_;  // the same object for all who hold it
};

// The bundles of one build of the content, in its order.
struct AssetBundleManifest {
    struct Bundle {
        std::string name;  // with its variant: "ui/parts_title.common"
        std::string hash;  // MD5 of the file, 32 digits
        std::vector<std::string> dependencies;
    };
    std::vector<Bundle> bundles;

    static AssetBundleManifest FromJson(const std::string& json);  // throws std::runtime_error
    std::string ToJson() const;
    const Bundle* Find(std::string_view name) const;
    std::vector<std::string> GetAllAssetBundlesWithVariant() const;
};
