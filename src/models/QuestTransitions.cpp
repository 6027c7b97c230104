#include "QuestTransitions.h"

#include "engine/NotBuilt.h"
#include "models/AutoMoveModel.h"
#include "models/NorwendBattleModel.h"
#include "models/QuestInfo.h"
#include "models/QuestModel.h"
#include "models/WarModel.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/framework/WindowManager.h"

namespace Norwend::Models {

using Type = QuestTransitionType;

// By the kind of the goal.
static constexpr Type kTransitions[] = {
    Type::Exception,           // 0 none
    Type::AutoMove,            // 1 beat an enemy
    Type::AutoMove,            // 2 collect an item
    Type::AutoMove,            // 3 talk
    Type::AutoMove,            // 4 reach a place
    Type::CharacterWindow,     // 5 a character's level
    Type::Exception,           // 6
    Type::FacilityEditWindow,  // 7 a facility
    Type::CharacterWindow,     // 8 equipment
    Type::CharacterWindow,     // 9
    Type::AutoMove,            // 10 tame a beast
    Type::InventoryWindow,     // 11 use an item
    Type::Exception,           // 12
    Type::FacilityEditWindow,  // 13
    Type::Exception,           // 14
    Type::FacilityEditWindow,  // 15
    Type::LotteryWindow,       // 16 buy
    Type::InventoryWindow,     // 17 sell
    Type::CharacterWindow,     // 18
    Type::Colosseum,           // 19
    Type::Exception,
    Type::Exception,
    Type::Exception,
    Type::Exception,
    Type::Exception,        // 20 to 24
    Type::ChatWindow,       // 25
    Type::CharacterWindow,  // 26 a team
    Type::Exception,
    Type::Exception,  // 27, 28
    Type::Exception,  // 29 another quest
    Type::AutoMove,   // 30 a raid
    Type::Exception,
    Type::Exception,           // 31, 32
    Type::AutoMove,            // 33 the daily boss
    Type::Duel,                // 34
    Type::FacilityEditWindow,  // 35
    Type::FriendWindow,        // 36
    Type::Colosseum,           // 37
    Type::Duel,                // 38
    Type::FacilityEditWindow,  // 39
    Type::CharacterWindow,     // 40 evolution
    Type::Exception,
    Type::Exception,  // 41, 42
    Type::AutoMove,
    Type::AutoMove,
    Type::AutoMove,
    Type::AutoMove,
    Type::AutoMove,        // 43 to 47
    Type::ColosseumEvent,  // 48
    Type::DuelEvent,       // 49
    Type::War,
    Type::War,             // 50, 51
    Type::DuelEvent,       // 52
    Type::ColosseumEvent,  // 53
    Type::AutoMove,
    Type::AutoMove,
    Type::AutoMove,
    Type::AutoMove,
    Type::AutoMove,
    Type::AutoMove,
    Type::AutoMove,            // 54 to 60
    Type::BattleMemories,      // 61
    Type::FacilityEditWindow,  // 62
    Type::AutoMove,            // 63 collect over time
    Type::NorwendBattle,       // 64
    Type::AutoMove,            // 65
    Type::NorwendBattle,       // 66
    Type::AutoMove,
    Type::AutoMove,
    Type::AutoMove,
    Type::AutoMove,
    Type::AutoMove,            // 67 to 71
    Type::FacilityEditWindow,  // 72
};

Type QuestTransitions::GetQuestTransitionType(const QuestInfo& quest) {
    constexpr std::uint32_t kOtherQuest = 29;
    if (quest.isAutoMoveRegardlessOfClearType() || (quest.ClearType() == kOtherQuest && quest.QuestData->IsAutoMove()))
        return Type::AutoMove;
    return quest.ClearType() < std::size(kTransitions) ? kTransitions[quest.ClearType()] : Type::Exception;
}

Type QuestTransitions::GetClosedWindowActionByQuestInfo(const QuestInfo& quest) {
    if (quest.isAutoMoveRegardlessOfClearType())
        return Type::AutoMove;
    switch (quest.ClearType()) {
        case 29:
            return Type::AutoMove;
        case 16:
        case 35:
        case 44:
        case 61:
        case 62:
        case 72:
            return Type::Exception;
        default:
            return GetQuestTransitionType(quest);
    }
}

void QuestTransitions::ExcuteQuestTransitionProcess(Type type, const QuestInfo& quest) {
    switch (type) {
        case Type::AutoMove:
            AutoMoveModel::Get().DoAutoMoveByQuestInfo(quest);
            break;
        case Type::FacilityEditWindow:
            NOT_BUILT("UIFieldMenu::TransitionToFacilityEdit");
            break;
        case Type::CharacterWindow:
            WindowManager::CreateAndOpen(WindowIndex::CharacterWindow);
            break;
        case Type::InventoryWindow:
            WindowManager::CreateAndOpen(WindowIndex::InventoryWindow);
            break;
        case Type::Colosseum:
        case Type::ColosseumEvent:
        case Type::Duel:
        case Type::DuelEvent:
            NOT_BUILT("ColosseumManager::RequestOpenMenu");
            break;
        case Type::ChatWindow:
            WindowManager::CreateAndOpen(WindowIndex::ChatWindow);
            break;
        case Type::FriendWindow:
            WindowManager::CreateAndOpen(WindowIndex::FriendWindow);
            break;
        case Type::War:
            WarModel::Get().RequestWarMenuOpen();
            break;
        case Type::BattleMemories:
            WindowManager::CreateAndOpen(WindowIndex::QuestList);
            break;
        case Type::NorwendBattle:
            NorwendBattleModel::Get().OpenNorwendBattleTopMenu();
            break;
        case Type::LotteryWindow:
        case Type::Exception:
            break;
    }
}

static constexpr std::uint32_t kStory = 4;  // the category of stories

// Ends with the window; at once when there is no story to do.
Routine QuestTransitions::OpenStoryWindow() {
    const bool hasStory = static_cast<bool>(
        QuestModel::Get().InfoDict.First([](const auto& quest) { return quest->Category() == kStory; }));
    if (!hasStory)
        co_return;
    const WindowManager::WindowAction<UIQuestWindow> setUp = [](UIQuestWindow& window) { window.SetupStory(); };
    WindowManager::CreateAndOpen<UIQuestWindow>(WindowIndex::QuestList, {}, setUp);
    while (WindowManager::IsActiveWindow(WindowIndex::QuestList))
        co_await NextFrame();
}

}  // namespace Norwend::Models
