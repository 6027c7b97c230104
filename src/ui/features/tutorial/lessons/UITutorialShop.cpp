/*
 * Guides a purchase from a villager nearby. The item is found by matching the characters on the
 * field with npcShops. After the purchase the routine waits until OnAnswer has left the shop
 * model's answer in result_, which decides how the dialog is dealt with. The last drama is played
 * whatever the answer was.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "field/scene/FieldManager.h"
#include "models/shop/ShopModel.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/FieldObjectData.h"

using Norwend::Zoz::FieldManager;

// The first purchase, from a villager nearby.
class UITutorialShop : public UITutorialMenuBase {
public:
    UITutorialShop() : UITutorialMenuBase(Norwend::Models::UserFlagKey::IndexTutorialShop, Seen::OnceClosed) {}

private:
    struct NpcShopInfo {
        Setting<std::uint32_t> FieldNpcCode{"FieldNpcCode"}, ShopItemCode{"ShopItemCode"};
    };
    Routine Teach() override;
    std::uint32_t ItemNearby();  // 0: nobody there sells anything for it
    void OnAnswer(std::uint32_t result) { result_ = result; }
    // Empty until an answer has come, which keeps "no answer yet" apart from 0, the value that
    // Teach takes for success.
    std::optional<std::uint32_t> result_;  // of the purchase
    GroupList<NpcShopInfo, 8> npcShops{"npcShops"};
};
COMPONENT(UITutorialShop);

std::uint32_t UITutorialShop::ItemNearby() {
    // The first character with an entry decides, in the order of CharacterList, so with two such
    // villagers that order picks the item. Without a field the result is 0.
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
    // Emptied and followed before Buy: an old result would end the wait at once, and an answer
    // that came early would be lost.
    result_.reset();
    Follow(Norwend::Models::ShopModel::Get().OnResponcedBuyItem, &UITutorialShop::OnAnswer);
    co_await Buy(item, "DIC_TUTORIAL_SHOP_10", -400, "DIC_TUTORIAL_SHOP_20");
    co_await Await([this] { return result_.has_value(); });
    co_await Seconds(WaitSecond);
    // After a 0 the player is shown the button with a text. After any other value a dialog is
    // pressed away only if one is open, since waiting for one that never comes would hold up the
    // lesson.
    if (!*result_)
        co_await Press("CommonDialog.Ok", "DIC_TUTORIAL_SHOP_30", -400);
    else if (CommonDialogManager::IsCommonDialogOpened())  // which tells why not
        co_await PressOk();
    co_await Seconds(WaitSecond);
    WindowManager::Close(WindowIndex::ShopWindow);
    co_await PlayDrama(kThanks);
}
