#pragma once
#include "models/formation/BattleFormationModel.h"

namespace Norwend::Models {

// The owned characters that may still be put into a team, in an order that decides between equals. Whoever is chosen
// leaves it.
class BattleFormationModel::RecommandCharacterCache {
public:
    using Character = Shared<CharacterInventoryInfo>;
    using Characters = std::vector<Character>;
    using RoleRates = NorwendData::Map<NorwendData::CharacterRole, std::uint32_t>;

    explicit RecommandCharacterCache(bool useMonster, const Serials& participated = {});

    void SortByBattlePower();  // the strongest first
    Character GetFirstChara() const { return candidates_.empty() ? nullptr : candidates_.front(); }
    bool ExistHeroChara() const;
    Characters GetHeroCharacter(std::size_t count, bool remove);  // 0: all of them
    Characters TryFindCharacterByBaseCode(std::uint64_t baseCode) const;
    // Who fits best by role and battle power. Nobody when somebody's role has no rate.
    Character GetRecommandRoleCharaSerial(const RoleRates& slotRateDict, bool chooseHero) const;

    void RemoveCharacter(const Character& character) { std::erase(candidates_, character); }
    void RemoveCharacters(const Serials& serials);
    // For a while, in which the other styles of somebody can't be chosen.
    void TempRemoveConversionCharacter(std::uint64_t originalBaseCode);
    void TempRemoveCharacter(const Character& character);
    void RestoreTempRemovedCharacter();

    const Characters& Candidates() const { return candidates_; }

private:
    Characters candidates_, tempRemoved_;
};

}  // namespace Norwend::Models
