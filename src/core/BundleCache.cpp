/*
 * Keeps each bundle as one file whose name is derived from bundle name and hash, so there is no
 * index: the folder holds the whole state, and the write time of a file stands for its last use.
 * Load checks the bytes against the hash and refreshes that time; Store first deletes the files
 * unused for longest until the new one fits the limit.
 */
#include "BundleCache.h"

#include <algorithm>
#include <filesystem>
#include <vector>

#include "engine/AppFolders.h"
#include "engine/Codecs.h"
#include "engine/Log.h"

namespace fs = std::filesystem;

static std::uint64_t maximumSpace = 4ull << 30;

static fs::path Folder() {
    return AppFolders::Cache() / "bundles";
}
// Names come from a server: only their digest becomes the name of a file.
static fs::path FileOf(const std::string& bundleName, const std::string& hash) {
    // The line end keeps pairs apart that would otherwise join to the same text, such as "ab" with
    // "c" and "a" with "bc".
    return Folder() / Codecs::Hex(Codecs::Md5(bundleName + "\n" + hash));
}

bool BundleCache::Has(const std::string& bundleName, const std::string& hash) {
    std::error_code error;
    return fs::is_regular_file(FileOf(bundleName, hash), error);
}

std::optional<std::string> BundleCache::Load(const std::string& bundleName, const std::string& hash) {
    if (!Has(bundleName, hash))
        return std::nullopt;
    const auto file = FileOf(bundleName, hash);
    try {
        std::string bytes = Files::Read(file);
        if (Codecs::Hex(Codecs::Md5(bytes)) == hash) {
            MarkAsUsed(bundleName, hash);
            return bytes;
        }
        Log::Warning("a damaged bundle in the cache is fetched again: " + bundleName);
    } catch (...) {
        Log::Caught("bundle cache");
    }
    // Reached after a wrong digest as well as after an exception. Once the file is gone, Has
    // answers false until the next Store.
    std::error_code error;
    fs::remove(file, error);
    return std::nullopt;
}

void BundleCache::MarkAsUsed(const std::string& bundleName, const std::string& hash) {
    std::error_code error;
    fs::last_write_time(FileOf(bundleName, hash), fs::file_time_type::clock::now(), error);
}

static void MakeRoom(std::uint64_t wanted) {
    std::error_code error;
    std::vector<fs::directory_entry> files(fs::directory_iterator(Folder(), error), {});
    std::uint64_t used = wanted;
    for (const auto& file : files)
        used += file.file_size(error);
    if (used <= maximumSpace)
        return;
    std::sort(files.begin(), files.end(), [](const auto& a, const auto& b) {
        std::error_code ignored;
        return a.last_write_time(ignored) < b.last_write_time(ignored);
    });
    // With a limit of 100, files of 50 and 40 and 30 wanted, used starts at 120; deleting the
    // oldest, of 50, leaves 70 and the loop stops.
    for (std::size_t i = 0; i < files.size() && used > maximumSpace; ++i) {
        used -= files[i].file_size(error);
        fs::remove(files[i].path(), error);
    }
}

void BundleCache::Store(const std::string& bundleName, const std::string& hash, const std::string& bytes) {
    try {
        MakeRoom(bytes.size());
        Files::Write(FileOf(bundleName, hash), bytes);
    } catch (...) {
        Log::Caught("bundle cache");  // a full disk costs the next start a download, no more
    }
}

bool BundleCache::Clear() {
    std::error_code error;
    fs::remove_all(Folder(), error);
    return !error;
}

// Nothing is deleted here: a lower limit takes effect at the next Store.
void BundleCache::SetMaximumDiskSpace(std::uint64_t bytes) {
    maximumSpace = bytes;
}
std::uint64_t BundleCache::MaximumDiskSpace() {
    return maximumSpace;
}
