#pragma once
#include "Grid.h"

// Shares its room out among its children: in a row, in columns, or one over the other. The room is that of its panel,
// else as much as they want. Boxes in boxes are arranged with the outermost one, when something in it has changed: a
// text, a size, what is shown. Where even the least doesn't fit, the whole gets smaller.
class Box : public Arrangement {
public:
    Box() { pivot = Pivot::Center; }  // of the children in the room, and of each in its field

    Setting<int> columns{"columns"};    // 0: one row
    Setting<float> folds{"folds"};      // 0.9: has fewer columns before it gets smaller than that; 0: never
    Setting<bool> layers{"layers"};     // one over the other
    Setting<float> gap{"gap"};          // between the children
    Setting<Vector2> margin{"margin"};  // around them
    Setting<Vector2> size{"size"};      // that it has where there is room, unless its content wants more
    Setting<Vector2> least{"least"};    // that it has in any case
    Setting<Vector2> grow{"grow"};      // its share of what is left over around it; 0: none

    static void ContentChanged(const SceneObject& object);  // or comes, or goes
    static void Refresh(const SceneObject& object);         // at once, where that waits for the next frame
    void RefreshCell(float width);                          // of a table whose cells are that wide
    void ArrangeAlone(float width = 0);                     // 0: as wide as it wants to be

private:
    friend class BoxPart;
    void OnFirstFrame() override {}
    void OnShown() override;
    void OnLateFrame() override;
    void Arrange(const std::vector<SceneObject*>& children) override;
    Box& Outermost();

    Vector2 screen_{};                    // that it was arranged for, where its panel is the whole of it
    float cellWidth_ = -1;                // that it was arranged for; 0: its own
    Setting<float> shrunk_{"shrunk", 1};  // how much smaller the whole is than its layout says
};
