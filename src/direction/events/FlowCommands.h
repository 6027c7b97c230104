#pragma once
#include "direction/events/EventSceneCommandBase.h"

// Scripts branch by the clock: what isn't wanted is jumped over.
namespace EventScene {

class Goto : public EventSceneCommandBase {
public:
    float targetCommandTime = 0;

private:
    void OnEnable() override;
    virtual bool Holds() const { return true; }
};

// By the character that has the number 1 in the scene.
class IfAvatarSpeciesGoto : public Goto {
public:
    std::uint32_t speciesCode = 0;

private:
    bool Holds() const override;
};
class IfAvatarGenderGoto : public Goto {
public:
    std::uint32_t genderCode = 0;

private:
    bool Holds() const override;
};

class IfUnderUserFlagValueGoto : public Goto {
public:
    std::uint64_t flagCategory = 0, flagIndex = 0;
    std::int64_t flagValue = 0;

private:
    bool Holds() const override;
};

}  // namespace EventScene
