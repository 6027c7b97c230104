#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"

class Label;
class NorwendBattleConquestArea;
class Sprite;
class TweenAlpha;
class TweenScale;
class Widget;
enum class NorwendBattleConquestAreaState;

// What hangs over an area that teams take from each other: whose it is, and how far somebody is in taking it. The
// display has one more, of the area that the player is in.
class UINorwendBattleConquestAreaInfo : public NorwendBehaviour {
public:
    using State = NorwendBattleConquestAreaState;
    void InitializeAsFiledUI(NorwendBattleConquestArea& area);
    void ShowLike(const UINorwendBattleConquestAreaInfo& other);
    void SetUIAcive(bool active);
    void UpdateInfo(State state, float seconds);
    void UpdateTeamInfo(const std::string& ownerName);
    void FollowArea();  // to where it is seen now

    Ref<NorwendBattleConquestArea> TargetConquestArea;  // null: free for another one

private:
    void OnFrame() override;
    Color ColorOf(std::optional<bool> isAlly) const;
    void ShowOwner(std::optional<bool> isAlly);
    void ShowInvader(bool isAlly);
    void UpdateWarning();

    Bound<SceneObject> objectRoot{"objectRoot"};
    Bound<Widget> objectRootWidget{"objectRootWidget"};
    Bound<Sprite> ownerSprite{"ownerSprite"}, invaderSprite{"invaderSprite"}, warningSprite{"warningSprite"};
    Bound<TweenAlpha> alphaTween{"alphaTween"}, warningTweenAlpha{"warningTweenAlpha"};
    Bound<TweenScale> warningTweenScale{"warningTweenScale"};
    Bound<Label> ownerNameLabel{"ownerNameLabel", Absent};
    Setting<Color> noneColor{"noneColor"}, allyColor{"allyColor"}, enemyColor{"enemyColor"};

    State state_{};
    std::optional<bool> isOwnerAlly_;
    bool isInvaderAlly_ = false;
    float currentMaxFillTime_ = 10;  // seconds that it takes to take the area
};
