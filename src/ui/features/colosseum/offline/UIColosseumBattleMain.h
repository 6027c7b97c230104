#pragma once
#include "battle/colosseum/ColosseumTimer.h"
#include "ui/windows/WindowBase.h"

class ColosseumOfflineAI;
class Label;
class Slider;
class UIClosseumCharacterDragItem;
class UIColosseumCostCard;
class UIColosseumElixirGauge;
class UIColosseumNextCard;

// A battle of cards that needs no server, for developers: against seven who only stand there. Elixir that was spent
// comes back with time.
class UIColosseumBattleMain : public WindowBase {
public:
    void Open() override;
    Ref<ColosseumOfflineAI> CreateCharacter(int cost, Vector3 place);  // null without the elixir for it
    UIColosseumNextCard& GetNextCard() const { return *colosseumNextCard; }

private:
    void OnFrame() override;
    void OnHidden() override;
    void CreateEnemies();
    ColosseumOfflineAI& Make(int shape, int color, Vector3 place);
    void ShowCards();

    // ---- As time goes on, with the seconds that have passed
    void OnSpawnTime();
    void OnIntervalCardOpenTimer(float seconds);
    void OnIntervalBattleTimer(float seconds);
    void OnIntervalElixirTimer(float seconds);

    void SetDamageDisplay(ColosseumOfflineAI& one, int damage);
    Routine Rise(Ref<Label> text, Vector3 place);

    void OnClickCameraInitializeButton();
    void OnPositionSlider();
    void OnAngleSlider();

    Bound<Label> actionCounterLabel{"actionCounterLabel"}, battleTimerLabel{"battleTimerLabel"};
    Bound<UIColosseumNextCard> colosseumNextCard{"colosseumNextCard"};
    Bound<UIColosseumElixirGauge> elixirGauge{"elixirGauge"};
    BoundList<UIClosseumCharacterDragItem> dragItems{"dragItems", 4};
    BoundList<UIColosseumCostCard> characterCardCells{"characterCardCells", 8};
    Template<Label> damageText{"damageText"};
    Bound<Slider> positionSlider{"positionSlider"}, angleSlider{"angleSlider"};
    using Me = UIColosseumBattleMain;
    Handler onClickCameraInitializeButton_{"OnClickCameraInitializeButton", this, &Me::OnClickCameraInitializeButton},
        onPositionSlider_{"OnPositionSlider", this, &Me::OnPositionSlider, Absent},
        onAngleSlider_{"OnAngleSlider", this, &Me::OnAngleSlider, Absent};

    Ref<SceneObject> units_;
    ColosseumTimer spawnTimer_, battleTimer_, elixirTimer_;
};
