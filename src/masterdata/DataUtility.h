#pragma once
#include <cstdint>

#include "masterdata/Forward.h"

namespace NorwendData {
struct INorwendItemData;
}

namespace Norwend::Zoz {

// Item codes: what kind of thing it is (enum_item_code_token) in front of nine digits that number it. And the two other
// numbers that pack several: feed ids and skill codes.
struct DataUtility {
    static constexpr std::uint64_t kSerials = 1'000'000'000;

    static constexpr std::int32_t ToCodeToken(std::uint64_t code) { return static_cast<std::int32_t>(code / kSerials); }
    static constexpr std::uint64_t TokenToCode(std::int32_t token) {
        return static_cast<std::uint64_t>(token) * kSerials;
    }
    static constexpr std::uint64_t CutToken(std::uint64_t code) { return code % kSerials; }
    static constexpr std::uint64_t CodeToBaseCode(std::uint64_t code) { return code / 100; }
    static constexpr std::uint64_t BaseCodeToCode(std::uint64_t baseCode) { return baseCode * 100; }
    static constexpr std::int32_t AnimaCodeToToken(std::uint64_t serial) {
        return static_cast<std::int32_t>(serial * 100 / kSerials);
    }
    static constexpr bool IsGold(std::uint64_t itemCode) { return ToCodeToken(itemCode) == 10; }
    static constexpr bool IsPaymentStone(std::uint64_t itemCode) { return itemCode == 13'000'000'001; }

    static constexpr std::int32_t FeedIdToCategory(std::uint32_t feedId) {
        return static_cast<std::int32_t>(feedId >> 28);
    }
    static constexpr std::int32_t FeedIdToType(std::uint32_t feedId) {
        return static_cast<std::int32_t>(feedId >> 20 & 0xFF);
    }
    static constexpr std::uint32_t GenerateFeedId(std::int32_t category, std::int32_t type, std::uint32_t id) {
        return static_cast<std::uint32_t>(category) << 28 | static_cast<std::uint32_t>(type) << 20 | (15 - (id & 15));
    }

    static constexpr std::uint64_t SkillCodeToRank5SkillCode(std::uint64_t code) {
        return HighRankSkillCodeToSkillCode(code) + 50;
    }
    static constexpr std::uint64_t SkillCodeToRank6SkillCode(std::uint64_t code) {
        return HighRankSkillCodeToSkillCode(code) + 60;
    }
    static constexpr std::uint64_t HighRankSkillCodeToSkillCode(std::uint64_t code) {
        return code % 10 + code / 100 * 100;
    }
    static constexpr std::uint64_t SkillCodeToBaseSkillCode(std::uint64_t code) { return code / 10 * 10 + 1; }
    // The skill that a male character of this code has in place of the female one's.
    static std::uint64_t ConvertToMaleSkillCode(std::uint64_t characterCode, std::uint64_t skillCode);
};

struct INorwendItemDataExtention {
    static std::int32_t GetToken(const NorwendData::INorwendItemData& item);
};

}  // namespace Norwend::Zoz
