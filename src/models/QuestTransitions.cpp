/*
 * Decides by the kind of a quest's goal where the player is taken, and takes him there. A table
 * gives the type for each kind; GetClosedWindowActionByQuestInfo starts from that type, treats
 * some kinds differently and wraps ExcuteQuestTransitionProcess in a callback for later. The rest
 * finds the collection's entry for a goal, sets up the button that leads to it, and opens the
 * window of stories in a routine that lasts as long as the window.
 */
#include "QuestTransitions.h"

#include <algorithm>

#include "content/CharacterLibraryManager.h"
#include "engine/Button.h"
#include "engine/NotBuilt.h"
#include "masterdata/DataUtility.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Characters.h"
#include "models/AutoMoveModel.h"
#include "models/NorwendBattleModel.h"
#include "models/QuestInfo.h"
#include "models/QuestModel.h"
#include "models/WarModel.h"
#include "ui/features/field/UIFieldMenu.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/framework/UIUtility.h"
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
    // The quest's own flag wins over its kind. Kind 29 moves only when its data says so, and
    // otherwise falls through to the table, which has Exception for it.
    if (quest.isAutoMoveRegardlessOfClearType() || (quest.ClearType() == kOtherQuest && quest.QuestData->IsAutoMove()))
        return Type::AutoMove;
    // The kind is the index, so the table needs a line for every number, unused ones included: one
    // left out would shift all that follow. Kind 5 gives CharacterWindow; from 73 on there is no
    // line and the result is Exception.
    return quest.ClearType() < std::size(kTransitions) ? kTransitions[quest.ClearType()] : Type::Exception;
}

static void OpenGameMenu() {
    const auto menu = WindowManager::GetWindow<UIFieldMenu>(WindowIndex::FieldMenu);
    if (!menu)
        return;
    constexpr int kGameMenu = 3;  // the part of the display that windows hide
    const auto manager = WindowManager::GetInstance();
    manager->RefreshTemporarilyHideWindow(WindowIndex::FieldMenu, kGameMenu);
    menu->OnClickGameMenu();
    manager->RefreshTemporarilyHideWindow(WindowIndex::FieldMenu, kGameMenu);
}

// Returns an empty callback when nothing is to follow. The switch overrules the table: kind 7
// opens the game menu instead of FacilityEditWindow, 29 moves even without IsAutoMove, and 44 does
// nothing although the table has AutoMove for it.
Callback<> QuestTransitions::GetClosedWindowActionByQuestInfo(const Shared<QuestInfo>& quest) {
    Type type = GetQuestTransitionType(*quest);
    // With the flag set the type is AutoMove already, and the switch must not touch it: kind 44
    // would otherwise lose its move.
    if (!quest->isAutoMoveRegardlessOfClearType())
        switch (quest->ClearType()) {  // those that differ from the button
            case 7:
            case 13:
            case 15:
            case 39:
                return Callback<>(&OpenGameMenu);
            case 29:
                type = Type::AutoMove;
                break;
            case 16:
            case 35:
            case 44:
            case 61:
            case 62:
            case 72:
                return {};
            default:
                break;
        }
    if (type == Type::Exception)
        return {};
    // The type is settled now, not when the callback runs. The lambda holds the quest itself,
    // because the call inside takes it by reference.
    return Callback<>(quest.get(), [type, quest] { ExcuteQuestTransitionProcess(type, *quest); });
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
        // Nothing happens for these two. The callbacks made above don't bring them here, since
        // kind 16 and Exception get an empty one; only a direct call does.
        case Type::LotteryWindow:
        case Type::Exception:
            break;
    }
}

// ---- The collection

Shared<CharacterLibraryData> QuestTransitions::GetCharacterLibraryDataByQuestInfo(const QuestInfo& quest) {
    using namespace Zoz;
    const auto manager = CharacterLibraryManager::GetInstance();
    if (!manager)
        return nullptr;
    auto& library = manager->LibraryModel;
    // Tries three ways, and the first hit wins: the code as it stands, then its base code if
    // CutToken accepts it, and last the code as that of an enemy, whose person code leads to a
    // character and so to that one's entry. Null when none of them finds any.
    const std::uint64_t code = quest.QuestData->clearParam1;
    if (const auto entry = library.GetCharacterLibrary(code))
        return entry;
    if (DataUtility::CutToken(code))
        if (const auto entry = library.FindLibraryDataByBaseCode(DataUtility::CodeToBaseCode(code)))
            return entry;
    // The enemies are looked up by 32 bits, so the upper half of the code is dropped here.
    const auto enemy = MobTableHelper::GetMobData(static_cast<std::uint32_t>(code));
    const auto character = enemy ? CharacterTableHelper::GetCharacterDataByPersonCode(enemy->personCode) : nullptr;
    return character ? library.GetCharacterLibrary(character->baseCharacterCode) : nullptr;
}

bool QuestTransitions::IsLibraryButton(const QuestInfo& quest, Shared<CharacterLibraryData>& entry,
                                       Button& libraryButton) {
    // Must stay in rising order, because it is searched by halves. Kind 43 shows the button, kind
    // 5 hides it.
    static constexpr std::uint32_t kWithEntry[] = {1, 2, 10, 43, 63};  // enemies, beasts and materials
    const bool isShown = std::binary_search(std::begin(kWithEntry), std::end(kWithEntry), quest.ClearType());
    UIUtility::SetActive(&libraryButton, isShown);
    if (!isShown)
        return false;
    // The caller keeps the entry between calls, and it is looked up again only when it is missing
    // or has another code than the goal. One found by way of the base code or the enemy may have
    // another code, and is then looked up at every call.
    if (!entry || entry->LibraryData->code != quest.QuestData->clearParam1)
        entry = GetCharacterLibraryDataByQuestInfo(quest);
    const bool isKnown = entry && entry->Status != CharacterLibraryData::LibraryDataStatus::Unknown;
    // A button for an unknown entry stays visible but can't be used, and the result is false as
    // for a hidden one.
    UIUtility::EnableButton(&libraryButton, isKnown);
    return isKnown;
}

static constexpr std::uint32_t kStory = 4;  // the category of stories

// Ends with the window; at once when there is no story to do.
Routine QuestTransitions::OpenStoryWindow() {
    // First gives an empty value when no quest fits, which turns into false here.
    const bool hasStory = static_cast<bool>(
        QuestModel::Get().InfoDict.First([](const auto& quest) { return quest->Category() == kStory; }));
    if (!hasStory)
        co_return;
    const WindowManager::WindowAction<UIQuestWindow> setUp = [](UIQuestWindow& window) { window.SetupStory(); };
    WindowManager::CreateAndOpen<UIQuestWindow>(WindowIndex::QuestList, {}, setUp);
    // Looks once a frame. The window must count as active as soon as CreateAndOpen returns, or the
    // routine would end at once.
    while (WindowManager::IsActiveWindow(WindowIndex::QuestList))
        co_await NextFrame();
}

}  // namespace Norwend::Models
