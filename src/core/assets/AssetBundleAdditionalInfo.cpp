/*
 * Describes one build of the content: its bundles with their sizes, and what it was built from and
 * when. DecompressedJsonData unpacks a text into JSON and fills an object from it;
 * GenerateCompressedJsonData goes the same way back. The bundles sit in a list, which keeps their
 * order for output, and in a map, which answers by name; both are filled through AddAssetData
 * alone, so they hold the same names.
 */
#include "AssetBundleAdditionalInfo.h"

#include <cstring>
#include <nlohmann/json.hpp>

#include "engine/Codecs.h"
#include "engine/TextFormat.h"
#include "engine/WallClock.h"

namespace AssetBundles {

static constexpr std::int32_t kLongestText = 64 << 20;  // a build of a million bundles
static constexpr std::int64_t kLargestBundle = std::int64_t{1} << 40;

std::string Zipper::ZipString(std::string_view text) {
    std::string plain(text);
    // Goes by bytes, not by characters: in UTF-8 the "不明" of SetDummyData is six bytes and comes
    // back as six question marks.
    for (char& c : plain)
        if (static_cast<unsigned char>(c) > 0x7F)
            c = '?';
    const auto length = static_cast<std::int32_t>(plain.size());
    // The length goes in front as four bytes in the machine's own byte order, and UnzipString
    // copies them out the same way.
    return Codecs::Base64Encode(std::string(reinterpret_cast<const char*>(&length), sizeof length) +
                                Codecs::Bzip2(plain));
}

std::string Zipper::UnzipString(std::string_view packed) {
    const std::string bytes = Codecs::Base64Decode(packed);
    std::int32_t length = 0;
    if (bytes.size() < sizeof length)
        throw CodecError("packed text without a length");
    std::memcpy(&length, bytes.data(), sizeof length);
    // Checked before anything is unpacked, so that a damaged length can't ask for more than 64
    // MiB.
    if (length < 0 || length > kLongestText)
        throw CodecError("packed text of an impossible length");
    std::string text = Codecs::Unbzip2(std::string_view(bytes).substr(sizeof length), static_cast<std::size_t>(length));
    if (text.size() != static_cast<std::size_t>(length))
        throw CodecError("packed text that ends too early");
    return text;
}

AssetBundleAdditionalInfo AssetBundleAdditionalInfo::DecompressedJsonData(std::string_view packed) {
    AssetBundleAdditionalInfo info;
    const auto json = nlohmann::json::parse(Zipper::UnzipString(packed));
    // Without the MD5 or the list of bundles the text is refused with an exception; the other
    // three fields may be missing and are empty then.
    info.ManifestMD5Str = json.at("ManifestMD5Str");
    info.BuildBranch = json.value("BuildBranch", "");
    info.BuildCommitID = json.value("BuildCommitID", "");
    info.createdTimeStr = json.value("createdTimeStr", "");
    for (const auto& asset : json.at("assetDatas")) {
        const std::int64_t size = asset.at("AssetSize");
        // An entry takes more than 30 characters, so 64 MiB of text hold fewer than 2.3 million;
        // at 2^40 bytes each their sum stays below 2^63, and GetTotalAssetSize can't overflow.
        if (size < 0 || size > kLargestBundle)
            throw std::runtime_error("a bundle of an impossible size");
        info.AddAssetData(asset.at("AssetBundleName"), size);
    }
    return info;
}

std::string AssetBundleAdditionalInfo::GenerateCompressedJsonData() const {
    // The list starts as an empty array, so that a build without bundles still has the key that
    // DecompressedJsonData insists on.
    nlohmann::json json{{"ManifestMD5Str", ManifestMD5Str},
                        {"BuildBranch", BuildBranch},
                        {"BuildCommitID", BuildCommitID},
                        {"createdTimeStr", createdTimeStr},
                        {"assetDatas", nlohmann::json::array()}};
    for (const auto& [name, size] : assetDatas_)
        json["assetDatas"].push_back({{"AssetBundleName", name}, {"AssetSize", size}});
    return Zipper::ZipString(json.dump());
}

void AssetBundleAdditionalInfo::AddAssetData(const std::string& bundleName, std::int64_t size) {
    // A name that is known changes neither container: "a" with 10 and then "a" with 20 stays one
    // entry of 10.
    if (sizes_.emplace(bundleName, size).second)
        assetDatas_.push_back({bundleName, size});
}

std::int64_t AssetBundleAdditionalInfo::GetAssetSize(const std::string& bundleName) const {
    const auto found = sizes_.find(bundleName);
    // An unknown bundle looks like one of size 0 here; Contains tells them apart.
    return found == sizes_.end() ? 0 : found->second;
}

std::int64_t AssetBundleAdditionalInfo::GetTotalAssetSize() const {
    std::int64_t total = 0;
    for (const auto& [name, size] : sizes_)
        total += size;
    return total;
}

// ---- When it was built

void AssetBundleAdditionalInfo::SetCreateTime(DateTime createdUtcTime) {
    createdTimeStr = FormatText("{0:yyyy/MM/dd HH:mm:ss}", createdUtcTime);
}
DateTime AssetBundleAdditionalInfo::CreatedUtcTime() const {
    return DateTime::Parse(createdTimeStr).value_or(DateTime());
}
DateTime AssetBundleAdditionalInfo::CreatedLocalTime() const {
    return WallClock::ToLocal(CreatedUtcTime());
}

void AssetBundleAdditionalInfo::SetDummyData() {
    AddAssetData("masters/norwenddata.common", 10000);
    AddAssetData("action/action.common", 3000);
    SetCreateTime(WallClock::UtcNow());
    ManifestMD5Str = ManifestMD5DummyStr;
    BuildBranch = BuildCommitID = "不明";
}

// ---- For developers

std::string AssetBundleAdditionalInfo::DisplayCreatedTime() const {
    constexpr const char* kFormat = "Created Time:local {0:yyyy/MM/dd HH:mm:ss} UTC {1:yyyy/MM/dd HH:mm:ss}";
    return FormatText(kFormat, CreatedLocalTime(), CreatedUtcTime());
}
std::string AssetBundleAdditionalInfo::DisplayAssetDatas() const {
    std::string lines;
    for (const auto& [name, size] : assetDatas_)
        lines += (lines.empty() ? "" : "\n") + name + "," + std::to_string(size);
    return lines;
}
std::string AssetBundleAdditionalInfo::ToStringMin() const {
    // A MB is 2^20 bytes here: the 13000 bytes of the dummy data are about 0.012.
    return FormatText(
        "{0}\nManifestMD5:{1}\nBuildBranch:{2}\nBuildCommitID:{3}\n{4}\n想定一括ダウンロードサイズ:{5:#.00}"
        "MB\nAsset総数:{6}",
        FileName, ManifestMD5Str, BuildBranch, BuildCommitID, DisplayCreatedTime(),
        static_cast<double>(GetTotalAssetSize()) / (1 << 20), GetAssetCount());
}
std::string AssetBundleAdditionalInfo::ToString() const {
    return ToStringMin() + "\n-------------------\n" + DisplayAssetDatas();
}

}  // namespace AssetBundles
