#include "PrivateText.h"

#include <algorithm>
#include <cctype>
#include <mutex>

namespace {

constexpr std::string_view kMask = "***";

std::mutex lock;
std::vector<std::string> words;

bool IsLetter(char c) {
    return std::isalpha(static_cast<unsigned char>(c));
}
bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

// Not in the middle of another word: somebody may be called "On".
void MaskWord(std::string& text, const std::string& word) {
    const auto isInWord = [&](std::size_t at) { return at < text.size() && (IsLetter(text[at]) || IsDigit(text[at])); };
    for (std::size_t at = text.find(word); at != text.npos; at = text.find(word, at + 1))
        if (!isInWord(at - 1) && !isInWord(at + word.size()))
            text.replace(at, word.size(), kMask);
}

bool IsToken(std::string_view run) {
    constexpr std::size_t kShortest = 20;
    constexpr int kFewestDigits = 4;
    return run.size() >= kShortest && std::any_of(run.begin(), run.end(), IsLetter) &&
           std::count_if(run.begin(), run.end(), IsDigit) >= kFewestDigits;
}

}  // namespace

void PrivateText::SetWords(std::vector<std::string> next) {
    std::erase(next, "");
    const std::lock_guard guard(lock);
    words = std::move(next);
}

std::string PrivateText::Mask(std::string_view original) {
    std::string text(original);
    {
        const std::lock_guard guard(lock);
        for (const std::string& word : words)
            MaskWord(text, word);
    }
    const auto isPart = [](char c) { return IsLetter(c) || IsDigit(c) || c == '-' || c == '_'; };
    std::string masked;
    for (auto at = text.begin(); at != text.end();) {
        const auto end = std::find_if_not(at, text.end(), isPart);
        masked += IsToken({at, end}) ? kMask : std::string_view(at, end);
        at = end;
        if (at != text.end())
            masked += *at++;
    }
    return masked;
}
