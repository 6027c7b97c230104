/*
 * Declares a window for received items, reached through the static Show or, with an instance at
 * hand, through one of three Play overloads. All of them lead to Open, and the cells are made from
 * ItemDic afterwards.
 */
#pragma once
#include <map>
#include <optional>

#include "ui/windows/WindowBase.h"
#include "world/effects/HeldEffect.h"

class Grid;
class Label;
class UISimpleGetItemCell;

// Shows items that the player has just received.
class UISimpleGetItemWindow : public WindowBase {
public:
    using Counts = std::map<std::uint64_t, std::uint32_t>;  // by item code
    // As a map it holds a code once and sorts by it, so the cells appear by ascending code, not in
    // the order of receipt.
    Counts ItemDic;

    static void Show(const Counts& items, const std::string& title, const std::string& description = "",
                     const std::string& descriptionDetail = "", std::optional<std::uint32_t> useRewardEffectID = {});
    // Opens it, anew where it is open.
    void Play(const Counts& itemDic, const std::string& title, const std::string& description,
              const std::string& descriptionDetail, std::optional<std::uint32_t> useRewardEffectID = {});
    // Wraps the item in a map with one entry and plays no effect.
    void Play(std::uint64_t itemCode, std::uint32_t itemCount, const std::string& title, const std::string& description,
              const std::string& descriptionDetail);
    // Animas out of a talk in the Norwend.
    void Play(const Counts& itemDic, const std::string& title, std::uint32_t count, bool isFavorite);

private:
    void Opened() override;
    void OnHidden() override;
    Routine ShowCells();
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"}, descriptionLabel{"descriptionLabel"},
        descriptionDetailLabel{"descriptionDetailLabel"};
    Template<UISimpleGetItemCell> itemCellTemplate{"itemCellTemplate"};
    Bound<Grid> itemTable{"itemTable"};
    // Red, green and blue are written into the text as hex digits; alpha isn't used.
    Setting<Color> animaHighlightColor{"animaHighlightColor", {0.6f, 0.35f, 0, 1}};
    BackHandler onClickClose_{"OnClickClose", this, &UISimpleGetItemWindow::OnClickClose};
    std::vector<Ref<UISimpleGetItemCell>> ItemCellList;
    HeldEffect rewardEffect_;
};
