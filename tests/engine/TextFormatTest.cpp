#include <gtest/gtest.h>

#include "engine/Pattern.h"
#include "engine/TextFormat.h"

TEST(TextFormat, FillsPlaces) {
    EXPECT_EQ(FormatText("{0} of {1}", "Sword", 3), "Sword of 3");
    EXPECT_EQ(FormatText("{0:#,0}", 1234567), "1,234,567");
    EXPECT_EQ(FormatText("{0:#,0}", -1234), "-1,234");
    EXPECT_EQ(FormatText("{0:#,0}", 18446744073709551615u), "18,446,744,073,709,551,615");
    EXPECT_EQ(FormatText("{0:d2}:{1:D2}", 7, 123), "07:123");
    EXPECT_EQ(FormatText("{0:0.##}", 2.5f), "2.5");
    EXPECT_EQ(FormatText("{0:0.##}", 2.675), "2.68");
    EXPECT_EQ(FormatText("{0:0.##}", 0.1f), "0.1");
    EXPECT_EQ(FormatText("{0:0.##}", 3), "3");
    EXPECT_EQ(FormatText("{0:F1}", 9.96), "10.0");
    EXPECT_EQ(FormatText("{0:0.##%}", 0.1234), "12.34%");
    EXPECT_EQ(FormatText("{0:0.##%}", -2), "-200%");
    EXPECT_EQ(FormatText("{0:#}", 0), "");
    EXPECT_EQ(FormatText("{0:#.00}MB", 0.5), ".50MB");
    EXPECT_EQ(FormatText("{0:Lv 00!}", 7), "Lv 07!");
    EXPECT_EQ(FormatText("{0:＋###;－###;±0}{1:＋###;－###;±0}{2:＋###;－###;±0}", 12, -3, 0.2), "＋12－3±0");
    EXPECT_EQ(FormatText("{0:0.0;(0.0)}{1:0.0;(0.0)}{2:0;;-}", -1.5, 0, -4), "(1.5)0.0-4");
    EXPECT_EQ(FormatText("{0:#,0}", std::numeric_limits<double>::infinity()), "inf");
    EXPECT_EQ(FormatText("{0}", 0.1f), "0.1");
    EXPECT_EQ(FormatText("{0:yyyy/MM/dd HH:mm}", DateTime::Of(2026, 2, 3, 4, 5)), "2026/02/03 04:05");
    EXPECT_EQ(FormatText("{0:d MMM yyyy, HH:mm}; {2} {1:MMM}{2:MMM}", DateTime::Of(2026, 2, 3, 4, 5), 12, 24u),
              "3 Feb 2026, 04:05; 24 Dec");
}

TEST(TextFormat, MistakesInTextsStay) {
    EXPECT_EQ(FormatText("{0} {1} {x} {", 5), "5 {1} {x} {");
    EXPECT_EQ(FormatText("{{0}} {0", 5), "{0} {0");
    EXPECT_EQ(FormatText("100%d %s", 5), "100%d %s");
}

TEST(Pattern, FindsAndReplaces) {
    const Pattern word("b(?<inner>a+)d", Pattern::kAnyCase);
    EXPECT_EQ((*word.Match("xx BAAD"))[static_cast<std::size_t>(word.GroupNumber("inner"))], "AA");
    EXPECT_EQ(word.ReplaceAll("Bad, good, baad", "$1"), "$1, good, $1");
    EXPECT_EQ(Pattern("x*").ReplaceAll("日xx本", "-"), "-日--本-");
    EXPECT_FALSE(Pattern("(").IsValid());
    EXPECT_FALSE(Pattern("(a+)+$").IsIn(std::string(5000, 'a') + "b"));  // ends soon
}
