/*
 * Shows decks of cards as pages and lets the player fill or empty their places. It works either on
 * the teams' decks from the formation model or on a single deck of its own, and Info tells the
 * rest of the code which one is meant. An edit starts with a tap on a place, goes on with a card
 * from the list, which is only previewed, and reaches the deck when the player decides. EndEdit
 * brings each of these paths back to the base view.
 */
#include "UICardFormationSelectSlot.h"

#include "UICardDeckEffects.h"
#include "UICardFormationSlotsContainer.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Toggle.h"
#include "masterdata/CardBlessingData.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/DispatcherClient.h"
#include "sound/SoundManager.h"
#include "ui/features/library/UICharacterLibraryPaginationToggle.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(UICardFormationSelectSlot);

using namespace Norwend::Zoz;
using Norwend::Models::BattleFormationModel;
using Norwend::Models::CardSorting;
using Norwend::Models::ItemInventoryModel;

// ---- Which deck

Shared<UICardFormationSelectSlot::Deck> UICardFormationSelectSlot::Info() const {
    return ownDeck_ ? ownDeck_ : BattleFormationModel::GetBattleFormationModel().GetCardInfo(SelectedTeamFormationID());
}

// Deck ids count from 1 and pages from 0: id 3 opens page 2, and id 0 is taken as 1. ownDeck_ has
// to be cleared first, since ShowDecks and Info go by it.
void UICardFormationSelectSlot::SetUp(std::uint32_t deckId) {
    ownDeck_ = nullptr;
    UIUtility::SetActive(pageContainer, true);
    selectedTeamIndex_ = -1;  // whatever was shown before
    ShowDecks();
    const int index = static_cast<int>(std::max(deckId, 1u)) - 1;
    // The page is chosen before scrolling, so if the snap then reports that same page,
    // UpdateSelectPage finds nothing to do.
    UpdateSelectPage(index);
    ScrollTo(index);
}

// The deck is built from serials and lives only here, as page 0 without page buttons.
// UpdateSelectPage is passed by, so EndEdit is called directly to draw the base view.
void UICardFormationSelectSlot::Setup(std::uint32_t mainSerial, const std::vector<std::uint32_t>& subSerials) {
    ownDeck_ = std::make_shared<Deck>(1, mainSerial, subSerials);
    UIUtility::SetActive(pageContainer, false);
    selectedTeamIndex_ = 0;
    ShowDecks();
    ScrollTo(0);
    EndEdit();
}

void UICardFormationSelectSlot::UpdateSelectPage(int index) {
    if (index == selectedTeamIndex_)
        return;
    // Set before the calls below, which both read it. EndEdit also drops a choice begun on the
    // page just left.
    selectedTeamIndex_ = index;
    showFrontGroups_ = index < team_deck_group_display_count;
    ShowPages();
    EndEdit();
}

void UICardFormationSelectSlot::ShowPages() {
    auto& model = BattleFormationModel::GetBattleFormationModel();
    const int first = showFrontGroups_ ? 0 : team_deck_group_display_count;
    for (std::size_t i = 0; i < formationPageButtons.size(); ++i) {
        auto& button = formationPageButtons[i];
        // Were a group 5 pages long, the first button of the second group would stand for page 5
        // and read 6. Pages past the highest team are hidden, while locked ones stay visible but
        // pale.
        const int page = first + static_cast<int>(i);
        const bool exists = page < static_cast<int>(GameSettingsHelper::BattleFormationSettingTeamMax());
        button.GetObject().SetActive(exists);
        button.PageId = static_cast<std::uint32_t>(page);
        button.OnValueChange = {this, &UICardFormationSelectSlot::OnTapPage};
        button.label->text = std::to_string(page + 1);
        button.label->SetAlpha(model.IsTeamFormationUnclocked(page) ? 1 : 0.4f);
        button.toggle->Set(page == selectedTeamIndex_, false);
    }
    teamNameLabel->text = BattleFormationModel::GetTeamName(std::max(selectedTeamIndex_, 0));
}

// Only the buttons change; the chosen deck and an edit under way stay. If the chosen page is in
// the other group, no button is marked.
void UICardFormationSelectSlot::OnTapPageChanger() {
    showFrontGroups_ = !showFrontGroups_;
    ShowPages();
}

void UICardFormationSelectSlot::ScrollTo(int index) {
    if (auto* page = formationContainers.Get(static_cast<std::size_t>(index)))
        centerSnap->CenterOn(&page->GetObject());
}
// Turning pages by hand ends up in the same place as opening one by id. A null or unknown object
// matches no page and changes nothing.
void UICardFormationSelectSlot::OnCenter(SceneObject* page) {
    for (std::size_t i = 0; i < formationContainers.size(); ++i)
        if (&formationContainers[i].GetObject() == page)
            UpdateSelectPage(static_cast<int>(i));
}

