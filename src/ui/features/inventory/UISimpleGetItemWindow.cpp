/*
 * Shows received items in a window that builds its cells once it has opened. Show gets the window
 * from WindowManager and calls the full Play on it; the two shorter Play overloads prepare their
 * arguments and end there too. That Play stores the items before it calls Open, because Opened
 * starts ShowCells, which reads them from ItemDic. OnHidden removes the cells and ends the effect.
 */
#include "UISimpleGetItemWindow.h"

#include <fmt/format.h>

#include "UISimpleGetItemCell.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"

using namespace Norwend::Zoz;

COMPONENT(UISimpleGetItemWindow);

void UISimpleGetItemWindow::Show(const Counts& items, const std::string& title, const std::string& description,
                                 const std::string& descriptionDetail, std::optional<std::uint32_t> useRewardEffectID) {
    // Captures copies of the arguments, so the callback stays valid even if it runs after Show has
    // returned.
    const auto play = [=](UISimpleGetItemWindow& window) {
        window.Play(items, title, description, descriptionDetail, useRewardEffectID);
    };
    WindowManager::PerformedToCreateAndWindow<UISimpleGetItemWindow>(play);
}

void UISimpleGetItemWindow::Play(const Counts& itemDic, const std::string& title, const std::string& description,
                                 const std::string& descriptionDetail, std::optional<std::uint32_t> useRewardEffectID) {
    UIUtility::SetLabelText(titleLabel, title);
    UIUtility::SetLabelText(descriptionLabel, description);
    UIUtility::SetLabelText(descriptionDetailLabel, descriptionDetail);
    ItemDic = itemDic;
    // An id of 0 still counts as given, since only the optional is tested. The effect loops and
    // therefore needs the End in OnHidden.
    if (useRewardEffectID)
        rewardEffect_.PlayOnScreen({.id = static_cast<int>(*useRewardEffectID), .loop = true, .target = GetObject()});
    Open();
}

void UISimpleGetItemWindow::Play(std::uint64_t itemCode, std::uint32_t itemCount, const std::string& title,
                                 const std::string& description, const std::string& descriptionDetail) {
    Play({{itemCode, itemCount}}, title, description, descriptionDetail);
}

void UISimpleGetItemWindow::Play(const Counts& itemDic, const std::string& title, std::uint32_t count,
                                 bool isFavorite) {
    // Clamps, scales to 255 and rounds. The default colour 0.6, 0.35, 0 gives 153, 89, 0, so a
    // count of 5 becomes "[c][995900]5[-][/c]".
    const auto byte = [](float value) { return static_cast<int>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
    const Color& color = animaHighlightColor;
    const std::string highlighted =
        fmt::format("[c][{:02X}{:02X}{:02X}]{}[-][/c]", byte(color.r), byte(color.g), byte(color.b), count);
    const std::uint32_t limit = isFavorite ? Norwend::Models::UserInfoModel::Get().GetHeroTapFavoriteSelectableNum()
                                           : GameSettingsHelper::NorwendFacilityNpcAnimaCount();
    Play(itemDic, title, FormatText(TextOf("DIC_NORWEND_FACILITY_GET_ANIMA_MESSAGE_FORMAT"), highlighted, limit),
         TextOf(isFavorite ? "DIC_NORWEND_FACILITY_GET_FAVORITE_ANIMA_MESSAGE_DETAIL"
                           : "DIC_NORWEND_FACILITY_GET_ANIMA_MESSAGE_DETAIL"));
}

void UISimpleGetItemWindow::Opened() {
    WindowBase::Opened();
    if (IsOpen())
        Start(ShowCells());
}

Routine UISimpleGetItemWindow::ShowCells() {
    // Removes the cells of an earlier run, or a second Play would add its items to them.
    UIUtility::DeleteObjects(ItemCellList);
    for (const auto& [code, count] : ItemDic) {
        auto& cell = *UIUtility::Instantiate(itemTable, itemCellTemplate);
        UIUtility::SetActive(cell, true);
        cell.IsEnableClick = true;
        cell.Setup(code, count);
        ItemCellList.emplace_back(cell);
    }
    co_await NextFrame();
    // The grid is laid out first, so that the scroll position is reset against the final layout. A
    // table without a scroll view above it is fine.
    itemTable->Reposition();
    if (auto* view = itemTable->GetObject().FindAbove<ScrollView>())
        view->ResetPosition();
}

void UISimpleGetItemWindow::OnHidden() {
    UIUtility::DeleteObjects(ItemCellList);
    rewardEffect_.End();
}
