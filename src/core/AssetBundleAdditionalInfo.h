#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace AssetBundles {

// A text packed small: its length, then bzip2, all in Base64.
struct Zipper {
    static std::string ZipString(std::string_view text);
    static std::string UnzipString(std::string_view packed);  // throws CodecError
};

// What a build of the content tells about itself.
class AssetBundleAdditionalInfo {
public:
    static constexpr const char* FilePath = "AssetInfo/AssetBundleAdditionalInfo_V1.gz";
    static constexpr const char* ManifestMD5DummyStr = "dummy_data";

    std::string ManifestMD5Str, BuildBranch, BuildCommitID, createdTimeStr;

    static AssetBundleAdditionalInfo DecompressedJsonData(std::string_view packed);  // throws std::runtime_error
    std::string GenerateCompressedJsonData() const;

    void AddAssetData(const std::string& bundleName, std::int64_t size) { sizes_[bundleName] = size; }
    std::int64_t GetAssetSize(const std::string& bundleName) const;
    bool Contains(const std::string& bundleName) const { return sizes_.contains(bundleName); }
    std::int64_t GetTotalAssetSize() const;
    std::size_t GetAssetCount() const { return sizes_.size(); }
    bool IsDummyData() const { return ManifestMD5Str == ManifestMD5DummyStr; }

private:
    std::map<std::string, std::int64_t> sizes_;
};

}  // namespace AssetBundles
