/*
 * Splits a text at its angle brackets and lets a handler replace the commands among the pieces,
 * while plain pieces are copied. A handler can then pass its piece to the ParseArgs functions,
 * which all read the first argument through GetArgs, and use CreateAddWord to colour a name in its
 * answer.
 */
#include "TextAnalysis.h"

#include "engine/ParseText.h"

std::string TextAnalysis::Analysis(std::string_view text, const OptionalArgs* args, const Handler& handler) {
    std::string result, piece;
    int depth = 0;
    const auto endPiece = [&] {
        // The leading slash makes a piece a command, not the brackets around it: "<b>" is copied
        // as "b".
        result += piece.starts_with('/') ? handler(piece, args) : piece;
        piece.clear();
    };
    for (const char letter : text) {
        if (letter == '<') {
            // Only the outermost brackets end a piece; inner ones are dropped. "</a$</b$5>>" hands
            // over "/a$/b?5" in one call.
            if (!depth++)
                endPiece();
        } else if (letter == '>') {
            // A stray '>' leaves the depth at 0 instead of taking it below.
            if (depth > 0)
                --depth;
            if (!depth)
                endPiece();
        } else {
            piece += letter == '$' && depth > 1 ? '?' : letter;
        }
    }
    // Hands on what follows the last bracket, and also a command that was never closed.
    endPiece();
    return result;
}

bool TextAnalysis::IsContainAnalysisCommandChars(std::string_view text) {
    return text.find_first_of(std::string_view(commandChars, std::size(commandChars))) != text.npos;
}

std::optional<std::string_view> TextAnalysis::GetArgs(std::string_view word) {
    const auto first = word.find('$');
    if (first == word.npos)
        return std::nullopt;
    word.remove_prefix(first + 1);
    // Ends at the next "$" if there is one: "/a$5$7" gives "5". The view points into the caller's
    // text.
    return word.substr(0, word.find('$'));
}

template <class T>
static std::optional<T> ReadArgument(std::string_view word) {
    const auto argument = TextAnalysis::GetArgs(word);
    return argument ? ParseNumber<T>(*argument) : std::nullopt;
}

std::int32_t TextAnalysis::ParseArgs_int(std::string_view word, std::int32_t defaultValue) {
    return ReadArgument<std::int32_t>(word).value_or(defaultValue);
}
std::uint32_t TextAnalysis::ParseArgs_uint(std::string_view word, std::uint32_t defaultValue) {
    return ReadArgument<std::uint32_t>(word).value_or(defaultValue);
}
std::optional<std::uint32_t> TextAnalysis::ParseArgs_uint_nullable(std::string_view word,
                                                                   std::optional<std::uint32_t> defaultValue) {
    const auto value = ReadArgument<std::uint32_t>(word);
    return value ? value : defaultValue;
}
std::uint64_t TextAnalysis::ParseArgs_ulong(std::string_view word, std::uint64_t defaultValue) {
    return ReadArgument<std::uint64_t>(word).value_or(defaultValue);
}
std::string TextAnalysis::ParseArgs_string(std::string_view word, std::string_view defaultValue) {
    return std::string(GetArgs(word).value_or(defaultValue));
}

std::string TextAnalysis::CreateAddWord(std::string_view word, std::string_view color, bool addSpace) {
    const std::string coloured = "[c]" + std::string(color) + std::string(word) + "[-][/c]";
    return addSpace ? CreateAddWord(coloured) : coloured;
}
