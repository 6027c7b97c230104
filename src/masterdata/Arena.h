#pragma once
#include <cstddef>
#include <memory>
#include <vector>

namespace NorwendData {

// Memory that is handed out in order and freed as a whole.
class Arena {
public:
    void* Take(std::size_t size) {
        size = (size + 7) & ~std::size_t{7};
        if (size > left_) [[unlikely]]
            Grow(size);
        void* taken = at_;
        at_ += size;
        left_ -= size;
        return taken;
    }

private:
    void Grow(std::size_t size) {
        // Grows with its use, so that small tables stay small.
        const std::size_t block =
            std::max(size, std::min<std::size_t>(4096u << std::min<std::size_t>(blocks_.size(), 8), 1u << 20));
        blocks_.emplace_back(new std::max_align_t[(block + sizeof(std::max_align_t) - 1) / sizeof(std::max_align_t)]);
        at_ = reinterpret_cast<char*>(blocks_.back().get());
        left_ = block;
    }
    std::vector<std::unique_ptr<std::max_align_t[]>> blocks_;
    char* at_ = nullptr;
    std::size_t left_ = 0;
};

}  // namespace NorwendData
