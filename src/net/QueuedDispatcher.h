#pragma once
#include <deque>
#include <functional>
#include <mutex>

#include "WorkBuffer.h"

namespace Norwend::Network {

// Carries received frames from the socket's thread to the main thread, in the order of their arrival.
class QueuedDispatcher {
public:
    // `dispatch` runs the handler of a frame; `record` sees those that were handled without a failure.
    QueuedDispatcher(std::function<void(const WorkBuffer&)> dispatch, std::function<void(const WorkBuffer&)> record);

    void Post(Frame frame);  // any thread
    // Main thread. A frame that can't be read or handled is logged and left out; those behind it go on.
    void PollAll();
    bool PollOne();
    void Clear();    // what still waits belongs to a connection that is given up
    bool IsEmpty();  // any thread

private:
    std::function<void(const WorkBuffer&)> dispatch_, record_;
    std::mutex lock_;
    std::deque<Frame> queue_;
};

}  // namespace Norwend::Network
