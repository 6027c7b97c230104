#pragma once
#include <optional>
#include <vector>

#include "direction/events/EventSceneCommandBase.h"

class NorwendObjectData;
class SceneObject;

// The world around a scene: another map, another time of day, nobody about.
namespace EventScene {

class LoadMap : public TimeStopCommand {
public:
    std::uint32_t ChangeMapCode = 0;
    // The map as it is when this flag has that value.
    std::optional<std::uint64_t> flagCategory, flagIndex;
    std::int64_t flagValue = 0;
    bool isForceLoad = false;  // although it is there
    int Priority() const override { return 100; }

private:
    Routine InitializeCommand() override;
    Routine TimeStopProcess() override;
    Routine FinalizeCommand() override;
    void GiveBack() override;
    bool IsBetweenFlag(std::uint64_t category, std::uint64_t index, std::int64_t from, std::int64_t to);
    std::uint32_t MapBefore() const;
    bool IsLastOne() const;  // of those that the scene has come to: it brings back what was there before
    std::uint32_t PreMapCode = 0;
    bool isOwed_ = false, hasBegun_ = false;
};

class ChangeGameTime : public EventSceneCommandBase {
public:
    bool IsStopGameTime = false;
    std::uint32_t Hour = 0, Minute = 0;

private:
    void OnEnable() override;
    void OnDisable() override;
    int PreHour = 0, PreMinute = 0;
};

// Those who live in the field, or fight, are out of sight.
class HideFieldCharacter : public EventSceneCommandBase {
public:
    int Priority() const override { return 80; }

private:
    void OnEnable() override;
    void OnDisable() override;
    void GiveBack() override;
    Ref<SceneObject> TemporaryGround;  // for them to stand on meanwhile
    struct Flying {
        Ref<NorwendObjectData> one;
        float height;
    };
    std::vector<Flying> flying_;
    bool isOwed_ = false;
};

}  // namespace EventScene
