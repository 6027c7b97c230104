#include "WorkBuffer.h"

#include <mutex>

#include "ByteOrder.h"

namespace Norwend::Network {

namespace {

constexpr std::size_t kKeptBuffers = 73;     // as many as a burst of messages fills in one pass
constexpr std::size_t kLargestKept = 32768;  // larger ones are rare and freed at once

std::mutex poolLock;

std::vector<std::unique_ptr<WorkBuffer>>& FreeBuffers() {
    static auto& buffers = *new std::vector<std::unique_ptr<WorkBuffer>>;  // threads may outlive the end of main
    return buffers;
}

}  // namespace

WorkBuffer::WorkBuffer(std::span<const std::uint8_t> body) : bytes_(kHeaderSize) {
    StoreLittleEndian(bytes_.data(), static_cast<std::uint32_t>(body.size()));
    bytes_.insert(bytes_.end(), body.begin(), body.end());
}

std::uint64_t WorkBuffer::CommandID() const {
    return LoadBigEndian<std::uint64_t>(bytes_.data() + kArgumentsOffset - sizeof(std::uint64_t));
}

Frame BufferPool::Take() {
    {
        const std::lock_guard lock(poolLock);
        auto& free = FreeBuffers();
        if (!free.empty()) {
            Frame buffer(free.back().release());
            free.pop_back();
            buffer->bytes_.assign(kHeaderSize, 0);
            return buffer;
        }
    }
    return Frame(new WorkBuffer({}));
}

void BufferPool::Return::operator()(WorkBuffer* buffer) const {
    std::unique_ptr<WorkBuffer> returned(buffer);
    const std::lock_guard lock(poolLock);
    auto& free = FreeBuffers();
    if (free.size() < kKeptBuffers && returned->bytes_.capacity() <= kLargestKept)
        free.push_back(std::move(returned));
}

}  // namespace Norwend::Network
