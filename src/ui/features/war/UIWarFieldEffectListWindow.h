#pragma once
#include "models/war/WarModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Sprite;
class UIWarFieldEffect;

// A defender of the war field with what protects him. A touch shows his teams.
class UIWarFieldEffectListCell : public NorwendBehaviour {
public:
    using WarModel = Norwend::Models::WarModel;
    void SetupEnemyInfo(const WarModel::Enemy& warEnemyInfo, const WarModel::FieldEffect& effectInfo);
    void SetupEffect(const WarModel::FieldEffect& effectInfo);  // of somebody who is shown beside it

private:
    void ShowEffect(const WarModel::FieldEffect& effectInfo);
    void OnClickCell() { WarModel::Get().RequestMemberDefenseTeamDeck(defensePlayerId_); }

    Bound<Sprite> minimapNumberIconSprite{"minimapNumberIconSprite", Absent};
    Bound<Label> playerName{"playerName", Absent}, bpLabel{"bpLabel", Absent}, remainingLabel{"remainingLabel", Absent};
    Bound<SceneObject> defeatedObject{"defeatedObject", Absent};
    Bound<UIWarFieldEffect> passiveInfoObj{"passiveInfoObj"};
    Handler onClickCell_{"OnClickCell", this, &UIWarFieldEffectListCell::OnClickCell, Absent};
    std::uint32_t defensePlayerId_ = 0;
};

// The enemy's defenders in the war area, in the order of their numbers on the map.
class UIWarFieldEffectListWindow : public WindowBase {
public:
    void Setup();

private:
    void OnShown() override;
    void ShowEnemies();
    void OnClickClose() { Close(); }

    Bound<SceneObject> uiGrid{"uiGrid"}, emptyLabel{"emptyLabel"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIWarFieldEffectListCell> cellTemplate{"cellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIWarFieldEffectListWindow::OnClickClose};
    CellList<UIWarFieldEffectListCell> cells_;
};
