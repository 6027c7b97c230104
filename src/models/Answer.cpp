/*
 * Keeps the deadline and the outcome of a request. Begin sets the deadline, the waiting routine
 * polls IsOver, and End stores the result that Worked and HasCome then read. They share endsAt_,
 * where 0 means over and infinity marks a repeated request. Questions that hold the screen are
 * listed in All, by which a second tap is recognised.
 */
#include "Answer.h"

#include <limits>

#include "core/Instances.h"
#include "engine/Contains.h"
#include "engine/Time.h"
#include "ui/windows/AnswerLimit.h"
#include "ui/windows/CommunicationWaiting.h"

namespace Norwend::Models {

using Zoz::NetworkManager;

static constexpr std::uint32_t kNothingCame = ~0u;  // no server says this

bool Answer::Worked(ResultTexts texts, const char* defaultKey) const {
    const auto& result = wait_->Result();
    if (result == kNothingCame)  // the server may have done it
        return !TellRefusal(kNothingCame, {}, "DIC_ERROR_COMMUNICATION");
    return result && !TellRefusal(*result, texts, defaultKey);
}
Answer::operator bool() const {
    const auto& result = wait_->Result();
    return result && !NetworkManager::IsError(*result);
}
// An empty result and kNothingCame both count as silence, so value_or folds them into one
// comparison.
bool Answer::HasCome() const {
    return wait_->Result().value_or(kNothingCame) != kNothingCame;
}

Routine TellIfRefused(Answer answer, const char* defaultKey) {
    co_await answer;
    answer.Worked({}, defaultKey);
}

// ---- The wait

std::vector<Answer::Question>& Answer::Wait::All() {
    static auto& all = Instances::Slot<std::vector<Question>>();
    return all;
}

bool Answer::Wait::Begin(const Question& question, bool holdsScreen) {
    if (holdsScreen) {
        if (Contains(All(), question)) {
            // question_ stays empty on this path, so the End of this wait can't strike the first
            // one's entry from the list.
            endsAt_ = std::numeric_limits<double>::infinity();  // the first one goes on for both
            return false;
        }
        // endsAt_ is still 0 here, so IsOver is true at once, and Worked returns false without a
        // second message.
        if (TellIfOffline())
            return false;
        All().push_back(question_ = question);
        const auto hold = std::make_shared<CommunicationWaiting::Hold>();
        hold->Begin();
        screen_ = hold;
    }
    endsAt_ = Time::UnscaledNow() + AnswerLimit::kSeconds;
    return true;
}

void Answer::Wait::End(std::optional<std::uint32_t> result) {
    // The exchange lets the outcome be set once: a later End({}) leaves result_ alone and clears
    // the question.
    if (std::exchange(endsAt_, 0) != 0) {
        screen_.reset();
        result_ = result;
        BeginAnew();  // it hears nothing more
    }
    if (!result)  // else whoever waits has yet to see it, and a second tap comes too early
        std::erase(All(), std::exchange(question_, {}));
}

bool Answer::Wait::IsOver() {
    if (endsAt_ != 0 && NetworkManager::ExistSender()) {
        if (Time::UnscaledNow() < endsAt_)
            return false;
        End(kNothingCame);
    }
    // If the sender is gone in the middle of a wait, this ends it without a result; after a
    // timeout it just clears the question.
    End({});
    return true;
}

}  // namespace Norwend::Models
