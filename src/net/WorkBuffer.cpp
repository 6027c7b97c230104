#include "WorkBuffer.h"

#include <mutex>

#include "ByteOrder.h"

namespace Norwend::Network {

namespace {

constexpr std::size_t kKeptBuffers = 73;     // as many as a burst of messages fills in one pass
constexpr std::size_t kLargestKept = 32768;  // larger ones are rare and freed at once

std::mutex poolLock;

std::vector<std::unique_ptr<WorkBuffer>>& FreeBuffers() {
    static std::vector<std::unique_ptr<WorkBuffer>> buffers;
    return buffers;
}

}  // namespace

WorkBuffer::WorkBuffer(std::size_t bodySize) : bytes_(kHeaderSize + bodySize) {}

std::uint64_t WorkBuffer::CommandID() const {
    return LoadBigEndian<std::uint64_t>(bytes_.data() + kArgumentsOffset - sizeof(std::uint64_t));
}

Frame BufferPool::Take(std::size_t bodySize) {
    std::unique_ptr<WorkBuffer> buffer;
    {
        const std::lock_guard lock(poolLock);
        auto& free = FreeBuffers();
        if (!free.empty()) {
            buffer = std::move(free.back());
            free.pop_back();
        }
    }
    if (!buffer)
        return Frame(new WorkBuffer(bodySize));
    buffer->bytes_.assign(kHeaderSize + bodySize, 0);
    return Frame(buffer.release());
}

void BufferPool::Return::operator()(WorkBuffer* buffer) const {
    std::unique_ptr<WorkBuffer> returned(buffer);
    const std::lock_guard lock(poolLock);
    auto& free = FreeBuffers();
    if (free.size() < kKeptBuffers && returned->bytes_.capacity() <= kLargestKept)
        free.push_back(std::move(returned));
}

}  // namespace Norwend::Network
