#include "QueuedDispatcher.h"

#include <fmt/format.h>

#include "engine/Log.h"

namespace Norwend::Network {

QueuedDispatcher::QueuedDispatcher(std::function<void(const WorkBuffer&)> dispatch,
                                   std::function<void(const WorkBuffer&)> record)
    : dispatch_(std::move(dispatch)), record_(std::move(record)) {}

void QueuedDispatcher::Post(Frame frame) {
    const std::lock_guard lock(lock_);
    queue_.push_back(std::move(frame));
}

bool QueuedDispatcher::PollOne() {
    Frame frame;
    {
        const std::lock_guard lock(lock_);
        if (queue_.empty())
            return false;
        frame = std::move(queue_.front());
        queue_.pop_front();
    }
    if (!frame->HasCommand()) {
        Log::Warning("a frame without a command was dropped");
        return true;
    }
    try {
        dispatch_(*frame);
        if (record_)
            record_(*frame);
    } catch (...) {
        Log::Caught(fmt::format("message {:016x}", frame->CommandID()));
    }
    return true;
}

void QueuedDispatcher::Clear() {
    const std::lock_guard lock(lock_);
    queue_.clear();
}

bool QueuedDispatcher::IsEmpty() {
    const std::lock_guard lock(lock_);
    return queue_.empty();
}

void QueuedDispatcher::PollAll() {
    while (PollOne()) {
    }
}

}  // namespace Norwend::Network
