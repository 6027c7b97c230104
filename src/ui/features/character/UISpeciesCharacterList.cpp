/*
 * Fills a scrolling table with characters grouped by species and sets up each cell for the place
 * it stands for. Show keeps the groups and flattens them into places, padded to whole rows; the
 * controller then asks OnRefreshCell to fill a cell. As the padding depends on the number of
 * columns, FitColumns flattens the kept groups again when the size of the view changes. The
 * controller exists from the first Show until the list is hidden for longer, and the methods that
 * need it do nothing without it.
 */
#include "UISpeciesCharacterList.h"

#include <algorithm>

#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/ShortAbsence.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UICharacterListCell);
COMPONENT(UISpeciesCharacterList);

using Norwend::Models::CharacterInventoryInfo;
using Norwend::Zoz::TextOf;

// ---- One place

void UICharacterListCell::Setup(const CellContainer& place, const OnSelected& onSelectedCharacter) {
    // Without characterData the place is a heading or a filler, and the content is hidden. An
    // owned character therefore needs its characterData too, not just its info.
    UIUtility::SetActive(content, static_cast<bool>(place.characterData));
    // The cell may have shown another place before, so the marks are cleared first; the owner's
    // onShowCell sets them again afterwards.
    UIUtility::SetActive(specialBadge, false);
    SetupFrontLabel(false);
    SetupDisabledMask(place.characterData && !place.info);
    headerLabel->text = place.headerTitle;
    UICharacterCellLarge::Setup(place.info);
    if (place.info) {
        // The character is read from the cell at the tap, while the callback is copied, as the
        // reference may be gone by then.
        AddOnTap({this, [onSelectedCharacter](UICharacterCellBase& cell) { onSelectedCharacter(cell.characterInfo); }});
    } else if (place.characterData) {
        itemDataIcon->IsShowQuestionMark = place.isUnknown;
        itemDataIcon->Setup(*place.characterData);
        if (elementIcon)
            elementIcon->SetAttribute(place.characterData->attribute);
        if (roleIcon)
            roleIcon->SetRoll(static_cast<UIRollIcon::Roll>(place.characterData->roll));
        nameLabel->text = place.isUnknown ? "" : place.characterData->name.Str();
        // Made now and captured by value, because place is only a reference. The name is left out
        // for somebody unknown, here as in the label.
        const std::string why = place.isUnknown ? TextOf("DIC_WHY_NOT_MET")
                                                : FormatText(TextOf("DIC_WHY_NOT_JOINED"), place.characterData->name);
        AddOnTap({this, [why](UICharacterCellBase&) { CommonDialogManager::Open_Ok(why); }});
    }
}

// The two badges exclude each other: turning one on turns the other off.
void UICharacterListCell::ShowBadge(UINotificationBadge::BadgeType type) {
    using enum UINotificationBadgeBadgeType;
    UIUtility::SetActive(specialBadge, type == Special);
    UpdateNotificationBadge(type == Normal);
}
void UICharacterListCell::ShowSaleBadge() {
    UpdateCampaignBadge();
    ActivateTextBadge();
}

// ---- All of them

void UISpeciesCharacterList::OnWake() {
    tableView->onLateFrame.Add(this, &UISpeciesCharacterList::FitColumns);
}
void UISpeciesCharacterList::OnHidden() {
    // The member is null before Dispose runs, and the next Show makes a new controller.
    if (controller_ && !ShortAbsence::IsOf(&GetObject()))
        std::exchange(controller_, nullptr)->Dispose();
}

void UISpeciesCharacterList::Show(const Groups& groups, bool fromStart) {
    groups_ = groups;
    if (!controller_) {
        controller_ = Shared<CarouselTableController<Place>>::Make(*tableView, cellTemplate.Original().GetObject());
        controller_->OnRefreshTableCell.Add(this, &UISpeciesCharacterList::OnRefreshCell);
        tableView->AttachController(controller_.get());
    }
    controller_->SetData(Places());
    if (fromStart)
        scrollView->ResetPosition();
}
// With 3 columns, a species of 4 characters takes 9 places: its heading and 2 fillers, then the 4
// characters and 2 more fillers. Species 0 has no heading and would take 6.
std::vector<UISpeciesCharacterList::Place> UISpeciesCharacterList::Places() const {
    std::vector<Place> places;
    for (const auto& group : groups_)
        AddSpecies(places, tableView->Columns(), group.species, group.places);
    return places;
}

// As many beside each other as can be read, which depends on the screen.
void UISpeciesCharacterList::FitColumns() {
    const auto* box = cellTemplate.Original().GetObject().Find<Box>();
    const Vector2 view = scrollView->GetPanel().ViewSize();
    if (!controller_ || !box || view == shownIn_)
        return;
    shownIn_ = view;
    const float width = box->size->x + 2 * tableView->Table().padding->x;
    // A box 100 wide with a padding of 5 needs 110, so a view of 350 gets 3 columns. The inner
    // limit keeps the divisor above zero, the outer one leaves at least one column.
    tableView->SetColumns(std::max(1, static_cast<int>(view.x / std::max(width, 1.0f))));
    controller_->SetData(Places());
}

Ref<UICharacterListCell> UISpeciesCharacterList::BringIntoView(const CharacterInventoryInfo& character) {
    if (!controller_)
        return nullptr;
    const auto& places = controller_->CurrentTableData();
    // Compares base codes and not serials, so another copy of the same character matches as well.
    // Missing data matches nobody.
    const auto isHis = [&](const Shared<CharacterInventoryInfo>& info) {
        return info && info->Data && character.Data &&
               info->Data->baseCharacterCode == character.Data->baseCharacterCode;
    };
    const auto place = std::find_if(places.begin(), places.end(), [=](const Place& one) { return isHis(one.info); });
    if (place == places.end())
        return nullptr;
    for (auto* cell : controller_->ActiveTableCells())
        if (auto& found = cell->Get<UICharacterListCell>(); isHis(found.characterInfo))
            return found;
    // The index counts headings and fillers too. The cell isn't there yet, so the caller gets null
    // and has to ask again after the scroll.
    tableView->FocusScrollPosition(scrollView.Get(), static_cast<int>(place - places.begin()));
    return nullptr;
}

void UISpeciesCharacterList::OnRefreshCell(const Place& place, SceneObject* object) {
    auto& cell = object->Get<UICharacterListCell>();
    cell.Setup(place, OnSelectedCharacter);
    if (place.info)
        onShowCell(cell);
}
