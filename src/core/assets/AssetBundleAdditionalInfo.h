#pragma once
#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/DateTime.h"

namespace AssetBundles {

// A text packed small: its length, then bzip2, all in Base64.
struct Zipper {
    static std::string ZipString(std::string_view text);
    static std::string UnzipString(std::string_view packed);  // throws CodecError
};

// What a build of the content tells about itself.
class AssetBundleAdditionalInfo {
public:
    static constexpr const char* FileName = "AssetBundleAdditionalInfo_V1.gz";
    static constexpr const char* FilePath = "AssetInfo/AssetBundleAdditionalInfo_V1.gz";
    static constexpr const char* ManifestMD5DummyStr = "dummy_data";
    struct AssetData {
        std::string AssetBundleName;
        std::int64_t AssetSize = 0;
    };

    std::string ManifestMD5Str, BuildBranch, BuildCommitID, createdTimeStr;

    static AssetBundleAdditionalInfo DecompressedJsonData(std::string_view packed);  // throws std::exception
    std::string GenerateCompressedJsonData() const;

    void AddAssetData(const std::string& bundleName, std::int64_t size);  // the first of a name counts
    std::int64_t GetAssetSize(const std::string& bundleName) const;
    bool Contains(const std::string& bundleName) const { return sizes_.contains(bundleName); }
    std::int64_t GetTotalAssetSize() const;
    std::size_t GetAssetCount() const { return sizes_.size(); }

    void SetCreateTime(DateTime createdUtcTime);
    DateTime CreatedUtcTime() const;  // the first of all dates when it can't be read
    DateTime CreatedLocalTime() const;

    void SetDummyData();  // for a server whose content has no description
    bool IsDummyData() const { return ManifestMD5Str == ManifestMD5DummyStr; }

    // For developers.
    std::string DisplayCreatedTime() const;
    std::string DisplayAssetDatas() const;
    std::string ToStringMin() const;
    std::string ToString() const;

private:
    std::vector<AssetData> assetDatas_;
    std::unordered_map<std::string, std::int64_t> sizes_;
};

}  // namespace AssetBundles
