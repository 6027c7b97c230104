#pragma once
#include <cstdint>
#include <optional>
#include <string>

// Downloaded bundles on disk, by name and version. When they take more than the limit, those go first that were used
// longest ago.
struct BundleCache {
    static bool Has(const std::string& bundleName, const std::string& hash);
    static std::optional<std::string> Load(const std::string& bundleName, const std::string& hash);  // marks it as used
    static void Store(const std::string& bundleName, const std::string& hash, const std::string& bytes);
    static void MarkAsUsed(const std::string& bundleName, const std::string& hash);
    static bool Clear();
    static void SetMaximumDiskSpace(std::uint64_t bytes);
    static std::uint64_t MaximumDiskSpace();
};
