#include "CardWindow.h"

#include "CardSortButton.h"
#include "UICardFilterWindow.h"
#include "UICardFormationSelectSlot.h"
#include "UICardLevelUp.h"
#include "UICardListCell.h"
#include "UICardSell.h"
#include "UICardStatus.h"
#include "core/constants/EffectID.h"
#include "core/constants/UserFlagKey.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/CardData.h"
#include "masterdata/TextOf.h"
#include "models/formation/BattleFormationModel.h"
#include "models/hud/BadgeManager.h"
#include "sound/SoundManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/hud/UIMenuTutorialButton.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(CardWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- Opening and closing

void CardWindow::OpenCardWindow(const Callback<WindowBase&>& windowCloseCallback) {
    WindowManager::CreateAndOpen<CardWindow>([=](CardWindow& window) {
        window.SetUp(CardTab::Status);
        window.ActionOnClosed = windowCloseCallback;
    });
}

void CardWindow::SetUp(CardTab activeTab, std::uint32_t deckID) {
    ShowCounts();
    SetUpTab(activeTab, deckID);
}
void CardWindow::SetupFormation(std::uint32_t deckID, const OnCloseWindow& onCloseWindow) {
    SetUp(CardTab::Formation, deckID);
    onCloseWindow_ = onCloseWindow;
}
void CardWindow::SetupFormationFromCharacterWindow(std::uint32_t deckID, const OnCloseWindow& onCloseWindow) {
    SetupFormation(deckID, onCloseWindow);
    isOpenedFromCharacterWindow_ = true;
}
void CardWindow::SetupFormationTabForContents(const BattleFormationTeam& team, const OnCloseWindow& onCloseWindow) {
    SetupFormationFromCharacterWindow(team.CardDeckID, onCloseWindow);
    UIUtility::SetActive(tabContainer, false);
    formationView->Setup(team.MainCardSerial, team.GetSubCardSerialList());
}

void CardWindow::OnShown() {
    auto& inventory = Model::Get();
    Follow(inventory.OnUpdateCardInfos, &CardWindow::OnUpdateInventoryCards);
    Follow(inventory.OnCompleteRecvCardDelete, &CardWindow::OnCompleteRecvCardDelete);
    Follow(inventory.OnUpdateStackItemInventoryInfo, &CardWindow::ShowCounts);
    Follow(formationView->OnChangeEdit, &CardWindow::ShowList);
    Follow(formationView->OnTapCharacterFormation, &CardWindow::OnTapCharacterFormation);
    Follow(scrollView->onDragStarted, &CardWindow::OnDragStarted);
    refineView->onChangeMode = {this, &CardWindow::OnChangeRefineMode};
    refineView->onRarityUp = {this, &CardWindow::OnRarityUp};
    levelUpView->levelUpEffectTarget = {this, [this] { return CurrentSelectingCell(); }};
}

void CardWindow::OnDragStarted() {
    SoundManager::OneShotSE(Sound::SEID::Swipe);
}

void CardWindow::Open() {
    isOpening_ = true;
    WindowBase::Open();
    InventoryFilterModel::Get().Card.NameFilter.clear();
    nameSearchField->SetValue("", false);
    UIUtility::SetActive(tabContainer, true);
    sortButton->Initialize();
    SoundManager::OneShotSE(Sound::SEID::WindowOpen);
    SetUp(CardTab::Status);
}
void CardWindow::Opened() {  // on the tab that its opener wants
    WindowBase::Opened();
    isOpening_ = false;
    Teach();
}

void CardWindow::OnHidden() {
    isOpenedFromCharacterWindow_ = isCardSellMode_ = false;
    if (!formationView)
        return;  // all of it is being destroyed
    if (const auto deck = formationView->Info())
        CallOnce(onCloseWindow_, formationView->SelectedTeamFormationID(), deck->MainCardSerial, *deck->SubCardSerials);
}

void CardWindow::Closed() {
    WindowBase::Closed();
    if (!IsOpen())
        ClearAction();
}

// ---- Tabs

static std::uint32_t ActiveDeck() {
    const auto& teams = BattleFormationModel::GetBattleFormationModel().BattleFormationInfo;
    return teams ? teams->ActiveFormationId : 1;
}

static const char* TutorialOf(CardWindow::CardTab tab) {
    static constexpr const char* kTutorials[] = {UserFlagKey::IndexTutorialCardFormation,
                                                 UserFlagKey::IndexTutorialCardStatus, nullptr,
                                                 UserFlagKey::IndexTutorialCardRefine};
    return kTutorials[static_cast<std::size_t>(tab)];
}
void CardWindow::Teach() const {
    if (const char* tutorial = TutorialOf(currentTab_); tutorial && !isOpening_)
        TutorialManager::StartMenuTutorial(tutorial);
}

void CardWindow::SetUpTab(CardTab tab, std::uint32_t deckID) {
    currentTab_ = tab;
    isCardSellMode_ = false;
    ShowTab(tabToggles, tab);
    ShowPanel();
    if (tab == CardTab::Formation)
        formationView->SetUp(deckID ? deckID : ActiveDeck());
    ShowList();
    scrollView->ResetPosition();
    const char* tutorial = TutorialOf(tab);
    if (tutorialButton)
        tutorialButton->SetUp(tutorial ? tutorial : "");
    Teach();
}

