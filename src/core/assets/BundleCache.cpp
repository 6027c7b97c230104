/*
 * Keeps bundles as files in one folder, checks their bytes against an MD5 hash and deletes the
 * longest unused ones when the limit would be passed. Open and Receive hand this work to
 * Background and return futures. Those tasks share the count of used space without a lock, which
 * relies on Background running them one after another.
 */
#include "BundleCache.h"

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <vector>

#include "engine/AppFolders.h"
#include "engine/Background.h"
#include "engine/Codecs.h"
#include "engine/Log.h"

namespace fs = std::filesystem;

// 4 GiB until a limit is set. Atomic, since the game sets it while background tasks read it.
static std::atomic<std::uint64_t> maximumSpace = 4ull << 30;

static fs::path Folder() {
    return AppFolders::Cache() / "bundles";
}
// Names come from a server: only their digest becomes the name of a file.
static fs::path FileOf(const std::string& bundleName, const std::string& hash) {
    // The line break keeps name and hash apart: "a" with "bc" and "ab" with "c" give different
    // files. A new version gets a new file, and the old one stays until room is needed.
    return Folder() / Codecs::Hex(Codecs::Md5(bundleName + "\n" + hash));
}

// The write time serves as the time of last use, by which MakeRoom sorts. A missing file is passed
// over without an error.
static void Touch(const fs::path& file) {
    std::error_code error;
    fs::last_write_time(file, fs::file_time_type::clock::now(), error);
}

// Tells only that the file is there; its bytes are checked when it is opened.
bool BundleCache::Has(const std::string& bundleName, const std::string& hash) {
    std::error_code error;
    return fs::is_regular_file(FileOf(bundleName, hash), error);
}

void BundleCache::MarkAsUsed(const std::string& bundleName, const std::string& hash) {
    Touch(FileOf(bundleName, hash));
}

// ---- Beside the game

namespace {

// What the files of one folder take: counted once, since there may be tens of thousands.
struct Space {
    fs::path folder;
    std::uint64_t used = 0;
};
Space space;
std::atomic<bool> isSpaceKnown = false;

// A folder that doesn't exist yet gives an empty list. The list is complete before anything is
// removed.
std::vector<fs::directory_entry> FilesIn(const fs::path& folder) {
    std::error_code none;
    return {fs::directory_iterator(folder, none), {}};
}

void CountSpace(const fs::path& folder) {
    // Open and Clear reset the flag after deleting files, which makes the next call count again.
    if (isSpaceKnown.exchange(true) && space.folder == folder)
        return;
    space = {folder};
    std::error_code error;
    for (const auto& file : FilesIn(folder))
        space.used += file.file_size(error);
}

// More than is needed now, so that not every further file has to look for the oldest ones.
void MakeRoom(const fs::path& folder, std::uint64_t wanted) {
    CountSpace(folder);
    if (space.used + wanted <= maximumSpace)
        return;
    std::error_code error;
    std::vector<std::pair<fs::file_time_type, fs::path>> files;
    for (const auto& file : FilesIn(folder))
        files.emplace_back(file.last_write_time(error), file.path());
    std::sort(files.begin(), files.end());
    // Clears down to 95 % of the limit. With a limit of 1000, 990 used and 20 wanted, files go
    // until no more than 930 are used.
    const std::uint64_t enough = maximumSpace - maximumSpace / 20;
    for (const auto& [time, file] : files) {
        if (space.used + wanted <= enough)
            break;
        const std::uint64_t size = fs::file_size(file, error);
        // Only what was really removed is subtracted, and never more than the count, which is
        // unsigned and would wrap around.
        if (fs::remove(file, error))
            space.used -= std::min(size, space.used);
    }
}

void Keep(const fs::path& file, const std::string& bytes) {
    try {
        MakeRoom(file.parent_path(), bytes.size());
        Files::Write(file, bytes);
        space.used += bytes.size();
    } catch (const std::exception& error) {  // whoever waits for it has it all the same
        Log::Warning(std::string("a bundle isn't kept: ") + error.what());
    }
}

std::unique_ptr<AssetBundle> Check(const std::string& hash, std::string bytes) {
    // An empty hash skips the comparison; the bytes still have to open as a bundle.
    if (!hash.empty() && Codecs::Hex(Codecs::Md5(bytes)) != hash)
        throw BundleCache::Damaged();
    return std::make_unique<AssetBundle>(std::move(bytes));
}

}  // namespace

BundleCache::Opening BundleCache::Open(const std::string& bundleName, const std::string& hash) {
    return Background::Run([file = FileOf(bundleName, hash), hash] {
        try {
            auto bundle = Check(hash, Files::Read(file));
            Touch(file);
            return bundle;
        } catch (const std::exception&) {
            std::error_code error;
            // A file that can't be used is deleted, so Has denies it from then on and it can be
            // downloaded again. The exception goes on to whoever takes the result.
            fs::remove(file, error);
            isSpaceKnown = false;
            throw;
        }
    });
}

BundleCache::Opening BundleCache::Receive(const std::string& bundleName, const std::string& hash, std::string bytes) {
    return Background::Run([file = FileOf(bundleName, hash), hash, bytes = std::move(bytes)]() mutable {
        // Checked before it is kept, so damaged bytes don't reach the disk.
        auto bundle = Check(hash, std::move(bytes));
        if (!hash.empty())
            Keep(file, bundle->Bytes());
        return bundle;
    });
}

bool BundleCache::Clear() {
    std::error_code error;
    fs::remove_all(Folder(), error);
    isSpaceKnown = false;
    return !error;
}

// Deletes nothing itself: a lower limit takes effect when the next bundle is kept.
void BundleCache::SetMaximumDiskSpace(std::uint64_t bytes) {
    maximumSpace = bytes;
}
std::uint64_t BundleCache::MaximumDiskSpace() {
    return maximumSpace;
}
