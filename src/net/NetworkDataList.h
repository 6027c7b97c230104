#pragma once
#include <stdexcept>

#include "SenderBase.h"

namespace Norwend::Network {

// Records boxed in advance, each under a key of the caller's choice: what the batch forms of the senders take.
template <class T>
class NetworkDataList {
public:
    explicit NetworkDataList(std::uint32_t initialCapacity = 16) {
        values_.reserve(initialCapacity);
        keys_.reserve(initialCapacity);
    }

    void Add(std::uint32_t index, const T& element) {
        MsgPackEncoder encoder;
        encoder.WriteRecord(RecordTableOf(static_cast<const T*>(nullptr)), &element);
        const auto bytes = encoder.Bytes();
        values_.emplace_back(bytes.begin(), bytes.end());
        keys_.push_back(index);
    }
    void Remove(std::uint32_t index) {  // every one with this key
        std::size_t kept = 0;
        for (std::size_t i = 0; i < keys_.size(); ++i)
            if (keys_[i] != index) {
                if (kept != i) {
                    values_[kept] = std::move(values_[i]);
                    keys_[kept] = keys_[i];
                }
                ++kept;
            }
        values_.resize(kept);
        keys_.resize(kept);
    }
    void Clear() {
        values_.clear();
        keys_.clear();
    }
    const BoxedList& GetArray() const { return values_; }
    std::uint32_t Count() const { return static_cast<std::uint32_t>(values_.size()); }

private:
    BoxedList values_;
    std::vector<std::uint32_t> keys_;
};

}  // namespace Norwend::Network
