#pragma once
#include <cstdint>

#include "engine/Callback.h"
#include "engine/Routine.h"

class Button;

namespace Norwend::Models {

class CharacterLibraryData;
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

// Its functions stand in ui/features/quest/QuestTransitions.cpp.
struct QuestTransitions {
    static QuestTransitionType GetQuestTransitionType(const QuestInfo& quest);
    static void ExcuteQuestTransitionProcess(QuestTransitionType type, const QuestInfo& quest);
    // For windows that close first: what follows then. Empty for a quest that only its own place can end.
    static Callback<> GetClosedWindowActionByQuestInfo(const Shared<QuestInfo>& quest);
    static Routine OpenStoryWindow();

    // The button to the collection's entry of what a quest asks for. `entry` keeps what was found for the next call.
    static bool IsLibraryButton(const QuestInfo& quest, Shared<CharacterLibraryData>& entry, Button& libraryButton);
    static Shared<CharacterLibraryData> GetCharacterLibraryDataByQuestInfo(const QuestInfo& quest);  // or null
    // That entry, or the one of the material that the quest asks for.
    static void OpenLibraryWindow(const QuestInfo& quest, const Shared<CharacterLibraryData>& entry,
                                  const Callback<>& onClose);
};

}  // namespace Norwend::Models
