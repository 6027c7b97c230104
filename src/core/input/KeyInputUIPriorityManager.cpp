#include "KeyInputUIPriorityManager.h"

namespace Norwend::Zoz {

void KeyInputUIPriorityManager::Remove(const IKeyInputPriorityInfo* target) {
    const auto found =
        std::find_if(targets_.begin(), targets_.end(), [&](const Target& other) { return other.info == target; });
    if (found != targets_.end())
        targets_.erase(found);
}

void KeyInputUIPriorityManager::RemoveAll(const IKeyInputPriorityInfo* target) {
    std::erase_if(targets_, [&](const Target& other) { return other.info == target; });
}

void KeyInputUIPriorityManager::ClearKeys() {
    const auto targets = targets_;
    for (const Target& target : targets)
        if (IsAlive(target.life))
            target.info->ClearKeys();
}

IKeyInputPriorityInfo* KeyInputUIPriorityManager::GetCurrentHighPriorityTarget() const {
    const auto last =
        std::find_if(targets_.rbegin(), targets_.rend(), [](const Target& target) { return IsAlive(target.life); });
    return last == targets_.rend() ? nullptr : last->info;
}

}  // namespace Norwend::Zoz
