#include "FrameCutter.h"

#include <algorithm>

#include "ByteOrder.h"

namespace Norwend::Network {

namespace {

// The longest messages carry a player's whole inventory and stay far below. What claims more isn't a game server.
constexpr std::size_t kLongestBody = 64 << 20;
// Memory for a longer body comes as its bytes do: a header alone can't claim it.
constexpr std::size_t kReservedAtOnce = 64 << 10;

std::span<const std::uint8_t> Split(std::span<const std::uint8_t>& bytes, std::size_t size) {
    const auto first = bytes.first(std::min(size, bytes.size()));
    bytes = bytes.subspan(first.size());
    return first;
}

}  // namespace

std::size_t FrameCutter::Take(std::span<const std::uint8_t> bytes, const std::function<void(Frame)>& onFrame) {
    std::size_t complete = 0;
    while (!bytes.empty()) {
        if (!frame_ && !TakeHeader(bytes))
            break;
        if (frame_ && !TakeBody(bytes))
            break;
        complete += frameSize_;
        if (frame_)
            onFrame(std::move(frame_));
    }
    return complete;
}

bool FrameCutter::TakeHeader(std::span<const std::uint8_t>& bytes) {
    const auto part = Split(bytes, kHeaderSize - headerSize_);
    std::copy(part.begin(), part.end(), header_.begin() + headerSize_);
    headerSize_ += part.size();
    if (headerSize_ < kHeaderSize)
        return false;
    headerSize_ = 0;
    frameSize_ = kHeaderSize;
    const std::uint32_t bodySize = loadLength_(header_.data());
    if (static_cast<std::int32_t>(bodySize) <= 0)  // a negative length means that nothing follows, too
        return true;
    if (bodySize > kLongestBody)
        throw FrameTooLong();
    frameSize_ += bodySize;
    frame_ = BufferPool::Take();
    frame_->bytes_.reserve(std::min(frameSize_, kReservedAtOnce));
    StoreLittleEndian(frame_->bytes_.data(), bodySize);
    return true;
}

bool FrameCutter::TakeBody(std::span<const std::uint8_t>& bytes) {
    auto& buffer = frame_->bytes_;
    const auto part = Split(bytes, frameSize_ - buffer.size());
    buffer.insert(buffer.end(), part.begin(), part.end());
    return buffer.size() == frameSize_;
}

}  // namespace Norwend::Network
