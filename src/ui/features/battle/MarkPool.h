#pragma once
#include <algorithm>
#include <vector>

#include "engine/Members.h"
#include "engine/SceneObject.h"

// Marks of one kind over those who fight. Those that are hidden serve the next ones.
template <class T>
struct MarkPool {
    explicit MarkPool(const char* name) : original(name) {}
    Template<T> original;
    std::vector<Ref<T>> all{};

    T& Next(SceneObject& parent) {  // a free one, or one more
        std::erase(all, nullptr);
        const auto free =
            std::find_if(all.begin(), all.end(), [](const auto& one) { return !one->GetObject().IsActive(); });
        return free != all.end() ? **free : *all.emplace_back(original.Copy(parent));
    }
    void Clear() {
        for (const auto& one : all)
            if (one)
                one->GetObject().SetActive(false);
    }
};
