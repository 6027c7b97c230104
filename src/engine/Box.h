#pragma once
#include "Grid.h"

// Shares its room out among its children: in a row, in columns, or one over the other. The room is that of its panel,
// else as much as they want. Boxes in boxes are arranged with the outermost one: when it is shown, and again when a
// text or a box in it comes, goes or changes.
class Box : public Arrangement {
public:
    Box() { pivot = Pivot::Center; }  // of the children in the room, and of each in its field

    Setting<int> columns{"columns"};    // 0: one row
    Setting<bool> layers{"layers"};     // one over the other
    Setting<float> gap{"gap"};          // between the children
    Setting<Vector2> margin{"margin"};  // around them
    Setting<Vector2> least{"least"};    // its size, unless its content wants more
    Setting<Vector2> grow{"grow"};      // its share of what is left over around it; 0: it keeps its size

    static void ContentChanged(const SceneObject& object);
    static void Refresh(const SceneObject& object);  // at once, where that waits for the next frame

private:
    struct Field {  // a column or row
        float size = 0, grow = 0, start = 0;
    };
    using Fields = std::vector<Field>;
    using Children = std::vector<SceneObject*>;

    void OnFirstFrame() override {}
    void OnShown() override;
    void OnHidden() override { Outermost().repositionNow = true; }
    void Arrange(const Children& children) override;
    Box& Outermost();

    static float WidthOf(const SceneObject& object);
    static float HeightOf(const SceneObject& object, float width);
    std::size_t ColumnOf(std::size_t index) const;
    std::size_t RowOf(std::size_t index) const;
    Fields Measure(const Children& children, const Fields* columns = nullptr) const;
    Fields Shared(Fields fields, float length) const;  // that length among them
    float LengthOf(const Fields& fields) const;
    void Fill(Vector2 size);
    static void Put(SceneObject& object, Vector2 middle, Vector2 size);
};
