#pragma once
#include "StoredClass.h"

namespace Norwend::Network {

// One received message of a recording.
struct RecordData {
    std::uint64_t CommandID = 0;  // 0 in the first element, which marks the start
    StoredArray<std::uint8_t>
        Buffer;                      // the frame with its header, in a buffer that is often longer; absent at the start
    std::uint64_t Milliseconds = 0;  // when it arrived, by the server's clock

    // What DispatcherBase::Call takes beside the CommandID.
    std::span<const std::uint8_t> Arguments() const;

    static const StoredClass kStored;
};

}  // namespace Norwend::Network
