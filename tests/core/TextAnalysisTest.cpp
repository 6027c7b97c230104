#include <gtest/gtest.h>

#include "core/TextAnalysis.h"

TEST(TextAnalysis, HandsCommandsOver) {
    struct Case {
        const char *text, *result, *handed;
    };
    const Case cases[] = {
        {"", "", ""},
        {"a$b", "a$b", ""},
        {"a>b<c", "abc", ""},
        {"<p$q>", "p$q", ""},
        {"x</item_name$5>y", "x!y", "/item_name$5 "},
        {"</str$KEY$</item_name$5>>", "!", "/str$KEY$/item_name?5 "},
        {"abc</user_name", "abc!", "/user_name "},
        {"</q_area_name>/rest", "!!", "/q_area_name /rest "},
    };
    for (const Case& c : cases) {
        std::string handed;
        const auto handler = [&](std::string_view piece, const TextAnalysis::OptionalArgs*) {
            handed += std::string(piece) + " ";
            return "!";
        };
        EXPECT_EQ(TextAnalysis::Analysis(c.text, nullptr, handler), c.result) << c.text;
        EXPECT_EQ(handed, c.handed) << c.text;
    }
}

TEST(TextAnalysis, ReadsArguments) {
    EXPECT_EQ(TextAnalysis::ParseArgs_ulong("/item$12$x", 0), 12u);
    EXPECT_EQ(TextAnalysis::GetArgs("/item"), std::nullopt);
    EXPECT_EQ(TextAnalysis::GetArgs("/item$"), "");
    EXPECT_EQ(TextAnalysis::ParseArgs_int("/item$", 7), 7);
    EXPECT_EQ(TextAnalysis::ParseArgs_uint("/npc_name$-3", 0), 0u);
    EXPECT_EQ(TextAnalysis::ParseArgs_uint_nullable("/x$4", std::nullopt), 4u);
    EXPECT_EQ(TextAnalysis::StringToAnalysisItemName_AddSpace("Sword"), " [c][00AB00]Sword[-][/c] ");
}
