#pragma once
#include <ranges>
#include <string>

#include "net/MsgPackDecoder.h"
#include "net/MsgPackEncoder.h"

// What the world keeps of its players: values, records and lists of them as bytes. Who is to be kept names the same
// members to both classes, in the same order:
//
//     template <class Pack>
//     void Keep(Pack& pack) { pack(name, quests, fish); }

namespace LocalWorld {

template <class T>
concept Record = requires(const T* record) {
    RecordTableOf(record);
};
template <class T>
concept Text = std::is_same_v<T, std::string>;
template <class T>
concept Table = requires {
    typename T::mapped_type;
};

class Packer {
public:
    template <class... Values>
    void operator()(Values&... values) {
        (Write(values), ...);
    }
    std::string Bytes() const {
        const auto bytes = encoder_.Bytes();
        return {bytes.begin(), bytes.end()};
    }

private:
    template <class T>
    void Write(T& value) {
        if constexpr (Record<std::remove_const_t<T>>) {
            encoder_.WriteRecord(RecordTableOf(&value), &value);
        } else if constexpr (requires { value.Keep(*this); }) {
            value.Keep(*this);
        } else if constexpr (requires { value.first; }) {
            Write(value.first);
            Write(value.second);
        } else if constexpr (std::ranges::range<T> && !Text<T>) {
            encoder_.WriteArrayHeader(value.size());
            for (auto& element : value)
                Write(element);
        } else {
            encoder_.Write(value);
        }
    }
    Norwend::Network::MsgPackEncoder encoder_;
};

// Throws a DecodeException for what was written in another form. What has been added at the end since then stays as it
// is.
class Unpacker {
public:
    explicit Unpacker(const std::string& bytes)
        : decoder_({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()}) {}

    template <class... Values>
    void operator()(Values&... values) {
        ((decoder_.Left() ? Read(values) : void()), ...);
    }

private:
    template <class T>
    void Read(T& value) {
        if constexpr (Record<T>) {
            decoder_.ReadRecord(RecordTableOf(&value), &value);
        } else if constexpr (requires { value.Keep(*this); }) {
            value.Keep(*this);
        } else if constexpr (requires { value.first; }) {
            Read(value.first);
            Read(value.second);
        } else if constexpr (std::ranges::range<T> && !Text<T>) {
            value.clear();
            for (std::size_t left = decoder_.ReadArrayHeader(); left > 0; --left)
                if constexpr (Table<T>) {
                    typename T::key_type key{};
                    Read(key);
                    Read(value[key]);
                } else {
                    Read(value.emplace_back());
                }
        } else {
            decoder_.Read(value);
        }
    }
    Norwend::Network::MsgPackDecoder decoder_;
};

}  // namespace LocalWorld
