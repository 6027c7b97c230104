#pragma once
#include <deque>
#include <functional>
#include <optional>
#include <unordered_set>

#include "core/assets/BundleCache.h"
#include "engine/Http.h"

namespace AssetBundles {

// Notices a download that has stopped arriving.
class StallWatch {
public:
    static constexpr float TimeoutSecond = 30;  // without progress
    bool HasStalled(const HttpRequest& request, float seconds);
    bool IsArriving() const { return stalledFor_ == 0; }
    float Progress() const { return progress_; }

private:
    float progress_ = 0, stalledFor_ = 0;
};

// Bundles on their way from the content server, in the order in which they were asked for and a few at a time. An
// attempt that fails, that stalls or that brings other bytes than it should is repeated; then the bundle has failed.
class BundleDownloads {
public:
    static constexpr int ParallelDownloadCount = 4;
    static constexpr int RetryLimitCount = 3;
    static constexpr float RetryPauseSecond = 1;  // a server that is busy refuses at once

    struct Source {
        std::string url, hash;  // without a hash nothing is kept on disk
        bool isOnDisk = false;  // a file:// address, which only developers name
    };
    struct Finished {
        std::string name;
        std::unique_ptr<AssetBundle> bundle{};
        std::string error{};      // when there is no bundle
        bool isHopeless = false;  // the server doesn't have it, or damaged
    };

    void Add(const std::string& name, Source source);
    bool Contains(const std::string& name) const { return names_.contains(name); }
    int Count() const { return static_cast<int>(entries_.size()); }
    std::vector<Finished> Update(float seconds);
    void Clear();
    // Nothing of anything has arrived for so long that the player wants to know, whatever is still tried.
    bool HasStalled() const { return silence_ >= StallWatch::TimeoutSecond; }
    void BeginAnew();
    std::vector<std::string> GiveUp(const std::function<bool(const std::string& name)>& isOutdated);

    // Of the one in front: empty and 1 when nothing is under way.
    std::string CurrentName() const { return entries_.empty() ? "" : entries_.front().name; }
    float CurrentProgress() const { return entries_.empty() ? 1 : entries_.front().watch.Progress(); }

private:
    struct Entry {
        std::string name;
        Source source;
        HttpRequest request{};
        BundleCache::Opening arrived{};  // while its bytes are checked
        int retries = 0;
        float pause = 0;  // seconds until the next try
        StallWatch watch{};
    };
    std::optional<Finished> Advance(Entry& entry, float seconds);
    static std::optional<Finished> TryAgain(Entry& entry, const std::string& why, bool isHopeless = false);

    std::deque<Entry> entries_;
    std::unordered_set<std::string> names_;
    float silence_ = 0;  // seconds
};

}  // namespace AssetBundles
