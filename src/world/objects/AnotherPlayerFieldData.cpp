/*
 * Builds another player's character from its record and renews its looks when they change.
 * Initialize stores the record before all else, as BaseInfo and BlockObject read from it, and then
 * sets state, looks and actions.
 */
#include "AnotherPlayerFieldData.h"

#include "characters/actions/ActionIds.h"
#include "characters/looks/FieldPlayerCharacters.h"
#include "engine/ComponentType.h"
#include "field/scene/FieldManager.h"
#include "world/objects/SeeThrough.h"

COMPONENT(Norwend::Zoz::AnotherPlayerFieldData);

namespace Norwend::Zoz {

void AnotherPlayerFieldData::Initialize(const Record& info) {
    PlayerInfo = info;
    AutopilotMode = info.displayinfo.pilotmode;
    Initialize(BaseInfo());
    std::uint32_t state = BlockObject().state;
    if (const auto field = FieldManager::GetInstance())  // a change may have come before the player
        if (const auto news = field->UnusedNewStateList.extract(ObjectID))
            state = news.mapped();
    SetObjectState(state);
    SetDisplayedCharacter(info.displayinfo.displayercharacter, BaseInfo().scale.x);
    SetActions(ACTION_ID::F_IDLE, ACTION_ID::F_RUN);
}

void AnotherPlayerFieldData::OnUpdateAvatar(const CharacterInformation& characterInfo, std::uint64_t useItemCode) {
    // The record is kept in step with the looks shown.
    PlayerInfo.displayinfo.displayercharacter = characterInfo;
    SetDisplayedCharacter(characterInfo, BaseInfo().scale.x);
    ClearAttachedEffect();
    FieldAnotherPlayerCharacter::RemakePlayerCharacter(*this);
    // With an item code of 0 the looks change without ShowChange.
    if (useItemCode)
        ShowChange();
}

// Who comes along may stand before the player.
void AnotherPlayerFieldData::OnFrame() {
    constexpr float kBody = 0.45f;
    LetPlayerBeSeen(*this, kBody, kBody);
}

}  // namespace Norwend::Zoz
