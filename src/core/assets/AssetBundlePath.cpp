/*
 * Derives bundle names from asset names and splits full asset paths into root, region folder and
 * relative path by matching them against patterns. A bundle name comes from a table of rows, tried
 * in order until one yields a name. Results are remembered in a static map without a lock, so
 * lookups have to come from one thread at a time. The path functions keep nothing but their
 * patterns.
 */
#include "AssetBundlePath.h"

#include <algorithm>
#include <unordered_map>

#include "core/AssetBundleDefinitions.h"
#include "engine/Log.h"
#include "engine/Pattern.h"

namespace {

// Changes only ASCII letters, whatever the locale, so the bytes of multi-byte characters pass
// through untouched.
std::string Lower(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(),
                   [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; });
    return text;
}

struct Definition {
    explicit Definition(const AssetBundleNameDefinition& row)
        : row(row),
          pattern(row.assetNamePattern),
          directory(pattern.GroupNumber("DirectoryIdentifier")),
          prefix(pattern.GroupNumber("PrefixIdentifier")),
          identifier(pattern.GroupNumber("Identifier")) {}

    std::string BundleNameOf(std::string_view assetName) const {
        const auto match = pattern.Match(assetName);
        if (!match)
            return {};
        const auto group = [&](int number) {
            // A group number of 0 stands for a group the pattern lacks and gives an empty part.
            return std::string(number ? (*match)[static_cast<std::size_t>(number)] : "");
        };
        const std::string folder = group(directory);
        // The slash comes only with a folder: prefix "a_", folder "Chara", identifier "01" and
        // suffix ".x" give "a_chara/01.x".
        return Lower(row.prefix + folder + (folder.empty() ? "" : "/") + group(prefix) + group(identifier) +
                     row.suffix);
    }

    // Only a reference, so the table has to outlive the definitions.
    const AssetBundleNameDefinition& row;
    // Must stay declared ahead of the group numbers: members are initialised in this order, and
    // the numbers are read from the pattern.
    Pattern pattern;
    int directory, prefix, identifier;
};

// The part of a full name that the pattern's one group catches.
std::string Caught(const Pattern& pattern, std::string_view text) {
    const auto match = pattern.Match(text);
    return match ? std::string((*match)[1]) : std::string();
}

}  // namespace

std::string AssetBundlePath::GetAssetBundleNameFromAssetName(const std::string& assetName) {
    static const std::vector<Definition> definitions(std::begin(kAssetBundleNameDefinitions),
                                                     std::end(kAssetBundleNameDefinitions));
    static std::unordered_map<std::string, std::string> known;  // misses too: the search is long
    // A new entry starts empty and is filled by the first row that matches, so earlier rows win. A
    // known name skips the loop, even if its entry is empty.
    const auto [entry, isNew] = known.try_emplace(assetName);
    for (std::size_t i = 0; isNew && entry->second.empty() && i < definitions.size(); ++i)
        entry->second = definitions[i].BundleNameOf(assetName);
    return entry->second;
}

std::string AssetBundlePath::ToRelativePath(std::string_view fullPath) {
    // "Assets/Resources/_lang-tw/ui/a.png" gives "ui/a.png". The bare root catches an empty text
    // and so warns as well.
    static const Pattern pattern("Assets/(?:ExternalResources|Resources)/(?:_lang-[a-z¥-]*/|)(.*)");
    const std::string path = Caught(pattern, fullPath);
    if (path.empty())
        Log::Warning("ToRelativePathに失敗しました。 fullpath:" + std::string(fullPath));
    return path;
}
std::string AssetBundlePath::ToRootPath(std::string_view fullPath) {
    static const Pattern pattern("(Assets/(?:ExternalResources|Resources)/).*");
    const std::string path = Caught(pattern, fullPath);
    if (path.empty())
        Log::Warning("ToRootPathに失敗しました。 fullpath:" + std::string(fullPath));
    return path;
}
std::string AssetBundlePath::GetAssetBundleVariantFromAssetName(std::string_view assetPath) {
    // A path without a region folder catches nothing and falls back to the default variant.
    static const Pattern pattern("Assets/(?:ExternalResources|Resources)/_lang-([a-z¥-]*)");
    const std::string variant = Lower(Caught(pattern, assetPath));
    return variant.empty() ? DefaultVariant : variant;
}
std::string AssetBundlePath::GetAdditiveVariantPath(std::string_view relativePath, std::string_view variant) {
    // "ui/a.png" becomes "_lang-tw/ui/a.png" for "tw" and stays as it is for the default variant.
    return (IsDefaultVariant(variant) ? "" : ToVariantPathName(variant) + "/") + std::string(relativePath);
}
