#include "UICardLibraryTableCell.h"

#include "CardIcons.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "masterdata/CardData.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICardLibraryTableCell);

void UICardLibraryTableCell::Initialize(const Entry& lib, const Callback<const Entry&>& onTap) {
    libraryData_ = lib;
    onTap_ = onTap;
    UIUtility::EnableButton(cellbutton, static_cast<bool>(onTap));
    const bool isOpen = lib && lib->Status == Norwend::Models::CharacterLibraryModel::LibraryDataStatus::Open;
    const auto card = isOpen ? lib->GetData<NorwendData::CardData>() : nullptr;
    UIUtility::SetActive(illustRoot, static_cast<bool>(card));
    UIUtility::SetActive(unopenedIllustRoot, !card);
    if (!card)
        return;
    illustTexture->Set(card->icon);
    rarityStarsTable->SetRarity(static_cast<int>(card->rarity));
    if (frame)
        frame->SetRarity(card->rarity);
}
