#pragma once
#include "ui/features/tutorial/UITutorialMenuBase.h"

// The first purchase, from a villager nearby.
class UITutorialShop : public UITutorialMenuBase {
public:
    UITutorialShop();

private:
    struct NpcShopInfo {
        Setting<std::uint32_t> FieldNpcCode{"FieldNpcCode"}, ShopItemCode{"ShopItemCode"};
    };
    Routine Teach() override;
    std::uint32_t ItemNearby();  // 0: nobody there sells anything for it
    void OnAnswer(std::uint32_t result, std::uint32_t, std::uint32_t, std::uint32_t) { result_ = result; }
    std::optional<std::uint32_t> result_;  // of the purchase
    GroupList<NpcShopInfo, 8> npcShops{"npcShops"};
};
