/*
 * Reads one JSON value from the front of a text and writes values back as JSON. Decode drives
 * Reader, which shortens rest_ from the front as it recognises things and leaves in it what
 * follows the value. Encode admits only the two container kinds and hands over to EncodeValue,
 * where Writer picks the form by the held type and comes back to EncodeValue for nested values.
 * Texts are read as Bytes, so a decoded "A" is encoded again as "\x41".
 */
#include "YaJson.h"

#include "engine/ParseText.h"
#include "engine/TextFormat.h"
#include "engine/Utf8.h"

namespace YaJson {

namespace {

constexpr int kDeepest = 100;
// The two strings run in parallel: the letter after a backslash and the character it means stand
// at the same index.
constexpr std::string_view kEscapes = "\"\\/bfnrt", kEscaped = "\"\\/\b\f\n\r\t";

[[noreturn]] void Refuse() {
    throw std::invalid_argument("no JSON value");
}

class Reader {
public:
    explicit Reader(std::string_view text) : rest_(text) {}
    std::string_view Rest() const { return rest_; }

    // The outermost value has depth 0, so 101 arrays can be nested; the limit keeps deep input
    // from exhausting the stack.
    Value Read(int depth = 0) {
        SkipSpace();
        if (depth > kDeepest || rest_.empty())
            Refuse();
        if (Take("\""))
            return Bytes{ReadText()};
        if (Take("["))
            return ReadArray(depth);
        // Words match as prefixes, so "truex" gives true and leaves "x" in the rest.
        if (Take("true"))
            return true;
        if (Take("false"))
            return false;
        if (Take("null"))
            return Norwend::Network::Unit::_;
        return ReadNumber();
    }

private:
    bool Take(std::string_view word) {
        if (!rest_.starts_with(word))
            return false;
        rest_.remove_prefix(word.size());
        return true;
    }
    void SkipSpace() { rest_.remove_prefix(std::min(rest_.find_first_not_of(" \t\r\n"), rest_.size())); }

    Value ReadArray(int depth) {
        Array array;
        // A comma is wanted before each element but the first; after one, Read must find a value,
        // so "[1,]" is refused.
        for (SkipSpace(); !Take("]"); SkipSpace()) {
            if (!array.empty() && !Take(","))
                Refuse();
            array.push_back(Read(depth + 1));
        }
        return array;
    }

    // Succeeds only if the number uses up all digits. They are passed as a copy, so the next type
    // tried starts from the beginning again.
    template <class T>
    bool TakeNumber(std::string_view digits, Value& value) {
        const auto number = ::TakeNumber<T>(digits);
        if (number)
            value = *number;
        return number && digits.empty();
    }

    // An exponent only follows a fraction.
    Value ReadNumber() {
        const auto digitsFrom = [this](std::size_t at) {
            while (at < rest_.size() && rest_[at] >= '0' && rest_[at] <= '9')
                ++at;
            return at;
        };
        const std::size_t start = rest_[0] == '-' || rest_[0] == '+';
        std::size_t end = digitsFrom(start);
        if (end == start)
            Refuse();
        const std::size_t whole = end;
        // Each part is taken only with a digit behind it: "1." gives 1 and leaves ".", "1.5e"
        // gives 1.5 and leaves "e".
        if (end < rest_.size() && rest_[end] == '.' && digitsFrom(end + 1) > end + 1) {
            end = digitsFrom(end + 1);
            const std::size_t sign =
                end + 1 + (end + 1 < rest_.size() && (rest_[end + 1] == '-' || rest_[end + 1] == '+'));
            if (end < rest_.size() && rest_[end] == 'e' && digitsFrom(sign) > sign)
                end = digitsFrom(sign);
        }
        // A leading plus is cut off, a minus stays.
        const std::string_view digits = rest_.substr(rest_[0] == '+', end - (rest_[0] == '+'));
        Value value;
        // A whole number tries the signed type first, then the unsigned: 9223372036854775808
        // becomes a std::uint64_t, and one too large for both a double.
        if (!(end == whole && (TakeNumber<std::int64_t>(digits, value) || TakeNumber<std::uint64_t>(digits, value))) &&
            !TakeNumber<double>(digits, value))
            Refuse();
        rest_.remove_prefix(end);
        return value;
    }

