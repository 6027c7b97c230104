#pragma once
#include <optional>

#include "models/Model.h"
#include "models/character/CharacterInventoryInfo.h"

namespace Norwend::Models {

// How much the beasts of one kind like the player.
struct CharacterFavorabilityInfo {
    std::uint64_t CharacterBaseCode = 0;
    std::uint32_t Favorability = 0;
    std::uint64_t LastTapAt = 0;  // by the server's clock
};

// How much the beasts on board like the player, which grows when they are tapped. All beasts of a kind feel alike.
class CharacterFavorabilityModel : public Model<CharacterFavorabilityModel> {
public:
    CharacterFavorabilityModel();

    std::optional<std::vector<CharacterFavorabilityInfo>> BeastFloorData;  // none until the server has told it

    void SendRequestMonsterFavorability();
    void SendRequestMonsterFavorabilityUp(std::uint32_t monsterSerial);

    static std::uint32_t GetFavorablityFromInBeastFloor(std::uint64_t baseCharacterCode);
    static std::uint32_t GetEffectIDByFavorability(std::uint32_t favorability);
    static std::uint32_t GetDisplayCountByFavorability(std::uint32_t favorability);
    // The player's beasts that like him most.
    static std::vector<Shared<CharacterInventoryInfo>> GetBeastByFavorabilitySorted(
        const std::vector<std::uint64_t>& exceptBaseCodes, std::size_t count);

    // Seconds between two taps that count, and until a beast's next effect at the latest.
    static float TapintervalTime();
    static float facilityBeastEffectIntervaTime();
    static float GetRandonNextEffectTime();

private:
    using Record = Network::mission_protocol::monster_favorability_struct;
    void OnFavorability(const std::vector<Record>& monsters);
    void OnFavorabilityUp(const Record& monster);
};

}  // namespace Norwend::Models
