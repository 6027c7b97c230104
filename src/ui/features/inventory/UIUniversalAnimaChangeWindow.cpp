#include "UIUniversalAnimaChangeWindow.h"

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/widgets/UICountChooser.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIUniversalAnimaItemCell);
COMPONENT(UIUniversalAnimaChangeWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- One kind

void UIUniversalAnimaItemCell::SetUp(const Item& item, int change, const Callback<>& onChangeCount) {
    code_ = item.ItemCode;
    name_ = item.Data->name.Str();
    possession_ = static_cast<int>(item.Count);
    universalAnimaIcon->Setup(*item.Data);
    count->Setup(0, possession_, change);
    count->OnChange = {this, [this, onChangeCount](int) {
                           ShowRest();
                           onChangeCount();
                       }};
    UIUtility::SetActive(count, possession_ > 0);
    UIUtility::SetActive(notUsableLabel, !possession_);
    ShowRest();
}
void UIUniversalAnimaItemCell::ShowRest() {
    universalAnimaCountLabel->text = AmountText(possession_ - count->Count());
}
std::uint32_t UIUniversalAnimaItemCell::ChangeCount() const {
    return static_cast<std::uint32_t>(count->Count());
}

// ---- All of them

void UIUniversalAnimaChangeWindow::Setup(const Character& character,
                                         const Callback<std::uint32_t>& onChangedAnimaCount) {
    const auto& owned = ItemInventoryModel::Get();
    serial_ = character.Serial;
    animaCode_ = ItemInventoryModel::GetAnimaCode(OrEmpty(character.Data).baseCharacterCode);
    animaNum_ = owned.GetAnimaCount(animaCode_);
    onChangedAnimaCount_ = onChangedAnimaCount;
    cellCount_ = 0;
    const auto limited = owned.GetTimeLimitedUniversalAnimaInfo(character.Data);
    const bool hasLimited = limited && limited->Count;
    const auto add = [&](const Shared<StackItemInventoryInfo>& item, int count) {
        if (item && item->Data && cellCount_ < universalAnimaItemCells.size())
            universalAnimaItemCells[cellCount_++].SetUp(*item, count,
                                                        {this, &UIUniversalAnimaChangeWindow::UpdateCount});
    };
    add(owned.GetUniversalAnimaInfo(character.Data), hasLimited ? 0 : 1);
    if (hasLimited)
        add(limited, 1);  // it is offered first
    for (std::size_t i = 0; i < universalAnimaItemCells.size(); ++i)
        UIUtility::SetActive(universalAnimaItemCells[i], i < cellCount_);
    const auto anima = ItemTableHelper::GetItemData(animaCode_, true);
    if (!cellCount_ || !anima)
        return Close();
    charaAnimaIcon->Setup(anima);
    UpdateCount();
}

std::uint32_t UIUniversalAnimaChangeWindow::Total() const {
    std::uint32_t total = 0;
    for (std::size_t i = 0; i < cellCount_; ++i)
        total += universalAnimaItemCells[i].ChangeCount();
    return total;
}
void UIUniversalAnimaChangeWindow::UpdateCount() {
    charaAnimaValue->text = AmountText(animaNum_ + Total());
    WhyGrey::EnableButton(changeButton, Total() != 0, "DIC_WHY_CHOOSE_COUNT");
}

void UIUniversalAnimaChangeWindow::OnClickChange() {
    if (Total() && !change_.IsRunning())
        change_ = Start(Change());
}

// One kind after the other. Where one is refused, the player sees what there is now.
Routine UIUniversalAnimaChangeWindow::Change() {
    constexpr double kPatience = 10;  // for the change of the inventory
    const std::uint32_t change = Total();
    std::string names;
    for (std::size_t i = 0; i < cellCount_; ++i) {
        const auto& cell = universalAnimaItemCells[i];
        if (!cell.ChangeCount())
            continue;
        names += (names.empty() ? "" : ", ") + cell.Name();
        const Answer answer =
            InventoryRequests::SendUseOneStackItemRequest(cell.ItemCode(), cell.ChangeCount(), serial_);
        co_await answer;
        if (answer.Worked())
            continue;
        if (const auto character = ItemInventoryModel::Get().GetCharacterFromSerial(serial_))
            Setup(*character, Callback<std::uint32_t>(onChangedAnimaCount_));
        co_return;
    }
    co_await Until([&] { return ItemInventoryModel::Get().GetAnimaCount(animaCode_) >= animaNum_ + change; },
                   kPatience);
    const auto window = WindowManager::GetWindow<CharacterWindow>();
    if (window && window->IsOpen())
        window->lists->ActivateActiveCharacterCell();
    onChangedAnimaCount_(animaNum_ + change);
    CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_CMN_ANIMA_CONVERTED_DIALOG_FORMAT"), names, change),
                                 {this, [this] { Close(); }});
}
void UIUniversalAnimaChangeWindow::Closed() {
    change_.Stop();
    onChangedAnimaCount_ = {};
    WindowBase::Closed();
}
