#pragma once
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

// The developers' log. It never carries tokens, passwords or the arguments of messages.
namespace Log {

void Info(std::string_view text);
void Warning(std::string_view text);
void Error(std::string_view text);

// Inside a catch block: writes what was caught, and where.
void Caught(std::string_view where);
void Caught(std::string_view what, const std::type_info& owner);  // "event of UIShopWindow: ..."

// While one lives, warnings and errors also go to its list, so that tests can see them.
class Capture {
public:
    Capture();
    ~Capture();
    Capture(const Capture&) = delete;
    std::vector<std::string> Lines() const;
    bool Contains(std::string_view text) const;

private:
    std::vector<std::string> lines_;
    Capture* outer_;
    friend void Keep(std::string_view text);
};

}  // namespace Log
