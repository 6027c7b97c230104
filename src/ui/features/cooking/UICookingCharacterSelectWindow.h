#pragma once
#include "core/WindowIndex.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/features/library/UICharacterCell.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class UICharacterLibraryPaginationToggle;

// Chooses who eats: one of the heroes, and where the player has several styles of him, one of these.
class UICookingCharacterSelectWindow : public WindowBase {
public:
    using Character = Shared<Norwend::Models::CharacterInventoryInfo>;
    using Entry = UICharacterCell::Entry;
    struct Choice {
        bool needsHistory = false;  // only those who have eaten here before
        Func<bool, const Character&> isTaken;
        Callback<const Character&> onChosen;
    };
    static void Open(const Choice& choice);
    // For a place at the table. When nobody else can eat today, the player is told so.
    static void OpenForMeal(const Callback<const Character&>& onChosen);

private:
    using Toggle = UICharacterLibraryPaginationToggle;
    using Entries = std::vector<Entry>;

    void Setup(const Choice& choice);
    void SetSpecies(std::uint32_t species);
    void Show(const Entries& heroes);
    void FitList(std::size_t heroes);  // 0: there are many
    Entries OwnHeroes() const;         // those who could sit there
    std::vector<Character> CandidatesOf(const Entry& entry) const;
    void ShowEntry(UICharacterCell& cell, const Entry& entry);
    void OnClickCell(const Entry& entry);
    void Choose(const Character& character);
    void OnClickClose() { Close(); }

    Bound<CarouselTableView> tableView{"tableView"};
    Template<UICharacterCell> cellTemplate{"cellTemplate"};
    Bound<Label> countLabel{"countLabel"};
    BoundList<Toggle> speciesToggles{"speciesToggles", 8};
    BackHandler onClickClose_{"OnClickClose", this, &UICookingCharacterSelectWindow::OnClickClose};
    WhileShown screen_{this, {WindowIndex::CookingPresetSelectWindow}};

    TableRows<Entry, UICharacterCell> rows_;
    Choice choice_;
    std::uint32_t species_ = 1;  // the last one that was looked at
};
