/*
 * Owns the waits for answers from Keep until Release, which hands a wait's ownership to whoever
 * ends it. A wait ends by its event, its time limit or the loss of the connection; the last ends
 * it without a report.
 */
#include "PendingAnswer.h"

#include <algorithm>

#include "core/Instances.h"
#include "engine/Time.h"

namespace Norwend::Models {

using Zoz::NetworkManager;

static std::vector<std::unique_ptr<PendingAnswer>>& AllPending() {
    static auto& pending = Instances::Slot<std::vector<std::unique_ptr<PendingAnswer>>>();
    return pending;
}

PendingAnswer::PendingAnswer() {
    NetworkManager::GetInstance()->OnDisconnectedActionServer.Add(this, &PendingAnswer::OnDisconnected);
}

void PendingAnswer::Keep(std::unique_ptr<PendingAnswer> wait) {
    AllPending().push_back(std::move(wait));
}
std::unique_ptr<PendingAnswer> PendingAnswer::Release() {
    auto& all = AllPending();
    // The wait must have been given to Keep before, since the place found is used unchecked.
    const auto place = std::find_if(all.begin(), all.end(), [this](const auto& wait) { return wait.get() == this; });
    auto self = std::move(*place);
    all.erase(place);
    return self;
}

void PendingAnswer::LimitTime(const std::function<void()>& atTheEnd) {
    atTheEnd_ = atTheEnd;
    endsAt_ = Time::UnscaledNow() + kTimeLimit;
    NetworkManager::GetInstance()->RigsterOnUpdateFunction(this, &PendingAnswer::OnFrame);
}
void PendingAnswer::OnFrame() {
    if (Time::UnscaledNow() < endsAt_)
        return;
    // Held until the end of the method, because atTheEnd_ belongs to this wait and must outlive
    // its own call.
    const auto self = Release();
    atTheEnd_();
}
void PendingAnswer::OnDisconnected() {
    Release();
}

}  // namespace Norwend::Models
