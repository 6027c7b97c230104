/*
 * Keeps the deck picked for a duel and turns it into a formation. Load gives the stored deck or a
 * first proposal, Update takes over the slots of an edited team, and CreateFormation makes
 * characters from the codes. Neither Load nor Update stores anything; that takes a call of Save.
 */
#include "SelectDuelTeam.h"

#include "core/settings/NorwendPlayerPrefs.h"
#include "core/settings/StoredJson.h"
#include "engine/Contains.h"
#include "masterdata/ColosseumSelectableTeamData.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/character/DummyCharacter.h"
#include "protocol/colosseum_team_struct.h"

namespace Norwend::Models {

using Zoz::NorwendPlayerPrefs;

STORED_RECORD(SelectDuelTeamInfo, SelectDuelSeasonId, SelectDuelTeam)

// Older versions kept it for all accounts together.
SelectDuelTeamInfo SelectDuelTeamInfo::Load(std::uint64_t seasonId, std::uint64_t regulationId) {
    SelectDuelTeamInfo info;
    const std::string text = NorwendPlayerPrefs::GetString(TeamPrefsKey);
    // The stored deck counts if it can be read, belongs to this season and has at least one
    // member. One with gaps is kept as it is.
    if (ReadRecord(text.empty() ? MyPlayerPrefs::GetString(TeamPrefsKey) : text, info) &&
        info.SelectDuelSeasonId == seasonId && info.SelectDuelTeam != decltype(info.SelectDuelTeam){})
        return info;
    // Reading may have filled info with another season's deck, so it starts afresh. Lent rows
    // beyond the tenth are ignored, and fewer leave zeros at the end.
    info = {seasonId, {}};
    std::size_t slot = 0;
    for (const auto& row : Zoz::ColosseumSelectableTeamTableHelper::GetSelectableData(regulationId))
        if (slot < kSlots)
            info.SelectDuelTeam[slot++] = row->characterCode;
    return info;
}
void SelectDuelTeamInfo::Save() const {
    NorwendPlayerPrefs::SetString(TeamPrefsKey, WriteRecord(*this));
}

void SelectDuelTeamInfo::Update(const ColosseumFormationTeam& team) {
    SelectDuelTeam = {};
    // Slots count from 1 and the array from 0, so slot 3 goes to index 2. Slot 0 and those above
    // 10 are skipped.
    for (const auto& slot : team.FormationSlots)
        if (slot.InventoryInfo && slot.Slot && slot.Slot <= kSlots)
            SelectDuelTeam[slot.Slot - 1] = slot.InventoryInfo->ItemCode;
}
bool SelectDuelTeamInfo::IsFull() const {
    return !Contains(SelectDuelTeam, 0);
}

ColosseumFormation SelectDuelTeamInfo::CreateFormation(std::uint64_t regulationId) const {
    using Lent = Zoz::ColosseumSelectableTeamTableHelper;
    const auto lent = Lent::GetSelectableData(regulationId);
    ColosseumFormationTeam team;
    team.TeamId = 1;
    for (const std::uint64_t code : SelectDuelTeam) {
        // A code that this regulation doesn't lend gives an empty slot, so the members after it
        // keep their places.
        const auto row = code ? Lent::FindSelectableData(lent, code) : nullptr;
        team.FormationSlots.emplace_back(static_cast<std::uint32_t>(team.FormationSlots.size()) + 1,
                                         row ? Shared<CharacterInventoryInfo>::Make(MakeLentCharacter(*row)) : nullptr);
    }
    ColosseumFormation formation(0, 1, {});
    formation.FormationTeams.push_back(std::move(team));
    return formation;
}

}  // namespace Norwend::Models
