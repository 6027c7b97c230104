#pragma once
#include "core/NorwendBehaviour.h"
#include "models/story/BookshelfModel.h"

class Button;
class Label;
class Sprite;
class Widget;

// An entry of the diary or the history. A touch opens it.
class UIBookShelfCommonCell : public NorwendBehaviour {
public:
    using Entry = Shared<Norwend::Models::AdvancedBookshelfData>;
    void Resize(int width, int height);
    void SetupData(const Entry& entry);  // null: nobody has written anything there

private:
    void OpenDetail();
    Bound<Label> label{"label"};
    Bound<Button> button{"button"};
    Bound<Widget> filter{"filter"}, dummyCell{"dummyCell"}, newLabel{"newLabel"};
    Handler onClick_{"OnClick", this, &UIBookShelfCommonCell::OpenDetail, Absent};
    Entry advancedCellData;
};

// The people that a column belongs to.
class UIBookshelfSpceciesCell : public NorwendBehaviour {
public:
    void SetupData(std::uint32_t species);

private:
    Bound<Label> label{"label"};
    Bound<Sprite> sprite{"sprite", Absent};
};

// An age of the world, beside what happened in it.
class UIBookShelfTimeCell : public NorwendBehaviour {
public:
    void Resize(int width, int height);
    void SetupData(const std::string& name);

private:
    Bound<Label> label{"label"};
};
