/*
 * Looks up a message's handler by command id, decodes the arguments into a record laid out by the
 * handler's table, and passes that to raise. The table keeps pointers, so the handlers must
 * outlive the dispatcher.
 */
#include "DispatcherBase.h"

namespace Norwend::Network {

void DispatcherBase::AddHandlers(std::span<const Handler> handlers) {
    for (const Handler& handler : handlers)
        if (!handlers_.emplace(handler.commandId, &handler).second)
            throw std::logic_error("two messages with one command id");
}

void DispatcherBase::Call(std::uint64_t commandId, std::span<const std::uint8_t> arguments) {
    const auto found = handlers_.find(commandId);
    if (found == handlers_.end())
        throw DecodeException("no such message");
    const Handler& handler = *found->second;
    AnyRecord values(handler.arguments);
    MsgPackDecoder(arguments).ReadRecord(handler.arguments, values.Get());
    handler.raise(*this, values.Get());
}

}  // namespace Norwend::Network
