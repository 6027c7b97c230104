/*
 * Lays out a scrolling table of characters in as many columns as its view has room for. Attach
 * comes before Show, which uses the stored table, view and cell; the list is kept so that
 * OnLateFrame can fill the table again when the view changes size.
 */
#include "CharacterTable.h"

#include "engine/Grid.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Widget.h"

void CharacterTable::Attach(CarouselTableView& table, ScrollView& scroll, SceneObject& cell) {
    table_ = table;
    scroll_ = scroll;
    cell_ = cell;
    controller_ = Shared<CarouselTableController<Shared<Character>>>::Make(table, cell);
    table.AttachController(controller_.get());
}

void CharacterTable::Detach() {
    if (const auto controller = std::exchange(controller_, nullptr))
        controller->Dispose();
}

void CharacterTable::Show(const Characters& characters, bool fromStart) {
    characters_ = characters;
    Fill();
    if (fromStart)
        scroll_->ResetPosition();
}

void CharacterTable::Fill() {
    shownIn_ = scroll_->GetPanel().ViewSize();
    // A cell 200 wide with a padding of 10 takes 220, so a view of 700 gets 3 columns. The lower
    // limits rule out a division by zero and a table without columns.
    const float width = static_cast<float>(cell_->Get<Widget>().Width()) + 2 * table_->Table().padding->x;
    table_->SetColumns(std::max(1, static_cast<int>(shownIn_.x / std::max(width, 1.0f))));
    controller_->SetData(characters_);
}

bool CharacterTable::OnLateFrame() {
    if (!controller_ || !scroll_ || shownIn_ == scroll_->GetPanel().ViewSize())
        return false;
    Fill();
    return true;
}

std::vector<SceneObject*> CharacterTable::Cells() const {
    return controller_ ? controller_->ActiveTableCells() : std::vector<SceneObject*>();
}
