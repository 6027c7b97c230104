#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Log {

enum class Level { Info, Warning, Error };
struct Line {
    Level level;
    std::string text;
};
// What has been logged after the first `known` lines of the run, as far as it is still kept; then all are known.
std::vector<Line> News(std::size_t& known);

// Hears of each line at once, on the thread that writes it; null for nobody.
void SetListener(void (*listener)(Level level, std::string_view text));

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
