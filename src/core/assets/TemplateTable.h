#pragma once
#include <optional>
#include <span>
#include <string_view>

namespace Game::NewResources {

enum class WindowIndex : int;  // whoever names one includes core/WindowIndex.h
enum class ResourceID : int;

// What is known of a window or interface part before its template is loaded.
struct TemplateEntry {
    const char* name;         // of its key
    const char* windowClass;  // the component that serves it; empty when none is known
    const char* path;         // without ".prefab"; empty when there is no template
    unsigned tags;            // of a window
    int historyOrder;         // its place in the closing order of remembered windows; 0: isn't remembered
    int waitOrder;            // its place among those that queued screens wait for; 0: none waits
    bool neverTakesBackKey, takesBackKeyFirst;
};

const TemplateEntry& EntryOf(WindowIndex index);
const TemplateEntry& EntryOf(ResourceID id);
std::span<const WindowIndex> AllWindows();
std::span<const TemplateEntry> AllParts();
std::optional<WindowIndex> FindWindowIndex(std::string_view name);
std::optional<WindowIndex> FindWindowOfClass(std::string_view windowClass);  // the only one that it serves
const TemplateEntry* FindTemplate(std::string_view path);                    // by its whole path, with ".prefab"

}  // namespace Game::NewResources

namespace Norwend::Zoz {
using Game::NewResources::ResourceID;
using Game::NewResources::WindowIndex;
}  // namespace Norwend::Zoz
