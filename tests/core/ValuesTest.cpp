#include <gtest/gtest.h>

#include "core/Parsers.h"
#include "core/YaJson.h"

using namespace Norwend::Network;

TEST(Values, MayBeMissing) {
    int calls = 0;
    const auto half = [&](int n) {
        ++calls;
        return n % 2 ? Maybe<int>() : Just(n / 2);
    };
    EXPECT_EQ(Just(6).Bind(half).Value(), 3);
    EXPECT_FALSE(Just(6).Bind(half).Bind(half).HasValue());
    calls = 0;
    EXPECT_THROW(Maybe<int>().Bind(half).Value(), NoValueException);
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(Just(0).ValueWithDefault(7), 0);
}

TEST(Values, AlternativesOfOneTypeDiffer) {
    using Both = Variant<std::string, std::string, int>;
    Both value = Both::From<2>("b");
    EXPECT_EQ(value.Which(), 1u);
    EXPECT_THROW(value.As<1>(), std::bad_variant_access);
    value.Set<3>(4);
    EXPECT_EQ(value.As<3>(), 4);
}

TEST(Parsers, ReadAsFarAsTheyMatch) {
    using namespace Parseb;
    const auto a = Elem('a'), b = Elem('b'), comma = Elem(',');
    const Parser<char, char> lift = Lift<char>('x');
    const auto text = [](const std::vector<char>& letters) { return std::string(letters.begin(), letters.end()); };
    using Letters = Parser<std::string, char>;
    const auto one = [](char letter) { return std::string(1, letter); };
    struct Case {
        Letters parser;
        std::string_view input;
        const char* result;  // null: no match
        std::size_t position;
    };
    const Case cases[] = {
        {Select(a, one), "b", nullptr, 1},
        {Select(Rollback(a), one), "b", nullptr, 0},
        {Select(Many(a), text), "aab", "aa", 2},
        {Select(Repeat(a, 3), text), "aab", nullptr, 3},
        {Select(SepBy1(a, comma), text), "a,a,", "aa", 3},
        {Select(SepBy(a, comma), text), "b", "", 0},
        {Select(Choice<char, char>({a, b}), one), "b", "b", 1},
        {Select(Choice<char, char>({}), one), "b", nullptr, 0},
        {Select(Alternate(Left(a, b), Left(a, a)), one), "aa", "a", 2},
        {Select(Right(a, b), one), "ab", "b", 2},
        {Select(Right(NotFollowedBy(b), lift), one), "a", "x", 0},
        {Select(Right(Optional(b), a), one), "a", "a", 1},
    };
    for (const Case& c : cases) {
        Stream<char> stream{c.input};
        const auto result = c.parser(stream);
        EXPECT_EQ(result.HasValue(), c.result != nullptr) << c.input;
        EXPECT_EQ(result.ValueWithDefault(""), c.result ? c.result : "") << c.input;
        EXPECT_EQ(stream.pos, c.position) << c.input;
    }
}

TEST(YaJson, TakesOneValue) {
    using namespace YaJson;
    EXPECT_EQ(Json::Decode("  -12abc"), std::pair(Value(std::int64_t{-12}), std::string_view("abc")));
    EXPECT_EQ(Json::Decode("+7").first, Value(std::int64_t{7}));
    EXPECT_EQ(Json::Decode("18446744073709551615").first, Value(~std::uint64_t{0}));
    EXPECT_EQ(Json::Decode("1.5e3").first, Value(1500.0));
    EXPECT_EQ(Json::Decode("1e3").second, "e3");
    EXPECT_EQ(Json::Decode(R"("\x41\u00e9\ud83d\ude00")").first, Value(Bytes{"Aé😀"}));
    EXPECT_EQ(Json::Decode("[ 1 , [true], null]").first, Value(Array{std::int64_t{1}, Array{true}, Unit::_}));
    for (const char* bad : {"", "{}", "[1", "\"a", "\"\\ud83d\"", "x", "[1 2]"})
        EXPECT_THROW(Json::Decode(bad), std::invalid_argument) << bad;
    EXPECT_THROW(Json::Decode(std::string(100'000, '[')), std::invalid_argument);
    EXPECT_EQ(Json::Encode(Array{std::int64_t{1}, std::string("a\"b/"), Bytes{"\xff"}}), R"([1,"a\"b/","\xff"])");
    EXPECT_EQ(Json::Encode(Pairs{{std::string("k"), 1.5}}), R"({"k":1.5})");
}
