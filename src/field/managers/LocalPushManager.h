#pragma once
#include <array>
#include <map>
#include <optional>
#include <vector>

#include "core/Instances.h"
#include "engine/DateTime.h"

namespace Norwend::Zoz {

// What the phone is to remind the player of while the game is closed, and when. Also knows when the field's display is
// to tell him of duels: that is made anew after each battle.
class LocalPushManager : public Game::Manager::ManagerBase<LocalPushManager> {
public:
    // Each is a bit of the player's options, too.
    enum class pushType {
        None,
        NorwendUp,
        CreateWeapon,
        Experience,
        ColosseumMax,
        StartDuel,
        AnotherAll,
        DuelEvent = 17,
        Max,
    };

    void InitializeManager() {}
    void OnUpdate();  // each frame

    // A timer of the field has begun or ended: what was to tell of it before doesn't any more.
    void SetNorwendUp(bool isSet, std::uint32_t afterSecond) { Replace(pushType::NorwendUp, isSet, afterSecond); }
    void SetCreateWeapon(bool isSet, std::uint32_t afterSecond) { Replace(pushType::CreateWeapon, isSet, afterSecond); }
    void SetExperience(bool isSet, std::uint32_t afterSecond) { Replace(pushType::Experience, isSet, afterSecond); }

    // In the player's quiet hours it waits for their end.
    void SetLocalPush(pushType type, double afterSecond);
    std::optional<DateTime> TimeOf(pushType type) const { return times_[static_cast<std::size_t>(type)]; }  // local

    // ---- For the field's display
    std::vector<DateTime> DuelNotices, DuelFeeds;  // when duels open: a notice, and the list of feeds
    bool HasToldOpenDuels = false;                 // of those that were open when the player came
    float SecondsToTellDuels = 0;                  // some are open, and he hasn't answered or had time to read it

private:
    static constexpr float UPDATE_INTERVAL = 2;  // seconds
    static bool IsConfigDontUse(pushType type);
    void Replace(pushType type, bool isSet, std::uint32_t afterSecond);
    void UpdateDuelCommon(std::int32_t colosseumType, pushType kind);

    std::array<std::optional<DateTime>, static_cast<std::size_t>(pushType::Max)> times_;
    bool isDuelOpened_ = false;                       // one is open, or the player will be told of the next
    std::map<std::int32_t, bool> wasOpen_;            // at the last look, by type
    std::map<std::int32_t, DateTime> reservedDuels_;  // of which the player will be told, by type
    float updateTimer_ = 0;
};

}  // namespace Norwend::Zoz
