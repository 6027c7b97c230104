#pragma once
#include "masterdata/ShopTabLineUpItemData.h"
#include "models/shop/ShopModel.h"

namespace Norwend::Models {

// What a tab of a shop shows of its goods, and in which order. Some are gone once they are sold out, some wait for the
// step before them, and whole groups stay locked until the one before is sold out.
class ShopLineUp {
public:
    using Item = ShopModel::Item;
    using Info = Shared<ShopTabLineUpItemInfo>;
    using Infos = std::vector<Info>;
    using Tab = Ptr<const NorwendData::ShopTabLineUpData>;

    // Those that the player looks at stay until the tab is shown `anew`, also when he buys the last piece. Steps whose
    // forerunner is among the `chosen` ones can be bought together with it.
    void Show(const Infos& goods, Tab tab, bool anew, const Infos& chosen = {});
    const Infos& Shown() const { return shown_; }

    // Groups are numbered from 1 on.
    bool IsUnlocked(const Item& item) const { return item.lockConditionGroup <= std::max(releaseProductsGroup_, 0); }
    // The first step of its chain that the player still has to buy before this one. Null: none.
    static Ptr<const Item> StepBefore(const Infos& goods, const Item& item);
    bool HasLocks() const;
    bool IsFurtherThan(const ShopLineUp& before) const;  // a group is sold out, and the next one open
    void UpdateSoldOutProductsGroup(const Infos& goods);

    static Infos Sorted(Infos goods);                                     // what can be bought first
    static bool ApplyFilter(const Item& item, std::uint32_t filterType);  // true: the player wants to see it

private:
    Infos shown_;
    std::vector<std::uint32_t> deactivatedItems_;  // were sold out when the tab was shown
    int soldOutProductsGroup_ = -1, releaseProductsGroup_ = 0;
};

// What the player wants to buy at once, in the order in which he has chosen it.
class ShopPackage {
public:
    using Info = ShopLineUp::Info;
    using Infos = ShopLineUp::Infos;

    const Infos& Items() const { return items_; }
    int NumberOf(const ShopModel::Item& item) const;  // from 1 on; 0: it isn't chosen
    void Add(const Info& info);                       // unless there are too many
    void Remove(const ShopModel::Item& item);         // and all steps after it
    void Clear() { items_.clear(); }

private:
    Infos items_;
};

}  // namespace Norwend::Models
