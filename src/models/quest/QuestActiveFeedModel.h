#pragma once
#include <optional>

#include "models/Model.h"

namespace Norwend::Models {

// Offers the player to follow a quest that a story has just begun.
// What opens windows stands in ui/features/quest/QuestModelWindows.cpp.
class QuestActiveFeedModel : public Model<QuestActiveFeedModel> {
public:
    // Nothing comes for the main quest that is followed already, nor for one that the player doesn't have.
    static void PushQueueIfNeed(std::optional<std::uint32_t> questCode, float delaySec);

private:
    void Push(std::uint32_t questCode);
};

// One such offer, as its card shows it.
struct QuestActiveFeedInfo {
    std::uint32_t questCode = 0;
    std::string DisplayMessage() const;
    void SendActiveFlag() const;  // the player accepts
};

}  // namespace Norwend::Models
