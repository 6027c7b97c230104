/*
 * Sorts action ids by fixed number ranges, and from these tells which actions belong to a load
 * category. IsLoadAction builds on the range checks above it. The ranges overlap on purpose of the
 * callers' sums: an id can be a move and a battle motion at once.
 */
#pragma once
#include <cstdint>

namespace Norwend {

// What the id of a character's action tells about it.
struct ActionCategory {
    // The numbers are not limits of ids: COMMON is 10, but takes ids up to 99.
    enum class LOAD_TYPE {
        MINIMUM = 0,
        COMMON = 10,
        FIELD = 20,
        FIELD_PLAYER = 21,
        FIELD_FISH = 22,
        BATTLE = 30,
        CL_RESERVATION = 40,
        EVENT = 50,
    };

    static constexpr bool IsMinimumAction(std::uint32_t id) { return id <= 49; }
    static constexpr bool IsCommonAction(std::uint32_t id) { return id <= 99; }
    static constexpr bool IsMoveFineMotion(std::uint32_t id) { return id >= 51 && id <= 58; }
    // 550 lies in the battle range too, so IsBattleMotion is also true for it.
    static constexpr bool IsMoveAction(std::uint32_t id) { return id == 50 || IsMoveFineMotion(id) || id == 550; }
    static constexpr bool IsFieldMotion(std::uint32_t id) { return id >= 100 && id <= 499; }
    // Ids from 300 to 499 are field motions that FIELD loads and FIELD_PLAYER leaves out.
    static constexpr bool IsFieldPlayerMotion(std::uint32_t id) { return id >= 100 && id <= 299; }
    static constexpr bool IsFishMotion(std::uint32_t id) { return id >= 130 && id <= 139; }
    static constexpr bool IsBattleMotion(std::uint32_t id) { return id >= 500 && id <= 19999; }
    static constexpr bool IsAttackAction(std::uint32_t id) { return id >= 1000 && id <= 1999; }
    static constexpr bool IsClResetvationMotion(std::uint32_t id) { return id >= 20000 && id <= 29999; }
    static constexpr bool IsEventMotion(std::uint32_t id) { return id >= 30000 && id <= 39999; }

    // Whether an action is loaded with a category; one that has no name loads everything.
    static constexpr bool IsLoadAction(LOAD_TYPE category, std::uint32_t actionID) {
        switch (category) {
            case LOAD_TYPE::MINIMUM:
                return IsMinimumAction(actionID);
            case LOAD_TYPE::COMMON:
                return IsCommonAction(actionID);
            case LOAD_TYPE::FIELD:
                return IsCommonAction(actionID) || IsFieldMotion(actionID);
            case LOAD_TYPE::FIELD_PLAYER:
                return IsCommonAction(actionID) || IsFieldPlayerMotion(actionID);
            case LOAD_TYPE::FIELD_FISH:
                // Unlike the two field categories above, this one and those below do not bring the
                // common actions with them.
                return IsFishMotion(actionID);
            case LOAD_TYPE::BATTLE:
                return IsBattleMotion(actionID);
            case LOAD_TYPE::CL_RESERVATION:
                return IsClResetvationMotion(actionID);
            case LOAD_TYPE::EVENT:
                return IsEventMotion(actionID);
        }
        // Reached only by a value without an enumerator, such as 60 cast to LOAD_TYPE.
        return true;
    }
};

}  // namespace Norwend
