/*
 * Moves a queue of downloads forward by one step per call of Update. An entry goes from waiting to
 * a running request, then to BundleCache::Receive for checking, and leaves as Finished; a failed
 * attempt goes back to waiting through TryAgain. The set of names mirrors the queue, so whatever
 * adds or removes entries has to change both.
 */
#include "BundleDownloads.h"

#include "engine/Background.h"

namespace AssetBundles {

bool StallWatch::HasStalled(const HttpRequest& request, float seconds) {
    // Stores the new progress and gets the old one back; standing still or falling back both count
    // as a stall.
    const float before = std::exchange(progress_, request.Progress());
    stalledFor_ = progress_ > before ? 0 : stalledFor_ + seconds;
    return stalledFor_ >= TimeoutSecond;
}

void BundleDownloads::Add(const std::string& name, Source source) {
    // A name already in the queue keeps its place and its first source.
    if (names_.insert(name).second)
        entries_.push_back({name, std::move(source)});
}

void BundleDownloads::Clear() {
    for (Entry& entry : entries_)
        entry.request.Abort();
    entries_.clear();
    names_.clear();
    silence_ = 0;
}

void BundleDownloads::BeginAnew() {
    for (Entry& entry : entries_)
        if (!entry.arrived.valid()) {
            entry.request.Abort();
            // Starts over with no retries counted and no pause. Entries whose bytes are already
            // being checked are left alone.
            entry = {entry.name, entry.source};
        }
    silence_ = 0;
}

std::vector<std::string> BundleDownloads::GiveUp(const std::function<bool(const std::string& name)>& isOutdated) {
    std::vector<std::string> given;
    std::erase_if(entries_, [&](Entry& entry) {
        if (!isOutdated(entry.name))
            return false;
        entry.request.Abort();
        names_.erase(entry.name);
        given.push_back(entry.name);
        return true;
    });
    return given;
}

std::vector<BundleDownloads::Finished> BundleDownloads::Update(float seconds) {
    std::vector<Finished> finished;
    constexpr float kLongestFrame = 1;  // what counts is the time in which something could have arrived
    // A single frame of 40 seconds adds only 1, so a long interruption doesn't look like silence
    // from the server.
    silence_ = entries_.empty() ? 0 : silence_ + std::min(seconds, kLongestFrame);
    // Only the front of the queue is advanced. Of 6 entries the first 4 run; when one ends, the
    // fifth moves up.
    std::size_t underWay = std::min<std::size_t>(entries_.size(), ParallelDownloadCount);
    for (std::size_t i = 0; i < underWay;)
        if (auto end = Advance(entries_[i], seconds)) {
            names_.erase(end->name);
            finished.push_back(std::move(*end));
            entries_.erase(entries_.begin() + static_cast<std::ptrdiff_t>(i));
            --underWay;  // the next one begins with the next frame
        } else {
            ++i;
        }
    return finished;
}

// Not what a server says that has too much to do.
static bool IsRefusedForGood(int status) {
    // 404 is final, for example, while 408, 429 and 503 may pass.
    return status >= 400 && status < 500 && status != 408 && status != 429;
}

// The members tell the state: a valid future means checking, no request means waiting, otherwise
// the request is running. An empty result means that the entry stays in the queue.
std::optional<BundleDownloads::Finished> BundleDownloads::Advance(Entry& entry, float seconds) {
    if (entry.arrived.valid()) {
        if (!Background::IsReady(entry.arrived))
            return std::nullopt;
        try {
            return Finished{entry.name, entry.arrived.get()};
        } catch (const BundleCache::Damaged& damage) {
            return TryAgain(entry, damage.what(), true);
        } catch (const std::exception&) {
            // Not repeated, unlike damage: the bytes passed the check, or had no hash to be
            // checked against, and still don't open.
            return Finished{entry.name, nullptr, entry.name + " is not a valid asset bundle.", true};
        }
    }
    if (!entry.request) {
        entry.pause -= seconds;
        if (entry.pause > 0)
            return std::nullopt;
        // Only a first try ends the silence. Retries don't, so a row of failures adds up until
        // HasStalled reports it.
        if (!entry.retries)
            silence_ = 0;
        entry.request = HttpRequest::Get(entry.source.url, {.allowsFiles = entry.source.isOnDisk});
        return std::nullopt;
    }
    // Measured before anything is decided, because IsArriving below reads the result.
    const bool hasStalled = entry.watch.HasStalled(entry.request, seconds);
    if (entry.request.HasFailed())
        return TryAgain(entry, entry.request.Error(), IsRefusedForGood(entry.request.Status()));
    if (entry.watch.IsArriving())
        silence_ = 0;
    // Looked at before the stall, so a download that is complete isn't thrown away.
    if (entry.request.IsDone())
        entry.arrived = BundleCache::Receive(entry.name, entry.source.hash, entry.request.TakeBytes());
    else if (hasStalled)
        return TryAgain(entry, "no progress");
    return std::nullopt;
}

std::optional<BundleDownloads::Finished> BundleDownloads::TryAgain(Entry& entry, const std::string& why,
                                                                   bool isHopeless) {
    entry.request.Abort();
    // Three retries after the first try make four attempts. A hopeless cause doesn't shorten this;
    // it is only passed on with the last failure.
    if (entry.retries == RetryLimitCount)
        return Finished{entry.name, nullptr,
                        "Failed downloading bundle " + entry.name + " from " + entry.source.url + ": " + why,
                        isHopeless};
    // The entry keeps its place in the queue, and so its share of the parallel downloads, during
    // the pause.
    entry = {.name = entry.name, .source = entry.source, .retries = entry.retries + 1, .pause = RetryPauseSecond};
    return std::nullopt;
}

}  // namespace AssetBundles
