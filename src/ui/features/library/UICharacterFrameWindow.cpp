#include "UICharacterFrameWindow.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICharacterFrameCell);
COMPONENT(UICharacterFrameWindow);

void UICharacterFrameCell::Setup(std::uint64_t code) {
    itemCode_ = code;
    const auto item = Norwend::Zoz::ItemTableHelper::GetStackItem(code);
    UIUtility::SetActive(noneLabel, !item);
    GetObject().name = item ? item->name.Str() : "";  // scripts press by name
    if (item)
        icon->Setup(*item);
    else
        icon->Clear();
}

void UICharacterFrameCell::Reflesh() {
    icon->Clear();
}

void UICharacterFrameWindow::Setup(const std::vector<std::uint64_t>& itemDatas, const std::string& key) {
    UIUtility::DeleteObjects(createCells_);
    titleLabel->text = Norwend::Zoz::TextOf(key);
    for (const std::uint64_t code : itemDatas) {
        auto& cell = *UIUtility::InstantiateGetComponent<UICharacterFrameCell>(grid, cellBase);
        cell.Setup(code);
        cell.OnTapCell = {this, &UICharacterFrameWindow::Choose};
        createCells_.emplace_back(cell);
    }
    cellBase->Setup(noFrameIconCode);
    cellBase->OnTapCell = {this, [this](std::uint64_t) { Choose(0); }};
    grid->Reposition();
    scrollView->ResetPosition();
}

void UICharacterFrameWindow::Choose(std::uint64_t code) {
    OnTapCell.Raise(code);
    Close();
}

void UICharacterFrameWindow::Close() {
    UIUtility::DeleteObjects(createCells_);
    cellBase->Reflesh();
    WindowBase::Close();
    ClearAction();
    OnTapCell.Clear();
}
