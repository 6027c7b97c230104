#pragma once
#include <string>
#include <string_view>

// The names that connect assets and bundles. An asset is asked for by its relative path with extension; inside bundles
// it stands under its full name. Copies for a region lie in folders of their own ("_lang-tw/").
struct AssetBundlePath {
    static constexpr const char* DefaultRootPath = "Assets/ExternalResources/";
    static constexpr const char* DefaultVariant = "common";
    static constexpr const char* VariantDirectoryPrefix = "_lang-";

    static std::string GetAssetBundleNameFromAssetName(const std::string& assetName);  // empty when no bundle holds it
    static std::string ToRelativePath(std::string_view fullPath);  // empty, with a warning, for others
    static std::string ToRootPath(std::string_view fullPath);
    static bool IsAssetBundleTargetFolder(std::string_view assetPath) { return assetPath.starts_with(DefaultRootPath); }
    static std::string GetAssetBundleVariantFromAssetName(std::string_view assetPath);
    static bool IsDefaultVariant(std::string_view variant) { return variant == DefaultVariant; }
    static std::string ToVariantPathName(std::string_view variant) {
        return VariantDirectoryPrefix + std::string(variant);
    }
    static std::string GetRootPath(std::string_view variant) {
        return DefaultRootPath + GetAdditiveVariantPath("", variant);
    }
    static std::string GetAdditiveVariantPath(std::string_view relativePath, std::string_view variant);
};
