#pragma once
#include <optional>
#include <vector>

#include "direction/events/EventSceneCommandBase.h"

// What those who play in a scene do. Whoever isn't there does nothing.
namespace EventScene {

class CharacterCommand : public EventSceneCommandBase {
public:
    std::uint32_t ObjectId = 0;

protected:
    Ref<EventCharacterData> GetCharacter() const;
};

class SetCharacterPosition : public CharacterCommand {
public:
    Vector3 Pos;
    float RotY = 0;

private:
    void OnEnable() override;
};

// He walks, and arrives when the command ends; a short one takes as long as his legs want.
class MoveCharacter : public CharacterCommand {
public:
    std::int32_t CurveSplit = 0, MoveStyle = 0;  // above 0: he runs
    bool GravityNeglect = false;
    std::vector<Vector3> MovePoints;

private:
    void OnEnable() override;
};

class RotateCharacter : public CharacterCommand {
public:
    float RotY = 0;

private:
    void OnEnable() override;
};

class ActionCharacter : public CharacterCommand {
public:
    std::uint32_t StartActionId = 0;
    std::optional<std::uint32_t> LoopActionId;

private:
    void OnEnable() override;
    void OnDisable() override;
    Ref<EventCharacterData> CurrentCharacter;
};

// He turns his head.
class CharacterAttention : public CharacterCommand {
public:
    std::uint32_t TargetObjectId = 0, Priotiry = 0;

private:
    void OnEnable() override;
    void OnDisable() override;
    Ref<EventCharacterData> CurrentCharacter;
};
class PositionAttention : public CharacterCommand {
public:
    Vector3 Pos;
    std::uint32_t Priotiry = 0;

private:
    void OnEnable() override;
    void OnDisable() override;
    Ref<EventCharacterData> CurrentCharacter;
};

class SetCharacterLookTarget : public EventSceneCommandBase {};  // does nothing; the scene lasts as long as it does

}  // namespace EventScene
