#pragma once
#include "CellPages.h"
#include "UILotteryPurchaseConfirmItemCell.h"

class Label;

// Things of one kind that a lottery may give, under a heading that tells which.
class UILotteryPurchaseConfirmItemList : public NorwendBehaviour {
public:
    using Infos = std::vector<Norwend::Zoz::LotteryItemInfo>;
    Callback<std::uint64_t> OnTapCell;  // the code of a thing

    // `token` 0: they are of several kinds, and there is no heading. `rarity` 0: of several rarities.
    void SetUp(Infos infoList, std::int32_t token, std::int32_t rarity);
    void Clear() { cells_.Clear(); }

private:
    static std::string AddRarityText(std::int32_t rarity, const std::string& baseText);

    Bound<Label> headerLabel{"headerLabel"};
    Bound<ScrollPageController> pages{"pages"};
    Template<Widget> page{"page"};
    Template<UILotteryPurchaseConfirmItemCell> itemCell{"itemCell"};
    Bound<SceneObject> emptyLabel{"emptyLabel"};
    Setting<int> cellCount{"cellCount", 18};  // of a page
    CellPages cells_;
};
