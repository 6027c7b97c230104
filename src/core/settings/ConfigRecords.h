#pragma once
#include <cstdint>
#include <string>
#include <vector>

// Small records among the client's own settings.

namespace Norwend::Zoz {

// The reviews of the character library on which the player has acted.
struct CharacterLibraryReview {
    struct ReviewData {
        std::uint32_t reviewId = 0;
        bool isReview = false;
    };
    std::vector<ReviewData> reviewDataList;
};

// Characters that have already been seen joining.
struct CharaJoinEffectPlayHistory {
    std::vector<std::uint64_t> JoinedAndPlayedCharaCodeList;
};

std::string WriteRecord(const CharacterLibraryReview& record);
std::string WriteRecord(const CharaJoinEffectPlayHistory& record);
bool ReadRecord(const std::string& text, CharacterLibraryReview& record);
bool ReadRecord(const std::string& text, CharaJoinEffectPlayHistory& record);

}  // namespace Norwend::Zoz
