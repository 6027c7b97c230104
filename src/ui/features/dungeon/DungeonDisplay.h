#pragma once
#include "core/NorwendBehaviour.h"
#include "models/dungeon/InstanceDungeonModel.h"

class ProgressBar;
class UIElementIcon;
class UIIcon;
class UIMinutesLeft;

// How much the boss of the dungeon has left, or that it is beaten, unless the field tells of somebody that the player
// is heading for.
class UIInstanceDungeonBossHp : public NorwendBehaviour {
private:
    using Model = Norwend::Models::InstanceDungeonModel;
    void OnShown() override;
    void OnFrame() override;
    void UpdateDisplay();
    void OnUpdateInstanceDungeonInformation() { UpdateDisplay(); }

    Bound<SceneObject> collect{"collect"}, flyIconObj{"flyIconObj"}, targetInfo{"targetInfo", Absent},
        clearedLabel{"clearedLabel", Absent};
    Bound<ProgressBar> hpGauge{"hpGauge"};
    Bound<UIIcon> faceIcon{"faceIcon"};
    Bound<UIElementIcon> attributeSprite{"attributeSprite"};
};

// When the player, whose team is down, may go on.
class UIInstanceDungeonRespawnTimer : public NorwendBehaviour {
private:
    void OnShown() override;
    void OnUpdateLimitTime(std::uint64_t limitTime);
    void HideContents() { container->SetActive(false); }
    Bound<SceneObject> container{"container"};
    Bound<UIMinutesLeft> remainTimeLabel{"remainTimeLabel"};
};
