#include "Instances.h"

#include <vector>

namespace {

struct Known {
    void* slot;
    void (*empty)(void* slot);
};

std::vector<Known>& AllSlots() {
    static auto* slots = new std::vector<Known>;  // as long-lived as they are
    return *slots;
}

}  // namespace

void Instances::WhenForgotten(void* slot, void (*empty)(void* slot)) {
    AllSlots().push_back({slot, empty});
}

void Instances::ForgetAll() {
    for (std::size_t i = AllSlots().size(); i-- > 0;)  // the last made may need the first
        AllSlots()[i].empty(AllSlots()[i].slot);
}
