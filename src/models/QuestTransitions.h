#pragma once
#include <cstdint>

#include "engine/Routine.h"

namespace Norwend::Models {

class QuestInfo;

// Where the button of a quest leads: to its place in the field, or to the window in which it is done.
enum class QuestTransitionType {
    AutoMove,
    FacilityEditWindow,
    CharacterWindow,
    InventoryWindow,
    Colosseum,
    ColosseumEvent,
    Duel,
    DuelEvent,
    LotteryWindow,
    ChatWindow,
    FriendWindow,
    War,
    BattleMemories,
    NorwendBattle,
    Exception,
};

struct QuestTransitions {
    static QuestTransitionType GetQuestTransitionType(const QuestInfo& quest);
    static void ExcuteQuestTransitionProcess(QuestTransitionType type, const QuestInfo& quest);
    // For windows that close first: what follows then. Nothing is done for a quest that only its own place can end.
    static QuestTransitionType GetClosedWindowActionByQuestInfo(const QuestInfo& quest);
    static Routine OpenStoryWindow();
};

}  // namespace Norwend::Models
