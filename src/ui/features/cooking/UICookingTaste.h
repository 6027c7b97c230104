#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "masterdata/lookups/Cooking.h"

// What somebody thinks of a dish, in a sign; without a taste it says that nobody knows.
class UICookingTaste : public NorwendBehaviour {
public:
    using Taste = std::optional<Norwend::Zoz::CookingTableHelper::PreferencesType>;
    void Show(Taste taste);

private:
    Bound<SceneObject> favorite{"favorite"}, normal{"normal"}, hate{"hate"}, unkown{"unkown"};
};
