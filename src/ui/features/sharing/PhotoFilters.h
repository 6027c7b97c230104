#pragma once
#include <array>
#include <vector>

#include "engine/Ref.h"

class Component;
class EffectTransformController;

// Hides kinds of those who are in the field, for a photo. It gives back exactly what it has hidden, at the latest with
// its end.
class PhotoFilters : public Tracked {
public:
    enum class FilterType { Owner, Friend, Mob, Npc, MyNorwend, FriendsNorwend, RectEffect, Max };
    static constexpr std::size_t kCount = static_cast<std::size_t>(FilterType::Max);

    ~PhotoFilters() { Reset(); }
    bool IsOn(FilterType type) const { return Of(type).isOn; }
    void Toggle(FilterType type);
    void Refresh();  // hides those who have come meanwhile
    void Reset();

private:
    struct Filter {
        bool isOn = false;
        std::vector<Ref<Component>> shapes;
        std::vector<Ref<EffectTransformController>> effects;
    };
    const Filter& Of(FilterType type) const { return filters_[static_cast<std::size_t>(type)]; }
    void Hide(FilterType type);
    static void Show(Filter& filter);

    std::array<Filter, kCount> filters_;
};
