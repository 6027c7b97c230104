#include "TemplateTable.h"

#include <iterator>
#include <map>
#include <string>
#include <vector>

#include "engine/Log.h"

namespace Game::NewResources {

#include "core/WindowEntries.h"

const TemplateEntry& EntryOf(WindowIndex index) {
    static constexpr TemplateEntry none{};
    const auto number = static_cast<unsigned>(index);
    return number < std::size(kWindows) ? kWindows[number] : none;
}

const TemplateEntry& EntryOf(ResourceID id) {
    const auto number = static_cast<unsigned>(id);
    return kParts[number < std::size(kParts) ? number : 0];
}

std::span<const WindowIndex> AllWindows() {
    static const auto all = [] {
        std::vector<WindowIndex> indexes;
        for (int i = 0; i < static_cast<int>(std::size(kWindows)); ++i)
            indexes.push_back(static_cast<WindowIndex>(i));
        return indexes;
    }();
    return all;
}

std::span<const TemplateEntry> AllParts() {
    return kParts;
}

std::optional<WindowIndex> FindWindowIndex(std::string_view name) {
    static const auto byName = [] {
        std::map<std::string_view, WindowIndex> map;
        for (const WindowIndex index : AllWindows())
            map[EntryOf(index).name] = index;
        return map;
    }();
    const auto found = byName.find(name);
    return found == byName.end() ? std::nullopt : std::optional(found->second);
}

std::optional<WindowIndex> FindWindowOfClass(std::string_view windowClass) {
    static const auto byClass = [] {
        std::multimap<std::string_view, WindowIndex> map;
        for (const WindowIndex index : AllWindows())
            map.emplace(EntryOf(index).windowClass, index);
        return map;
    }();
    const auto [first, last] = byClass.equal_range(windowClass);
    if (first != last && std::next(first) == last)
        return first->second;
    if (first != last)
        Log::Error(std::string(windowClass) + " serves several windows: name the one that is meant");
    return {};
}

const TemplateEntry* FindTemplate(std::string_view path) {
    static const auto byPath = [] {
        std::map<std::string, const TemplateEntry*, std::less<>> map;
        for (const auto& entry : kWindows)
            map[std::string(entry.path) + ".prefab"] = &entry;
        for (const auto& entry : kParts)
            map[std::string(entry.path) + ".prefab"] = &entry;
        map.erase(".prefab");
        return map;
    }();
    const auto found = byPath.find(path);
    return found == byPath.end() ? nullptr : found->second;
}

}  // namespace Game::NewResources
