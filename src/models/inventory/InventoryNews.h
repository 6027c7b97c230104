#pragma once
#include "engine/Until.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

// A server confirms first and tells afterwards what has changed. For whoever shows that, from before his request on:
//
//     const InventoryNews news;
//     const Answer answer = InventoryRequests::SendSellItem(*item, 1);
//     co_await answer;
//     if (answer.Worked())
//         co_await news;
class InventoryNews : public Tracked {
public:
    InventoryNews() { ItemInventoryModel::Get().OnInventoryUpdated.Add(this, &InventoryNews::OnInventoryUpdated); }
    auto operator co_await() const {
        constexpr double kPatience = 10;
        return Until([this] { return hasCome_; }, kPatience);
    }

private:
    void OnInventoryUpdated() { hasCome_ = true; }
    bool hasCome_ = false;
};

}  // namespace Norwend::Models
