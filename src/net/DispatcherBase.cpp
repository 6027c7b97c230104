#include "DispatcherBase.h"

namespace Norwend::Network {

void DispatcherBase::AddHandlers(std::span<const HandlerRow> rows) {
    for (const HandlerRow& row : rows)
        if (!handlers_.emplace(row.commandId, row.handler).second)
            throw std::logic_error("two messages with one command id");
}

void DispatcherBase::Call(const WorkBuffer& frame) {
    const auto found = handlers_.find(frame.CommandID());
    if (found == handlers_.end())
        throw DecodeException("no such message");
    MessageReader arguments(frame.Arguments());
    found->second(*this, arguments);
}

}  // namespace Norwend::Network
