/*
 * Lets the player pick a world from a list of cells. Opening the window rebuilds the list from the
 * visible worlds; a click on a cell comes back through its callback to Select, and the confirm
 * button hands the selected world to OnSelectionWorld. The filters hide cells without rebuilding
 * them, so the selection stays. The world id stored in the account decides which cell is marked as
 * the last one and whether the window may be closed without a choice.
 */
#include "UIWorldList.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"
#include "masterdata/StringTableHelper.h"
#include "models/login/AccountModel.h"
#include "models/login/WorldListModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(UIWorldListItem);
COMPONENT(UIWorldList);

using Norwend::Models::AccountModel;
using Norwend::Models::WorldListModel;

// ---- One world

void UIWorldListItem::OnDefaultBuild() {
    GetObject().Require<Widget>().SetSize(700, 70);
    GetObject().Require<HitBox>();
}

void UIWorldListItem::Setup(World world, const Callback<UIWorldListItem&>& onSelected) {
    world_ = std::move(world);
    onSelected_ = onSelected;
    nameLabel->text = world_->WorldName;
    static constexpr const char* keys[] = {"DIC_WORLDLIST_STATUS_COMFORT_LABEL", "DIC_WORLDLIST_STATUS_RECOMMEND_LABEL",
                                           "DIC_WORLDLIST_STATUS_CROWDED_LABEL", "DIC_WORLDLIST_STATUS_FULL_LABEL"};
    // The status is used as an index into the keys; a value beyond the four leaves the label empty
    // instead of reading past the array.
    const auto status = static_cast<std::size_t>(world_->Status);
    worldStatus->text = status < std::size(keys) ? Norwend::Zoz::StringTableHelper::Get(keys[status]) : "";
    // The outline colours are set up separately and may be fewer than the keys; without one the
    // label keeps its colour.
    if (status < statusOutlines->size())
        worldStatus->effectColor = statusOutlines.Get()[status];
    UIUtility::SetActive(existCharacter, world_->IsExistAvatar());
    UIUtility::SetActive(nonExistCharacter, !world_->IsExistAvatar());
    isLastLogin_ = AccountModel::Get().SelectedWorldId() == world_->WorldId;
    UIUtility::SetActive(lastLoginWorld, isLastLogin_);
    // Cells start unmarked; the list marks one afterwards through Select.
    SetSelected(false);
}
void UIWorldListItem::SetSelected(bool selected) {
    UIUtility::SetActive(selectedFrame, selected);
}

// ---- The list

// A first choice can't be left out.
static bool HasChosenBefore() {
    return AccountModel::Get().SelectedWorldId() != 0;
}

void UIWorldList::Open() {
    WindowBase::Open();
    CreateWorldList();
}

void UIWorldList::CreateWorldList() {
    const auto worlds = WorldListModel::Get().VisibleWorlds();
    // Nothing to choose: a single world is taken and the window closes again, and with none no
    // choice is reported.
    if (worlds.size() <= 1) {
        if (!worlds.empty())
            Choose(worlds[0]);
        return;
    }
    // Forgotten before the cells are built, because Select would otherwise unmark a cell of the
    // previous list.
    selected_ = nullptr;
    // The buttons are set before the cells, since a Select during the build changes the confirm
    // button again.
    WhyGrey::EnableButton(confirmButton, false, "DIC_WHY_CHOOSE_WORLD");
    WhyGrey::EnableButton(closeButton, HasChosenBefore(), "DIC_WHY_CHOOSE_WORLD");
    items_.Show(worldListGrid, itemTemplate, worlds, [this](UIWorldListItem& item, const World& world) {
        item.Setup(world, Callback<UIWorldListItem&>(this, &UIWorldList::Select));
        // Tested after Setup, which works out the flag. The world of the last login is thus
        // preselected.
        if (item.IsLastLogined())
            Select(item);
    });
    if (allToggle)
        allToggle->Set(true, false);
    Filter({});
}

void UIWorldList::Select(UIWorldListItem& item) {
    if (selected_)
        selected_->SetSelected(false);
    selected_ = item;
    item.SetSelected(true);
    // Confirming the world the player is already in would change nothing, so the button stays grey
    // with its own reason.
    WhyGrey::EnableButton(confirmButton, !item.IsLastLogined(), "DIC_WHY_THIS_WORLD");
}

// An empty status shows every cell. A selected cell that gets hidden stays selected and can still
// be confirmed.
void UIWorldList::Filter(std::optional<Norwend::Zoz::WorldStatusType> status) {
    if (Toggle::current && !Toggle::current->IsOn())
        return;  // the one that goes off tells, too
    for (const auto& item : items_)
        UIUtility::SetActive(item, !status || item->WorldInfo()->Status == *status);
    // Laid out again after the cells were switched, then scrolled back to the start, as the old
    // position may not fit the shorter list.
    worldListGrid->Reposition();
    worldListView->ResetPosition();
}

void UIWorldList::Choose(const World& world) {
    // Reported before the window closes, while the cell that holds the world is still in use.
    OnSelectionWorld(world);
    Close();
}
void UIWorldList::OnClickConfirm() {
    if (selected_)
        Choose(selected_->WorldInfo());
}
void UIWorldList::OnClickClose() {
    if (HasChosenBefore())  // the back key comes here too
        Close();
}
