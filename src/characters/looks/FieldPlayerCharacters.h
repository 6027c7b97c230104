#pragma once
#include "engine/Callback.h"
#include "engine/Routine.h"
#include "protocol/Forward.h"

// Brings people who look like players' characters into the field, each out of the record by which the server tells of
// it. They are there at once, with a blank body; their own comes as soon as it has been loaded, at once after
// PreloadAsync. Whoever calls adds what moves them.
namespace Norwend::Zoz {

class AnotherPlayerFieldData;
class AvatarNpcFieldData;
class FieldObjectData;
class SelfPlayerFieldData;
class ServantFieldData;

struct FieldSelfPlayerCharacter {
    struct Steps {
        Callback<> onSwappedFormalModel{}, OnEndLoadingModels{};  // its own body; and all that shines on it
        bool waitLoad = false;                                    // for the latter
    };
    static SelfPlayerFieldData& MakePlayerCharacter(
        const Network::mission_protocol::field_self_playerinformation_struct& info, const Steps& steps);
    static void RemakePlayerCharacter(SelfPlayerFieldData& fieldData, const Steps& steps);  // as its record is now
};

struct FieldAnotherPlayerCharacter {
    using Record = Network::mission_protocol::field_another_playerinformation_struct;
    static Routine PreloadAsync(const Record& info);
    static AnotherPlayerFieldData& MakePlayerCharacter(const Record& info);
    static void RemakePlayerCharacter(AnotherPlayerFieldData& fieldData);
};

struct FieldAvatarNpcCharacter {
    using Record = Network::mission_protocol::block_avatar_object_struct;
    static Routine PreloadAsync(const Record& info);
    static AvatarNpcFieldData& MakePlayerCharacter(const Record& info);
};

struct FieldServantCharacter {
    using Record = Network::mission_protocol::characterinformation_struct;
    static Routine PreloadAsync(const Record& info);
    static ServantFieldData& MakeServantCharacter(const Record& info, FieldObjectData& master);
    static void RemakePlayerCharacter(ServantFieldData& fieldData);
};

}  // namespace Norwend::Zoz
