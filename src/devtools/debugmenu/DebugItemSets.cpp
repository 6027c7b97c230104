/*
 * Parses the named code lists once, on the first call, and serves later calls from that static
 * map; a missing asset is read as empty text.
 */
#include "DebugItemSets.h"

#include "core/settings/StoredJson.h"
#include "engine/Assets.h"

using Sets = std::map<std::string, std::vector<std::uint64_t>>;

const std::vector<std::uint64_t>& DebugItemSet(const std::string& name) {
    static const Sets sets = [] {
        const auto file = std::dynamic_pointer_cast<TextAsset>(Assets::Load("Settings/DebugItemSets.json"));
        return StoredJson::ReadOrEmpty<Sets>(file ? file->bytes : "");
    }();
    // Static, because the caller gets a reference that must outlive the call.
    static const std::vector<std::uint64_t> kNone;
    const auto set = sets.find(name);
    return set == sets.end() ? kNone : set->second;
}
