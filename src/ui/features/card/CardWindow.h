#pragma once
#include "UICardRefine.h"
#include "core/WindowIndex.h"
#include "engine/Event.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class CardSortButton;
class InputField;
class Label;
class Toggle;
class UICardFormationSelectSlot;
class UICardLevelUp;
class UICardListCell;
class UICardSell;
class UICardStatus;
class UIFilterButton;
class UIMenuTutorialButton;

namespace Norwend::Models {
class BattleFormationTeam;
}

// The player's cards: a list of them on the left, and a tab for each thing that can be done with them. Instead of the
// tabs there may be a sale. Everybody here knows cards by their serials, since the inventory may make them anew.
class CardWindow : public WindowBase {
public:
    enum class CardTab { Formation, Status, LevelUp, Refine };
    using Card = Shared<Norwend::Models::CardInventoryInfo>;
    using Serials = std::vector<std::uint32_t>;
    using OnCloseWindow = Callback<std::uint32_t, std::uint32_t, const Serials&>;  // a deck, its main card, the others

    // ---- Opening
    static void OpenCardWindow(const Callback<WindowBase&>& windowCloseCallback = {});
    void SetUp(CardTab activeTab, std::uint32_t deckID = 0);  // 0: that of the active team
    void SetupFormation(std::uint32_t deckID, const OnCloseWindow& onCloseWindow);
    void SetupFormationFromCharacterWindow(std::uint32_t deckID, const OnCloseWindow& onCloseWindow);
    // A deck that belongs to the caller, who gets it back when the window closes.
    void SetupFormationTabForContents(const Norwend::Models::BattleFormationTeam& team,
                                      const OnCloseWindow& onCloseWindow);
    void SetUpTab(CardTab tab, std::uint32_t deckID = 0);

    // ---- What others look for
    CardTab CurrentTab() const { return currentTab_; }
    bool IsCardSellMode() const { return isCardSellMode_; }
    ::Toggle* GetTabToggle(CardTab tab) const { return tabToggles.Get(static_cast<std::size_t>(tab)); }
    std::vector<UICardListCell*> Cells() const;    // those of the list that are seen
    UICardListCell* GetListCellFirst() const;      // that has a card
    UICardListCell* CurrentSelectingCell() const;  // null while it isn't seen
    Bound<UICardFormationSelectSlot> formationView{"formationView"};
    Bound<UICardStatus> statsView{"statsView"};
    Bound<UICardLevelUp> levelUpView{"levelUpView"};
    Bound<UICardRefine> refineView{"refineView"};
    Bound<UICardSell> sellView{"sellView"};

    void Open() override;
    void Opened() override;
    void Closed() override;

private:
    using Model = Norwend::Models::ItemInventoryModel;
    void OnShown() override;
    void OnHidden() override;
    void OnUpdateInventoryCards() { Refresh(); }
    void OnCompleteRecvCardDelete();

    // ---- What is chosen
    Card SelectedCard() const;  // the first one, unless there is a choice; null without any card
    Serials* Picks();           // where several are chosen, in their order
    Norwend::Models::CardSorting::Cards PickedCards();
    void OnTapCell(UICardListCell& cell);
    void Pick(std::uint32_t serial);
    void ShowPick(UICardListCell& cell);

    // ---- What is shown
    void Refresh();
    void ShowCounts();
    void ShowPanel();
    void Teach() const;  // once, what the tab is for
    void ShowList() { ShowCards(true); }
    void ShowCards(bool fromStart);
    void DrawCell(UICardListCell& cell, std::uint32_t serial);
    std::string DisableTextOf(const Norwend::Models::CardInventoryInfo& card) const;
    std::string WhyNoMaterial(const Norwend::Models::CardInventoryInfo& card,
                              const Norwend::Models::CardInventoryInfo& target) const;

    // ---- Handlers
    void OnDragStarted();
    void OnTapTab();
    void OnTapClose() { Close(); }
    void OnTapOpenFilter();
    void OnTapNameSearchButton();
    void OnChangeSort();
    void OnTapChangeSortOrder();
    void OnTapSellButton();
    void OnChangeRefineMode();
    void OnRarityUp();
    void OnTapCharacterFormation();

    BoundList<::Toggle> tabToggles{"tabToggles", 4};
    Bound<SceneObject> tabContainer{"tabContainer"}, cardListArea{"cardListArea"};
    Bound<Label> goldLabel{"goldLabel"}, cardCountLabel{"cardCountLabel"};
    Bound<UIFilterButton> filterButton{"filterButton"};
    Bound<UIMenuTutorialButton> tutorialButton{"tutorialButton", Absent};
    Bound<CardSortButton> sortButton{"sortButton"};
    Bound<InputField> nameSearchField{"nameSearchField"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<CarouselTableView> table{"table"};
    Template<UICardListCell> listCell{"listCell"};
    Bound<Label> sellButtonLabel{"sellButtonLabel"};
    Bound<SceneObject> sellButton{"sellButton"};

    Handler onTapTab_{"OnTapTab", this, &CardWindow::OnTapTab, Absent};
    BackHandler onTapClose_{"OnTapClose", this, &CardWindow::OnTapClose};
    Handler onTapOpenFilter_{"OnTapOpenFilter", this, &CardWindow::OnTapOpenFilter, Absent};
    Handler onTapNameSearch_{"OnTapNameSearchButton", this, &CardWindow::OnTapNameSearchButton, Absent};
    Handler onChangeSort_{"OnChangeSort", this, &CardWindow::OnChangeSort, Absent};
    Handler onTapChangeSortOrder_{"OnTapChangeSortOrder", this, &CardWindow::OnTapChangeSortOrder, Absent};
    Handler onTapSellButton_{"OnTapSellButton", this, &CardWindow::OnTapSellButton, Absent};
    WhileShown screen_{this, {WindowIndex::CharacterWindow}};

    TableRows<std::uint32_t, UICardListCell> rows_;
    Serials listed_;  // 0: the place that empties one of the deck
    CardTab currentTab_ = CardTab::Status;
    std::uint32_t currentSelectSerial_ = 0;
    bool isCardSellMode_ = false, isOpenedFromCharacterWindow_ = false, isOpening_ = false;
    Serials materialSerialList_, selectingCardSerials_;
    OnCloseWindow onCloseWindow_;
};