void CardWindow::OnTapTab() {
    isOpening_ = false;
    if (const auto tab = ChosenTab<CardTab>(tabToggles))
        SetUpTab(*tab);
}

void CardWindow::OnTapSellButton() {
    if (isCardSellMode_)
        return SetUpTab(currentTab_);
    isCardSellMode_ = true;
    selectingCardSerials_.clear();
    ShowPanel();
    ShowList();
}

void CardWindow::OnTapCharacterFormation() {
    if (!isOpenedFromCharacterWindow_)
        WindowManager::ShowCharacterWindow([](CharacterWindow& characters) {
            characters.lists->EnableLibrarySwitchButton(true);
            characters.ToggleToTeamFormation(false, 0);
        });
    Close();
}

// ---- What is chosen

CardWindow::Card CardWindow::SelectedCard() const {
    const auto& cards = Model::Get().CardInventoryDic;
    const auto card = cards.Get(currentSelectSerial_);
    return card ? card : cards.First([](const Card&) { return true; });
}

CardWindow::Serials* CardWindow::Picks() {
    if (isCardSellMode_)
        return &selectingCardSerials_;
    return currentTab_ == CardTab::Refine && refineView->mode() != UICardRefine::Mode::SelectTarget
               ? &materialSerialList_
               : nullptr;
}

CardSorting::Cards CardWindow::PickedCards() {
    CardSorting::Cards cards;
    if (auto* picks = Picks()) {
        std::erase_if(*picks, [](std::uint32_t serial) { return !Model::Get().GetCardInfo(serial); });
        for (const std::uint32_t serial : *picks)
            cards.push_back(Model::Get().GetCardInfo(serial));
    }
    return cards;
}

void CardWindow::OnTapCell(UICardListCell& cell) {
    const std::uint32_t serial = cell.CardSerial();
    if (serial)
        BadgeManager::CheckCard(serial);
    cell.UpdateNewBadge();
    if (currentTab_ == CardTab::Formation) {
        formationView->OnTapCardListCell(cell.CardInfo);
    } else if (Picks()) {
        Pick(serial);
    } else {
        currentSelectSerial_ = serial;
        ShowPanel();
    }
    for (auto* shown : Cells())
        ShowPick(*shown);
}

void CardWindow::Pick(std::uint32_t serial) {
    if (!std::erase(*Picks(), serial))
        Picks()->push_back(serial);
    ShowPanel();
}

// Of several that are chosen each has its number.
void CardWindow::ShowPick(UICardListCell& cell) {
    const std::uint32_t serial = cell.CardSerial();
    std::size_t number = 0;
    if (const auto* picks = Picks())
        if (const auto place = std::find(picks->begin(), picks->end(), serial); place != picks->end())
            number = static_cast<std::size_t>(place - picks->begin()) + 1;
    cell.SetSelectNumber(number);
    const bool isTheOne = currentTab_ == CardTab::Formation ? formationView->IsChosen(serial)
                                                            : !Picks() && serial && serial == currentSelectSerial_;
    cell.SetSelectState(number || isTheOne);
}

// ---- What is shown

void CardWindow::Refresh() {
    ShowCounts();
    if (currentTab_ == CardTab::Formation)
        formationView->Refresh();
    ShowPanel();
    ShowCards(false);
}

void CardWindow::OnCompleteRecvCardDelete() {
    isCardSellMode_ = false;
    Refresh();
}

void CardWindow::ShowCounts() {
    goldLabel->text = AmountText(Model::Get().GetGoldCount());
    cardCountLabel->text =
        FormatText(TextOf("DIC_CMN_FRACTION_FORMAT2"), Model::Get().CardInventoryDic.size(), Model::Get().CardLimit);
}

void CardWindow::ShowPanel() {
    const auto isTab = [&](CardTab tab) { return !isCardSellMode_ && currentTab_ == tab; };
    UIUtility::SetActive(formationView, isTab(CardTab::Formation));
    UIUtility::SetActive(statsView, isTab(CardTab::Status));
    UIUtility::SetActive(levelUpView, isTab(CardTab::LevelUp));
    UIUtility::SetActive(refineView, isTab(CardTab::Refine));
    UIUtility::SetActive(sellView, isCardSellMode_);
    UIUtility::SetActive(sellButton, currentTab_ == CardTab::Status);
    sellButtonLabel->text = TextOf(isCardSellMode_ ? "DIC_CARD_SELL_BACK_BUTTON" : "DIC_CARD_SELL_BUTTON");
    if (isCardSellMode_)
        sellView->Setup(PickedCards());
    else if (currentTab_ == CardTab::Status)
        statsView->SetUp(SelectedCard());
    else if (currentTab_ == CardTab::LevelUp)
        levelUpView->SetUp(SelectedCard());
    else if (currentTab_ == CardTab::Refine && Picks())
        refineView->UpdateRefineParam(PickedCards());
    else if (currentTab_ == CardTab::Refine)
        refineView->Setup(SelectedCard());
}

