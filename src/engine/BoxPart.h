#pragma once
#include <vector>

#include "Maths.h"

class Box;
class Label;
class RectWidget;
class SceneObject;
class Table;
class Upright;

// Its box is as large as the screen: a panel that neither clips nor grows with what is around it.
bool IsWholeScreen(const SceneObject& object);

// An object as the box around it sees it, with all below it that one arrangement places. It is measured once: first how
// wide it wants to be, then how high with the width that it gets.
class BoxPart {
public:
    struct Length {
        float least = 0, want = 0;
    };

    explicit BoxPart(SceneObject& object);
    const Length& Width() const { return lengths_[0]; }
    const Length& Height() const { return lengths_[1]; }  // once it has a width
    void SetWidth(float width);
    void SetHeight(float height);         // and places what is in it
    void FillScreen(Vector2 screenSize);  // it has no size itself

    static void SetScale(SceneObject& object, Vector3 scale);  // as its layout would say it: it may have shrunk already

private:
    struct Field : Length {  // a column or row
        float grow = 0, start = 0, size = 0;
    };
    using Fields = std::vector<Field>;

    bool TakesRoom() const;
    float Grow(int axis) const;
    Vector2 Inner() const;
    Length MeasureOwn();
    Length Around(Length content, int axis) const;
    void MeasureHeight();

    Vector2 Margin() const;
    Vector2 Align() const;  // of the children, in parts of the room that is left
    std::size_t MostColumns() const;
    Length FoldInto(float width);
    bool MayFold() const;
    float LeastFolded() const;
    float FoldToRead(float width);
    std::size_t FieldOf(std::size_t index, int axis) const;
    Fields FieldsOf(int axis) const;
    Length Sum(const Fields& fields) const;
    float ShareRoom(int axis);
    float SizeIn(int axis, const Field& field) const;

    void Resize();
    void PlaceParts();
    float LastRowMoves(std::size_t index) const;
    void MoveTo(Vector2 middle);
    Vector2 Middle() const;

    SceneObject& object_;
    Box* const box_;
    const Upright* const upright_;
    Label* const label_;
    RectWidget* const widget_;
    const Table* filling_ = nullptr;  // the list that it is, where that takes the width of its view
    std::vector<BoxPart> parts_;
    std::size_t columns_ = 1;
    Fields fields_[2];
    Length lengths_[2];
    float least_ = 0, folded_ = 0;         // its least width, and the same once all in it that may fold has done so
    Vector2 natural_{}, naturalMiddle_{};  // of what it shows itself
    Vector2 scale_, size_{};               // the size as its layout's scale leaves it
    float shrink_ = 1;
    bool scrolls_[2] = {};
};
