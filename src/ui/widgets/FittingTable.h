#pragma once
#include "CarouselTableController.h"

class ScrollView;

// As many columns as there is room for.
class FittingColumns {
protected:
    void Use(CarouselTableView& table, ScrollView& scroll, SceneObject& cell);
    void Fit();
    bool HasOtherRoom() const;  // than when it was fitted
    void ScrollToStart();

private:
    Ref<CarouselTableView> table_;
    Ref<ScrollView> scroll_;
    Ref<SceneObject> cell_;
    Vector2 fittedTo_;
};

// A list that scrolls, with as many entries beside each other as there is room for. Its window asks for that in each
// late frame, since the room is known once the list is seen, and another one on another screen.
//
//     goods_.Attach(*table, *scrollView, cell.Original().GetObject(), this, &UIShopItemList::OnRefreshCell);
//     goods_.Show(entries, true);
template <class T>
class FittingTable : FittingColumns {
public:
    template <class O>
    void Attach(CarouselTableView& table, ScrollView& scroll, SceneObject& cell, O* owner,
                void (O::*onRefresh)(const T&, SceneObject*)) {
        Use(table, scroll, cell);
        controller_ = Shared<CarouselTableController<T>>::Make(table, cell);
        controller_->OnRefreshTableCell.Add(owner, onRefresh);
        table.AttachController(controller_.get());
    }
    bool IsAttached() const { return static_cast<bool>(controller_); }
    void Detach() {  // and destroy its cells
        if (const auto controller = std::exchange(controller_, nullptr))
            controller->Dispose();
    }

    void Show(const std::vector<T>& entries, bool fromStart) {
        entries_ = entries;
        Fill();
        if (fromStart)
            ScrollToStart();
    }
    bool OnLateFrame() {  // true: it has been filled anew
        const bool isOld = controller_ && HasOtherRoom();
        if (isOld)
            Fill();
        return isOld;
    }
    std::vector<SceneObject*> Cells() const {  // that are seen
        return controller_ ? controller_->ActiveTableCells() : std::vector<SceneObject*>();
    }

private:
    void Fill() {
        Fit();
        controller_->SetData(entries_);
    }
    Shared<CarouselTableController<T>> controller_;
    std::vector<T> entries_;
};
