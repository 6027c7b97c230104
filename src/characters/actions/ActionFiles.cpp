/*
 * Works out which action files an object needs and in what order. The row of its ActionSet names
 * the common files and says whether there is a personal one, whose path comes from the model. All
 * constructors end in the first one, which fills paths; Add may append more, and LoadAction hands
 * them to the controller. The order counts, because the first action with an id wins.
 */
#include "ActionFiles.h"

#include "characters/actions/ActionController.h"
#include "characters/looks/CharacterModelData.h"
#include "core/assets/ResourcesPath.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Characters.h"

namespace Norwend::Zoz {

namespace {

enum Personal { None, Own, Apart };  // it has none; it has one; one whose motions are loaded, but not its actions

struct SetRow {
    Personal personal;
    std::vector<const char*> common{};  // "Action/ACT_…"
};
// In the order of ActionSet.
const SetRow kSets[] = {
    {Own},
    {Own, {"FIELD_CHARA_COMMON"}},
    {Own, {"BATTLE_CHARA_COMMON", "STATUS"}},
    {None, {"FIELD_CHARA_FISHING_COMMON"}},
    {Own},
    {Own, {"FIELD_MOB_COMMON"}},
    {Own, {"FIELD_NPC_COMMON"}},
    {Own, {"BATTLE_MOB_COMMON", "STATUS"}},
    {None},
    {Own, {"BATTLE_GIMMICK_COMMON"}},
    {None},
    {Own, {"FIELD_NORWEND_COMMON"}},
    {Apart, {"BATTLE_NORWEND_COMMON"}},
    {None, {"BATTLE_NORWENDBATTLE_COMMON"}},
    {Own},
    {Own, {"FIELD_NORWEND_COMMON"}},
    {Own, {"BATTLE_NORWEND_COMMON"}},
    {Own, {"NORWEND_FACILITY_COMMON"}},
    {Own, {"NORWEND_FACILITY_GROUND_COMMON"}},
    {Own, {"CHARA_PREVIEW"}},
    {None, {"CHARA_PREVIEW"}},
    {None, {"NORWEND_PREVIEW"}},
};
// Checks the number of rows only, not their order: a new set needs its row at the same place as in
// ActionSet.
static_assert(std::size(kSets) == static_cast<std::size_t>(ActionSet::PreviewNorwend) + 1);

std::string PathOf(NorwendModelCode code, bool isFacility) {
    return isFacility ? ResourcesPath::NorwendFacilityActionPath(code.Type(), code.Category(), code.Id())
                      : ResourcesPath::GetActionPath(code.Type(), code.Category(), 0, code.Variation(), 0, code.Id());
}

// A costume may have the ways of somebody else.
std::uint32_t PersonOf(const PlayerModelData& model) {
    const auto costume =
        model.overrideCostumeCode ? PersonTableHelper::GetPersonDataByCostumeCode(model.overrideCostumeCode) : nullptr;
    // Without an override, or if nobody belongs to that costume, it stays the person of the model.
    return costume ? costume->code : model.personCode;
}

}  // namespace

ActionFiles::ActionFiles(ActionSet set, const std::string& personal, std::optional<std::uint32_t> code)
    : personCode(code) {
    const SetRow& row = kSets[static_cast<std::size_t>(set)];
    // The personal file must come before the common ones, so that its actions win over theirs.
    if (row.personal != None && !personal.empty())
        paths.push_back(personal);
    // Without a personal path the first entry is a common file, which LoadAction must not leave
    // out.
    isPersonalApart_ = row.personal == Apart && !paths.empty();
    for (const char* name : row.common)
        paths.push_back(std::string("Action/ACT_") + name);
}
ActionFiles::ActionFiles(ActionSet set, const PlayerModelData& model)
    : ActionFiles(set, ResourcesPath::GetActionPath(model), PersonOf(model)) {}
ActionFiles::ActionFiles(ActionSet set, const BuildModelData& model)
    : ActionFiles(set,
                  ResourcesPath::GetActionPath(model.body.Type(), model.body.Category(), model.motionType,
                                               model.body.Variation(), model.partIndex, 0),
                  std::nullopt) {}
ActionFiles::ActionFiles(ActionSet set, const NorwendModelData& model)
    : ActionFiles(set, PathOf(model.base, false), std::nullopt) {}
ActionFiles::ActionFiles(ActionSet set, const NorwendModelCode& model)
    : ActionFiles(set, PathOf(model, set == ActionSet::NorwendFacility || set == ActionSet::NorwendFacilityGround),
                  std::nullopt) {}

// Goes to the end, so it only adds ids that the files before it don't have.
void ActionFiles::Add(const std::string& path) {
    if (!path.empty())
        paths.push_back(path);
}

void ActionFiles::LoadAction(ActionController& actionCtrl) const {
    // The flag serves as the first index: 1 passes over the personal file, which stays in paths
    // for its motions. For a set with Apart and the paths personal and common, only the common one
    // is loaded here. The person code goes with index 0 alone, so in that case it isn't handed
    // over at all.
    for (std::size_t i = isPersonalApart_; i < paths.size(); ++i)
        actionCtrl.LoadActionFile(paths[i], i == 0 ? personCode : std::nullopt);
}

}  // namespace Norwend::Zoz
