/*
 * Declares a window that shows the characters handed to Setup, under a title of the caller's
 * choice, and reports clicks through an optional callback.
 */
#pragma once
#include "engine/Callback.h"
#include "masterdata/Rows.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Grid;
class Label;
class ScrollView;
class UICharacterCellBase;

// Some characters out of the tables: to choose one of them, or only to look at.
class UICharacterSelectIconWindow : public WindowBase {
public:
    using Character = Ptr<const NorwendData::CharacterData>;
    using Characters = Norwend::Zoz::Rows<NorwendData::CharacterData>;
    Bound<Label> windowTitleLabel{"windowTitleLabel"};
    Bound<::Grid> grid{"grid"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UICharacterCellBase> cellPrefab{"cellPrefab"};

    // Leaving out onClickAction makes a list only to look at, with the buttons of its cells turned
    // off.
    void Setup(const std::string& windowTitle, const Characters& characters,
               const Callback<Character>& onClickAction = {});

private:
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UICharacterSelectIconWindow::OnClickClose};
    // Builds the cells in grid from cellPrefab.
    CellList<UICharacterCellBase> cells_;
};
