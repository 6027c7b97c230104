#include "engine/Until.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/LOTTERY_CATEGORY.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/StackItemManager.h"
#include "models/lottery/LotteryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/features/lottery/UILotteryItemWindow.h"
#include "ui/features/lottery/UILotteryResult.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using namespace Zoz;

void LotteryModel::ShowFailure() {
    const auto window = WindowManager::GetWindow<UILotteryResult>();
    if (window && window->IsOpen())
        CommonDialogManager::OpenOk(StringTableHelper::Get("DIC_LOTTERY_FAILED_ERROR_MESSAGE"),
                                    CommonDialogManager::InAnyCase({window.Get(), &UILotteryResult::ReturnToTopMenu}));
    else
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_LOTTERY_FAILED_ERROR_MESSAGE_2"));
}
Routine LotteryModel::ShowDailyDraw(DailyDraw drawn) {
    isShowingDailyDraw_ = true;
    const WindowManager::WindowAction<UILotteryResult> play = [this, drawn](UILotteryResult& window) {
        window.OnFinish.Add(this, &LotteryModel::OnDailyDrawShown);
        window.Play(drawn.code, Category::LOGIN, drawn.items, drawn.excluded,
                    StringTableHelper::Get("DIC_LOGIN_BONUS_RESULT_TITLE"));
    };
    WindowManager::PerformedToCreateAndWindow<UILotteryResult>(play);
    co_await Until([&] { return !isShowingDailyDraw_ || !WindowManager::IsActiveWindow(WindowIndex::LotteryResult); });
    if (const auto window = WindowManager::GetWindow<UILotteryResult>())
        window->OnFinish.Remove(this, &LotteryModel::OnDailyDrawShown);
}
void LotteryModel::StepNextProcess() {
    if (const auto window = WindowManager::GetWindow<UILotteryResult>())
        window->StepNextProduction();
}

static bool IsShowingLotteries() {
    for (const WindowIndex index : {WindowIndex::LotteryResult, WindowIndex::LotteryWindow})
        if (const auto window = WindowManager::GetWindow(index); window && window->IsOpen())
            return true;
    return false;
}

void LotteryModel::OpenDetailInfoWindow(std::uint64_t code) {
    using Token = enum_item_code_token;
    constexpr std::int32_t highestPlainRarity = 4;
    const std::int32_t token = DataUtility::ToCodeToken(code);
    const auto item = ItemTableHelper::GetItemData(code, token, token != Token::equipment);
    const ItemKind kind = ItemKind::OfToken(token);
    if (kind.store == ItemKind::Stack && kind.isMaterial && !kind.staysAtZero) {
        if (!IsShowingLotteries())
            ItemDetails::Open(item, {});
        return;
    }
    switch (token) {
        case Token::equipment:
            if (item.Rarity > highestPlainRarity && ItemTableHelper::HaveEquipmentSkillInfo(code))
                ItemDetails::OpenSkills(item);
            else if (item)
                ItemDetails::OpenAsReward(item);
            break;
        case Token::character:
            ItemDetails::Open(item, {});
            break;
        default:
            ItemDetails::OpenAsReward(item);
    }
}

}  // namespace Norwend::Models

namespace Norwend::Zoz {

void StackItemManager::ShowTicketResult(std::uint64_t itemcode, std::uint32_t count, const Drawn& getitems) {
    const auto ticket = ItemTableHelper::GetItemData(itemcode, DataUtility::ToCodeToken(itemcode), true);
    WindowManager::CreateAndOpen<UILotteryItemWindow>(
        [=](UILotteryItemWindow& window) { window.Setup(ticket, getitems, count); });
}

}  // namespace Norwend::Zoz
