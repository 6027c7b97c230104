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
    while (cellPool_.size() < characters.size())
        cellPool_.emplace_back(*UIUtility::Instantiate(grid, cellPrefab));
    for (std::size_t i = 0; i < cellPool_.size(); ++i) {
        auto& cell = *cellPool_[i];
        UIUtility::SetActive(cell, i < characters.size());
        if (i >= characters.size())
            continue;
        cell.ResetData();
        cell.ClearOnTapEvent();
        cell.SetUp(*characters[i], {this, [onClickAction, character = characters[i]](UICharacterCellBase&) {
                                        onClickAction(character);
                                    }});
        cell.SetButtonActive(static_cast<bool>(onClickAction));
    }
    grid->Reposition();
    scrollView->ResetPosition();
}
