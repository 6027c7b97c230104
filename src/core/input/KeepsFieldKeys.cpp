#include "KeepsFieldKeys.h"

#include <algorithm>
#include <vector>

#include "engine/ComponentType.h"

COMPONENT(KeepsFieldKeys);

static std::vector<Ref<KeepsFieldKeys>> shown;

bool KeepsFieldKeys::IsAnyShown() {
    return std::ranges::any_of(shown, [](const auto& one) { return static_cast<bool>(one); });
}

void KeepsFieldKeys::OnShown() {
    shown.emplace_back(this);
}
void KeepsFieldKeys::OnHidden() {
    std::erase_if(shown, [this](const auto& one) { return !one || one.Get() == this; });
}
