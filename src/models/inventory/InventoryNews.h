#pragma once
#include "engine/Until.h"
#include "models/Answer.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

// A server confirms first and tells afterwards what has changed. For whoever shows that:
//
//     const Answer answer = InventoryRequests::SendSellItem(*item, 1);
//     const InventoryNews news(answer);
//     co_await answer;
//     if (answer.Worked())
//         co_await news;
class InventoryNews : public Tracked {
public:
    explicit InventoryNews(const Answer& answer) : InventoryNews([&answer] { return static_cast<bool>(answer); }) {}
    // Where a refusal costs something, too.
    template <class... Args>
    explicit InventoryNews(const AnswerOf<Args...>& answer)
        : InventoryNews([&answer] { return answer.Heard() != nullptr; }) {}

    auto operator co_await() const {
        constexpr double kPatience = 10;
        return Until([this] { return hasCome_; }, kPatience);
    }

private:
    explicit InventoryNews(std::function<bool()> isAnswered) : isAnswered_(std::move(isAnswered)) {
        ItemInventoryModel::Get().OnInventoryUpdated.Add(this, &InventoryNews::OnInventoryUpdated);
    }
    void OnInventoryUpdated() { hasCome_ = hasCome_ || isAnswered_(); }  // before, it is about something else
    std::function<bool()> isAnswered_;
    bool hasCome_ = false;
};

}  // namespace Norwend::Models
