#include "Instances.h"

#include <vector>

static std::vector<void (*)()>& Emptiers() {
    static std::vector<void (*)()> emptiers;
    return emptiers;
}

void Instances::WhenForgotten(void (*empty)()) {
    Emptiers().push_back(empty);
}

void Instances::ForgetAll() {
    const auto emptiers = Emptiers();
    for (auto empty = emptiers.rbegin(); empty != emptiers.rend(); ++empty)  // the last made may need the first
        (*empty)();
}
