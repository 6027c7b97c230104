/*
 * Scene commands that change the world around an event and put it back afterwards: the map, the
 * time of day, and the characters standing about. Each notes what it finds before changing it, and
 * asks about a command like it in the parent before restoring. For the map and the characters,
 * isOwed_ marks a change still to be undone, and exchanging it for false keeps the undoing from
 * happening twice.
 */
#include "WorldCommands.h"

#include <algorithm>

#include "core/LayerUtility.h"
#include "direction/events/EventSceneSystem.h"
#include "direction/events/SceneSurroundings.h"
#include "engine/Collider.h"
#include "engine/Scene.h"
#include "field/scene/FieldScene.h"
#include "models/GameDateTimeManager.h"
#include "world/objects/NorwendObjectData.h"

using namespace Norwend::Zoz;

namespace EventScene {

// ---- Maps

Routine LoadMap::InitializeCommand() {
    PreMapCode = SceneSurroundings::NowMap();
    isOwed_ = hasBegun_ = true;
    SceneSurroundings::ClearEventLocations();
    co_return;
}

// A script without preparations changes the map, too. The first one of these commands has seen the player's own map.
std::uint32_t LoadMap::MapBefore() const {
    // The first command that still owes a map hands on its PreMapCode. From map 5, one loads 7 and
    // a second, unprepared, loads 9: the second also notes 5, not 7.
    for (const auto* command : CurrentSystem().FindCommands(GetCommand()))
        if (const auto& other = static_cast<const LoadMap&>(*command); other.isOwed_)
            return other.PreMapCode;
    return SceneSurroundings::NowMap();
}

Routine LoadMap::TimeStopProcess() {
    if (!isOwed_)
        PreMapCode = MapBefore();
    // Set after MapBefore, or this command could find itself there and take its own unset
    // PreMapCode. The early return below still leaves it owed.
    isOwed_ = hasBegun_ = true;
    if (ChangeMapCode == SceneSurroundings::NowMap() && !isForceLoad)
        co_return;
    const SceneSurroundings::FlagTest isBetweenFlag(this, &LoadMap::IsBetweenFlag);
    co_await SceneSurroundings::LoadMap(ChangeMapCode, isBetweenFlag);
}

// Whatever the player's own flags are.
bool LoadMap::IsBetweenFlag(std::uint64_t category, std::uint64_t index, std::int64_t from, std::int64_t to) {
    // With flagCategory or flagIndex unset the comparison is false, so no range matches. Both ends
    // belong to the range: a flagValue of 3 fits 1 to 3, not 4 to 6.
    return flagCategory == category && flagIndex == index && from <= flagValue && flagValue <= to;
}

bool LoadMap::IsLastOne() const {
    const auto all = CurrentSystem().FindCommands(GetCommand());
    // Commands that haven't begun don't count: with starts at 2, 5 and 9, and 9 not reached, the
    // one at 5 is the last.
    return std::none_of(all.begin(), all.end(), [this](const auto* other) {
        return other->StartTime > StartTime && static_cast<const LoadMap*>(other)->hasBegun_;
    });
}

Routine LoadMap::FinalizeCommand() {
    if (!std::exchange(isOwed_, false))
        co_return;
    // Without such a command in the parent, only the last one here restores; with one, each goes
    // back to the map it noted, without a flag test.
    if (!CurrentSystem().IsExistCommandInParent(GetCommand())) {
        if (IsLastOne())
            co_await SceneSurroundings::RestoreBlock(PreMapCode, isForceLoad);
    } else if (PreMapCode != SceneSurroundings::NowMap() || isForceLoad) {
        co_await SceneSurroundings::LoadMap(PreMapCode, nullptr);
    }
}

// The scene is over without its clean-up.
void LoadMap::GiveBack() {
    if (std::exchange(isOwed_, false) && IsLastOne() && !CurrentSystem().IsExistCommandInParent(GetCommand()))
        SceneSurroundings::BringBackMap(PreMapCode, isForceLoad);
}

// ---- The time of day

void ChangeGameTime::OnEnable() {
    const auto clock = GameDateTimeManager::GetInstance();
    if (!clock)
        return;
    PreHour = clock->NowHour();
    PreMinute = clock->NowMinute();
    clock->Pause = IsStopGameTime;
    clock->Set(Hour, Minute);
}
void ChangeGameTime::OnDisable() {
    const auto clock = GameDateTimeManager::GetInstance();
    // Only a stopped clock is turned back: set from 14:00 to 20:00 it returns to 14:00, while one
    // left running keeps the new time.
    if (!clock || !IsStopGameTime || CurrentSystem().IsCommandRunnigInParent(GetCommand()))
        return;
    clock->Set(static_cast<std::uint32_t>(PreHour), static_cast<std::uint32_t>(PreMinute));
    clock->Pause = false;
}

// ---- Who lives there

void HideFieldCharacter::OnEnable() {
    constexpr float kFarBelow = -102;
    TemporaryGround = currentScene->Root().AddChild("HideFieldCharacterCommand_Field");
    TemporaryGround->layer = LayerUtility::MapHit.Layer();
    TemporaryGround->SetLocalPosition({0, kFarBelow, 0});
    TemporaryGround->Add<BoxCollider>().size = Vector3(1000, 1, 1000);
    // The heights have to be read before SinkCharacters is called, or they wouldn't be those to
    // come back to.
    if (!CurrentSystem().IsCommandRunnigInParent(GetCommand()))
        for (const auto& one : SceneSurroundings::Inhabitants())
            if (one->IsGravityNeglect)
                flying_.push_back({one, one->GetObject().Position().y});
    SceneSurroundings::SinkCharacters(true);
    isOwed_ = true;
}

void HideFieldCharacter::OnDisable() {
    if (!CurrentSystem().IsCommandRunnigInParent(GetCommand()))
        SceneSurroundings::SinkCharacters(false);
    if (TemporaryGround)
        TemporaryGround->Destroy();
}

// They may have fallen or walked meanwhile: each comes down onto the ground, or back to his height.
void HideFieldCharacter::GiveBack() {
    // isOwed_ is exchanged last, so a call turned away by InTime or by the parent leaves the debt
    // for a later one.
    if (InTime || CurrentSystem().IsCommandRunnigInParent(GetCommand()) || !std::exchange(isOwed_, false))
        return;
    constexpr float RaysHeight = 100;
    for (const auto& one : SceneSurroundings::Inhabitants()) {
        const auto flying = std::find_if(flying_.begin(), flying_.end(),
                                         [&one](const Flying& each) { return each.one.Get() == one.Get(); });
        Vector3 place = one->GetObject().Position();
        // x and z stay as they are now; y is the noted height for a flyer, 100 outside a battle,
        // and the present height within one.
        if (flying != flying_.end())
            place.y = flying->height;
        else if (!SceneSurroundings::IsInBattle())  // there may be something above a battle
            place.y = RaysHeight;
        if (flying != flying_.end() || !one->IsGravityNeglect)
            FieldScene::SetUpStartPosition(*one, place);
    }
    flying_.clear();
}

}  // namespace EventScene
