#pragma once
#include <functional>
#include <map>
#include <set>

#include "UIDebugPageBase.h"
#include "models/character/CharacterInventoryInfo.h"

// Brings people as far as a developer likes, by the same requests that players make, and gives the account whatever
// these take. What can't go on ends with a word to the developer; what one of them is refused is told at the end.
class UIDebugGrowth : public UIDebugPageBase {
protected:
    using Serials = std::vector<std::uint32_t>;
    using Character = Shared<Norwend::Models::CharacterInventoryInfo>;
    using Steps = std::function<Routine(Character)>;
    struct Refused : Ended {
        using Ended::Ended;
    };

    // `tries`: so many failures on end, and the next piece has its turn.
    Routine TrainEquipment(Serials characters, int level, int tries);
    Routine RaiseSkills(Serials characters, int level);
    Routine BreakLimits(Serials characters, int maxLevel);
    Routine OpenAnima(Serials characters);
    Routine FillAuxiliary(Serials characters, int rarity);
    Routine SetRunes(Serials characters, int tries);
    Routine RaiseFormations(int level);
    Routine Finish(Routine steps, std::string report);
    Routine GoOnAfter(Routine steps);  // what they can't do is no reason to leave out the next ones
    std::map<std::string, std::set<std::string>> problems_;  // what has gone wrong so far, and for whom

    void OnShown() override;

private:
    void OnInventoryUpdated() { ++updates_; }
    Routine Updated(int before);  // the inventory follows an answer
    Routine Need(std::uint64_t itemCode, std::uint64_t count,
                 std::uint32_t grant);  // gives so many where they are short
    Routine NeedGold(std::uint64_t gold);
    static void CheckStorage(const char* what, std::size_t people);  // throws when it can't end well
    Routine NeedPiece(std::uint64_t code);
    Routine RaiseSkill(std::uint32_t serial, std::uint64_t code, int level, bool isPassive);
    Routine RaiseFormation(std::uint64_t code, int level);
    Routine BreakLimitsOf(Character character, int maxLevel);
    Routine BreakLimit(Character character);
    Routine OpenCheckpoints(Character character);
    Routine FillSlots(Character character, int rarity);
    Routine FillSlot(Character character, std::uint32_t slot, int rarity);
    Routine SetRunesOf(Character character, std::uint32_t slot);
    Routine OpenPlace(Character character, std::uint32_t slot, std::uint32_t place);
    Routine FillBlankRunes(Character character, std::uint32_t slot);
    Character Begin(const char* what, const Serials& characters, std::size_t place);  // tells whose turn it is
    Routine ForEach(const char* what, Serials characters, Steps steps);
    Routine LeaveOutRefused(std::string name, Routine steps);                    // the report tells of it
    void Note(const Character& who, const char* problem, std::uint32_t result);  // likewise; 0: there is none

    int updates_ = 0;
};