void CardWindow::OnChangeRefineMode() {
    materialSerialList_.clear();
    ShowList();
}

void CardWindow::OnRarityUp() {
    if (auto* cell = CurrentSelectingCell())
        cell->PlayEffect(Norwend::EffectID::CardLevelUp);
}

// ---- The list

std::vector<UICardListCell*> CardWindow::Cells() const {
    std::vector<UICardListCell*> cells;
    for (auto* object : rows_.Cells())
        cells.push_back(&object->Get<UICardListCell>());
    return cells;
}
UICardListCell* CardWindow::GetListCellFirst() const {
    for (auto* cell : Cells())
        if (cell->CardSerial())
            return cell;
    return nullptr;
}
UICardListCell* CardWindow::CurrentSelectingCell() const {
    const auto selected = SelectedCard();
    for (auto* cell : Cells())
        if (selected && cell->CardSerial() == selected->Serial)
            return cell;
    return nullptr;
}

// Decks are filled from it only while a place is chosen; the cards that lie in the deck come last then.
void CardWindow::ShowCards(bool fromStart) {
    const bool isFormation = currentTab_ == CardTab::Formation;
    UIUtility::SetActive(cardListArea, !isFormation || formationView->IsEditing());
    const auto& filter = InventoryFilterModel::Get().Card;
    filterButton->UpdateButtonView(filter.IsFiltering());
    CardSorting::Cards cards;
    for (const auto& [serial, card] : Model::Get().CardInventoryDic)
        cards.push_back(card);
    cards = CardSorting::Filter(cards, filter);
    CardSorting::Sort(cards, sortButton->SortKey());
    Serials serials;
    if (isFormation) {
        if (const auto deck = formationView->Info())
            std::stable_partition(cards.begin(), cards.end(),
                                  [&](const Card& card) { return !deck->IsUsing(card->Serial); });
        serials.push_back(0);
    }
    for (const auto& card : cards)
        serials.push_back(card->Serial);

    if (serials == listed_) {  // nothing moves
        for (auto* cell : Cells())
            DrawCell(*cell, cell->CardSerial());
        return;
    }
    listed_ = serials;
    rows_.Show(
        *table, listCell, std::move(serials),
        [this](UICardListCell& cell, std::uint32_t serial) { DrawCell(cell, serial); }, fromStart);
}

void CardWindow::DrawCell(UICardListCell& cell, std::uint32_t serial) {
    const auto card = Model::Get().GetCardInfo(serial);
    UICardListCell::Remarks remarks{.sortKey = sortButton->SortKey()};
    if (card) {
        remarks.disableText = DisableTextOf(*card);
        if (Picks()) {
            remarks.isFavorite = card->IsFavorite;
            remarks.isEnableCollider = !card->IsFavorite && remarks.disableText.empty();
        }
    }
    cell.SetUp(card, {this, &CardWindow::OnTapCell}, remarks);
    ShowPick(cell);
}

std::string CardWindow::DisableTextOf(const CardInventoryInfo& card) const {
    const auto deck = currentTab_ == CardTab::Formation ? formationView->Info() : nullptr;
    if (deck ? deck->IsUsing(card.Serial)
             : isCardSellMode_ && BattleFormationModel::GetBattleFormationModel().IsUsingCard(card.Serial))
        return TextOf("DIC_CARD_CELL_DISABLE_USED");
    const auto target = refineView->Target();
    if (currentTab_ == CardTab::Refine && refineView->mode() != UICardRefine::Mode::SelectTarget && target)
        return WhyNoMaterial(card, *target);
    return "";
}

std::string CardWindow::WhyNoMaterial(const CardInventoryInfo& card, const CardInventoryInfo& target) const {
    if (card.Serial == target.Serial)
        return TextOf("DIC_CARD_REFINE_TARGET");
    if (BattleFormationModel::GetBattleFormationModel().IsUsingCard(card.Serial))
        return TextOf("DIC_CARD_CELL_DISABLE_USED");
    if (OrEmpty(card.Data).baseCode != OrEmpty(target.Data).baseCode)
        return TextOf("DIC_CARD_REFINE_NOT_SAME_BASE_CODE");
    if (target.RefinePoint >= OrEmpty(target.Data).refinePointMax && target.ParameterBonus >= card.ParameterBonus)
        return TextOf("DIC_CARD_REFINE_NOT_ENOUGH_BONUS");
    if (target.Rarity() < card.Rarity())
        return TextOf("DIC_CARD_REFINE_EXCESS_RARITY");
    return "";
}

// ---- Filter, search and order

void CardWindow::OnTapOpenFilter() {
    UICardFilterWindow::Create({this, &CardWindow::ShowList});
}
void CardWindow::OnTapNameSearchButton() {
    auto& name = InventoryFilterModel::Get().Card.NameFilter;
    if (name == nameSearchField->Value())
        return;
    name = nameSearchField->Value();
    ShowList();
}
void CardWindow::OnChangeSort() {
    sortButton->OnChange();
    ShowList();
}
void CardWindow::OnTapChangeSortOrder() {
    sortButton->OnChangeSortOrder();
    ShowList();
}
