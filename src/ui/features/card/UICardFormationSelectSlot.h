#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "models/formation/BattleFormationCardInfo.h"
#include "protocol/Forward.h"

class Button;
class CenterOnChild;
class Grid;
class Label;
class ScrollView;
class UICardDeckEffects;
class UICardFormationSlotsContainer;
class UICharacterLibraryPaginationToggle;

// Fills the decks, one for each team: the player taps a place, then a card of the list beside it, and sees what would
// change before he decides. Each change of a stored deck is sent at once; a deck of the caller's own stays here.
class UICardFormationSelectSlot : public NorwendBehaviour {
public:
    using Deck = Norwend::Models::BattleFormationCardInfo;
    using Card = Deck::Card;
    enum class EditStatus { None, RightSlotTapped, LeftCard, LeftRemove };
    static constexpr int team_deck_group_display_count = 6;  // that have a button at a time

    Bound<Button> characterFormationButton{"characterFormationButton"}, changeDecideButton{"changeDecideButton"};
    Event<> OnChangeEdit;  // a place is being filled, or no more
    Event<> OnTapCharacterFormation;

    void SetUp(std::uint32_t deckId);
    void Setup(std::uint32_t mainSerial, const std::vector<std::uint32_t>& subSerials);  // of the caller's own
    void Refresh();                                                                      // the cards have changed
    void OnTapCardListCell(const Card& card);                                            // null: none there any more
    void EndEdit();
    void RemoveAll();               // from the deck that is seen
    SceneObject* MainSlot() const;  // of that deck

    Shared<Deck> Info() const;  // null without one
    bool IsEditing() const { return editStatus_ != EditStatus::None; }
    EditStatus Status() const { return editStatus_; }
    bool IsChosen(std::uint32_t serial) const {  // in the list, for the place that is being filled; 0: to empty it
        return editStatus_ > EditStatus::RightSlotTapped && serial == selectedCardSerial_;
    }
    std::uint32_t SelectedTeamFormationID() const { return static_cast<std::uint32_t>(selectedTeamIndex_) + 1; }
    void UpdateSelectPage(int index);

private:
    using Records = std::vector<Norwend::Network::mission_protocol::formation_card_struct>;
    void OnShown() override;
    void OnHidden() override;

    void ShowPages();
    void ScrollTo(int index);
    void OnCenter(SceneObject* page);
    void ShowDecks();
    void ShowDeck();
    void ShowSlots(int index);
    void ShowView(const SceneObject* root);
    void ChangeParameterView();
    void OnTapPage(std::uint32_t page) { ScrollTo(static_cast<int>(page)); }
    void OnTapPageChanger();
    void OnTapSlot(int index);
    void OnTapChangeDecide();
    void OnTapChangeCancel() { EndEdit(); }
    void OnTapAutoSelect();
    void OnTapTotalParameter();
    void OnTapCloseTotalParameter() { EndEdit(); }
    void OnTapCharacterFormationButton();

    Bound<SceneObject> pageContainer{"pageContainer"};
    BoundList<UICharacterLibraryPaginationToggle> formationPageButtons{"formationPageButtons", 6};
    Bound<Label> teamNameLabel{"teamNameLabel"};
    BoundList<UICardFormationSlotsContainer> formationContainers{"formationContainers", 12};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Grid> pageGrid{"pageGrid"};
    Bound<CenterOnChild> centerSnap{"centerSnap"};
    Bound<SceneObject> objRootBase{"objRootBase"}, objRootChange{"objRootChange"}, objRootParam{"objRootParam"};
    BoundList<Label> miniStatusLabels{"miniStatusLabels", 5};
    Bound<Label> miniBlessingLabel{"miniBlessingLabel"};
    Bound<Button> removeAllButton{"removeAllButton"};
    Bound<UICardDeckEffects> before{"before"}, after{"after"}, total{"total"};

    Handler onTapPageChanger_{"OnTapPageChanger", this, &UICardFormationSelectSlot::OnTapPageChanger};
    Handler onTapChangeDecide_{"OnTapChangeDecide", this, &UICardFormationSelectSlot::OnTapChangeDecide};
    Handler onTapChangeCancel_{"OnTapChangeCancel", this, &UICardFormationSelectSlot::OnTapChangeCancel};
    Handler onTapAllRemove_{"OnTapAllRemove", this, &UICardFormationSelectSlot::RemoveAll};
    Handler onTapAutoSelect_{"OnTapAutoSelect", this, &UICardFormationSelectSlot::OnTapAutoSelect};
    Handler onTapTotalParameter_{"OnTapTotalParameter", this, &UICardFormationSelectSlot::OnTapTotalParameter};
    Handler onTapCloseTotalParameter_{"OnTapCloseTotalParameter", this,
                                      &UICardFormationSelectSlot::OnTapCloseTotalParameter};
    Handler onTapCharacterFormationButton_{"OnTapCharacterFormationButton", this,
                                           &UICardFormationSelectSlot::OnTapCharacterFormationButton};

    Shared<Deck> ownDeck_;  // of the caller; else the stored ones are shown
    int selectedTeamIndex_ = 0;
    bool showFrontGroups_ = true;
    EditStatus editStatus_ = EditStatus::None;
    int selectedSlot_ = 0;                  // while a place is being filled
    std::uint32_t selectedCardSerial_ = 0;  // what is to come there
};
