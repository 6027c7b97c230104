#include "UILotteryWishes.h"

#include "UILotterySetWishlistCharactersWindow.h"
#include "engine/ComponentType.h"
#include "masterdata/Records.h"
#include "masterdata/lookups/Items.h"
#include "protocol/Enums.h"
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
void UILotterySetWishlistCharactersCell::OnSetWishlist(std::uint32_t, const LotteryModel::WishListRecords&) {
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
    WindowManager::CreateAndOpen<Window>(WindowIndex::LotterySetWishlistCharactersWindow, {},
                                         {this, [this](Window& window) {
                                              window.Setup(lotteryCode_, slotNo_);
                                              window.onChosen = {this, &UILotterySetWishlistCharactersCell::Refresh};
                                          }});
}

// ---- All of them

void UILotteryWishes::Show(Ptr<const NorwendData::LotteryData> lottery) {
    UIUtility::DeleteObjects(cells_);
    std::uint32_t slot = 0;
    for (const auto& draw : OrEmpty(lottery).lotteryDrawList) {
        if (draw.lotteryType == enum_lottery_type::WISHLIST) {
            auto& copy = *UIUtility::Instantiate(places, cell);
            UIUtility::SetActive(copy, true);
            copy.Setup(lottery->lotteryCode, slot);
            cells_.emplace_back(copy);
        }
        ++slot;
    }
    UIUtility::SetActive(this, !cells_.empty());
}
