/*
 * Shows one entry of the card collection and lets the player page through the list it came from.
 * Open creates the window, and Initialize stores the list and finds the entry's place in it. Setup
 * then fills everything from data_, and runs again after each turn of a page. The picture window
 * pages on its own and reports back through OnChange, so that this window follows it.
 */
#include "UICardLibraryDetailWindow.h"

#include "CardIcons.h"
#include "UIExpandCardIllustWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Toggle.h"
#include "masterdata/CardBlessingData.h"
#include "masterdata/CardData.h"
#include "masterdata/lookups/Cards.h"
#include "masterdata/lookups/Library.h"
#include "ui/features/library/UIMaterialLibraryHabitatWarpPoint.h"
#include "ui/features/library/UIWaitingPresents.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICardAcquisition);
COMPONENT(UICardLibraryDetailWindow);

using namespace Norwend::Zoz;
using NorwendData::CardData;
using Status = Norwend::Models::CharacterLibraryModel::LibraryDataStatus;

// Makes a cell for each place of the card's habitat; *habitat is read only while such a cell is
// being filled.
void UICardAcquisition::Set(std::uint64_t code, std::uint32_t rarity, std::uint32_t personCode) {
    const auto habitat = HabitatTableHelper::GetHabitatData(code, rarity);
    places_.Show(table, warpPointCell, UIMaterialLibraryHabitatWarpPoint::PlacesOf(habitat),
                 [&](UIMaterialLibraryHabitatWarpPoint& cell, std::size_t place) {
                     cell.Initialize(*habitat, place, personCode);
                 });
    scrollView->ResetPosition();
    // Either the list or the message is seen, never both.
    UIUtility::SetActive(scrollView, places_.size() > 0);
    UIUtility::SetActive(emptyWarningMessageObject, places_.size() == 0);
}

// ---- The window

void UICardLibraryDetailWindow::Open(const Entry& data, const Entries& displayingList) {
    WindowManager::CreateAndOpen<UICardLibraryDetailWindow>(
        [=](UICardLibraryDetailWindow& window) { window.Initialize(data, displayingList); });
}

void UICardLibraryDetailWindow::Initialize(const Entry& data, const Entries& displayingList) {
    data_ = data;
    list_ = displayingList;
    const auto place = std::find(list_.begin(), list_.end(), data);
    // An entry that isn't in the list gets -1, which switches off both directions but still shows
    // the card.
    currentIndex_ = place == list_.end() ? -1 : static_cast<int>(place - list_.begin());
    Setup();
}

// Without card data the whole content is hidden and the rest is left as it was.
void UICardLibraryDetailWindow::Setup() {
    const auto card = data_ ? data_->GetData<CardData>() : nullptr;
    UIUtility::SetActive(rootContainer, static_cast<bool>(card));
    if (!card)
        return;
    cardNameLabel->text = card->name.Str();
    cardDescriptionLabel->text = card->description.Str();
    howToGetDescriptionLabel->text = card->howToGetText.Str();
    blessings_ = CardTableHelper::GetBlessingVariations(card->libraryCode);
    // With 2 blessings, toggles 0 and 1 are shown and 2 and 3 hidden. The first is switched on to
    // match SetBlessingText(0) below.
    for (std::size_t i = 0; i < selectBlessingGroup.size(); ++i) {
        UIUtility::SetActive(selectBlessingGroup.Get(i), i < blessings_.size());
        selectBlessingGroup[i].Set(i == 0, false);
        if (i < blessings_.size() && cardBlessingIcons.Get(i))
            cardBlessingIcons[i].SetUp(blessings_[i]);
    }
    SetBlessingText(0);
    UIUtility::SetActive(prevButtonRoot, ExistPrevCard());
    UIUtility::SetActive(nextButtonRoot, ExistNextCard());
    cardAcquisitionView->Set(card->code, card->rarity);
    std::vector<std::uint64_t> sameCards;
    // Several cards may share a library code; the presents are looked up for all of them, while
    // the places above are those of this card alone.
    for (const auto& same : AllRows(CardTableHelper::CardTable(), &CardData::libraryCode, card->libraryCode))
        sameCards.push_back(same->code);
    presents->SetUp(std::move(sameCards));
    // Only an open entry can be tapped for its picture; others get an empty callback.
    cardCell->Initialize(data_, data_->Status == Status::Open
                                    ? Callback<const Entry&>(this, &UICardLibraryDetailWindow::OnClickShowIllust)
                                    : Callback<const Entry&>());
}

void UICardLibraryDetailWindow::SetBlessingText(std::size_t variation) {
    // A variation out of range falls back to an empty row, so a card without blessings clears both
    // texts.
    const auto& blessing = OrEmpty(variation < blessings_.size() ? blessings_[variation] : nullptr);
    mainBlessingNameLabel->text = blessing.name.Str();
    mainBlessingDescriptionLabel->text = blessing.passiveText.Str();
}
void UICardLibraryDetailWindow::OnClickSelectBlessingToggle() {
    for (std::size_t i = 0; i < selectBlessingGroup.size(); ++i)
        if (selectBlessingGroup[i].IsOn())
            SetBlessingText(i);
}

// The check keeps currentIndex_ inside the list: at index 2 of 3 entries, a step of 1 is refused
// because 2 + 1 is not below 3.
void UICardLibraryDetailWindow::Turn(int step) {
    if (step < 0 ? !ExistPrevCard() : !ExistNextCard())
        return;
    currentIndex_ += step;
    data_ = list_[static_cast<std::size_t>(currentIndex_)];
    Setup();
}

// ---- The picture, which turns the pages, too

void UICardLibraryDetailWindow::OnClickShowIllust(const Entry& entry) {
    Rows<CardData> cards;
    // Entries that aren't open are left out, so the player can't page to their pictures.
    for (const auto& other : list_)
        if (const auto card = other->GetData<CardData>(); card && other->Status == Status::Open)
            cards.push_back(card);
    WindowManager::CreateAndOpen<UIExpandCardIllustWindow>(
        WindowManager::WindowAction<UIExpandCardIllustWindow>(this, [=, this](UIExpandCardIllustWindow& window) {
            window.Initialize(entry->GetData<CardData>(), cards, {this, &UICardLibraryDetailWindow::OnChange});
        }));
}

// Finds the entry by its data row and looks up its place anew, so that the previous and next
// buttons fit. A card that isn't in the list changes nothing.
void UICardLibraryDetailWindow::OnChange(Ptr<const CardData> card) {
    for (const auto& entry : list_)
        if (entry->GetData<CardData>() == card)
            return Initialize(entry, Entries(list_));
}
