#pragma once
#include "core/NorwendBehaviour.h"

class Animation;
class Label;
class Sprite;

// The board that tells which wave it is, and what the player has to do.
class UIBattleInformation : public NorwendBehaviour {
public:
    void Clear();
    void Setup(std::uint32_t currentWave, std::uint32_t maxWave);
    void Setup(const std::string& clearMissionText);  // "@": there is none

private:
    void ShowBoard(bool isNew);
    Bound<SceneObject> startRootObject{"startRootObject"};  // what moves when there is something new
    Bound<Label> clearMissionTitleLabel{"clearMissionTitleLabel"}, waveLabel{"waveLabel"},
        clearMissionLabel{"clearMissionLabel"};
    Bound<Sprite> infoBgSprite{"infoBgSprite"};
    Bound<Animation> boardEffectAnimation{"boardEffectAnimation"};
};
