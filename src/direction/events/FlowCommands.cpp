#include "FlowCommands.h"

#include "direction/events/EventSceneSystem.h"
#include "masterdata/CharacterData.h"
#include "models/login/UserFlagModel.h"
#include "world/objects/EventCharacterData.h"

namespace EventScene {

void Goto::OnEnable() {
    if (!CurrentSystem().SkipCommandTime && Holds())  // the first one of a frame wins
        CurrentSystem().SkipCommandTime = targetCommandTime;
}

static Ptr<const NorwendData::CharacterData> Avatar(const EventSceneSystem& system) {
    const auto avatar = system.GetCharaData(1);
    return avatar ? avatar->charaData() : nullptr;
}
bool IfAvatarSpeciesGoto::Holds() const {
    const auto avatar = Avatar(CurrentSystem());
    return avatar && static_cast<std::uint32_t>(avatar->species) == speciesCode;
}
bool IfAvatarGenderGoto::Holds() const {
    const auto avatar = Avatar(CurrentSystem());
    return avatar && static_cast<std::uint32_t>(avatar->gender) == genderCode;
}

bool IfUnderUserFlagValueGoto::Holds() const {
    return Norwend::Models::UserFlagModel::GetCategory(flagCategory)->GetValue(flagIndex) <= flagValue;
}

}  // namespace EventScene
