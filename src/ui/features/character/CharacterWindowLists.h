#pragma once
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/widgets/TableRows.h"

class CharacterSortButton;
class CharacterWindow;
class InputField;
class ScrollView;
class Toggle;
class UIFilterButton;
class WindowBase;

namespace Norwend::Models {
class ColosseumFormationTeam;
}

// Who is listed in the character window, and who of them is chosen: as large cells, or as small ones beside the model.
class CharacterWindowLists : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Characters = std::vector<Shared<Character>>;
    using InventorySortKey = Norwend::Models::InventorySortKey;
    using InventorySortType = Norwend::Models::InventorySortType;

    Bound<SceneObject> switchDisplayStyleButton{"switchDisplayStyleButton", Absent};  // with both toggles

    // ---- The list. It is built anew by these; `reposition`: from its beginning.
    void Begin();                               // the window opens
    void SetupCharacterLists(bool reposition);  // without it, everybody keeps his place
    void ResetCharacterLists(bool reposition);
    void ResetCells();  // another order, filter or name; on the tab of teams theirs, too
    void UpdateResetCaharcterLists(const Characters& updated);
    void ClearAndEnableCharacterListAreas(InventorySortType sortType,
                                          const Shared<Character>& chosen = nullptr);  // before a tab fills its panel
    void UpdateCellsShowStatus();                                                      // another mark
    void UpdateCellBadges();
    InventorySortKey GetSortKey() const;

    // ---- Who is chosen
    const Shared<Character>& ActiveCharacter() const { return active_; }  // null when there is nobody
    std::uint32_t ActiveSerial() const { return active_ ? active_->Serial : 0; }
    void SetActiveCharacter(std::uint32_t serial);  // the first one, where nobody listed has it
    void SetActiveCharacter(const Shared<Character>& character);
    void ActivateActiveCharacterCell();  // shows him, also in the list
    void ReSetActiveCharacter(std::uint32_t serial);
    void ChangeSelectCharacter(std::uint64_t baseCharacterCode);  // when somebody listed has it
    SceneObject* ActiveCell() const;

    // ---- Its two forms
    bool IsListView() const { return isListView; }
    void ToggleToSpecificCharacterListView(bool toggleListView);
    void ToggleToCharacterListView() { ToggleToSpecificCharacterListView(true); }
    void SwitchToSmallCellCharacterListMode() { ToggleToSpecificCharacterListView(false); }
    void ShowAreas();  // of the present form; none on the tab of teams
    std::vector<UICharacterCellLarge*> GetCharacterCellLarges() const;

    // ---- Narrowing
    void RefreshFilterButton();
    void SetFilterButtonActive(bool active);
    void SetSortButtonActive(bool active);
    void UpdateCellsByNameFilter(const std::string& name);
    void ResetCellsByNameFilter();  // nobody is looked for by name any more

    // ---- Others' characters in place of the player's own
    void SetupSelectDuel(const Characters& characters);
    void SetupCharacterRanking(const Shared<Character>& character);
    void SetupColosseumCharacterLists(std::uint32_t activeSerial, const Norwend::Models::ColosseumFormationTeam& team);
    const Characters& SpecialCharacters() const { return special_; }

    void EnableLibrarySwitchButton(bool enable);  // to the collection, and to the same character in it
    bool HasLibrarySwitchButton() const;

private:
    struct Form {
        Bound<ScrollView>& scroll;
        Bound<CarouselTableView>& view;
    };

    void OnWake() override;
    void OnLateFrame() override;
    CharacterWindow& Window() const;
    Form& Shown() { return isListView ? large_ : small_; }
    const Form& Shown() const { return isListView ? large_ : small_; }
    bool IsOnTeams() const;
    void CollectCharacters();
    void ShowLists(bool reposition);
    void ScrollToActiveCharacter();
    void ShowCells(bool reposition);
    std::vector<UICharacterCellBase*> Cells() const;
    void ShowCell(UICharacterCellBase& cell, const Shared<Character>& character);
    void ShowBadges(UICharacterCellBase& cell) const;
    void OnTapCell(UICharacterCellBase& cell);
    void OnChangeStyle(const Shared<Character>& character);
    void ShowSpecial(const Characters& characters, std::uint32_t activeSerial);
    void SwitchDisplayMode();
    void OnDragStarted();
    void OnSortButtonChange();
    void OnChangeSortOrder();
    void AfterSorting(InventorySortKey before);
    void OnClickOpenFilterWindow();
    void OnFilterClosed(WindowBase& window);
    void OnClickSearchNames();
    void OnClickSearchNameButton();
    void SwitchLibraryMode();

    Bound<SceneObject> characterListArea{"characterListArea"};
    Bound<ScrollView> characterListScroll{"characterListScroll"};
    Bound<CarouselTableView> largeCelltableView{"largeCelltableView"};
    Template<UICharacterCellLarge> largeCharacterCellBase{"largeCharacterCellBase"};
    Bound<SceneObject> characterSingleDisplayArea{"characterSingleDisplayArea"},
        characterThumbnailScrollArea{"characterThumbnailScrollArea"};
    Bound<ScrollView> characterThumbnailScroll{"characterThumbnailScroll"};
    Bound<CarouselTableView> smallCelltableView{"smallCelltableView"};
    Template<UICharacterCellSmall> smallCharacterCellBase{"smallCharacterCellBase"};
    Bound<::Toggle> listViewToggle{"listViewToggle"}, singleViewToggle{"singleViewToggle"};
    Bound<SceneObject> narrowingRoot{"narrowingRoot", Absent};  // order, filter, names and form
    Bound<CharacterSortButton> characterSortButton{"characterSortButton"};
    Bound<UIFilterButton> filterButtonRoot{"filterButtonRoot"};
    Bound<InputField> searchNamesInputLargeCell{"searchNamesInputLargeCell"};
    Bound<SceneObject> searchNameButton{"searchNameButton"};  // in its place beside a single character
    Bound<SceneObject> switchLibraryButton{"switchLibraryButton", Absent};
    Handler switchDisplayMode_{"SwitchDisplayMode", this, &CharacterWindowLists::SwitchDisplayMode, Absent},
        onSort_{"OnSortButtonChange", this, &CharacterWindowLists::OnSortButtonChange, Absent},
        onOrder_{"OnChangeSortOrder", this, &CharacterWindowLists::OnChangeSortOrder, Absent},
        onFilter_{"OnClickOpenFilterWindow", this, &CharacterWindowLists::OnClickOpenFilterWindow, Absent},
        onSearch_{"OnClickSearchNames", this, &CharacterWindowLists::OnClickSearchNames, Absent},
        onSearchButton_{"OnClickSearchNameButton", this, &CharacterWindowLists::OnClickSearchNameButton, Absent},
        onLibrary_{"SwitchLibraryMode", this, &CharacterWindowLists::SwitchLibraryMode, Absent};

    static inline bool isListView = false;  // as the player has chosen it last, for the whole run
    Form large_{characterListScroll, largeCelltableView}, small_{characterThumbnailScroll, smallCelltableView};
    TableRows<Shared<Character>, UICharacterCellLarge> largeRows_;
    TableRows<Shared<Character>, UICharacterCellSmall> smallRows_;
    Vector2 shownIn_;  // the screen that he was brought into view for
    Characters characters_, special_;
    Shared<Character> active_;
    bool isNobodyWanted_ = false;  // the window has just opened, and neither the player nor who opened it has chosen
    InventorySortType sortType_ = InventorySortType::Default;
};
