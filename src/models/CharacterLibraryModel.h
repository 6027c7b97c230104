#pragma once

namespace Norwend::Models {

// The collection of all characters and equipment that the player has seen or had.
class CharacterLibraryModel {
public:
    enum class LibraryDataStatus { Unknown, Close, Open, Undefined };
};

}  // namespace Norwend::Models
