/*
 * Guides a first purchase from an NPC in the field. Teach takes the item from ItemNearby, leads
 * through Buy and waits until OnAnswer has stored the shop's result, which decides how the dialog
 * is closed. It then shuts the shop and plays the thanks, whatever the answer was.
 */
#include "UITutorialShop.h"

#include "core/Constants.h"
#include "engine/ComponentType.h"
#include "field/scene/FieldManager.h"
#include "models/shop/ShopModel.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/FieldObjectData.h"

using Norwend::Zoz::FieldManager;

COMPONENT(UITutorialShop);

UITutorialShop::UITutorialShop()
    : UITutorialMenuBase(Norwend::Models::UserFlagKey::IndexTutorialShop, Seen::OnceClosed) {}

std::uint32_t UITutorialShop::ItemNearby() {
    // The first match in CharacterList order wins; no field or no match gives 0, on which Teach
    // ends without a word.
    if (const auto field = FieldManager::GetInstance())
        for (const auto& [id, one] : field->CharacterList)
            for (const NpcShopInfo& shop : npcShops)
                if (one && one->IsFieldNpc() && one->NpcCode() == shop.FieldNpcCode)
                    return shop.ShopItemCode;
    return 0;
}

// The story opens the shop.
Routine UITutorialShop::Teach() {
    constexpr int kThanks = 10;
    const std::uint32_t item = ItemNearby();
    if (!item)
        co_return;
    if (const auto waiting = WaitUIProcessController::GetInstance())
        waiting->CloseWindowsWhenEventStart(false);
    co_await Seconds(WaitSecond);
    co_await PlayDrama(0);
    // 0 is itself an answer, so only an empty result_ means still waiting; it has to be emptied
    // before the buying starts.
    result_.reset();
    Follow(Norwend::Models::ShopModel::Get().OnResponcedBuyItem, &UITutorialShop::OnAnswer);
    co_await Buy(item, "DIC_TUTORIAL_SHOP_10", -400, "DIC_TUTORIAL_SHOP_20");
    const std::function<bool()> isAnswered = [this] { return result_.has_value(); };
    co_await Await(isAnswered);
    co_await Seconds(WaitSecond);
    if (!*result_)
        co_await Press("CommonDialog.Ok", "DIC_TUTORIAL_SHOP_30", -400);
    else if (CommonDialogManager::IsCommonDialogOpened())  // which tells why not
        co_await PressOk();
    co_await Seconds(WaitSecond);
    WindowManager::Close(WindowIndex::ShopWindow);
    co_await PlayDrama(kThanks);
}
