#pragma once
#include "engine/EnumNames.h"

// A cutscene is a layout. Below its CutscenePlayer stand the actors, below each actor its tracks, and on a track the
// clips, which are what happens at certain frames:
//
//     Object
//       : Animation clips=Cutscene/0000001/cameras.anim
//       : CutscenePlayer LengthFrame=600 GoalFrame=600 MapID=2
//       Rowan = Object at=3/1/0
//         : CutsceneActor ActorType=Character CharacterType=Npc CharacterCode=2
//         Object
//           : Track
//           : ClipData_Motion EndFrame=600 ClipPath=Chara/100/101/0002/anim/CA_101_0002_00010.anim
//           : ClipData_Talk BeginFrame=60 EndFrame=240 TableCode=1 Kind=1
//
// The kinds of clips stand in CameraClips, SoundClips, CharacterClips and LookClips.
namespace CutsceneData {

enum class eActorType { System, Camera, CameraTarget, CameraRoot, Character };
enum class eCharacterType { None, Avator, Norwend, Chara, Mob, Npc, MyNorwend };  // None: a template of its own
enum class eRace { None, Human, Elf, Dwarf, Ork, Fenlin, LizzardMan };
enum class eGender { Male, Female };
enum class eTrackGenderType { All, Male, Female };

inline bool ParseSetting(eActorType& value, std::string_view text) {
    return EnumNames::Parse(value, text);
}
inline bool ParseSetting(eCharacterType& value, std::string_view text) {
    return EnumNames::Parse(value, text);
}
inline bool ParseSetting(eRace& value, std::string_view text) {
    return EnumNames::Parse(value, text);
}
inline bool ParseSetting(eGender& value, std::string_view text) {
    return EnumNames::Parse(value, text);
}
inline bool ParseSetting(eTrackGenderType& value, std::string_view text) {
    return EnumNames::Parse(value, text);
}

}  // namespace CutsceneData
