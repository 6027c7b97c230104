#pragma once
#include <map>

#include "engine/Pattern.h"
#include "masterdata/StringParseHelper.h"

namespace Norwend::Zoz {

// Reads a row of a text table by the names of its columns: for the tools that prepare tables and their texts. Texts are
// translated on the way. Number and date readers answer as those of StringParseHelper.
class FieldReaderBase {
public:
    using Dictionary = std::map<std::string, std::string, std::less<>>;  // by column, comma and the text itself

    virtual ~FieldReaderBase() = default;
    virtual std::string Get(std::string_view key) const = 0;
    virtual std::vector<std::string> Get(const Pattern& pattern) const = 0;  // of all columns with such names

    std::uint8_t Read_byte(std::string_view key) const { return StringParseHelper::Read_byte(Get(key)); }
    std::int16_t Read_short(std::string_view key) const { return StringParseHelper::Read_short(Get(key)); }
    std::uint16_t Read_ushort(std::string_view key) const { return StringParseHelper::Read_ushort(Get(key)); }
    std::int32_t Read_int(std::string_view key) const { return StringParseHelper::Read_int(Get(key)); }
    std::uint32_t Read_uint(std::string_view key, std::uint32_t defaultValue = 0) const {
        return StringParseHelper::Read_uint(Get(key), defaultValue);
    }
    std::int64_t Read_long(std::string_view key) const { return StringParseHelper::Read_long(Get(key)); }
    std::uint64_t Read_ulong(std::string_view key) const { return StringParseHelper::Read_ulong(Get(key)); }
    float Read_float(std::string_view key) const { return StringParseHelper::Read_float(Get(key)); }
    double Read_double(std::string_view key) const { return StringParseHelper::Read_double(Get(key)); }
    bool Read_intbool(std::string_view key, bool defaultValue = false) const {
        return StringParseHelper::Read_intbool(Get(key), defaultValue);
    }
    bool Read_bool(std::string_view key) const;  // a number, "true" or "false"; throws std::invalid_argument for others
    std::string Read_Text(std::string_view key) const { return StringParseHelper::Read_Text(Get(key)); }
    std::vector<std::string> Read_All(const Pattern& pattern) const;

    auto Read_Nullablebyte(std::string_view key) const { return StringParseHelper::Read_Nullablebyte(Get(key)); }
    auto Read_Nullableshort(std::string_view key) const { return StringParseHelper::Read_Nullableshort(Get(key)); }
    auto Read_Nullableint(std::string_view key) const { return StringParseHelper::Read_Nullableint(Get(key)); }
    auto Read_Nullableuint(std::string_view key) const { return StringParseHelper::Read_Nullableuint(Get(key)); }
    auto Read_Nullablelong(std::string_view key) const { return StringParseHelper::Read_Nullablelong(Get(key)); }
    auto Read_Nullableulong(std::string_view key) const { return StringParseHelper::Read_Nullableulong(Get(key)); }
    auto Read_Nullablefloat(std::string_view key) const { return StringParseHelper::Read_Nullablefloat(Get(key)); }
    auto Read_Nullableintbool(std::string_view key) const { return StringParseHelper::Read_Nullableintbool(Get(key)); }
    template <class E>
    E Read_EnumFromInt(std::string_view key, E defaultValue) const {
        return StringParseHelper::Read_EnumFromInt(Get(key), defaultValue);
    }
    template <class E>
    E Read_EnumFromString(std::string_view key, E defaultValue) const {
        return StringParseHelper::Read_EnumFromString(Get(key), defaultValue);
    }

    // These throw std::invalid_argument for a text of another form.
    auto Read_DateTime(std::string_view key) const { return StringParseHelper::Read_DateTime(Get(key)); }
    DateTime Read_yyyyMMddHHmm(std::string_view key) const {
        return StringParseHelper::Read_DateTimeExact(Get(key), "yyyyMMddHHmm");
    }
    DateTime Read_yyyyMMddHHmmConverted(std::string_view key) const;                 // with "-" or "/", and seconds
    bool TryRead_yyyyMMddHHmmConverted(std::string_view key, DateTime& data) const;  // false for an empty text

    void SetTranslateDictionary(Dictionary dic) { translateDictionary_ = std::move(dic); }
    void SetFilePath(std::string path) { filePath_ = std::move(path); }
    std::string fileName() const;
    bool IsWithoutTranslate = false;

    // The texts that no dictionary has, for translators: collected from the start on and written at the end. A list
    // beside the report names texts to leave out. Variant "common" has no report; without one it isn't translated
    // either.
    static void NoExistStringsInitialize(std::string_view variant, bool isNoExistDump);
    static void NoExistStringsDump(std::string_view variant);
    static std::string GetNoExistStringsDumpName(std::string_view variant);

protected:
    std::string Translate(std::string_view columnName, std::string_view source) const;

private:
    Dictionary translateDictionary_;
    std::string filePath_;
};

}  // namespace Norwend::Zoz
