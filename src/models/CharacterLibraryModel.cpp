/*
 * Returns what NOT_BUILT gives as a LibraryDataStatus; the item code is not read.
 */
#include "CharacterLibraryModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

CharacterLibraryModel::LibraryDataStatus CharacterLibraryModel::StatusOf(std::uint64_t) {
    return NOT_BUILT("CharacterLibraryModel::StatusOf");
}

}  // namespace Norwend::Models
