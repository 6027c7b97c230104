#pragma once
#include <map>

#include "models/formation/BattleFormation.h"

namespace Norwend::Models {
class ColosseumFormationTeam;
}

namespace Norwend::Zoz {

// The one number by which the game rates a character, a team, the player's Norwend and the player. The server takes it
// as the client works it out: in single precision, step by step, as written.
struct BattlePowerUtility {
    struct CharacterBattlePowerContainer {
        std::uint32_t BattlePower = 0;
        Shared<Models::CharacterInventoryInfo> Character;
    };

    // What a character's number is made of.
    struct CharacterValues {
        Models::CharacterParameterInfo parameters;      // with all that adds to them
        std::int32_t damageRates = 0, summonRates = 0;  // of the equipment, in percent
        std::uint32_t passiveSkillLevels = 0;
        std::uint32_t intellect = 100;
        std::uint32_t role = 0;
    };
    static std::uint32_t Rate(const CharacterValues& values);

    static std::uint32_t GetCharacterBattlePower(Ptr<const Models::CharacterInventoryInfo> characterInfo);
    // After a growth effect and with another level.
    static std::uint32_t GetCharacterBattlePower(Ptr<const Models::CharacterInventoryInfo> info,
                                                 Ptr<const NorwendData::ZuzeRevovaEffectData> effect,
                                                 int adjustLevelDiff);
    static std::uint32_t GetNorwendBattlePower();
    static float GetFormationCorrectionValue(std::uint64_t formationCode);
    static std::uint32_t GetPartyBattlePower(Ptr<const Models::BattleFormationTeam> battleInfo);
    static std::uint32_t GetPartyBattlePower(Ptr<const Models::BattleFormationTeam> battleInfo,
                                             std::uint32_t norwendBp);  // with the Norwend as it was, for instance
    static std::uint32_t GetPartyBattlePower(std::uint32_t totalCharaBp, std::uint32_t norwendBp,
                                             std::uint64_t formationCode);

    // What the player's profile shows.
    static CharacterBattlePowerContainer GetCharacterBattlePowerForProfile();
    static std::uint32_t GetPartyBattlePowerForProfile();
    static std::uint32_t GetTotalBattlePowerForProfile();
    static std::uint32_t GetTotalBattlePowerForColosseumNpc(const Models::ColosseumFormationTeam& deck);  // for cards

    // By serial, the characters whose number has changed since they were last asked for.
    static std::map<std::uint32_t, std::uint32_t> GetUpdateCharacterBp();
};

}  // namespace Norwend::Zoz
