#pragma once
#include <functional>
#include <optional>
#include <tuple>

#include "engine/Until.h"
#include "models/ResultTexts.h"
#include "models/ServerListener.h"

namespace Norwend::Models {

// What comes of a request, for the routine that wants to know. The feature's model names the messages:
//
//     Answer FortuneModel::AskStars() {
//         return AskFor(&DispatcherClient::A2C_response_fortune_telling,
//                       [](SenderClient& sender) { sender.C2A_request_fortune_telling(0); });
//     }
//
//     const Answer answer = FortuneModel::AskStars();  // and its window waits
//     co_await answer;
//     if (answer.Worked())
//         fortuneLabel->text = "A good day for long ways.";
//
// The wait ends with the answer, a lost connection, half a minute, or the routine, which ends with its window. A second
// tap asks for nothing more, and its routine goes no further. Without a network nothing is sent, which could be done
// later, when the player has given up: he reads so. Where the answer itself hides the part that has asked, its window
// has to go on with it: GetObject().FindAbove<WindowBase>()->Start(...). Whoever keeps no Answer hears none, and is
// refused without a word.
class [[nodiscard]] Answer {
public:
    // Whether it has worked. Else the player reads why, also where nothing has come; a lost connection is told anyway.
    bool Worked(ResultTexts texts = {}, const char* defaultKey = nullptr) const;
    explicit operator bool() const;  // the same without a word
    bool HasCome() const;            // the server has said something, if only no
    bool IsOver() const { return wait_->IsOver(); }
    auto operator co_await() const {
        return Until([this] { return IsOver(); });
    }
    std::shared_ptr<void> Screen() const { return wait_->Screen(); }  // the player waits until nobody holds it

protected:
    using Question = std::pair<const void*, std::vector<std::uint64_t>>;  // which message answers it, about what
    class Wait : public Tracked {
    public:
        virtual ~Wait() { End({}); }
        bool Begin(const Question& question, bool holdsScreen);  // false: nothing is to be sent
        void End(std::optional<std::uint32_t> result);
        bool IsOver();
        const std::optional<std::uint32_t>& Result() const { return result_; }
        const std::shared_ptr<void>& Screen() const { return screen_; }

    private:
        static std::vector<Question>& All();  // for which the player waits
        Question question_;
        double endsAt_ = 0;  // 0 once it is over
        std::shared_ptr<void> screen_;
        std::optional<std::uint32_t> result_;
    };
    explicit Answer(std::unique_ptr<Wait> wait) : wait_(std::move(wait)) {}
    std::unique_ptr<Wait> wait_;
};

// The same with all that the server tells when it has worked: const auto& [result, card] = *answer;
template <class... Args>
class [[nodiscard]] AnswerOf : public Answer {
public:
    using Told = std::tuple<std::decay_t<Args>...>;
    struct Hearing : Wait {
        void OnTold(Args... args) {
            Told all(args...);
            if (const auto result = read(all)) {
                told = std::move(all);
                End(result);
            }
        }
        std::function<std::optional<std::uint32_t>(const Told&)> read;  // the result, if the answer is ours
        std::optional<Told> told;
    };
    explicit AnswerOf(std::unique_ptr<Hearing> hearing) : Answer(std::move(hearing)) {}
    const Told& operator*() const { return static_cast<const Hearing&>(*wait_).told.value(); }
    // The same of a refusal, too; null where nothing has come.
    const Told* Heard() const {
        const auto& told = static_cast<const Hearing&>(*wait_).told;
        return told ? &*told : nullptr;
    }
};

// For whoever has nothing more to do than to let the player read a refusal: Start(TellIfRefused(AskStars()));
Routine TellIfRefused(Answer answer, const char* defaultKey = nullptr);

constexpr std::size_t kNoResult = ~std::size_t{0};  // where an answer tells none, but begins with a number
template <std::size_t kResult, class Told>
std::uint32_t ResultIn(const Told& told) {
    if constexpr (kResult < std::tuple_size_v<Told>)
        if constexpr (std::is_same_v<std::tuple_element_t<kResult, Told>, std::uint32_t>)
            return std::get<kResult>(told);
    return 0;
}
// Whether an answer repeats what it was asked about. A refusal may leave that out.
template <std::size_t kResult, class Told, class... About>
bool IsAnswerTo(const Told& told, const About&... about) {
    if constexpr ((std::integral<About> && ...)) {
        const bool isRefused = Zoz::NetworkManager::IsError(ResultIn<kResult>(told));
        const auto isSame = [=](const auto& named, auto asked) { return named == asked || (isRefused && !named); };
        return [&]<std::size_t... I>(std::index_sequence<I...>) {
            return (isSame(std::get<I + (I >= kResult)>(told), about) && ...);
        }
        (std::index_sequence_for<About...>());
    } else {
        return (std::apply(about, told) && ...);
    }
}

template <std::size_t kResult, class... Args, class F, class... About>
AnswerOf<Args...> SendAndHear(Event<Args...> DispatcherClient::*message, bool holdsScreen, F send, About... about) {
    using Hearing = typename AnswerOf<Args...>::Hearing;
    auto hearing = std::make_unique<Hearing>();
    std::vector<std::uint64_t> key;
    if constexpr ((std::integral<About> && ...))
        key = {static_cast<std::uint64_t>(about)...};
    if (Zoz::NetworkManager::ExistSender()) {
        auto& event = Zoz::NetworkManager::GetInstance()->GetReceiver().*message;
        if (hearing->Begin({&event, key}, holdsScreen)) {
            hearing->read = [about...](const auto& told) -> std::optional<std::uint32_t> {
                if (IsAnswerTo<kResult>(told, about...))
                    return ResultIn<kResult>(told);
                return {};
            };
            event.Add(hearing.get(), &Hearing::OnTold);
            Zoz::NetworkManager::SenderCL(send);
        }
    }
    return AnswerOf<Args...>(std::move(hearing));
}

// Asks for an answer. Its result is the first argument, or the second one: AskFor<1>(...). The others mostly repeat
// what was asked for: whoever names that passes over answers to others. Where it is deeper in them, a function of all
// arguments tells whether the answer is the right one.
template <std::size_t kResult = 0, class... Args, class F, class... About>
AnswerOf<Args...> AskFor(Event<Args...> DispatcherClient::*message, F send, About... about) {
    return SendAndHear<kResult>(message, true, std::move(send), about...);
}
// The same while the player goes on. Whoever has others ask, and wants to know what comes of it, lets them do so in
// `send`: SendFor(&DispatcherClient::A2C_response_open_shop, [&](SenderClient&) { shops.RequestOpenShop(code); })
template <std::size_t kResult = 0, class... Args, class F, class... About>
AnswerOf<Args...> SendFor(Event<Args...> DispatcherClient::*message, F send, About... about) {
    return SendAndHear<kResult>(message, false, std::move(send), about...);
}

}  // namespace Norwend::Models