    char32_t ReadHex(std::size_t count) {
        std::string_view digits = rest_.substr(0, count);
        const auto number = ::TakeNumber<std::uint32_t>(digits, 16);
        // The size check refuses a text that ends early, where the digits present might still
        // parse.
        if (!number || !digits.empty() || rest_.size() < count)
            Refuse();
        rest_.remove_prefix(count);
        return *number;
    }

    std::string ReadText() {
        std::string text;
        while (!Take("\"")) {
            if (rest_.empty())
                Refuse();
            if (!Take("\\")) {
                text += rest_[0];
                rest_.remove_prefix(1);
            } else if (Take("x")) {
                text += static_cast<char>(ReadHex(2));
            } else if (Take("u")) {
                char32_t character = ReadHex(4);
                if (character >= 0xD800 && character < 0xDC00) {
                    // Without a second escape the 0 fails the range check below, so a high
                    // surrogate alone is refused.
                    const char32_t low = Take("\\u") ? ReadHex(4) : 0;
                    if (low < 0xDC00 || low > 0xDFFF)
                        Refuse();
                    character = 0x10000 + ((character - 0xD800) << 10) + (low - 0xDC00);
                }
                Utf8::Append(text, character);
            } else {
                const auto escape = rest_.empty() ? rest_.npos : kEscapes.find(rest_[0]);
                if (escape == rest_.npos)
                    Refuse();
                text += kEscaped[escape];
                rest_.remove_prefix(1);
            }
        }
        return text;
    }

    std::string_view rest_;
};

struct Writer {
    std::string operator()(Norwend::Network::Unit) const { return "null"; }
    std::string operator()(bool value) const { return value ? "true" : "false"; }
    std::string operator()(std::int64_t value) const { return std::to_string(value); }
    std::string operator()(std::uint64_t value) const { return std::to_string(value); }
    std::string operator()(double value) const { return FormatText("{0}", value); }
    std::string operator()(const std::string& text) const {
        std::string json = "\"";
        for (const char letter : text) {
            // A slash is written bare, though reading accepts it with a backslash.
            const auto escape = letter == '/' ? kEscaped.npos : kEscaped.find(letter);
            if (escape == kEscaped.npos)
                json += letter;
            else
                json += {'\\', kEscapes[escape]};
        }
        return json + '"';
    }
    std::string operator()(const Bytes& value) const {
        std::string json = "\"";
        for (const char byte : value.bytes) {
            constexpr const char* digits = "0123456789abcdef";
            // The cast keeps bytes from 0x80 up from becoming a negative index where char is
            // signed.
            json += {'\\', 'x', digits[static_cast<unsigned char>(byte) >> 4], digits[byte & 15]};
        }
        return json + '"';
    }
    std::string operator()(const Array& array) const {
        std::string json = "[";
        // A length above 1 means that something follows the opening bracket, so a comma is due.
        for (const Value& value : array)
            json += (json.size() > 1 ? "," : "") + Json::EncodeValue(value);
        return json + "]";
    }
    std::string operator()(const Pairs& pairs) const {
        std::string json = "{";
        for (const auto& [key, value] : pairs)
            json += (json.size() > 1 ? "," : "") + Json::EncodeValue(key) + ":" + Json::EncodeValue(value);
        return json + "}";
    }
};

}  // namespace

std::pair<Value, std::string_view> Json::Decode(std::string_view json) {
    Reader reader(json);
    Value value = reader.Read();
    return {std::move(value), reader.Rest()};
}

std::string Json::Encode(const Value& value) {
    if (!std::holds_alternative<Array>(value) && !std::holds_alternative<Pairs>(value))
        throw std::invalid_argument("only arrays and pairs make a JSON text");
    return EncodeValue(value);
}

std::string Json::EncodeValue(const Value& value) {
    return std::visit(Writer(), static_cast<const Value::variant&>(value));
}

}  // namespace YaJson
