/*
 * Packs bundles into the files of a content server, along with the manifest and the summary that
 * describe them. One pass over the bundles packs each and takes its hash and size from the packed
 * bytes. The manifest and the summary are written after it, because they gather what that pass
 * found.
 */
#include "Content.h"

#include "core/assets/AssetBundle.h"
#include "core/assets/AssetBundleAdditionalInfo.h"
#include "core/assets/AssetBundlePath.h"
#include "core/settings/PlatformConfigs.h"
#include "engine/Codecs.h"
#include "engine/WallClock.h"

std::map<std::string, std::string> LocalWorld::BuildContent(const std::vector<ContentBundle>& bundles) {
    const std::string folder = std::string("assetbundles/") + PlatformConfigs::PlatformName + "/normal/";
    std::map<std::string, std::string> files;
    AssetBundleManifest manifest;
    AssetBundles::AssetBundleAdditionalInfo info;
    std::string hashes;
    for (const auto& bundle : bundles) {
        std::map<std::string, std::string> assets;
        for (const auto& [path, bytes] : bundle.assets)
            assets[AssetBundlePath::DefaultRootPath + path] = bytes;
        std::string file = AssetBundle::Pack(assets);
        manifest.Add({bundle.name, Codecs::Hex(Codecs::Md5(file)), bundle.dependencies});
        hashes += manifest.HashOf(bundle.name);
        // Hash and size have to be read before the next line moves the bytes out of `file`.
        info.AddAssetData(bundle.name, static_cast<std::int64_t>(file.size()));
        files[folder + bundle.name] = std::move(file);
    }
    info.BuildBranch = "local world";
    info.SetCreateTime(WallClock::UtcNow());
    // A hash over the bundles' hashes, joined in the order of `bundles`: the same bundles in
    // another order give another value.
    info.ManifestMD5Str = Codecs::Hex(Codecs::Md5(hashes));
    files[folder + PlatformConfigs::PlatformName] = AssetBundle::Pack({{"AssetBundleManifest", manifest.ToJson()}});
    files[folder + AssetBundles::AssetBundleAdditionalInfo::FilePath] = info.GenerateCompressedJsonData();
    return files;
}
