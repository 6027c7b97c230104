#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Other programs, found by their names. Each argument reaches them as it stands: no shell ever sees it. Throws
// std::runtime_error when the program can't be started.
namespace Process {

// The program first; nobody waits for it. If it fails, `onFailure` is called on another thread.
void Start(std::vector<std::string> arguments, std::function<void()> onFailure = {});
std::string Output(std::vector<std::string> arguments);

// One that works on an input beside the game. It ends with whoever has started it.
class Task {
public:
    Task() = default;
    Task(std::vector<std::string> arguments, std::string_view input);
    Task(Task&& other) noexcept { *this = std::move(other); }
    Task& operator=(Task&& other) noexcept;
    ~Task();

    explicit operator bool() const { return answer_ >= 0; }
    bool IsDone();               // asked for as often as one likes
    std::string Answer() const;  // only when done; throws std::runtime_error when the program has failed

private:
    int process_ = 0, answer_ = -1, status_ = 0;  // answer_: a file in memory
};

}  // namespace Process
