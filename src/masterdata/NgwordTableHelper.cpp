/*
 * Screens text that players typed against two word tables, and strips what a name or a web request
 * shouldn't carry. Chat-like text goes through the rows of one table in file order, so a later
 * word also sees what earlier replacements put in. Names are only tested against a second table,
 * or cleaned character by character.
 */
#include "NgwordTableHelper.h"

#include <locale.h>
#include <wctype.h>

#include <map>

#include "engine/InputField.h"
#include "engine/Pattern.h"
#include "engine/Utf8.h"
#include "masterdata/NameNgwordData.h"
#include "masterdata/NgwordData.h"
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

static void ReplaceAll(std::string& text, std::string_view word, std::string_view replacement) {
    if (word.empty())
        return;
    // The search goes on behind the inserted text, so a replacement that contains the word itself
    // isn't replaced again and the loop ends.
    for (std::size_t at = text.find(word); at != text.npos; at = text.find(word, at + replacement.size()))
        text.replace(at, word.size(), replacement);
}

std::string NgwordTableHelper::AnalysisNGWord(std::string text) {
    for (const auto& row : Tables().NgwordTable)
        ReplaceAll(text, row.Word, row.ReplaceWord);
    return text;
}

// Whether a word applies is decided in its own case; then it goes in every case.
std::string NgwordTableHelper::ReplaceNGWord(std::string text, std::string_view replacement) {
    static TableCache<std::map<std::string_view, Pattern>> patterns;
    for (const auto& row : Tables().NgwordTable) {
        if (row.Word.IsEmpty() || text.find(row.Word.View()) == text.npos)
            continue;
        // Each word is compiled once for each world's data; the keys are views into the table's
        // rows.
        const Pattern& word = patterns.Get().try_emplace(row.Word, row.Word, Pattern::kAnyCase).first->second;
        if (word.IsValid())
            text = word.ReplaceAll(text, replacement);
    }
    return text;
}

bool NgwordTableHelper::IsNameContainNGWord(std::string_view name) {
    static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    std::string lower;
    for (std::size_t at = 0; at < name.size();) {
        const char32_t c = Utf8::Next(name, at);
        // Only the name is lowered; the words are compared as they stand in the table.
        Utf8::Append(lower, static_cast<char32_t>(unicode ? towlower_l(c, unicode) : towlower(c)));
    }
    for (const auto& row : Tables().NameNgwordTable)
        if (!row.Word.IsEmpty() && lower.find(row.Word.View()) != lower.npos)
            return true;
    return false;
}

std::string NgwordTableHelper::CleanName(std::string_view name) {
    static const Pattern outerBlanks("^\\s+|\\s+$");
    std::string clean;
    for (std::size_t at = 0; at < name.size();) {
        const char32_t c = Utf8::Next(name, at);
        if (c <= 0xFFFF && c != U'\r' && c != U'\n' && c != U' ' && c != U'\u3000')  // no symbols above the basic plane
            Utf8::Append(clean, c);
    }
    // Line breaks and both kinds of space are gone by now, even between words; this takes other
    // blanks, such as tabs, off the ends.
    return outerBlanks.ReplaceAll(clean, "");
}

void NgwordTableHelper::OnUpdateNameField(InputField& field) {
    field.SetValue(CleanName(field.Value()));
}

std::string NgwordTableHelper::AnalysisWebErrorWord(std::string text) {
    // The same three characters that CheckWebErrorWord looks for, so the result passes that check.
    std::erase_if(text, [](char c) { return c == ';' || c == '&' || c == '%'; });
    return text;
}

}  // namespace Norwend::Zoz
