/*
 * Packs named assets into one string with a digest, serves them from it, and keeps the list of
 * such bundles. The constructor checks the mark and digest, then indexes the content once, without
 * building an asset. LoadAsset builds an object from its indexed bytes on request and remembers it
 * for later callers. The manifest keeps bundles in the order they were added, finds them by name
 * through places_, and goes to JSON and back.
 */
#include "AssetBundle.h"

#include <cstring>
#include <nlohmann/json.hpp>

#include "core/assets/AssetBundlePath.h"
#include "engine/Codecs.h"
#include "engine/Log.h"

static constexpr std::string_view kMagic = "NWB1";
static constexpr std::size_t kDigestSize = 16;

static void AppendNumber(std::string& out, std::size_t number) {
    // Four bytes in the machine's own order, which the constructor reads back the same way with
    // memcpy.
    const auto value = static_cast<std::uint32_t>(number);
    out.append(reinterpret_cast<const char*>(&value), sizeof value);
}

std::string AssetBundle::Pack(const std::map<std::string, std::string>& assets) {
    std::string content;
    AppendNumber(content, assets.size());
    // The map's order by name gives the same assets the same bytes and digest.
    for (const auto& [name, bytes] : assets) {
        AppendNumber(content, name.size());
        content += name;
        AppendNumber(content, bytes.size());
        content += bytes;
    }
    return std::string(kMagic) + Codecs::Md5(content) + content;
}

AssetBundle::AssetBundle(std::string bytes) : bytes_(std::move(bytes)) {
    // Views are taken of the member, as the parameter has been moved from; entries_ go on pointing
    // into bytes_, which must therefore stay unchanged.
    std::string_view rest = bytes_;
    const auto take = [&](std::size_t size) {
        if (size > rest.size())
            throw std::runtime_error("the file ends inside an asset");
        const auto taken = rest.substr(0, size);
        rest.remove_prefix(size);
        return taken;
    };
    const auto takeNumber = [&] {
        std::uint32_t value;
        std::memcpy(&value, take(sizeof value).data(), sizeof value);
        return std::size_t{value};
    };
    if (!rest.starts_with(kMagic))
        throw std::runtime_error("no asset bundle");
    take(kMagic.size());
    const auto digest = take(kDigestSize);
    // By now rest is all that stands behind the digest, just what Pack hashed.
    if (Codecs::Md5(rest) != digest)
        throw std::runtime_error("a damaged asset bundle");
    for (std::size_t left = takeNumber(); left; --left) {
        const std::string name(take(takeNumber()));
        entries_[name] = take(takeNumber());
    }
}

Shared<Asset> AssetBundle::LoadAsset(const std::string& assetName) {
    const auto entry = entries_.find(assetName);
    if (entry == entries_.end())
        return nullptr;
    // Only a weak reference is kept, so once the last holder lets go the asset is built anew.
    if (auto asset = loaded_[assetName].lock())
        return asset;
    // A request for a name that is still being read gets null; otherwise an asset that asks for
    // itself would recurse without end.
    if (!reading_.insert(assetName).second)
        return nullptr;
    Shared<Asset> asset;
    try {
        const bool isOfGame = AssetBundlePath::IsAssetBundleTargetFolder(assetName);
        asset = Assets::FromBytes(isOfGame ? AssetBundlePath::ToRelativePath(assetName) : assetName,
                                  std::string(entry->second));
    } catch (...) {
        // The asset stays null after a failure, so the next request tries to read it again.
        Log::Caught("asset " + assetName);
    }
    reading_.erase(assetName);
    loaded_[assetName] = asset;
    return asset;
}

std::vector<std::string> AssetBundle::GetAllAssetNames() const {
    std::vector<std::string> names;
    for (const auto& [name, bytes] : entries_)
        names.push_back(name);
    return names;
}

AssetBundleManifest AssetBundleManifest::FromJson(const std::string& json) {
    AssetBundleManifest manifest;
    try {
        const auto parsed = nlohmann::json::parse(json);
        for (const auto& bundle : parsed.at("bundles"))
            manifest.Add(
                {bundle.at("name"), bundle.at("hash"), bundle.value("dependencies", std::vector<std::string>{})});
    } catch (const nlohmann::json::exception& error) {
        throw std::runtime_error(std::string("the manifest can't be read: ") + error.what());
    }
    return manifest;
}

std::string AssetBundleManifest::ToJson() const {
    auto list = nlohmann::json::array();
    for (const Bundle& bundle : bundles_)
        list.push_back({{"name", bundle.name}, {"hash", bundle.hash}, {"dependencies", bundle.dependencies}});
    return nlohmann::json{{"bundles", list}}.dump();
}

void AssetBundleManifest::Add(Bundle bundle) {
    // The size before push_back is the new bundle's index, and the name must be copied before the
    // move. A name added twice keeps its first place, so Find gives the first while the list holds
    // both.
    places_.emplace(bundle.name, bundles_.size());
    bundles_.push_back(std::move(bundle));
}

const AssetBundleManifest::Bundle* AssetBundleManifest::Find(const std::string& name) const {
    const auto place = places_.find(name);
    // The pointer holds until the next Add, which may move the vector's elements.
    return place == places_.end() ? nullptr : &bundles_[place->second];
}

std::string AssetBundleManifest::HashOf(const std::string& name) const {
    const Bundle* const bundle = Find(name);
    return bundle ? bundle->hash : "";
}

std::vector<std::string> AssetBundleManifest::GetAllAssetBundlesWithVariant() const {
    std::vector<std::string> names;
    for (const Bundle& bundle : bundles_)
        if (bundle.name.find('.') != std::string::npos)
            names.push_back(bundle.name);
    return names;
}
