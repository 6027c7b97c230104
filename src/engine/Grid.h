#pragma once
#include "Callback.h"
#include "SceneObject.h"
#include "Widget.h"

// Puts its children in order. Those that are inactive take no place.
class Arrangement : public Component {
public:
    enum class Sorting { Siblings, Names, LeftToRight, TopToBottom, Custom };

    Setting<Sorting> sorting{"sorting"};
    Setting<Pivot> pivot{"pivot", Pivot::TopLeft};  // where the whole lies around its own object
    Setting<bool> hideInactive{"hideInactive", true};
    Setting<bool> keepWithinPanel{"keepWithinPanel"};
    bool repositionNow = false;                           // at the next frame
    Callback<> onReposition;                              // follows each layout
    Func<bool, SceneObject*, SceneObject*> onCustomSort;  // whether the first comes before the second

    void Reposition();
    std::vector<SceneObject*> ChildList() const;  // in their order

protected:
    virtual void Arrange(const std::vector<SceneObject*>& children) = 0;
    void Move(const std::vector<SceneObject*>& children, Vector2 offset);

private:
    void OnFirstFrame() override;
    void OnLateFrame() override;
    void TellBox();
    Vector3 covered_;  // by its children, when it last told
};

// Cells of one size.
class Grid : public Arrangement {
public:
    enum class Direction { Horizontal, Vertical };  // the first line is a row or a column

    Setting<Direction> direction{"direction"};
    // 0: one line. In a view that scrolls up and down there are no more than can be seen.
    Setting<int> maxPerLine{"maxPerLine"};
    Setting<float> cellWidth{"cellWidth", 200}, cellHeight{"cellHeight", 200};
    Setting<bool> animateSmoothly{"animateSmoothly"};

protected:
    void Arrange(const std::vector<SceneObject*>& children) override;

private:
    void OnDefaultBuild() override;
    int MostPerLine(int count) const;
};

// Cells as large as what they show; each column and row is as large as its largest cell.
class Table : public Arrangement {
public:
    enum class Direction { Down, Up };

    Setting<int> columns{"columns"};  // 0: one row
    Setting<Direction> direction{"direction"};
    Setting<Pivot> cellAlignment{"cellAlignment", Pivot::TopLeft};
    Setting<Vector2> padding{"padding"};                         // on both sides of each cell
    Setting<bool> considersChildren{"considersChildren", true};  // for the size of a cell; else its own widget alone

    float CellWidth() const;  // of boxes that grow: they share the width of the view; 0 where there is none

protected:
    void Arrange(const std::vector<SceneObject*>& children) override;

private:
    void OnDefaultBuild() override;
};
