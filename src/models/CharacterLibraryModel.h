#pragma once
#include <cstdint>

namespace Norwend::Models {

// The collection of all characters and equipment that the player has seen or had.
class CharacterLibraryModel {
public:
    enum class LibraryDataStatus { Unknown, Close, Open, Undefined };
    static LibraryDataStatus StatusOf(std::uint64_t itemCode);
};

}  // namespace Norwend::Models
