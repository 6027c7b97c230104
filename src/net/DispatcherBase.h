#pragma once
#include <unordered_map>

#include "MessageReader.h"
#include "WorkBuffer.h"

namespace Norwend::Network {

// Finds the handler of a received message by its command id. The generated dispatchers fill the table; their handlers
// read the arguments and raise the message's event.
class DispatcherBase {
public:
    using Handler = void (*)(DispatcherBase& dispatcher, MessageReader& arguments);
    struct HandlerRow {
        std::uint64_t commandId;
        Handler handler;
    };

    DispatcherBase() = default;
    DispatcherBase(const DispatcherBase&) = delete;
    const std::unordered_map<std::uint64_t, Handler>& HandlerMap() const { return handlers_; }

    // Throws DecodeException for a message that is unknown or can't be read: then no event is raised.
    void Call(const WorkBuffer& frame) { Call(frame.CommandID(), frame.Arguments()); }
    void Call(std::uint64_t commandId, std::span<const std::uint8_t> arguments);  // as a replay keeps them

protected:
    ~DispatcherBase() = default;
    void AddHandlers(std::span<const HandlerRow> rows);

private:
    std::unordered_map<std::uint64_t, Handler> handlers_;
};

}  // namespace Norwend::Network
