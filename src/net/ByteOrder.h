/*
 * Reads and writes integers in a fixed byte order, whatever the alignment of the address. The
 * big-endian pair swaps bytes and the little-endian pair copies them as they are, which holds only
 * on a little-endian host.
 */
#pragma once
#include <bit>
#include <cstdint>
#include <cstring>

namespace Norwend::Network {

static_assert(std::endian::native == std::endian::little);

inline std::uint8_t SwapBytes(std::uint8_t value) {
    return value;
}
inline std::uint16_t SwapBytes(std::uint16_t value) {
    return __builtin_bswap16(value);
}
inline std::uint32_t SwapBytes(std::uint32_t value) {
    return __builtin_bswap32(value);
}
inline std::uint64_t SwapBytes(std::uint64_t value) {
    return __builtin_bswap64(value);
}

template <class T>
T LoadBigEndian(const void* from) {
    T value;
    // Copied because the address may be unaligned. The bytes 00 00 01 02 load as 258.
    std::memcpy(&value, from, sizeof value);
    return SwapBytes(value);
}
template <class T>
void StoreBigEndian(void* to, T value) {
    value = SwapBytes(value);
    std::memcpy(to, &value, sizeof value);
}
template <class T>
T LoadLittleEndian(const void* from) {
    T value;
    std::memcpy(&value, from, sizeof value);
    return value;
}
template <class T>
void StoreLittleEndian(void* to, T value) {
    std::memcpy(to, &value, sizeof value);
}

}  // namespace Norwend::Network