// ---- What is shown

void UICardFormationSelectSlot::ShowView(const SceneObject* root) {
    for (const auto* view : {&objRootBase, &objRootChange, &objRootParam})
        UIUtility::SetActive(*view, view->Get() == root);
}

// All of them, since the player turns from one to the next.
void UICardFormationSelectSlot::ShowDecks() {
    const std::size_t count = ownDeck_ ? 1 : GameSettingsHelper::BattleFormationSettingTeamMax();
    for (std::size_t i = 0; i < formationContainers.size(); ++i) {
        UIUtility::SetActive(formationContainers.Get(i), i < count);
        if (i < count)
            ShowSlots(static_cast<int>(i));
    }
    // A single deck of its own has no page to turn to.
    scrollView->SetEnabled(!ownDeck_);
    pageGrid->Reposition();
}

void UICardFormationSelectSlot::ShowSlots(int index) {
    auto* page = formationContainers.Get(static_cast<std::size_t>(index));
    if (!page)
        return;
    auto& model = BattleFormationModel::GetBattleFormationModel();
    const auto deck = ownDeck_ ? ownDeck_ : model.GetCardInfo(static_cast<std::uint32_t>(index) + 1);
    page->SetUp(deck ? deck.get() : nullptr, {this, &UICardFormationSelectSlot::OnTapSlot});
    const auto lock = model.GetTeamFormationUnLockedInfo(index);
    // Locks belong to teams, so a deck of its own is never locked, and a team without lock
    // information counts as open.
    const bool isLocked = !ownDeck_ && lock && !lock->unLocked;
    page->SetDisable(isLocked, isLocked ? lock->unLockedDescription : "");
    // -1 means no frame: only the chosen page has one, and only during an edit.
    page->SetFrameActive(IsEditing() && index == selectedTeamIndex_ ? selectedSlot_ : -1);
}

void UICardFormationSelectSlot::ShowDeck() {
    ShowSlots(selectedTeamIndex_);
    const auto deck = Info();
    const auto sums = deck ? deck->GetTotalAddParameter() : Deck::TotalParameters();
    // Here the bonus is already added in: 300 hit points with a bonus of 45 read 345. The full
    // view keeps the two apart.
    const std::uint32_t values[] = {sums.Hp + sums.BHp, sums.PAtk + sums.BPAtk, sums.MAtk + sums.BMAtk,
                                    sums.PDef + sums.BPDef, sums.MDef + sums.BMDef};
    for (std::size_t i = 0; i < std::size(values); ++i)
        UIUtility::SetLabelText(miniStatusLabels.Get(i), AmountText(values[i]));
    const auto blessings = deck ? deck->GetBlessingList() : Deck::Blessings();
    miniBlessingLabel->text = blessings.empty() ? "" : blessings[0]->subName.Str();
    const auto isCard = [](const Card& card) { return card != nullptr; };
    UIUtility::EnableButton(removeAllButton, deck && std::ranges::any_of(deck->CardInfos(), isCard));
}

// Also runs when the server sends card formations, so it must not break off an edit: the
// comparison and its button are worked out again from the deck as it is now.
void UICardFormationSelectSlot::Refresh() {
    ShowDecks();
    ShowDeck();
    if (IsEditing())
        ChangeParameterView();
}

void UICardFormationSelectSlot::OnTapTotalParameter() {
    // EndEdit comes first because it switches to the base view, which would otherwise cover up the
    // one chosen below.
    EndEdit();
    if (const auto deck = Info()) {
        total->Show(*deck);
        ShowView(objRootParam.Get());
    }
}

// ---- Filling a place

void UICardFormationSelectSlot::OnTapSlot(int index) {
    const auto deck = Info();
    if (!deck)
        return;
    SoundManager::OneShotSE(Sound::SEID::Selected);
    // The edit's state must be complete before Refresh, which draws the frame and the comparison
    // from it. The place's own card is the first choice, so at first nothing differs and the
    // button is grey.
    editStatus_ = EditStatus::RightSlotTapped;
    selectedSlot_ = index;
    const auto card = deck->CardInfos().at(static_cast<std::size_t>(index));
    selectedCardSerial_ = card ? card->Serial : 0;
    ShowView(objRootChange.Get());
    Refresh();
    OnChangeEdit.Raise();
}

// A null card stands for emptying the place. Nothing in the deck changes yet.
void UICardFormationSelectSlot::OnTapCardListCell(const Card& card) {
    if (!IsEditing())
        return;
    SoundManager::OneShotSE(Sound::SEID::Selected);
    editStatus_ = card ? EditStatus::LeftCard : EditStatus::LeftRemove;
    selectedCardSerial_ = card ? card->Serial : 0;
    ChangeParameterView();
}

