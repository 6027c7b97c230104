#pragma once
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class Sprite;

// What a guild's members save from one level on.
class UIGuildPrivilegeParamCell : public NorwendBehaviour {
public:
    Bound<Sprite> WindowSprite{"WindowSprite"};
    Bound<Label> LevelLabel{"LevelLabel"};
    BoundList<Label> ParamLabel{"ParamLabel", 6};
    Setting<Color> NormalWindowColor{"NormalWindowColor", Color::White()},
        SelectWindowColor{"SelectWindowColor", Color::White()};
};

// The same of all levels; the guild's own one is marked.
class UIGuildPrivilegeWindow : public WindowBase {
public:
    void Setup(std::uint32_t level);

private:
    void OnClickClose() { Close(); }
    BoundList<Label> typeCellLabelList{"typeCellLabelList", 6};
    Bound<SceneObject> mainTable{"mainTable"};
    Template<UIGuildPrivilegeParamCell> baseParamCell{"baseParamCell"};
    BackHandler onClickClose_{"OnClickClose", this, &UIGuildPrivilegeWindow::OnClickClose};
    CellList<UIGuildPrivilegeParamCell> paramCellList;
};
