#pragma once
#include <map>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Assets.h"

// A file of many assets: "NWB1", the digest of all that follows it, the count, and for each asset its full name, size
// and bytes. A file that doesn't match its digest is refused.
class AssetBundle {
public:
    explicit AssetBundle(std::string bytes);  // throws std::runtime_error
    static std::string Pack(const std::map<std::string, std::string>& assets);

    Shared<Asset> LoadAsset(const std::string& assetName);  // null when it isn't there or can't be read
    std::vector<std::string> GetAllAssetNames() const;
    const std::string& Bytes() const { return bytes_; }

private:
    const std::string bytes_;
    std::map<std::string, std::string_view> entries_;
    std::map<std::string, std::weak_ptr<Asset>> loaded_;  // the same object for all who hold it
    std::set<std::string> reading_;                       // what names itself has nothing of that name
};

// The bundles of one build of the content, in its order.
class AssetBundleManifest {
public:
    struct Bundle {
        std::string name;                       // with its variant: "ui/parts_title.common"
        std::string hash;                       // MD5 of the file, 32 digits
        std::vector<std::string> dependencies;  // all of them, also those of its dependencies
    };

    static AssetBundleManifest FromJson(const std::string& json);  // throws std::runtime_error
    std::string ToJson() const;
    void Add(Bundle bundle);
    const std::vector<Bundle>& Bundles() const { return bundles_; }
    const Bundle* Find(const std::string& name) const;
    std::string HashOf(const std::string& name) const;  // empty for an unknown bundle
    std::vector<std::string> GetAllAssetBundlesWithVariant() const;

private:
    std::vector<Bundle> bundles_;
    std::unordered_map<std::string, std::size_t> places_;  // by name
};
