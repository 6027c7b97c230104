/*
 * Places scene objects under others, shows and hides characters, and keeps display choices as
 * numbers in the preferences.
 */
#include "Utility.h"

#include "core/settings/NorwendPlayerPrefs.h"

namespace Norwend {

using Zoz::NorwendPlayerPrefs;

static constexpr const char* kLibraryPlayMotionState = "LibraryPlayMotionState";

void Utility::ZodoObject(SceneObject& parent, SceneObject& child) {
    // The reset comes after the new parent is set, as a local pose counts from the parent.
    child.SetParent(parent);
    child.SetLocalPose({});
}

static void SetLayerOfActive(SceneObject& object, int layer) {
    object.layer = layer;
    // An inactive child keeps its layer, and so does everything below it, since the descent stops
    // there.
    for (SceneObject* child : object.Children())
        if (child->IsActive())
            SetLayerOfActive(*child, layer);
}

void Utility::ZodoObjectAndLayer(SceneObject& parent, SceneObject& child) {
    SetLayerOfActive(child, parent.layer);
    ZodoObject(parent, child);
}

void Utility::AppearCharachter(ObjectOrNull character, bool isAppear, float modelScale) {
    if (character)
        character->SetLocalScale(Vector3::One() * (isAppear ? modelScale : 0));
}

bool Utility::IsVisibleCharachter(const SceneObject& character) {
    // Compared with a small limit rather than zero: a scale of 0.001 on each axis gives 0.000003
    // and counts as hidden.
    return character.IsActiveInHierarchy() && character.LocalScale().SquaredLength() > 0.00001f;
}

std::string Utility::GetSlotShowStateKey(std::uint64_t baseCharacterCode, SlotSwitchType slotType) {
    // All has no key of its own and shares the one of Main.
    const char* slot = slotType == SlotSwitchType::Sub ? "Sub" : "Main";
    return "SlotShowState" + std::string(slot) + std::to_string(baseCharacterCode);
}

void Utility::SetCharacterSlotShowState(std::uint64_t baseCharacterCode, SlotSwitchType slotType, bool isShow) {
    NorwendPlayerPrefs::SetInt(GetSlotShowStateKey(baseCharacterCode, slotType), isShow);
}

bool Utility::GetCharacterSlotShowState(std::uint64_t baseCharacterCode, SlotSwitchType slotType) {
    // Without a stored choice the 1 makes the slot shown.
    return NorwendPlayerPrefs::GetInt(GetSlotShowStateKey(baseCharacterCode, slotType), 1) != 0;
}

void Utility::SetLibraryPlayMotionState(bool isPlay) {
    NorwendPlayerPrefs::SetInt(kLibraryPlayMotionState, isPlay);
}

bool Utility::GetLibraryPlayMotionState() {
    return NorwendPlayerPrefs::GetInt(kLibraryPlayMotionState) != 0;
}

std::string Utility::GetURLScheme() {
    return MyPlayerPrefs::GetString("URLScheme");
}

}  // namespace Norwend
