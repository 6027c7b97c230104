#pragma once
#include "masterdata/Rows.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Table;
class UIIcon;

// Who gets the same share of strength from the rules of a battle.
class UICharacterBuffListCell : public NorwendBehaviour {
public:
    Template<UIIcon> iconTemplate{"iconTemplate"};
    Bound<SceneObject> table{"table"};
    Bound<Label> parameterRateLabel{"parameterRateLabel"};
    Bound<SceneObject> upBuffArrow{"upBuffArrow"}, downBuffArrow{"downBuffArrow"};
    void Setup(float value, const Norwend::Zoz::Rows<NorwendData::CharacterData>& characters);

private:
    CellList<UIIcon> icons_;
};

// Whom the rules of a battle make stronger or weaker.
class UICharacterBuffListWindow : public WindowBase {
public:
    using Parameters = Norwend::Zoz::Rows<NorwendData::BattleRegulationParameterData>;
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Table> table{"table"};
    Template<UICharacterBuffListCell> cellTemplate{"cellTemplate"};
    void Setup(Parameters parameterList);

private:
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UICharacterBuffListWindow::OnClickClose};
    CellList<UICharacterBuffListCell> cells_;
};
