#pragma once
#include <deque>

#include "battle/norwend/NorwendBattleSystemNotifyInfo.h"
#include "core/NorwendBehaviour.h"

class Label;
class Sprite;

// What the system tells the players of a battle: a line that stays, and banners, one after the other.
class UINorwendBattleFieldSystemNotify : public NorwendBehaviour {
public:
    void AddNewMsg(const NorwendBattleSystemNotifyInfo& notify);

private:
    void OnShown() override;
    void OnHidden() override;
    Routine ShowBanners();
    void SetTopLine(const std::string& text, const Color& color);

    Bound<Label> topSituationMessageLabel{"topSituationMessageLabel"}, msgLabel{"msgLabel"};
    Bound<Sprite> iconSprite{"iconSprite"};
    Bound<SceneObject> banner{"banner"};
    Setting<float> stopTime{"stopTime", 1.5f};
    Setting<Color> allyTeamColor{"allyTeamColor"}, enemyTeamColor{"enemyTeamColor"};
    std::deque<NorwendBattleSystemNotifyInfo> notifyQueue_;
    RoutineHandle show_;
    bool isShowing_ = false;
};
