#pragma once
#include <map>

#include "masterdata/Forward.h"
#include "masterdata/StringParseHelper.h"

namespace Norwend::Zoz {

// The settings that the servers tune: texts by key and place. Below the typed accessors of GameSettingsHelper, which
// are generated. A setting that can't be read is logged once and counts as its default, or as nothing.
class GameSettings {
public:
    static const NorwendData::Map<NorwendData::Text, NorwendData::List<NorwendData::Text>>& Settings();
    static NorwendData::List<NorwendData::Text> ReadParams(std::string_view key) { return Settings().Find(key); }
    static std::string Read(std::string_view key, int paramIndex, std::string_view defaultValue);
    static std::string Read_Num(std::string_view key, int paramIndex, std::string_view defaultValue) {
        return Read(key, paramIndex, defaultValue);
    }
    static bool TryRead(std::string_view key, int paramIndex, std::string& result);

    template <class T>
    static T Get(std::string_view key, int paramIndex, std::string_view defaultValue) {
        const std::string text = Read(key, paramIndex, defaultValue);
        if (const auto value = ParseNumber<T>(text))
            return *value;
        ReportUnreadable(key, text);
        return ParseNumber<T>(defaultValue).value_or(T{});
    }
    // Numbers with "|" between them.
    static std::vector<std::int32_t> GetList(std::string_view key, int paramIndex, std::string_view defaultValue);

    // Cached settings keep the value of their first reading until the title scene starts again.
    static void ClearCache();
    template <class T>
    class Cached {
    public:
        template <class F>
        const T& Value(F read) {
            if (generation_ != currentGeneration) {
                value_ = read();
                generation_ = currentGeneration;
            }
            return value_;
        }

    private:
        T value_{};
        int generation_ = 0;
    };

protected:
    static void ReportUnreadable(std::string_view key, std::string_view text);
    // Sprites by monster, from numbered keys, until one has neither code nor name.
    static const std::map<std::uint32_t, std::string>& SpritesOf(const std::string& prefix);

private:
    static int currentGeneration;
};

}  // namespace Norwend::Zoz
