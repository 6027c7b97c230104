#pragma once
#include <initializer_list>

#include "MsgPackEncoder.h"

namespace Norwend::Network {

// Takes finished frames: a connection, or a test.
class FrameSink {
public:
    virtual void Send(std::span<const std::uint8_t> frame) = 0;

protected:
    ~FrameSink() = default;
};

using BoxedValue = std::vector<std::uint8_t>;  // one value as it travels, boxed in advance
using BoxedList = std::vector<BoxedValue>;

// What the generated senders share: one frame a message, encoded at once and handed to the connection.
class SenderBase {
public:
    SenderBase(const SenderBase&) = delete;

protected:
    // Each side has a byte order of its own for the length in the header.
    using StoreLength = void (*)(std::uint8_t* header, std::uint32_t bodyLength);
    SenderBase(FrameSink& connection, StoreLength storeLength) : connection_(connection), storeLength_(storeLength) {}
    ~SenderBase() = default;

    MsgPackEncoder& Begin(std::uint64_t commandId, std::size_t argumentCount);
    void End();
    // The first `count` values of each list: in one frame a list, or all lists in one.
    void SendBatch(std::uint64_t commandId, std::initializer_list<const BoxedList*> lists, std::uint32_t count,
                   bool oneFrame);

private:
    void WriteList(const BoxedList& list, std::uint32_t count);

    FrameSink& connection_;
    const StoreLength storeLength_;
    MsgPackEncoder encoder_;
};

// What a send operation may be given besides the arguments: a callback, taken and never called. Asked for by its call
// operator, so that one argument too many is still an error.
template <class F>
concept SendCallback = requires {
    &F::operator();
};

}  // namespace Norwend::Network
