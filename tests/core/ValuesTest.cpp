/*
 * Checks small value types, parser building blocks and two JSON codecs that need no scene or game
 * data. Most tests feed in short inputs and compare the result along with what is left: calls
 * made, the position in the stream, or the unread text. Broken input is part of each codec's
 * contract: YaJson throws, while JsonSerialization gives back an empty container.
 */
#include <gtest/gtest.h>

#include "core/JsonSerialization.h"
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
    // 6 becomes 3, and 3 is odd, so the second step has no value.
    EXPECT_FALSE(Just(6).Bind(half).Bind(half).HasValue());
    calls = 0;
    EXPECT_THROW(Maybe<int>().Bind(half).Value(), NoValueException);
    // An empty value skips the function; the exception comes from Value().
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(Just(0).ValueWithDefault(7), 0);
    const auto count = [&](int) { ++calls; };
    // A function that returns nothing still leaves a filled result, so the chain shows whether it
    // ran.
    EXPECT_TRUE(Just(1).Bind(count).HasValue());
    EXPECT_FALSE(Maybe<int>().Bind(count).HasValue());
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(Lift<int>([](int n) { return n + 1; })(Just(1)).Value(), 2);
}

TEST(Values, AlternativesOfOneTypeDiffer) {
    using Both = Variant<std::string, std::string, int>;
    // From, As and Set count the alternatives from one, Which() from zero. Two of them are
    // strings, so the number and not the type tells them apart.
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
    // The position shows what a parser has used up. Elem takes a letter even when it doesn't
    // match, so a failed "b" ends at 1, and Rollback puts it back to 0. Repeat fails on the third
    // letter of "aab" and stays at 3, while Many returns the letter that stopped it. SepBy1 gives
    // back the last comma of "a,a,". Alternate goes back to the start before its second try, so
    // "aa" can still match there.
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
        {Select(Right(Next<char>(), Peek<char>()), one), "ab", "b", 1},
        {Select(Right(Next<char>(), Peek<char>()), one), "a", nullptr, 1},
        {SelectMany(
             a,
             [&](char) {
                 return Choice<char, char>({b, comma});
             },
             [](char x, char y) {
                 return std::string{y, x};
             }),
         "a,", ",a", 2},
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
    // Too large for a signed number, so it is held as an unsigned one.
    EXPECT_EQ(Json::Decode("18446744073709551615").first, Value(~std::uint64_t{0}));
    EXPECT_EQ(Json::Decode("1.5e3").first, Value(1500.0));
    // An exponent is taken only after a fraction: here the value ends at 1 and "e3" is left over.
    EXPECT_EQ(Json::Decode("1e3").second, "e3");
    EXPECT_EQ(Json::Decode(R"("\x41\u00e9\ud83d\ude00")").first, Value(Bytes{"Aé😀"}));
    EXPECT_EQ(Json::Decode("[ 1 , [true], null]").first, Value(Array{std::int64_t{1}, Array{true}, Unit::_}));
    // Encoding starts from an array or pairs; a string by itself is refused.
    EXPECT_THROW(Json::Encode(std::string("alone")), std::invalid_argument);
    for (const char* bad : {"", "{}", "[1", "\"a", "\"\\ud83d\"", "x", "[1 2]"})
        EXPECT_THROW(Json::Decode(bad), std::invalid_argument) << bad;
    // Deep nesting must end in an exception, not in an exhausted stack.
    EXPECT_THROW(Json::Decode(std::string(100'000, '[')), std::invalid_argument);
    EXPECT_EQ(Json::Encode(Array{std::int64_t{1}, std::string("a\"b/"), Bytes{"\xff"}}), R"([1,"a\"b/","\xff"])");
    EXPECT_EQ(Json::Encode(Pairs{{std::string("k"), 1.5}}), R"({"k":1.5})");
}

TEST(JsonSerialization, ComesBackAsItWas) {
    using Towers = JsonSerializationList<std::uint32_t>;
    EXPECT_EQ(Towers({3, 12}).ToJson(), R"({"m_Target":[3,12]})");
    EXPECT_EQ(Towers::FromJson(R"({"m_Target":[3,12]})").ToList(), (std::vector<std::uint32_t>{3, 12}));
    // One bad element empties the whole list; the good ones aren't kept.
    for (const char* bad : {"", "[3", R"({"m_Target":["x"]})"})
        EXPECT_TRUE(Towers::FromJson(bad).ToList().empty()) << bad;

    using Names = JsonSerializationDictionary<int, std::string>;
    EXPECT_EQ(Names({{1, "a"}, {2, "b"}}).ToJson(), R"({"m_Keys":[1,2],"m_Values":["a","b"]})");
    // The third key has no value to go with it and is left out.
    EXPECT_EQ(Names::FromJson(R"({"m_Keys":[1,2,3],"m_Values":["a","b"]})").ToDictionary().size(), 2u);
    // A key that comes twice spoils the whole dictionary.
    EXPECT_TRUE(Names::FromJson(R"({"m_Keys":[1,1],"m_Values":["a","b"]})").ToDictionary().empty());

    const std::vector<bool> bits{true, false, true, false};
    // The text isn't the flags written in order: 1, 0, 1, 0 gives "0101", and reading has to undo
    // the same change.
    EXPECT_EQ(JsonSerializationBitArray(bits).ToJson(), R"({"m_Flags":"0101"})");
    EXPECT_EQ(JsonSerializationBitArray::FromJson(R"({"m_Flags":"0101"})").ToBitArray(), bits);
}