void UICardFormationSelectSlot::ChangeParameterView() {
    const auto deck = Info();
    if (!deck)
        return EndEdit();
    const auto card = ItemInventoryModel::Get().GetCardInfo(selectedCardSerial_);
    before->Show(*deck);
    after->ShowAfter(*deck, selectedSlot_, card);
    const bool isFilled = deck->CardInfos().at(static_cast<std::size_t>(selectedSlot_)) != nullptr;
    // A card already in the deck is refused, even for its own place. If the place holds serial 40,
    // then 40 is refused, 55 is accepted unless it sits elsewhere in the deck, and removal is
    // accepted because the place is filled. A chosen card that has left the inventory comes back
    // null and is refused too.
    const bool canChange = card ? !deck->IsUsing(card->Serial) : isFilled && editStatus_ == EditStatus::LeftRemove;
    WhyGrey::EnableButton(changeDecideButton, canChange, card ? "DIC_WHY_CARD_IN_TEAM" : "DIC_WHY_CHOOSE_CARD");
}

void UICardFormationSelectSlot::OnTapChangeDecide() {
    const auto deck = Info();
    if (!deck || editStatus_ == EditStatus::None || editStatus_ == EditStatus::RightSlotTapped)
        return;
    // Changes to a deck of its own stay in that object; the caller gets them later.
    const bool isSent = !ownDeck_;
    if (editStatus_ == EditStatus::LeftRemove) {
        deck->Remove(selectedSlot_, isSent);
    } else {
        const auto card = ItemInventoryModel::Get().GetCardInfo(selectedCardSerial_);
        // Looked up and checked again, since inventory or deck may have changed since the preview.
        // The edit then stays open.
        if (!card || deck->IsUsing(card->Serial))
            return;
        deck->Change(selectedSlot_, card, isSent);
    }
    EndEdit();
}

void UICardFormationSelectSlot::EndEdit() {
    // Cleared before ShowDeck, so that the page is drawn without a frame. OnChangeEdit is raised
    // even if no edit was under way.
    editStatus_ = EditStatus::None;
    ShowView(objRootBase.Get());
    ShowDeck();
    OnChangeEdit.Raise();
}

// ---- The whole deck

void UICardFormationSelectSlot::RemoveAll() {
    if (const auto deck = Info())
        deck->RemoveAll(!ownDeck_);
    EndEdit();
}
SceneObject* UICardFormationSelectSlot::MainSlot() const {
    const auto* page = formationContainers.Get(static_cast<std::size_t>(selectedTeamIndex_));
    return page ? &page->slotCells[0].GetObject() : nullptr;
}

void UICardFormationSelectSlot::OnTapAutoSelect() {
    const auto deck = Info();
    auto& model = BattleFormationModel::GetBattleFormationModel();
    if (!deck || (!ownDeck_ && !model.IsTeamFormationUnclocked(selectedTeamIndex_)))
        return;
    CardSorting::Cards cards;
    for (const auto& [serial, card] : ItemInventoryModel::Get().CardInventoryDic)
        cards.push_back(card);
    CardSorting::Sort(cards, Norwend::Models::CardSortKey::TotalParameterDesc);
    // Emptied first, so that no earlier card stays in a place the loop doesn't reach: with three
    // cards only places 0 to 2 are filled, the strongest in 0. The steps are kept local, and a
    // team's deck is then sent as a whole by one Commit.
    deck->RemoveAll(false);
    for (int i = 0; i <= Deck::SubCardMax && i < static_cast<int>(cards.size()); ++i)
        deck->Change(i, cards[static_cast<std::size_t>(i)], false);
    if (!ownDeck_)
        deck->Commit();
    EndEdit();
}

void UICardFormationSelectSlot::OnTapCharacterFormationButton() {
    EndEdit();
    OnTapCharacterFormation.Raise();
}

// ---- What the server says to it

void UICardFormationSelectSlot::OnShown() {
    // Followed before the check for a receiver, so that turning pages works without one.
    Follow(centerSnap->onCenter, &UICardFormationSelectSlot::OnCenter);
    if (!NetworkManager::ExistReceiver())
        return;
    auto& receiver = NetworkManager::GetInstance()->GetReceiver();
    Follow(receiver.A2C_response_formation_card_information, &UICardFormationSelectSlot::Refresh);
}
void UICardFormationSelectSlot::OnHidden() {
    // Just the state is dropped; the views are set right by the next SetUp or Setup, which end in
    // EndEdit.
    editStatus_ = EditStatus::None;
}
