#pragma once
#include <deque>

#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

class CarouselTableViewCell;
class ScrollView;
class Table;
class Widget;

// Hands cells to a CarouselTableView and fills them; mostly a CarouselTableController.
class ICarouselTableController {
public:
    virtual SceneObject* GetTableCell(int index) = 0;  // filled, active, at the child position `index`
    virtual std::vector<SceneObject*> ActiveTableCells() const = 0;
    virtual void PutTableCell(SceneObject* cell) = 0;  // back, hidden
    virtual void RefreshTableCell(SceneObject* cell, int index) = 0;
    virtual void FinalizeTableLoading() = 0;
    virtual void Reset() = 0;  // all of them back

protected:
    ~ICarouselTableController() = default;
};

// Shows a list of any length with the cells that fit in its view and one row more: what scrolls out at one end comes in
// at the other. Two empty widgets, before and after the cells, stand for all items that have none, so that the content
// keeps the size of the whole list. Lies beside the table that places the cells, under a scroll view.
class CarouselTableView : public NorwendBehaviour {
public:
    Event<> onLateFrame;  // while it is seen

    void AttachController(ICarouselTableController* ctrl);
    void DetachController(const ICarouselTableController* ctrl);  // it is gone
    void Initialize(int total);
    void Clear();
    void Reposition();

    int Columns() const;
    void SetColumns(int columns);
    ::Table& Table() const;
    Widget* ViewBoundsWidget() const { return viewBoundsWidget.Get(); }
    void SetViewBoundsWidget(Widget* widget);
    // As many columns as fit beside each other, from the next frame on.
    void AdjustTableCols(ScrollView* parentScrollView, Widget* cellWidget);

    void SetUpTableCell(CarouselTableViewCell& cell);
    void SetUpTableCellBounds(CarouselTableViewCell& cell);
    void RefreshSpacers() { AddSpacers(); }

    // Scrolls until the row of the item lies in the middle, as far as the ends allow.
    void FocusScrollPosition(ScrollView* scrollView, int index, Widget* displayViewBoundsWidget = nullptr);
    float GetScrollPosition(float allCellLength, float scrollLength, int index) const;

    bool IsFirstColumnOfRow() const { return itemsPerRow == 1 || nextIndex % itemsPerRow == 0; }
    bool IsLastColumnOfRow() const { return itemsPerRow == 1 || nextIndex % itemsPerRow == itemsPerRow - 1; }
    bool IsLastColumn() const { return nextIndex == totalItems; }
    bool IsFirstRotation() const { return nextIndex - itemsPerView == itemsPerRow; }
    bool IsLastRow() const { return totalItems - nextIndex < itemsPerRow; }

private:
    struct Size {
        int width = 0, height = 0;
    };

    void OnDefaultBuild() override;
    void InitializeTable();
    Vector2 ViewSize() const;
    void AddSpacers();
    void AddPaddingHead();
    void RemovePaddingHead();
    void SetHeaderActive(bool active);
    Size PaddedSizeOf(const CarouselTableViewCell& cell) const;
    void OnFirstTableCellDisappear(CarouselTableViewCell& cell);
    void OnLastTableCellDisappear(CarouselTableViewCell& cell);
    void RefreshFrom(int firstIndex);
    std::vector<SceneObject*> CellsInOrder() const;
    void GoToRow(int row, int hidden, Size size);
    void OnReposition();
    void OnLateFrame() override;

    Bound<::Table> table{"table", Absent};
    Bound<Widget> viewBoundsWidget{"viewBoundsWidget", Absent};
    ICarouselTableController* controller = nullptr;
    std::deque<Ref<CarouselTableViewCell>> repositioningCells;
    Ref<Widget> header, footer;
    std::vector<Ref<SceneObject>> headers, headPads, footers;
    int totalItems = 0, nextIndex = 0, itemsPerView = 0, lastItemSiblingIndex = 0, itemsPerRow = 1;
    bool isRorationTerminated = false;  // the last item is shown
    bool shouldUpdateCell = true;       // once at each end all cells are filled anew
    bool hasScrolled = false;           // cells have come round in this frame
    Vector2 filledView;                 // the view that the cells are enough for
    int tablePaddingWidth = 0, tablePaddingHeight = 0;
};

// Watches whether its cell has left the view.
class CarouselTableViewCell : public NorwendBehaviour {
public:
    Event<CarouselTableViewCell&> OnFirstTableCellDisappear, OnLastTableCellDisappear;
    bool IsDisappeared = false;  // told, and not laid out anew since

    virtual int Width() const { return 0; }
    virtual int Height() const { return 0; }
    virtual void SetDrawingBounds(Widget* bounds) = 0;
    // How far the cell lies before the view's beginning; below 0: behind its end. 0 while any part of it is seen.
    virtual float Beyond() const = 0;

protected:
    struct Sides {
        float left, top, right, bottom;
    };
    float Beyond(float beforeBeginning, float behindEnd) const;
    Widget& GetWidget() const;
    Sides SidesInBounds() const;
    void SetBounds(Widget* bounds, int length);

    Ref<SceneObject> drawingBoundsTransform;
    float drawingRange = 0;  // half the length of the view

private:
    void OnFrame() override;
};

class CarouselTableHorizontalCell : public CarouselTableViewCell {
public:
    int Width() const override;
    void SetDrawingBounds(Widget* bounds) override;
    float Beyond() const override;
};

class CarouselTableVerticalCell : public CarouselTableViewCell {
public:
    int Height() const override;
    void SetDrawingBounds(Widget* bounds) override;
    float Beyond() const override;
};
