#pragma once
#include <cstdint>
#include <iterator>
#include <sstream>
#include <string>
#include <vector>

namespace LocalWorld {

// What a developer tells the server to do: two words and some numbers, such as "item get 10000000000 5". Whoever can do
// it hears `debugcommand` and asks whether it is meant.
class DeveloperCommand {
public:
    explicit DeveloperCommand(const std::string& text) {
        std::istringstream words(text);
        std::string what;
        words >> name_ >> what;
        name_ += ' ' + what;
        numbers_.assign(std::istream_iterator<std::int64_t>(words), {});
    }
    // A number that can't be read is missing.
    bool Is(std::string_view name, std::size_t count) const { return name_ == name && numbers_.size() == count; }
    template <class T = std::uint32_t>
    T Number(std::size_t i) const {
        return static_cast<T>(numbers_.at(i));
    }

private:
    std::string name_;
    std::vector<std::int64_t> numbers_;
};

}  // namespace LocalWorld
