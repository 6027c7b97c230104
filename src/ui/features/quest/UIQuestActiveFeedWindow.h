#pragma once
#include "ui/windows/PlainWindow.h"

namespace Norwend::Models {
struct QuestActiveFeedInfo;
}

// Cards that offer to follow a quest, one after the other.
class UIQuestActiveFeedWindow : public PlainWindow {
public:
    void AddQuestActiveFeedNotify(const Norwend::Models::QuestActiveFeedInfo& info);
};
