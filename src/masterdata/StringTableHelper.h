#pragma once
#include <string>
#include <string_view>
#include <utility>

namespace Norwend::Zoz {

// Texts by their keys, for those that may be missing; any other text that players read is a TextOf(key). Built-in ones
// serve until a world is chosen; from then on only the world's own table answers.
struct StringTableHelper {
    static std::string Get(std::string_view key, bool errorIndication = false);  // empty when there is none
    // Texts that stand in front of the built-in ones, in a file of the same form as the master data's. One that can't
    // be read throws NorwendData::FileError and changes nothing.
    static void LoadDefaultStringTable(std::string file);
};

// A text that is looked up once and then kept.
class StringDataCache {
public:
    explicit StringDataCache(std::string key) : key_(std::move(key)) {}
    const std::string& Text() const {
        if (text_.empty())
            text_ = StringTableHelper::Get(key_, true);
        return text_;
    }
    const std::string& Key() const { return key_; }
    void Clear() { text_.clear(); }

private:
    std::string key_;
    mutable std::string text_;
};

extern const std::pair<std::string_view, std::string_view> kDefaultTexts[];
extern const std::size_t kDefaultTextCount;

}  // namespace Norwend::Zoz
