#pragma once
#include <vector>

#include "characters/looks/EventCharacters.h"
#include "direction/events/EventSceneCommandBase.h"

// Who plays in a scene. The clock waits until he is there; the others know him by his number.
namespace EventScene {

class CreationCommand : public TimeStopCommand {
public:
    std::uint32_t ObjectId = 0;
    Vector3 CreatePos;
    float CreateRotY = 0;  // degrees
    bool IsGround = false;

protected:
    // How he is made; nobody for whom there is no row, or who isn't to come.
    virtual Routine Make(Norwend::Zoz::EventActions actions, Norwend::Zoz::OnEventCharacter onLoadEnd) = 0;

private:
    Routine InitializeCommand() override;
    Routine TimeStopProcess() override;
    void OnDisable() override;
    void GiveBack() override;
    void Take(EventCharacterData& data);
    std::vector<std::uint32_t> LoadMotionList;
    Ref<EventCharacterData> ObjectData;
};

class CreateAvatar : public CreationCommand {  // the player's own of a species
public:
    std::int32_t Species = 0;
    bool IsBattleModel = false;

private:
    Routine Make(Norwend::Zoz::EventActions actions, Norwend::Zoz::OnEventCharacter onLoadEnd) override;
};

class CreateNorwend : public CreationCommand {
public:
    std::uint64_t NorwendTableCode = 0;
    CreateCharacterCheckType CheckType{};

private:
    Routine Make(Norwend::Zoz::EventActions actions, Norwend::Zoz::OnEventCharacter onLoadEnd) override;
};

class CreateCharacter : public CreationCommand {
public:
    std::uint64_t CharacterTableCode = 0;
    CreateCharacterCheckType CheckType{};  // whether the player's own one plays, in the clothes that he gave him
    bool IsBattleModel = false;

private:
    Routine Make(Norwend::Zoz::EventActions actions, Norwend::Zoz::OnEventCharacter onLoadEnd) override;
};

class CreateMob : public CreationCommand {
public:
    std::uint32_t NpcTableCode = 0;

private:
    Routine Make(Norwend::Zoz::EventActions actions, Norwend::Zoz::OnEventCharacter onLoadEnd) override;
};
class CreateNpc : public CreationCommand {
public:
    std::uint32_t NpcTableCode = 0;

private:
    Routine Make(Norwend::Zoz::EventActions actions, Norwend::Zoz::OnEventCharacter onLoadEnd) override;
};

}  // namespace EventScene
