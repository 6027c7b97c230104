#pragma once
#include <cstdint>
#include <future>
#include <memory>
#include <stdexcept>
#include <string>

#include "core/assets/AssetBundle.h"

// Downloaded bundles on disk, by name and version. When they take more than the limit, those go first that were used
// longest ago. Files are read, checked and written beside the game.
struct BundleCache {
    // Throws Damaged for other bytes than the version's, std::runtime_error for what is no bundle.
    using Opening = std::future<std::unique_ptr<AssetBundle>>;
    struct Damaged : std::runtime_error {
        Damaged() : runtime_error("damaged on its way") {}
    };

    static bool Has(const std::string& bundleName, const std::string& hash);
    static Opening Open(const std::string& bundleName, const std::string& hash);  // marks it as used
    // Keeps what has arrived, if it is sound; without a version it is only opened.
    static Opening Receive(const std::string& bundleName, const std::string& hash, std::string bytes);
    static void MarkAsUsed(const std::string& bundleName, const std::string& hash);
    static bool Clear();
    static void SetMaximumDiskSpace(std::uint64_t bytes);
    static std::uint64_t MaximumDiskSpace();
};
