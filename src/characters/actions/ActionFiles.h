#pragma once
#include <optional>
#include <string>
#include <vector>

class ActionController;

namespace Norwend::Zoz {

struct BuildModelData;
struct NorwendModelCode;
struct NorwendModelData;
struct PlayerModelData;

// Which files of actions belong to whom (the table stands in ActionFiles.cpp).
enum class ActionSet {
    Player,
    FieldPlayer,
    BattlePlayer,
    Fishing,
    Mob,
    FieldMob,
    FieldNpc,
    BattleMob,
    Gimmick,
    BattleGimmick,
    Norwend,
    FieldNorwend,
    BattleNorwend,
    NorwendBattleNorwend,
    NorwendParts,
    FieldNorwendParts,
    BattleNorwendParts,
    NorwendFacility,
    NorwendFacilityGround,
    PreviewPlayer,
    PreviewMob,
    PreviewNorwend
};

// The actions of one character: those of its own, if it has any, and those of its kind.
//
//     const ActionFiles files(ActionSet::FieldPlayer, modelData);
//     co_await loader.PreloadMotionAsync(ActionController::GetMotionIds(files.paths, LOAD_TYPE::FIELD));
//     files.LoadAction(*data.ActionCtrl);
struct ActionFiles {
    explicit ActionFiles(ActionSet set) : ActionFiles(set, "", std::nullopt) {}  // of the kind alone
    ActionFiles(ActionSet set, const PlayerModelData& model);
    ActionFiles(ActionSet set, const BuildModelData& model);
    ActionFiles(ActionSet set, const NorwendModelData& model);
    ActionFiles(ActionSet set, const NorwendModelCode& model);  // of a part or a facility

    void Add(const std::string& path);  // one more, if there is one: what earlier files have stays
    void LoadAction(ActionController& actionCtrl) const;

    std::vector<std::string> paths;           // for loading ahead
    std::optional<std::uint32_t> personCode;  // whose ways it has

private:
    ActionFiles(ActionSet set, const std::string& personal, std::optional<std::uint32_t> code);
    bool isPersonalApart_ = false;
};

}  // namespace Norwend::Zoz
