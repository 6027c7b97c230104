#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "ui/widgets/CarouselTableController.h"

class ScrollView;

// A list of characters that scrolls, with as many of them beside each other as there is room for. Its window asks for
// that in each late frame, since the room is known once the list is seen, and another one on another screen.
//
//     table_.Attach(*table, *scrollView, cellTemplate.Original().GetObject(), {this, &UIPickWindow::OnRefreshCell});
//     table_.Show(characters, true);
class CharacterTable {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Characters = std::vector<Shared<Character>>;

    template <class T>
    void Attach(CarouselTableView& table, ScrollView& scroll, SceneObject& cell, T* owner,
                void (T::*onRefresh)(const Shared<Character>&, SceneObject*)) {
        Attach(table, scroll, cell);
        controller_->OnRefreshTableCell.Add(owner, onRefresh);
    }
    bool IsAttached() const { return static_cast<bool>(controller_); }
    void Detach();  // and destroy its cells

    void Show(const Characters& characters, bool fromStart);
    bool OnLateFrame();                       // true: it has been filled anew
    std::vector<SceneObject*> Cells() const;  // that are seen

private:
    void Attach(CarouselTableView& table, ScrollView& scroll, SceneObject& cell);
    void Fill();
    Shared<CarouselTableController<Shared<Character>>> controller_;
    Ref<CarouselTableView> table_;
    Ref<ScrollView> scroll_;
    Ref<SceneObject> cell_;
    Characters characters_;
    Vector2 shownIn_;  // the view that the columns were counted for
};
