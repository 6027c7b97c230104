#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class Sprite;

// How much of his block the player has seen, and the way to the reward for all of it.
class MapFogInfo : public NorwendBehaviour {
public:
    void OnLateFrame() override;  // it may have opened in this very frame

private:
    void OnClickFogReward();

    Bound<Label> fogReleaseRaitoLabel{"fogReleaseRaitoLabel"};
    Bound<SceneObject> fogRewardObject{"fogRewardObject"}, fogRewardBadge{"fogRewardBadge"};
    Bound<Sprite> fogRewardSprite{"fogRewardSprite"};
    Handler onClickFogReward_{"OnClickFogReward", this, &MapFogInfo::OnClickFogReward};
};
