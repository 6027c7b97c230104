#pragma once
#include "models/Answer.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

// A server confirms first and tells afterwards what has changed. For whoever shows that, while the player waits:
//
//     const Answer answer = InventoryRequests::SendSellItem(*item, 1);
//     const InventoryNews news(answer);
//     co_await answer;
//     if (answer.Worked())
//         co_await news;
class InventoryNews : public Tracked {
public:
    explicit InventoryNews(const Answer& answer) : InventoryNews(answer, &ItemInventoryModel::OnInventoryUpdated) {}
    // Only one kind of things counts.
    template <class... Args>
    InventoryNews(const Answer& answer, Event<Args...> ItemInventoryModel::*event)
        : answer_(answer), screen_(answer.Screen()) {
        (ItemInventoryModel::Get().*event).Add(this, &InventoryNews::OnUpdated);
    }

    auto operator co_await() const {
        constexpr double kPatience = 10;
        return Until([this] { return hasCome_; }, kPatience);
    }

private:
    void OnUpdated() { hasCome_ = hasCome_ || answer_.HasCome(); }  // before, it is about something else
    const Answer& answer_;
    const std::shared_ptr<void> screen_;
    bool hasCome_ = false;
};

}  // namespace Norwend::Models
