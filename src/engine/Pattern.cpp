#include "Pattern.h"

#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

struct Pattern::Code {
    pcre2_code* code = nullptr;
    pcre2_match_data* match = nullptr;
    pcre2_match_context* context = nullptr;
    ~Code() {
        pcre2_match_context_free(context);
        pcre2_match_data_free(match);
        pcre2_code_free(code);
    }
};

Pattern::Pattern(std::string_view pattern, Case letterCase) : code_(std::make_unique<Code>()) {
    const std::uint32_t options =
        PCRE2_UTF | PCRE2_UCP | PCRE2_ALT_BSUX | (letterCase == kAnyCase ? PCRE2_CASELESS : 0);
    int error;
    PCRE2_SIZE place;
    code_->code =
        pcre2_compile(reinterpret_cast<PCRE2_SPTR>(pattern.data()), pattern.size(), options, &error, &place, nullptr);
    if (!code_->code)
        return;
    pcre2_jit_compile(code_->code, PCRE2_JIT_COMPLETE);
    code_->match = pcre2_match_data_create_from_pattern(code_->code, nullptr);
    code_->context = pcre2_match_context_create(nullptr);
    pcre2_set_match_limit(code_->context, 100'000);
}

Pattern::~Pattern() = default;
Pattern::Pattern(Pattern&&) noexcept = default;
Pattern& Pattern::operator=(Pattern&&) noexcept = default;

bool Pattern::IsValid() const {
    return code_->code;
}

bool Pattern::IsIn(std::string_view text) const {
    return Match(text).has_value();
}

std::optional<std::vector<std::string_view>> Pattern::Match(std::string_view text, std::size_t from) const {
    if (!IsValid())
        return std::nullopt;
    const int count = pcre2_match(code_->code, reinterpret_cast<PCRE2_SPTR>(text.data() ? text.data() : ""),
                                  text.size(), from, 0, code_->match, code_->context);
    if (count <= 0)
        return std::nullopt;
    const PCRE2_SIZE* places = pcre2_get_ovector_pointer(code_->match);
    std::vector<std::string_view> groups(pcre2_get_ovector_count(code_->match));
    for (std::size_t i = 0; i < static_cast<std::size_t>(count); ++i)
        if (places[2 * i] != PCRE2_UNSET)
            groups[i] = text.substr(places[2 * i], places[2 * i + 1] - places[2 * i]);
    return groups;
}

int Pattern::GroupNumber(const char* name) const {
    const int number =
        IsValid() ? pcre2_substring_number_from_name(code_->code, reinterpret_cast<PCRE2_SPTR>(name)) : 0;
    return number > 0 ? number : 0;
}

std::string Pattern::ReplaceAll(std::string_view text, std::string_view replacement) const {
    std::string result;
    std::size_t done = 0;
    while (done <= text.size()) {
        const auto match = Match(text, done);
        if (!match)
            break;
        const auto start = static_cast<std::size_t>((*match)[0].data() - text.data());
        result += text.substr(done, start - done);
        result += replacement;
        done = start + (*match)[0].size();
        if ((*match)[0].empty()) {  // an empty match: pass one character
            if (done == text.size())
                return result;
            do
                result += text[done++];
            while (done < text.size() && (text[done] & 0xC0) == 0x80);
        }
    }
    return result += text.substr(done);
}
