/*
 * Fills a titled, scrollable grid with a cell for each character and passes on the one whose cell
 * is clicked.
 */
#include "UICharacterSelectIconWindow.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "ui/features/character/UICharacterCellBase.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICharacterSelectIconWindow);

void UICharacterSelectIconWindow::Setup(const std::string& windowTitle, const Characters& characters,
                                        const Callback<Character>& onClickAction) {
    windowTitleLabel->text = windowTitle;
    cells_.Show(grid, cellPrefab, characters, [&](UICharacterCellBase& cell, const Character& character) {
        // Copies the callback and the character, as both references may end before the click.
        cell.SetUp(*character, {this, [=](UICharacterCellBase&) { onClickAction(character); }});
        // Without a callback there is nothing to call, so the button is off.
        cell.SetButtonActive(static_cast<bool>(onClickAction));
    });
    scrollView->ResetPosition();
}
