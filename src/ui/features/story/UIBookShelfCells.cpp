#include "UIBookShelfCells.h"

#include "UIBookShelfDetailWindow.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/GameSettings.h"
#include "masterdata/TextOf.h"
#include "models/UITextAnalysis.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIBookShelfCommonCell);
COMPONENT(UIBookshelfSpceciesCell);
COMPONENT(UIBookShelfTimeCell);

static void ResizeCell(Component& cell, Label& label, int width, int height) {
    constexpr int kMargin = 12;
    cell.GetObject().Get<Widget>().SetSize(width, height);
    label.SetSize(width - 2 * kMargin, height - kMargin);
}

void UIBookShelfCommonCell::Resize(int width, int height) {
    ResizeCell(*this, *label, width, height);
    filter->SetSize(width, height);
    dummyCell->SetSize(width, height);
    newLabel->GetObject().SetLocalPosition({static_cast<float>(width - newLabel->Width()) / 2 + 4,
                                            static_cast<float>(height - newLabel->Height()) / 2 + 4});
}
void UIBookShelfCommonCell::SetupData(const Entry& entry) {
    advancedCellData = entry;
    const bool isLocked = entry && entry->IsLocked();
    UIUtility::SetActive(dummyCell, !entry);
    label->text = !entry ? "" : isLocked ? entry->DisabledText : entry->EnabledText;
    if (isLocked && entry->diaryData)
        label->text = UITextAnalysis::Analysis(entry->DisabledText);
    UIUtility::EnableButton(button, entry && !isLocked);
    UIUtility::SetActive(filter, isLocked);
    UIUtility::SetActive(newLabel, entry && BookshelfModel::Get().HasReward(*entry));
}
void UIBookShelfCommonCell::OpenDetail() {
    UIBookShelfDetailWindow::OpenFor(advancedCellData);
}

void UIBookshelfSpceciesCell::SetupData(std::uint32_t species) {
    label->text = TextOf("DIC_SPECIES_TYPE_" + std::to_string(species));
    const std::string picture = GameSettings::Read("BOOKSHELF_SPECIES_ICON_" + std::to_string(species), 1, "");
    if (sprite && !picture.empty())
        sprite->spriteName = picture;
}

void UIBookShelfTimeCell::Resize(int width, int height) {
    ResizeCell(*this, *label, width, height);
}
void UIBookShelfTimeCell::SetupData(const std::string& name) {
    label->text = name;
}
