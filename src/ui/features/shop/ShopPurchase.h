#pragma once
#include "engine/Callback.h"
#include "models/shop/ShopModel.h"

class SceneObject;
class UIItemDataIcon;

// What all who sell something do: they ask how many, and tell what came of it.
struct ShopPurchase {
    using Info = Norwend::Models::ShopTabLineUpItemInfo;
    using Item = NorwendData::ShopTabLineUpItemData;

    static void Ask(const Info& info, const Callback<int>& onConfirmed, const std::string& why = "");
    // False: refused. The player hears of it, in `place`, where he has no room left.
    static bool HasSucceeded(std::uint32_t result, Ptr<const Item> item, SceneObject& place);
    // Who owns some things is told by flags, which don't come by themselves: they are due once it is bought.
    static void AskForFlags(const Item& item);
    // With what else there is to tell, such as what may be bought now.
    static void TellSuccess(const Item& item, std::uint32_t count, const std::string& news = {},
                            const Callback<>& onRead = {});

    static std::string TimeLeft(std::uint64_t seconds);  // of an offer
    static std::string PriceInMoney(const Item& item);
    static void ShowIcon(UIItemDataIcon& icon, const Item& item);
    static bool IsSingle(std::uint64_t itemCode);  // nobody can have two of it
    static bool IsOwned(std::uint64_t itemCode);   // and can't be bought again
    // How many the player has. Facilities of the same kind may have several codes, one for each level perhaps.
    static std::int32_t CountOwned(std::uint64_t itemCode);
    static std::string ContentsOf(const Item& offer);  // behind such a number: what a crate brings; else empty
    // What so many purchases of a pack of several pieces bring and cost; empty for single pieces.
    static std::string TotalOf(const Item& offer, std::uint32_t count);
    static std::uint32_t NorwendLevel();  // of the player; 1 while it isn't known
};
