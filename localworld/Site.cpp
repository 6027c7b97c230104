#include "Site.h"

namespace LocalWorld {

void Site::Slow(std::chrono::milliseconds delay) {
    const std::lock_guard guard(lock_);
    delay_ = delay;
}

void Site::Add(Fault fault) {
    const std::lock_guard guard(lock_);
    faults_.push_back(std::move(fault));
}
void Site::Refuse(const std::string& path, int times) {
    Add({Fault::kRefuse, path, times});
}
void Site::BreakOff(const std::string& path, int times) {
    Add({Fault::kBreakOff, path, times});
}
void Site::Stall(const std::string& path, int times) {
    Add({Fault::kStall, path, times});
}
void Site::Lie(const std::string& path, WebAnswer answer, int times) {
    Add({Fault::kLie, path, times, std::move(answer)});
}

void Site::Behave() {
    const std::lock_guard guard(lock_);
    delay_ = {};
    faults_.clear();
    ++behaved_;
    stopping_.notify_all();
}

int Site::Asked(const std::string& path) const {
    const std::lock_guard guard(lock_);
    int count = 0;
    for (const auto& [name, entry] : asked_)
        if (name.ends_with(path))
            count += entry.first;
    return count;
}

WebRequest Site::Last(const std::string& path) const {
    const std::lock_guard guard(lock_);
    for (const auto& [name, entry] : asked_)
        if (name.ends_with(path))
            return entry.second;
    return {};
}

void Site::Stop() {
    const std::lock_guard guard(lock_);
    stopped_ = true;
    stopping_.notify_all();
}

void Site::AwaitBehaviour() {
    std::unique_lock guard(lock_);
    stopping_.wait(guard, [this, before = behaved_] { return stopped_ || behaved_ != before; });
}

Site::Reply Site::Serve(const WebRequest& request) {
    Fault fault{Fault::kLie, "", 0};
    {
        std::unique_lock guard(lock_);
        auto& asked = asked_[request.path];
        ++asked.first;
        asked.second = request;
        stopping_.wait_for(guard, delay_, [this] { return stopped_; });
        for (auto& candidate : faults_)
            if (candidate.times > 0 && request.path.ends_with(candidate.path)) {
                fault = candidate;
                --candidate.times;
                break;
            }
    }
    if (fault.times && fault.kind == Fault::kRefuse)
        return {{"", 503, "text/plain"}};
    if (fault.times && fault.kind == Fault::kLie)
        return {fault.answer};
    return {handler_(request), fault.times > 0, fault.kind == Fault::kStall};
}

}  // namespace LocalWorld
