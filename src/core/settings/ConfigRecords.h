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

// Where the player has put the parts of the display of battles between Norwends.
struct NorwendBattleHUDSettings {
    struct Position {
        float x = 0, y = 0, z = 0;
    };
    struct Size {
        std::int32_t x = 0, y = 0;
    };
    struct NorwendBattleHUDConfigInfo {
        std::int32_t configIndex = 0;
        bool initialized = false;  // he has put it somewhere
        Position localPosition{};
        Size size{};
    };
    std::vector<NorwendBattleHUDConfigInfo> InfoList;  // by configIndex

    NorwendBattleHUDSettings();
    NorwendBattleHUDConfigInfo& GetConfigInfo(std::int32_t index);  // a new one where there is none
};

std::string WriteRecord(const CharacterLibraryReview& record);
std::string WriteRecord(const CharaJoinEffectPlayHistory& record);
std::string WriteRecord(const NorwendBattleHUDSettings& record);
bool ReadRecord(const std::string& text, CharacterLibraryReview& record);
bool ReadRecord(const std::string& text, CharaJoinEffectPlayHistory& record);
bool ReadRecord(const std::string& text, NorwendBattleHUDSettings& record);

}  // namespace Norwend::Zoz
