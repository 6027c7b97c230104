#pragma once
#include <vector>

#include "SkillContainer.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

namespace NorwendData {
struct ItemData;
}
namespace Norwend::Models {
class CharacterInventoryInfo;
}

// A skill that a worn item lends in place of one of the character's own, at that one's level.
struct LentSkill {
    using Character = Norwend::Models::CharacterInventoryInfo;
    enum class Place { Normal, Active, Passive };

    Ptr<const NorwendData::ItemData> item;
    std::uint64_t code = 0;
    Place place = Place::Normal;
    std::size_t index = 0;  // among the passive ones

    bool StandsFor(const SkillContainer& skill) const;             // it is the one that the list shows there
    static std::vector<LentSkill> Of(const Character& character);  // in the order of the items
    // The list shows what is lent, the server knows the character's own. An active and a passive skill may share a
    // code.
    static std::uint64_t ConvertEquipSkillToRealSkill(const Character& character, std::uint64_t skillCode,
                                                      bool isActive);
    static std::uint64_t ConvertRealSkillToEquipSkill(const Character& character, std::uint64_t baseSkillCode,
                                                      bool isActive);

private:
    bool IsActive() const { return place != Place::Passive; }
    std::uint64_t OwnSkill(const Character& character) const;  // that it stands for; 0: none
};
