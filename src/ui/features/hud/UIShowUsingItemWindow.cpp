#include "UIShowUsingItemWindow.h"

#include <algorithm>

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldSelf.h"
#include "masterdata/StackBoostItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

COMPONENT(UIShowUsingItemWindow);
COMPONENT(UIShowUsingItemCell);

void UIShowUsingItemCell::SetUp(const UsingItemInfo& info) {
    info_ = info;
    itemNameText->text = info.ItemName;
    remainingTime->GetObject().SetActive(info.ExpiredSeconds != 0);
    counting_.Stop();
    if (info.ExpiredSeconds)
        counting_ = Start(UpdateRemainingTime());
}
Routine UIShowUsingItemCell::UpdateRemainingTime() {
    constexpr std::uint64_t kDay = 24 * 60 * 60;
    while (true) {
        const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime() / 1000;
        const std::uint64_t left = info_.ExpiredSeconds > now ? info_.ExpiredSeconds - now : 0;
        remainingTime->text =
            left / kDay >= unlimitedDay
                ? FormatText(TextOf("DIC_PLAYER_DETAIL_IS_USING_ITEM_REMAINING_TIME_UNLIMITED"), left / kDay)
                : RemainingTimeText("DIC_PLAYER_DETAIL_IS_USING_ITEM_REMAINING_TIME_", left);
        co_await Seconds(1);
    }
}

// What ends comes first, the nearest end before the others.
std::vector<UsingItemInfo> UIShowUsingItemWindow::GetUsingItemInfos() {
    const auto field = FieldManager::GetInstance();
    const auto self = field ? field->Self : nullptr;
    if (!self)
        return {};
    std::vector<UsingItemInfo> infos;
    if (self->IsInUseChangeStaff())
        infos.push_back({TextOf("DIC_INVENTORY_COMMON_CHANGE_STAFF"),
                         self->IsInUseSuperChangeStaff() ? 0 : self->GetChangeStaffExpiredTime()});
    else if (const auto character = self->charaData(); character && CharacterTableHelper::IsMonster(character))
        infos.push_back({TextOf("DIC_INVENTORY_COMMON_CHANGE_AVATER_ITEM"), 0});
    for (const auto& boost : field->SelfPlayer->SelfBoosts)
        if (const auto row = StackedItemBoostTableHelper::GetStackBoostItem(boost.from_item_code))
            infos.push_back(
                {FormatText(TextOf("DIC_CHARACTER_MENU_CUSTOMER_USING_BOOST_ITEM_TEXT_COLOR"), row->description.Str()),
                 boost.expired_at / 1000});
    std::stable_sort(infos.begin(), infos.end(), [](const auto& a, const auto& b) {
        return a.ExpiredSeconds - 1 < b.ExpiredSeconds - 1;  // 0 is the last one
    });
    return infos;
}

void UIShowUsingItemWindow::OpenWindow() {
    WindowManager::CreateAndOpen<UIShowUsingItemWindow>([](UIShowUsingItemWindow& window) { window.Setup(); });
}
void UIShowUsingItemWindow::Setup() {
    const auto infos = GetUsingItemInfos();
    usingItemRoot->SetActive(!infos.empty());
    unusingItemRoot->SetActive(infos.empty());
    itemCells.Show(itemCellGrid, itemCell, infos,
                   [](UIShowUsingItemCell& cell, const UsingItemInfo& info) { cell.SetUp(info); });
    usingItemScrollView->ResetPosition();
}
