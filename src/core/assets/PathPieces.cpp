/*
 * Joins texts and zero-padded numbers into paths, and looks up in the sound table whether a voice
 * is marked as classified.
 */
#include "PathPieces.h"

#include "core/constants/SoundManagerSoundSourceType.h"
#include "masterdata/Rows.h"
#include "masterdata/SoundTableData.h"

namespace Norwend::Zoz {

void PathPiece::AppendTo(std::string& path) const {
    // A width of 0 marks a piece of text.
    if (!digits_) {
        path += text_;
        return;
    }
    const std::string number = std::to_string(magnitude_);
    if (negative_)
        path += '-';
    // The width counts digits without the sign: -7 with width 3 gives "-007". Longer numbers
    // aren't cut.
    if (number.size() < digits_)
        path.append(digits_ - number.size(), '0');
    path += number;
}

std::string Join(std::initializer_list<PathPiece> pieces) {
    std::string path;
    for (const PathPiece& piece : pieces)
        piece.AppendTo(path);
    return path;
}

bool IsClassifiedVoice(std::int32_t id) {
    const auto type = static_cast<std::uint8_t>(SoundManagerSoundSourceType::VOICE);
    const auto voice = Tables().SoundTable.Find(type).Find(static_cast<std::uint32_t>(id));
    // An id that isn't in the table counts as not classified.
    return voice && voice->isClassifiedSound;
}

}  // namespace Norwend::Zoz
