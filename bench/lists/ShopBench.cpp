/*
 * Times the shop window with one tab of many goods. The constructor prepares the shop's answer,
 * and Open() raises it locally after the window has had ten frames. Each opening delivers the same
 * answer again, so the game keeps it as a member.
 */
#include "bench/lists/ListGame.h"
#include "masterdata/Rows.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/lookups/Shops.h"
#include "models/shop/ShopModel.h"
#include "protocol/shop_struct.h"
#include "ui/features/shop/UIShopWindow.h"

// A shop with many goods in one tab.

using namespace Norwend::Models;

namespace {

class ManyGoods : public ListGame {
public:
    explicit ManyGoods(std::int64_t count) {
        constexpr std::uint32_t kProvisions = 30;
        // The reference stays valid because no further tab is added while the items are filled in.
        auto& tab = shop_.tabs.emplace_back();
        tab.tab_category = kProvisions;
        const auto rows = Norwend::Zoz::ShopTabLineUpItemTableHelper::GetByTabLineupCode(1);
        // Item codes repeat once the count exceeds the line-up's rows, of which there must be at
        // least one.
        for (std::size_t i = 0; i < static_cast<std::size_t>(count); ++i)
            tab.items.push_back({rows[i % rows.size()]->shopItemCode, 0, 0, 0, 0, 0});
    }
    UIShopWindow& Open() {
        UIShopWindow::OpenShopWindow(1, 0);
        Frames(10);
        ShopModel::Get().OnResponcedOpen.Raise(shop_);
        Frames(20);
        return *WindowManager::GetWindow<UIShopWindow>(WindowIndex::ShopWindow);
    }

private:
    ShopModel::Shop shop_;
};

BENCHMARK(OpenList<ManyGoods>)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollList<ManyGoods>)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);

}  // namespace
