#include "SenderBase.h"

#include <array>
#include <stdexcept>

#include "WorkBuffer.h"

namespace Norwend::Network {

MessageWriter& SenderBase::Begin(std::uint64_t commandId, std::size_t argumentCount) {
    constexpr std::array<std::uint8_t, kHeaderSize> kEmptyHeader{};
    writer_.Clear();
    writer_.WriteRaw(kEmptyHeader);
    writer_.WriteArrayHeader(1);
    writer_.Write(commandId);  // always in nine bytes: every id is above 32 bits
    writer_.WriteArrayHeader(argumentCount);
    return writer_;
}

void SenderBase::End() {
    if (writer_.Size() >= 0x7FFFFFFF)
        throw CommandTooLongException();
    storeLength_(writer_.Data(), static_cast<std::uint32_t>(writer_.Size() - kHeaderSize));
    connection_.Send(writer_.Bytes());
}

void SenderBase::WriteList(const BoxedList& list, std::uint32_t count) {
    if (count > list.size())
        throw std::invalid_argument("fewer values than were to be sent");
    writer_.WriteArrayHeader(count);
    for (std::uint32_t i = 0; i < count; ++i) {
        if (list[i].empty())
            throw std::invalid_argument("a value to be sent is missing");
        writer_.WriteRaw(list[i]);
    }
}

void SenderBase::SendBatch(std::uint64_t commandId, std::initializer_list<const BoxedList*> lists, std::uint32_t count,
                           bool oneFrame) {
    if (oneFrame) {
        Begin(commandId, lists.size());
        for (const BoxedList* list : lists)
            WriteList(*list, count);
        End();
        return;
    }
    for (const BoxedList* list : lists) {
        Begin(commandId, 1);
        WriteList(*list, count);
        End();
    }
}

}  // namespace Norwend::Network
