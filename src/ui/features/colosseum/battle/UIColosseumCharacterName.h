#pragma once
#include "core/NorwendBehaviour.h"

class ColosseumObjectData;
class Label;
class TweenAlpha;

// Over somebody on the map of a card battle: who he is. While he is out of sight, it stays at the border of the screen.
class UIColosseumCharacterName : public NorwendBehaviour {
public:
    enum class PlayType { FadeInAndFadeOut, FadeInAndStop };
    void SetName(ColosseumObjectData& objectData);
    void FadeIn(PlayType playType);
    void FadeOut();
    void Place();  // at once, for who has just moved

private:
    void OnFrame() override;
    void OnShown() override;
    void OnHidden() override;

    Bound<TweenAlpha> tweenAlpha{"tweenAlpha"};
    Bound<Label> nameLabel{"nameLabel"}, rarityLabel{"rarityLabel"}, levelLabel{"levelLabel"};
    Setting<float> delayTime{"delayTime", 2};  // seconds until it fades out
    Setting<Color> playerCharacterFontColor{"playerCharacterFontColor"},
        enemyCharacterFontColor{"enemyCharacterFontColor"};
    Ref<ColosseumObjectData> target_;
    bool fadesOut_ = false, isNear_ = true;
};
