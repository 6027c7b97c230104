/*
 * Declares two windows in which the player picks a character. In the first, both public setups
 * take a callback and two tests; the protected Setup takes a third test and a sort type as well. A
 * tapped cell hands its own character to Select, and CanChoose answers from the stored disable
 * test. What is picked first, the text on an icon, how the chosen one is shown and how the table
 * is refreshed are virtual, so a derived window can change them without touching the private
 * handlers. The second window is separate: it has a grid of cells and reports master data.
 */
#pragma once
#include "core/WindowIndex.h"
#include "engine/Callback.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class CharacterSortButton;
class ScrollView;
class Grid;
class UICharacterStats;
class UIFilterButton;

// Lets the player choose one of his characters, and look at what each can do before.
class UIInventorySelectCharacterWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using OnSelect = Callback<const Shared<Character>&>;
    using Test = Func<bool, const Character&>;

    // Whom `disableMask` names can't be chosen; those for whom `sortOrderByAsc` holds stand at the end.
    void SetupStatusArea(const OnSelect& onSelectCharacter, const Test& disableMask, const Test& sortOrderByAsc);
    void SetupEventTrade(const OnSelect& onSelectCharacter, const Test& disableMask,
                         const Test& sortOrderByAsc);  // beasts alone
    void SetWindowTitle(const std::string& title);

protected:
    using InventorySortType = Norwend::Models::InventorySortType;

    // Takes two things more than the public setups: `contains`, a further test on a character, and
    // the sort type. Being protected, it is open to derived windows that want their own tests.
    void Setup(const OnSelect& onSelectCharacter, const Test& disableMask, const Test& order, const Test& contains,
               InventorySortType type);
    // The mask is negated: a test that returns true bars the character. The test runs anew on each
    // call, so the answer follows whatever it looks at.
    bool CanChoose(const Character& character) const { return !onDisableMask(character); }
    virtual Shared<Character> FirstChoice() const;
    virtual std::string FrontTextOf(const Character& character) const;  // over his icon; empty: none
    virtual void ShowCharacter(const Shared<Character>& character);     // who is chosen
    virtual void RefreshTable();

    Bound<CharacterSortButton> sortButton{"sortButton"};
    std::vector<Shared<Character>> characters;  // that are listed

private:
    void Opened() override;
    void ShowCharacters();
    void ShowCell(UICharacterCellLarge& cell, const Shared<Character>& character);
    // The cell carries its character, so a tap needs no index into `characters` and doesn't depend
    // on their order.
    void OnTapCell(UICharacterCellBase& cell) { Select(cell.characterInfo); }
    void Select(const Shared<Character>& character);
    void OnSortButtonChange();
    void OnChangeSortOrder();
    void OnClickOpenFilterWindow();
    void OnFilterClosed(WindowBase& window);
    void OnClickSelectedCharacter();
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UICharacterCellLarge> cellPrefab{"cellPrefab"};
    Bound<UIFilterButton> filterButton{"filterButton"};
    Bound<Button> selectButton{"selectButton"};
    Bound<SceneObject> rightUIRoot{"rightUIRoot", Absent};
    Bound<UICharacterStats> statusView{"statusView", Absent};
    using Me = UIInventorySelectCharacterWindow;
    Handler onSort_{"OnSortButtonChange", this, &Me::OnSortButtonChange, Absent};
    Handler onOrder_{"OnChangeSortOrder", this, &Me::OnChangeSortOrder, Absent};
    Handler onFilter_{"OnClickOpenFilterWindow", this, &Me::OnClickOpenFilterWindow, Absent};
    Handler onSelect_{"OnClickSelectedCharacter", this, &Me::OnClickSelectedCharacter, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {WindowIndex::CharacterTradeRegister}};

    TableRows<Shared<Character>, UICharacterCellLarge> rows_;
    // A handle of its own, apart from the entries in `characters`.
    Shared<Character> selectedCharacterInfo;
    OnSelect onSelectCharacter_;
    Test onDisableMask, sortOrderByAsc_, onContains;
    InventorySortType sortType{};
};

// The legendary heroes that there are, to choose one.
class UILegendaryCharacterListWindow : public WindowBase {
public:
    // The callback gets a CharacterData by reference, not the Shared<Character> that the window
    // above hands on.
    void SetupLegendaryHeros(const Callback<const NorwendData::CharacterData&>& onClickIconAction);

private:
    void OnClickClose() { Close(); }
    Bound<Grid> table{"table"};
    Template<UICharacterCellLarge> cellPrefab{"cellPrefab"};
    BackHandler onClickClose_{"OnClickClose", this, &UILegendaryCharacterListWindow::OnClickClose};
    CellList<UICharacterCellLarge> heroes_;
};
