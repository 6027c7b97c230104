#pragma once
#include <algorithm>

// Answers of a kind that don't say what was asked for: while others are on their way, one belongs to an old question.
class AwaitedAnswers {
public:
    void Expect() { ++count_; }
    bool IsLast() {  // asked once for each answer
        count_ = std::max(count_ - 1, 0);
        return !count_;
    }

private:
    int count_ = 0;
};
