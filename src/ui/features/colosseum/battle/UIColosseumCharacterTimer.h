#pragma once
#include "core/NorwendBehaviour.h"

class ColosseumObjectData;
class Sprite;

// Over somebody who has come to the map of a card battle: how long he still waits before he fights.
class UIColosseumCharacterTimer : public NorwendBehaviour {
public:
    void SetTimer(ColosseumObjectData& data);
    void DeleteTimer(bool isPlayVoice);  // the enemy may say something as he begins

private:
    void OnShown() override;
    void OnFrame() override;
    void Place();

    Bound<Sprite> fillGaugeSprite{"fillGaugeSprite"};
    Setting<Color> playersColor{"playersColor"}, enemysColor{"enemysColor"};
    Ref<ColosseumObjectData> target_;
    float waited_ = 0, duration_ = 0;  // seconds
};
