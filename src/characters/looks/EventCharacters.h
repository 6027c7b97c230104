#pragma once
#include "characters/looks/CharacterModelData.h"
#include "engine/Callback.h"
#include "engine/Routine.h"

class EventCharacterData;

// Puts people into scenes of the story, out of the tables alone. They know the common actions and those that the scene
// names. Each routine ends once its character is there and has been handed over; the scene removes it.
namespace Norwend::Zoz {

struct EventActions {
    std::string ActionPath{};                     // one more file of actions
    std::vector<std::uint32_t> LoadActionList{};  // what they do in this scene
};
using OnEventCharacter = Callback<EventCharacterData&>;

struct EventPlayerCharacter {
    static Routine MakePlayerCharacter(Ptr<const NorwendData::CharacterData> row, PlayerModelData look,
                                       EventActions actions, OnEventCharacter onLoadEnd);
};
struct EventMobCharacter {
    static Routine MakeNpcCharacter(Ptr<const NorwendData::FieldNpcData> row, EventActions actions,
                                    OnEventCharacter onLoadEnd);
};
struct EventNpcCharacter {
    static Routine MakeNpcCharacter(Ptr<const NorwendData::FieldNpcData> row, BuildModelData look, EventActions actions,
                                    OnEventCharacter onLoadEnd);
};
struct EventNorwendCharacter {
    static Routine MakeNorwendCharacter(Ptr<const NorwendData::NorwendTableData> row, EventActions actions,
                                        OnEventCharacter onLoadEnd);
};

}  // namespace Norwend::Zoz
