#pragma once
#include <string>
#include <vector>

namespace Log {

// Collects the errors that are logged while it lives, from any thread.
class Follower {
public:
    Follower();
    ~Follower();
    Follower(const Follower&) = delete;
    std::vector<std::string> Take();  // those since the last time

private:
    friend void Error(std::string_view text);
    std::vector<std::string> errors_;
};

}  // namespace Log
