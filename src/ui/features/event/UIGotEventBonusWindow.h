#pragma once
#include "models/event/EventBonusDay.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Sprite;
class Toggle;
class UIItemDataIcon;

// A day of an event that the player has been there.
class UIGotEventBonusItemCell : public NorwendBehaviour {
public:
    void Setup(const NorwendData::EventBonusItemData& day, std::uint32_t today);

private:
    Bound<Sprite> blankIcon{"blankIcon"}, newIcon{"newIcon"};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> arrivelNumberLabel{"arrivelNumberLabel"};
};

// All such days of one event.
class UIGotEventBonusInfoPart : public NorwendBehaviour {
public:
    void Setup(const Norwend::Models::EventBonusDay& event);

private:
    Bound<Label> titleLabel{"titleLabel"};
    Bound<SceneObject> contentsTable{"contentsTable"};
    Template<UIGotEventBonusItemCell> itemCellTemplate{"itemCellTemplate"};
    CellList<UIGotEventBonusItemCell> cells_;
};

// What all events have given so far, below each other. The player may do without it from now on.
class UIGotEventBonusWindow : public WindowBase {
public:
    using Day = Norwend::Models::EventBonusDay;
    void Setup(const std::vector<Day>& days);
    void StepNextProcess() { OnClick(); }

private:
    void OnClick();
    Bound<SceneObject> table{"table"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Toggle> toggle{"toggle"};
    Template<UIGotEventBonusInfoPart> bonusInfoPartTemplate{"bonusInfoPartTemplate"};
    BackHandler onClick_{"OnClick", this, &UIGotEventBonusWindow::OnClick};
    CellList<UIGotEventBonusInfoPart> parts_;
};
