#pragma once
#include <array>
#include <functional>
#include <stdexcept>

#include "WorkBuffer.h"

namespace Norwend::Network {

struct FrameTooLong : std::runtime_error {
    FrameTooLong() : runtime_error("a frame is longer than any message") {}
};

// Cuts the bytes of a stream into frames, in whatever pieces they arrive.
class FrameCutter {
public:
    // Each side has a byte order of its own for the length in the header.
    using LoadLength = std::uint32_t (*)(const std::uint8_t* header);
    explicit FrameCutter(LoadLength loadLength) : loadLength_(loadLength) {}

    // Hands on what these bytes complete, and tells how long that is. Frames without a body end here.
    std::size_t Take(std::span<const std::uint8_t> bytes, const std::function<void(Frame)>& onFrame);

private:
    bool TakeHeader(std::span<const std::uint8_t>& bytes);
    bool TakeBody(std::span<const std::uint8_t>& bytes);

    const LoadLength loadLength_;
    std::array<std::uint8_t, kHeaderSize> header_{};
    std::size_t headerSize_ = 0;  // how much of it is here
    std::size_t frameSize_ = 0;
    Frame frame_;  // once its header is complete
};

}  // namespace Norwend::Network
