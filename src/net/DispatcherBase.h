#pragma once
#include <unordered_map>

#include "MsgPackDecoder.h"
#include "WorkBuffer.h"

namespace Norwend::Network {

// Finds the handler of a received message by its command id, reads the arguments and raises the message's event. The
// generated dispatchers fill the table.
class DispatcherBase {
public:
    struct Handler {
        std::uint64_t commandId;
        const RecordTable& arguments;
        void (*raise)(DispatcherBase& dispatcher, const void* arguments);
    };

    DispatcherBase() = default;
    DispatcherBase(const DispatcherBase&) = delete;
    const std::unordered_map<std::uint64_t, const Handler*>& HandlerMap() const { return handlers_; }

    // Throws DecodeException for a message that is unknown or can't be read: then no event is raised.
    void Call(const WorkBuffer& frame) { Call(frame.CommandID(), frame.Arguments()); }
    void Call(std::uint64_t commandId, std::span<const std::uint8_t> arguments);  // as a replay keeps them

protected:
    ~DispatcherBase() = default;
    void AddHandlers(std::span<const Handler> handlers);  // which stay where they are

private:
    std::unordered_map<std::uint64_t, const Handler*> handlers_;
};

}  // namespace Norwend::Network
