#include "UISpeciesCharacterList.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICharacterListCell);
COMPONENT(UISpeciesCharacterList);

using Norwend::Zoz::TextOf;

// ---- One place

void UICharacterListCell::Setup(const CellContainer& place, const OnSelected& onSelectedCharacter) {
    UIUtility::SetActive(content, static_cast<bool>(place.characterData));
    UIUtility::SetActive(specialBadge, false);
    SetupFrontLabel(false);
    SetupDisabledMask(place.characterData && !place.info);
    headerLabel->text = place.headerTitle;
    UICharacterCellLarge::Setup(place.info);
    if (place.info) {
        AddOnTap({this, [onSelectedCharacter](UICharacterCellBase& cell) { onSelectedCharacter(cell.characterInfo); }});
    } else if (place.characterData) {
        itemDataIcon->IsShowQuestionMark = place.isUnknown;
        itemDataIcon->Setup(*place.characterData);
        nameLabel->text = place.isUnknown ? "" : place.characterData->name.Str();
    }
}

void UICharacterListCell::ShowBadge(UINotificationBadge::BadgeType type) {
    using enum UINotificationBadge::BadgeType;
    UIUtility::SetActive(specialBadge, type == Special);
    UpdateNotificationBadge(type == Normal);
}
void UICharacterListCell::ShowSaleBadge() {
    UpdateCampaignBadge();
    ActivateTextBadge();
}

// ---- All of them

void UISpeciesCharacterList::OnHidden() {
    if (controller_)
        std::exchange(controller_, nullptr)->Dispose();
}

void UISpeciesCharacterList::Show(const Groups& groups, bool fromStart) {
    const auto columns = static_cast<std::size_t>(tableView->Columns());
    std::vector<Place> places;
    for (const auto& group : groups) {
        if (group.species) {
            places.push_back({.headerTitle = TextOf("DIC_SPECIES_TYPE_" + std::to_string(group.species))});
            places.resize(places.size() + columns - 1);
        }
        places.insert(places.end(), group.places.begin(), group.places.end());
        const std::size_t lastRow = places.size() % columns;
        if (lastRow || spacesFullRows)
            places.resize(places.size() + columns - lastRow);
    }
    if (!controller_) {
        controller_ = Shared<CarouselTableController<Place>>::Make(*tableView, cellTemplate.Original().GetObject());
        controller_->OnRefreshTableCell.Add(this, &UISpeciesCharacterList::OnRefreshCell);
        tableView->AttachController(controller_.get());
    }
    controller_->SetData(std::move(places));
    if (fromStart)
        scrollView->ResetPosition();
}

void UISpeciesCharacterList::OnRefreshCell(const Place& place, SceneObject* object) {
    auto& cell = object->Get<UICharacterListCell>();
    cell.Setup(place, OnSelectedCharacter);
    if (place.info)
        onShowCell(cell);
}
