#pragma once
#include "direction/events/CharacterCommands.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

namespace NorwendData {
struct CutsceneTalkTableData;
}

namespace EventScene {

class Facial : public CharacterCommand {
public:
    std::int32_t PatternTableCode = 0;

private:
    void OnEnable() override;
    void OnDisable() override;
    Ref<EventCharacterData> CurrentCharacter;
};

class LipSync : public CharacterCommand {
    void OnEnable() override;
    void OnDisable() override;
    Ref<EventCharacterData> CurrentCharacter;
};

// He says a line of the scene, which its menu shows.
class TalkCharacter : public CharacterCommand {
public:
    std::uint32_t EventSceneTalkTableKind = 0;
    std::optional<float> OpenMouthSize;
    Ptr<const NorwendData::CutsceneTalkTableData> TalkTableData;  // null without such a line

private:
    void OnEnable() override;
    void OnDisable() override;
    Ref<EventCharacterData> CurrentCharacter;
};

}  // namespace EventScene
