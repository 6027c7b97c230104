/*
 * Keeps the favorability that the server reports for each kind of monster. The full answer
 * replaces BeastFloorData and the answer to a single request changes or adds one record; both go
 * through Take, which also updates the player's characters. While the full list is awaited
 * BeastFloorData holds no value, and lookups in it give 0.
 */
#include "CharacterFavorabilityModel.h"

#include <algorithm>

#include "engine/Contains.h"
#include "engine/Random.h"
#include "masterdata/BeastFloorFavorabilityData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/monster_favorability_struct.h"

namespace Norwend::Models {

using Zoz::GameSettingsHelper;

CharacterFavorabilityModel::CharacterFavorabilityModel() {
    On(&DispatcherClient::A2C_response_monster_favorability, &CharacterFavorabilityModel::OnFavorability);
    On(&DispatcherClient::A2C_response_monster_favorability_up, &CharacterFavorabilityModel::OnFavorabilityUp);
}

void CharacterFavorabilityModel::SendRequestMonsterFavorability() {
    // The old list is dropped only when the request has really gone out; otherwise it stays in
    // use.
    if (Send([](SenderClient& sender) { sender.C2A_request_monster_favorability(0); }))
        BeastFloorData.reset();
}
void CharacterFavorabilityModel::SendRequestMonsterFavorabilityUp(std::uint32_t monsterSerial) {
    Send([=](SenderClient& sender) { sender.C2A_request_monster_favorability_up(monsterSerial); });
}

// ---- Answers

// The player's characters of that kind show it too.
static CharacterFavorabilityInfo Take(const Network::mission_protocol::monster_favorability_struct& monster) {
    // A character remembers its favorability once it has been asked, so a new value must be pushed
    // into each one of that kind.
    for (const auto& character : ItemInventoryModel::Get().GetCharactersFromBase(monster.basecode))
        character->SetFavorablity(monster.favorability);
    return {monster.basecode, monster.favorability, monster.lasttaped_at};
}

template <class List>
static auto FindKind(List& list, std::uint64_t baseCode) {
    return std::find_if(list.begin(), list.end(), [=](const auto& info) { return info.CharacterBaseCode == baseCode; });
}

void CharacterFavorabilityModel::OnFavorability(const std::vector<Record>& monsters) {
    // Done even when no monsters follow: an empty list means that the server has answered, no
    // value that it hasn't.
    BeastFloorData.emplace();
    for (const Record& monster : monsters)
        BeastFloorData->push_back(Take(monster));
}
void CharacterFavorabilityModel::OnFavorabilityUp(const Record& monster) {
    // Comes before the check below, so the characters get the new value even while the list is
    // missing.
    const CharacterFavorabilityInfo info = Take(monster);
    if (!BeastFloorData)
        return;  // the whole list is on its way
    const auto known = FindKind(*BeastFloorData, info.CharacterBaseCode);
    if (known == BeastFloorData->end())
        BeastFloorData->push_back(info);
    else
        *known = info;
}

// ---- Questions

std::uint32_t CharacterFavorabilityModel::GetFavorablityFromInBeastFloor(std::uint64_t baseCharacterCode) {
    // A missing list and an unknown kind both give 0, so the caller can't tell them apart.
    const auto& beasts = Get().BeastFloorData;
    if (!beasts)
        return 0;
    const auto found = FindKind(*beasts, baseCharacterCode);
    return found == beasts->end() ? 0 : found->Favorability;
}

static const NorwendData::BeastFloorFavorabilityData& RowOf(std::uint32_t favorability) {
    // OrEmpty stands in for a missing row, so the two callers need no check for null.
    return Zoz::OrEmpty(Zoz::Tables().PartialData->BeastFloorFavorabilityTable.Find(favorability));
}
std::uint32_t CharacterFavorabilityModel::GetEffectIDByFavorability(std::uint32_t favorability) {
    return RowOf(favorability).effectId;
}
std::uint32_t CharacterFavorabilityModel::GetDisplayCountByFavorability(std::uint32_t favorability) {
    return RowOf(favorability).displayCount;
}

std::vector<Shared<CharacterInventoryInfo>> CharacterFavorabilityModel::GetBeastByFavorabilitySorted(
    const std::vector<std::uint64_t>& exceptBaseCodes, std::size_t count) {
    // This is a copy, so removing and sorting leaves the inventory as it is.
    auto beasts = ItemInventoryModel::Get().GetMonsters();
    std::erase_if(beasts, [&](const auto& beast) {
        const std::uint64_t code = Zoz::OrEmpty(beast->Data).baseCharacterCode;
        return Contains(exceptBaseCodes, code);
    });
    // Beasts that are equally fond keep the order of the inventory.
    std::stable_sort(beasts.begin(), beasts.end(),
                     [](const auto& a, const auto& b) { return a->Favorability() > b->Favorability(); });
    // Without the minimum, a count above the size would append null entries: 3 beasts with count 5
    // stay 3, with count 2 the first two remain.
    beasts.resize(std::min(beasts.size(), count));
    return beasts;
}

float CharacterFavorabilityModel::TapintervalTime() {
    return GameSettingsHelper::NorwendFacilityBeastFloorTouchInterval();
}
float CharacterFavorabilityModel::facilityBeastEffectIntervaTime() {
    return static_cast<float>(GameSettingsHelper::NorwendFacilityBeastFloorEffectIntervalTime());
}
float CharacterFavorabilityModel::GetRandonNextEffectTime() {
    // The wait is at least the interval between taps and at most the effect interval, so the first
    // setting is meant to be the smaller.
    return Random::Range(TapintervalTime(), facilityBeastEffectIntervaTime());
}

}  // namespace Norwend::Models
