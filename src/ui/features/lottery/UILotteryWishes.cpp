#include "UILotteryWishes.h"

#include "UILotterySetWishlistCharactersWindow.h"
#include "engine/ComponentType.h"
#include "masterdata/LotteryData.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_lottery_type.h"
#include "protocol/lottery_wishlist_struct.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UILotterySetWishlistCharactersCell);
COMPONENT(UILotteryWishes);

using namespace Norwend::Zoz;
using Norwend::Models::LotteryModel;
using Norwend::Network::mission_protocol::enum_lottery_type;

// ---- One place

void UILotterySetWishlistCharactersCell::OnShown() {
    Follow(LotteryModel::Get().OnSetWishlist, &UILotterySetWishlistCharactersCell::OnSetWishlist);
}
void UILotterySetWishlistCharactersCell::Setup(std::uint64_t lotteryCode, std::uint32_t slotNo) {
    lotteryCode_ = lotteryCode;
    slotNo_ = slotNo;
    Refresh();
}
void UILotterySetWishlistCharactersCell::OnSetWishlist() {
    Refresh();
}
void UILotterySetWishlistCharactersCell::Refresh() {
    const auto wish = LotteryModel::Get().GetWishListInfo(lotteryCode_, slotNo_);
    const auto character = ItemTableHelper::GetItemData(wish ? wish->charcterCode : 0);
    if (character)
        icon->Setup(character);
    else
        icon->Clear();
}
void UILotterySetWishlistCharactersCell::Choose() {
    using Window = UILotterySetWishlistCharactersWindow;
    WindowManager::CreateAndOpen<Window>({this, [this](Window& window) {
                                              window.Setup(lotteryCode_, slotNo_);
                                              window.onChosen = {this, &UILotterySetWishlistCharactersCell::Refresh};
                                          }});
}

// ---- All of them

void UILotteryWishes::Show(Ptr<const NorwendData::LotteryData> lottery) {
    const auto& draws = OrEmpty(lottery).lotteryDrawList;
    std::vector<std::uint32_t> slots;
    for (std::uint32_t slot = 0; slot < draws.size(); ++slot)
        if (draws[slot].lotteryType == enum_lottery_type::WISHLIST)
            slots.push_back(slot);
    cells_.Show(places, cell, slots, [&](UILotterySetWishlistCharactersCell& place, std::uint32_t slot) {
        place.Setup(lottery->lotteryCode, slot);
    });
    UIUtility::SetActive(this, !slots.empty());
}
