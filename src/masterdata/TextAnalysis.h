#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

// Commands in the texts of the game: "You found </item_name$5>!". The piece between the brackets goes to a handler, and
// its answer takes the place of the command. A command inside another one is handed over with it, its "$" as "?".
struct TextAnalysis {
    static constexpr char commandChars[] = {'<', '>'};

    // What the caller of a text passes on to the handler.
    struct OptionalArgs {
        std::uint32_t uintValue = 0;
        bool boolValue = false;
    };
    using Handler = std::function<std::string(std::string_view piece, const OptionalArgs* args)>;

    static std::string Analysis(std::string_view text, const OptionalArgs* args, const Handler& handler);
    static bool IsContainAnalysisCommandChars(std::string_view text);

    // The first argument of a command, what follows its first "$"; a default when there is none or it can't be read.
    static std::optional<std::string_view> GetArgs(std::string_view word);
    static std::int32_t ParseArgs_int(std::string_view word, std::int32_t defaultValue);
    static std::uint32_t ParseArgs_uint(std::string_view word, std::uint32_t defaultValue);
    static std::optional<std::uint32_t> ParseArgs_uint_nullable(std::string_view word,
                                                                std::optional<std::uint32_t> defaultValue);
    static std::uint64_t ParseArgs_ulong(std::string_view word, std::uint64_t defaultValue);
    static std::string ParseArgs_string(std::string_view word, std::string_view defaultValue);

    // Names stand out in a colour, such as "[00AB00]", and where asked for between blanks.
    static std::string CreateAddWord(std::string_view word, std::string_view color, bool addSpace);
    static std::string CreateAddWord(std::string_view word) { return " " + std::string(word) + " "; }
    static std::string StringToAnalysisItemName(std::string_view itemName, bool addSpace) {
        return CreateAddWord(itemName, "[00AB00]", addSpace);
    }
    static std::string StringToAnalysisItemName_AddSpace(std::string_view itemName) {
        return StringToAnalysisItemName(itemName, true);
    }
};
