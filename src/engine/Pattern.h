#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A regular expression over UTF-8 text. Steps are limited, so that no pattern and no text can hold the game up.
class Pattern {
public:
    enum Case { kExactCase, kAnyCase };
    explicit Pattern(std::string_view pattern, Case letterCase = kExactCase);  // IsValid tells whether it can be read
    ~Pattern();
    Pattern(Pattern&&) noexcept;
    Pattern& operator=(Pattern&&) noexcept;

    bool IsValid() const;
    bool IsIn(std::string_view text) const;
    // The groups of the first match from `from` on, the whole match first. Groups that caught nothing are empty.
    std::optional<std::vector<std::string_view>> Match(std::string_view text, std::size_t from = 0) const;
    int GroupNumber(const char* name) const;                                            // 0 when there is none
    std::string ReplaceAll(std::string_view text, std::string_view replacement) const;  // taken as it stands

private:
    struct Code;
    std::unique_ptr<Code> code_;
};
