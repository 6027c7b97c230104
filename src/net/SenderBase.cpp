/*
 * Builds each outgoing message in one reused encoder and hands the finished frame to the
 * connection. Begin opens a frame, the caller writes the arguments behind it, and End stores the
 * length and sends; since the encoder is shared, one frame must be ended before the next is begun.
 */
#include "SenderBase.h"

#include <array>
#include <stdexcept>

#include "WorkBuffer.h"

namespace Norwend::Network {

MsgPackEncoder& SenderBase::Begin(std::uint64_t commandId, std::size_t argumentCount) {
    constexpr std::array<std::uint8_t, kHeaderSize> kEmptyHeader{};
    // This also drops the half-written frame of a message that threw before its End.
    encoder_.Clear();
    encoder_.WriteRaw(kEmptyHeader);
    encoder_.WriteArrayHeader(1);
    encoder_.Write(commandId);  // always in nine bytes: every id is above 32 bits
    encoder_.WriteArrayHeader(argumentCount);
    return encoder_;
}

void SenderBase::End() {
    if (encoder_.Size() >= 0x7FFFFFFF)
        throw CommandTooLongException();
    // The header is not counted: a frame of 30 bytes stores 22.
    storeLength_(encoder_.Data(), static_cast<std::uint32_t>(encoder_.Size() - kHeaderSize));
    connection_.Send(encoder_.Bytes());
}

void SenderBase::WriteList(const BoxedList& list, std::uint32_t count) {
    if (count > list.size())
        throw std::invalid_argument("fewer values than were to be sent");
    encoder_.WriteArrayHeader(count);
    for (std::uint32_t i = 0; i < count; ++i) {
        if (list[i].empty())
            throw std::invalid_argument("a value to be sent is missing");
        encoder_.WriteRaw(list[i]);
    }
}

void SenderBase::SendBatch(std::uint64_t commandId, std::initializer_list<const BoxedList*> lists, std::uint32_t count,
                           bool oneFrame) {
    // Two lists with a count of 3 make one frame of two arguments, or two frames of one argument
    // each. In the second case a list that is too short throws after the earlier lists have gone
    // out.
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
