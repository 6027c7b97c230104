#pragma once
#include "core/NorwendBehaviour.h"

class Label;

// How fast a replay runs, and whether it does.
class UIColosseumBattleSpeedContoroller : public NorwendBehaviour {
public:
    void Reset();  // as fast as it was

private:
    void OnHidden() override;
    void OnClickSpeedButton();
    void OnClickPlayPauseButton();
    void PlaySpeedUpdate();
    Bound<Label> battleSpeedLabel{"battleSpeedLabel"};
    Bound<SceneObject> pauseButtonSprite{"pauseButtonSprite"};  // seen while it pauses
    using Me = UIColosseumBattleSpeedContoroller;
    Handler onClickSpeedButton_{"OnClickSpeedButton", this, &Me::OnClickSpeedButton},
        onClickPlayPauseButton_{"OnClickPlayPauseButton", this, &Me::OnClickPlayPauseButton};
    std::size_t speed_ = 0;
    bool isPlay_ = true;
};
