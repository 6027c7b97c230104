/*
 * Shows the offers that other players make for one target beast and leads from a chosen offer to
 * the negotiation. Setup requests the offers, OnOffers turns the reply into the sorted list
 * offers_, and Passing picks from it what the shared character filter lets through. Show hands
 * that selection to the table. A click on a cell runs through its OnChosen callback to the window,
 * which closes the lists and opens the register window.
 */
#include "UICharacterTradeRequestWindow.h"

#include <algorithm>

#include "CharacterSortFilterWindow.h"
#include "TradeCountdown.h"
#include "UICharacterTradeRegisterWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CharacterData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/character/DummyCharacter.h"
#include "models/inventory/CharacterFiltering.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICharacterTradeRequestCell);
COMPONENT(UICharacterTradeRequestWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- An offer

void UICharacterTradeRequestCell::Setup(const TradeOffer& offer) {
    offer_ = offer;
    icon->Setup(*offer.wanted->Data);
    sellerNameLabel->text = offer.offer.name;
    limitTime->Set(offer.offer.limittime);
}
void UICharacterTradeRequestCell::OnClickCell() {
    // An offer can run out while its row is on the screen, so the time is checked at the click.
    if (limitTime->IsComplete())
        return CommonDialogManager::Open_Ok(TextOf("DIC_CHARATRADE_TRADABLE_OVERDUE_MESSAGE"));
    // Passes a copy, because the window's OnChosen closes the window that this cell belongs to
    // while the argument is still in use.
    OnChosen(TradeOffer(offer_));
}

// ---- The list

void UICharacterTradeRequestWindow::OnShown() {
    Follow(Model::Get().OnOffers, &Me::OnOffers);
    UIUtility::SetActive(emptyMessage, false);
}

void UICharacterTradeRequestWindow::Setup(std::uint32_t eventCode, Character target) {
    eventCode_ = eventCode;
    target_ = target;
    offers_.clear();  // those for another beast
    // Empties the table before the request, so rows for an earlier beast don't stay while the
    // reply is on its way.
    Show({});
    Model::Get().RequestOffers(target->code);
}

// Without the player's own offer, and without beasts that the tables don't know.
void UICharacterTradeRequestWindow::OnOffers(const std::vector<Model::Offer>& offers) {
    offers_.clear();
    for (const auto& offer : offers) {
        const auto wanted = CharacterTableHelper::GetCharacterData(offer.charactercode);
        // An offer's id is compared with the account ID, which is how the player's own offer is
        // recognised.
        if (wanted && offer.id != UserInfoModel::Get().AccountId)
            offers_.push_back({offer, Shared<CharacterInventoryInfo>::Make(MakeDummyCharacter(
                                          wanted->code, static_cast<std::uint32_t>(wanted->gender)))});
    }
    // Offers with the same end time keep the order in which they arrived.
    std::stable_sort(offers_.begin(), offers_.end(),
                     [](const auto& a, const auto& b) { return a.offer.limittime < b.offer.limittime; });
    auto& filter = InventoryFilterModel::Get().Character;
    auto shown = Passing();
    // A filter left from earlier use could hide the whole list. With five offers and none passing,
    // the filter is cleared and all five are shown.
    if (shown.empty() && !offers_.empty()) {
        filter.ClearFilterOnly();
        shown = offers_;
    }
    filterButton->SetButtonState(!offers_.empty());
    filterButton->UpdateButtonView(!offers_.empty() && filter.IsFiltering());
    UIUtility::SetActive(emptyMessage, offers_.empty());
    Show(std::move(shown));
}

std::vector<TradeOffer> UICharacterTradeRequestWindow::Passing() const {
    std::vector<TradeOffer> passing = offers_;
    std::erase_if(passing, [](const TradeOffer& offer) {
        // Despite its name, the call returns true for a beast that passes the filter, hence the
        // negation.
        return !CharacterFiltering::IsFilteringCharacter(*offer.wanted, InventoryFilterModel::Get().Character);
    });
    return passing;
}
void UICharacterTradeRequestWindow::Show(std::vector<TradeOffer> offers) {
    rows_.Show(*tableView, cellPrefab, std::move(offers),
               [this](UICharacterTradeRequestCell& cell, const TradeOffer& offer) {
                   cell.OnChosen = {this, &Me::OnChosen};
                   cell.Setup(offer);
               });
}

void UICharacterTradeRequestWindow::OnChosen(const TradeOffer& offer) {
    // Captures copies and not this, since this window is closed before the next one is created.
    const auto setUp = [event = eventCode_, target = target_, offer](UICharacterTradeRegisterWindow& window) {
        window.SetupNegotiation(event, target, offer);
    };
    WindowManager::Close({WindowIndex::EventEnemyLibraryEnemyListWindow, WindowIndex::CharacterRarityWindow,
                          WindowIndex::CharacterTradeRequest});
    WindowManager::CreateAndOpen<UICharacterTradeRegisterWindow>(setUp);
}

// ---- The filter

void UICharacterTradeRequestWindow::OnClickOpenFilter() {
    using Filter = CharacterSortFilterWindow::Filter;
    const auto setUp = [this](CharacterSortFilterWindow& window) {
        // The callback counts matches on request, using the filter as it stands at that moment.
        window.SetUp(InventoryFilterModel::Get().Character,
                     {this, [this] { return static_cast<int>(Passing().size()); }}, {Filter::Attribute, Filter::Role});
        window.ActionOnClose = {this, &Me::OnFilterClosed};
    };
    WindowManager::CreateAndOpen<CharacterSortFilterWindow>({this, setUp});
}
void UICharacterTradeRequestWindow::OnFilterClosed(WindowBase&) {
    auto& filter = InventoryFilterModel::Get().Character;
    // Reads and resets the flag in one step; without a change, the table is left alone.
    if (std::exchange(filter.IsChange, false)) {
        rows_.StartOver();
        Show(Passing());
    }
    filterButton->UpdateButtonView(filter.IsFiltering());
}
