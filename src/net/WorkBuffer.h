#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace Norwend::Network {

inline constexpr std::size_t kHeaderSize = 8;        // body length, four unused bytes
inline constexpr std::size_t kArgumentsOffset = 18;  // behind the command: 91 cf and the eight bytes of its id

// One received frame: its header, with the body length in the first four bytes, least significant first, and its body.
class WorkBuffer {
public:
    explicit WorkBuffer(std::span<const std::uint8_t> body);

    bool HasCommand() const { return bytes_.size() >= kArgumentsOffset; }
    std::uint64_t CommandID() const;  // only with a command
    std::span<const std::uint8_t> Bytes() const { return bytes_; }
    std::span<const std::uint8_t> Arguments() const { return Bytes().subspan(kArgumentsOffset); }

private:
    friend class BufferPool;
    friend class FrameCutter;  // fills it as the bytes arrive
    std::vector<std::uint8_t> bytes_;
};

// Hands the memory of frames out again. Any thread may take and give back.
class BufferPool {
public:
    struct Return {
        void operator()(WorkBuffer* buffer) const;
    };
    static std::unique_ptr<WorkBuffer, Return> Take();  // an empty header
};

using Frame = std::unique_ptr<WorkBuffer, BufferPool::Return>;

}  // namespace Norwend::Network
