#pragma once
#include <functional>
#include <optional>
#include <tuple>

#include "engine/Until.h"
#include "models/Model.h"

namespace Norwend::Models {

template <class... Args>
class NextAnswer;

// Waits for an answer to what was asked elsewhere, or for the change of the inventory that comes after it. Whoever asks
// himself has an Answer (Answer.h). It keeps itself until that is told, and is gone for good when the connection ends.
//
//     PendingAnswer::Expect(&DispatcherClient::A2C_response_swap, [onCompleted](std::uint32_t result) {
//         onCompleted(result);
//     });
//
// In a routine, which goes on without the answer when the connection is gone:
//
//     const auto answer = PendingAnswer::Next(&DispatcherClient::A2C_response_swap);
//     Send([](SenderClient& sender) { sender.C2A_request_swap(1, 2); });
//     co_await answer;
//     if (answer) {
//         const auto& [result] = *answer;
//
// Answers mostly repeat after their result what was asked for. Whoever names it, too, passes over those to others; a
// refusal may come without it:
//
//     PendingAnswer::Next(&DispatcherClient::A2C_response_evolution, character->Serial)
class PendingAnswer : public Tracked {
public:
    PendingAnswer(const PendingAnswer&) = delete;
    virtual ~PendingAnswer() = default;

    template <class Take, class... Args, class... Asked>
    static void Expect(Event<Args...> DispatcherClient::*answer, Take take, Asked... asked) {
        const auto isOurs = [asked = std::tuple(asked...)](const auto&... told) { return Fits(asked, told...); };
        Keep(std::make_unique<Wait<Args...>>(Zoz::NetworkManager::GetInstance()->GetReceiver().*answer, isOurs, take));
    }

    template <class... Args, class... Asked>
    static NextAnswer<Args...> Next(Event<Args...> DispatcherClient::*answer, Asked... asked) {
        const auto values = std::make_shared<typename NextAnswer<Args...>::Slot>();
        Expect(
            answer, [values](const auto&... arguments) { values->emplace(arguments...); }, asked...);
        return NextAnswer<Args...>(values);
    }

    // A server confirms first and sends what has changed afterwards. Reports once the change is there (`isThere`, or at
    // the next one), so that windows see it; at the latest after some seconds, since the request has succeeded.
    template <class... Args>
    static void ReportAfter(Event<Args...>& change, const std::function<void()>& report,
                            std::function<bool()> isThere = nullptr) {
        auto wait = std::make_unique<Wait<Args...>>(
            change, [isThere](const auto&...) { return !isThere || isThere(); }, [report](Args...) { report(); });
        wait->LimitTime(report);
        Keep(std::move(wait));
    }
    // Whether an answer is to what was asked: a refusal may come without it.
    template <class Told, class Asked>
    static bool IsTo(bool isRefused, const Told& told, const Asked& asked) {
        return told == asked || (isRefused && !told);
    }
    static constexpr double kTimeLimit = 10;
    static constexpr std::uint32_t kNotSent = ~0u;  // the result where nobody answers: no server's own

protected:
    PendingAnswer();
    std::unique_ptr<PendingAnswer> Release();  // the wait is over, and ends with what this returns
    void LimitTime(const std::function<void()>& atTheEnd);

private:
    template <class... Args>
    class Wait;
    template <class Asked, class... Told>
    static bool Fits(const Asked& asked, const Told&... told) {
        const auto all = std::tie(told...);
        return [&]<std::size_t... I>(std::index_sequence<I...>) {
            return (IsTo(std::get<0>(all), std::get<I + 1>(all), std::get<I>(asked)) && ...);
        }
        (std::make_index_sequence<std::tuple_size_v<Asked>>());
    }
    static void Keep(std::unique_ptr<PendingAnswer> wait);
    void OnFrame();
    void OnDisconnected();

    double endsAt_ = 0;
    std::function<void()> atTheEnd_;
};

template <class... Args>
class NextAnswer {
public:
    using Slot = std::optional<std::tuple<std::decay_t<Args>...>>;
    explicit NextAnswer(std::shared_ptr<Slot> slot) : slot_(std::move(slot)) {}
    explicit operator bool() const { return slot_->has_value(); }
    const auto& operator*() const { return **slot_; }
    auto operator co_await() const {
        return Until([this] { return slot_->has_value() || !Zoz::NetworkManager::ExistSender(); });
    }

private:
    std::shared_ptr<Slot> slot_;
};

template <class... Args>
class PendingAnswer::Wait : public PendingAnswer {
public:
    Wait(Event<Args...>& event, std::function<bool(Args...)> isOver, std::function<void(Args...)> take)
        : isOver_(std::move(isOver)), take_(std::move(take)) {
        event.Add(this, &Wait::OnRaised);
    }

private:
    void OnRaised(Args... args) {
        if (!isOver_(args...))
            return;
        const auto self = Release();
        take_(args...);
    }
    std::function<bool(Args...)> isOver_;
    std::function<void(Args...)> take_;
};

}  // namespace Norwend::Models
