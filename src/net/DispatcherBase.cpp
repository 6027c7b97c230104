#include "DispatcherBase.h"

namespace Norwend::Network {

void DispatcherBase::AddHandlers(std::span<const HandlerRow> rows) {
    for (const HandlerRow& row : rows)
        if (!handlers_.emplace(row.commandId, row.handler).second)
            throw std::logic_error("two messages with one command id");
}

void DispatcherBase::Call(std::uint64_t commandId, std::span<const std::uint8_t> arguments) {
    const auto found = handlers_.find(commandId);
    if (found == handlers_.end())
        throw DecodeException("no such message");
    MessageReader reader(arguments);
    found->second(*this, reader);
}

}  // namespace Norwend::Network
