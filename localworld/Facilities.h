#pragma once
#include "Belongings.h"
#include "masterdata/Forward.h"
#include "protocol/norwend_facility_struct.h"

// The facilities aboard a player's wagon and the blocks of its floors.
namespace LocalWorld::Facilities {

using Installed = Norwend::Network::mission_protocol::norwend_facility_struct;
using Place = Norwend::Network::mission_protocol::norwen_facility_grid_struct;
using Row = NorwendData::NorwendFacilityData;

Ptr<const Row> RowOf(Belongings& owned, std::uint32_t serial);  // null for what isn't one, or isn't his
Installed* Find(Belongings& owned, std::uint32_t serial);       // among those that stand there
Installed* FindKind(Belongings& owned, std::int32_t effectType);
std::uint32_t CountAlike(const Belongings& owned, std::uint64_t code);  // of any level, in the store as well
std::uint32_t LevelOf(const Belongings& owned);                         // the wagon's
// The wagon rises by what is upgraded aboard: by one upgrade of what was such a facility, and by all that he has made.
std::uint32_t ExperienceOfUpgrade(const Row& before);
std::uint32_t ExperienceOfUpgrades(const Belongings& owned);

bool Install(Belongings& owned, std::uint32_t serial, const Place& place);  // or moves it; false where it doesn't fit
bool Install(Belongings& owned, std::uint32_t serial);                      // wherever there is room
void Store(Belongings& owned, std::uint32_t serial);

}  // namespace LocalWorld::Facilities
