#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

// What the generated path builders are made of.

namespace Norwend::Zoz {

// A text, or a whole number with zeros up to a number of digits, never cut.
class PathPiece {
public:
    PathPiece(std::string_view text) : text_(text) {}
    PathPiece(const char* text) : text_(text) {}
    PathPiece(const std::string& text) : text_(text) {}
    PathPiece(std::integral auto number, std::size_t digits = 1)
        : magnitude_(number < 0 ? 0 - static_cast<std::uint64_t>(number) : static_cast<std::uint64_t>(number)),
          digits_(digits),
          negative_(number < 0) {}
    void AppendTo(std::string& path) const;

private:
    std::string_view text_;
    std::uint64_t magnitude_ = 0;
    std::size_t digits_ = 0;  // none for a text
    bool negative_ = false;
};

inline PathPiece Digits(std::integral auto number, std::size_t digits) {
    return {number, digits};
}

std::string Join(std::initializer_list<PathPiece> pieces);
bool IsClassifiedVoice(std::int32_t id);  // as the table of sounds tells

}  // namespace Norwend::Zoz
