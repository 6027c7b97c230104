#include "models/quest/QuestTransitions.h"

#include <algorithm>

#include "battle/colosseum/ColosseumManager.h"
#include "engine/Button.h"
#include "masterdata/DataUtility.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Library.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/map/AutoMoveModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "models/quest/QuestInfo.h"
#include "models/quest/QuestModel.h"
#include "models/war/WarModel.h"
#include "protocol/enum_colosseum_type.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/library/UICharacterLibraryDetailWindow.h"
#include "ui/features/library/UIMaterialLibraryDetailWindow.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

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

static void OpenGameMenu() {
    const auto menu = WindowManager::GetWindow<UIFieldMenu>(WindowIndex::FieldMenu);
    if (!menu)
        return;
    WindowManager::RefreshTemporarilyHideWindow(FieldMenuPart::SwitchHomeButton);
    menu->OnClickGameMenu();
    WindowManager::RefreshTemporarilyHideWindow(FieldMenuPart::SwitchHomeButton);
}

Callback<> QuestTransitions::GetClosedWindowActionByQuestInfo(const Shared<QuestInfo>& quest) {
    Type type = GetQuestTransitionType(*quest);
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
    return Callback<>(quest.get(), [type, quest] { ExcuteQuestTransitionProcess(type, *quest); });
}

// The page on which the goal is reached.
static void OpenCharacters(std::uint32_t clearType) {
    WindowManager::ShowCharacterWindow([clearType](CharacterWindow& window) {
        switch (clearType) {
            case 5:
            case 9:
                return window.ToggleToLevelUpTab(true);
            case 8:
            case 18:
                return window.ToggleToEquipmentInfoTab(true);
            case 26:
                return window.ToggleToTeamFormation(true, 0);
            case 40:
                return window.ToggleToCharacterEvolutionTab(true);
        }
    });
}
static void OpenInventory(std::uint32_t clearType) {
    using Window = UIInventoryWindowBase;
    constexpr std::uint32_t kSell = 17;
    const auto tab = clearType == kSell ? Window::InventoryTabType::Materials : Window::InventoryTabType::Others;
    WindowManager::CreateAndOpen<Window>(WindowIndex::InventoryWindow, {}, [tab](Window& window) {
        window.Setup(Window::InventoryWindowCategory::Others, false, true);
        window.ToggleTab(tab, true);
    });
}
static void OpenFacilityEditor() {
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>(WindowIndex::FieldMenu))
        menu->TransitionToFacilityEdit();
}
static void OpenChat() {
    const auto chat = WindowManager::GetWindow(WindowIndex::ChatWindow);
    if (!chat || !chat->IsOpen())
        UIChatWindow::OpenChatWindow();
}

void QuestTransitions::ExcuteQuestTransitionProcess(Type type, const QuestInfo& quest) {
    using Battle = Network::mission_protocol::enum_colosseum_type;
    using Zoz::ColosseumManager;
    switch (type) {
        case Type::AutoMove:
            return AutoMoveModel::Get().DoAutoMoveByQuestInfo(quest);
        case Type::FacilityEditWindow:
            return OpenFacilityEditor();
        case Type::CharacterWindow:
            return OpenCharacters(quest.ClearType());
        case Type::InventoryWindow:
            return OpenInventory(quest.ClearType());
        case Type::Colosseum:
            return ColosseumManager::RequestOpenMenu(Battle::colosseum);
        case Type::ColosseumEvent:
            return ColosseumManager::RequestOpenMenu(Battle::colosseum_event);
        case Type::Duel:
            return ColosseumManager::RequestOpenMenu(Battle::duel);
        case Type::DuelEvent:
            return ColosseumManager::RequestOpenMenu(Battle::duel_event);
        case Type::ChatWindow:
            return OpenChat();
        case Type::FriendWindow:
            return WindowManager::CreateAndOpen(WindowIndex::FriendWindow);
        case Type::War:
            return WarModel::Get().RequestWarMenuOpen();
        case Type::BattleMemories:
            return UIQuestWindow::OpenMemories();
        case Type::NorwendBattle:
            return NorwendBattleModel::Get().OpenNorwendBattleTopMenu();
        case Type::LotteryWindow:
        case Type::Exception:
            return;
    }
}

// ---- The collection

Shared<CharacterLibraryData> QuestTransitions::GetCharacterLibraryDataByQuestInfo(const QuestInfo& quest) {
    using namespace Zoz;
    const auto manager = CharacterLibraryManager::GetInstance();
    if (!manager)
        return nullptr;
    auto& library = manager->LibraryModel;
    const std::uint64_t code = quest.QuestData->clearParam1;
    if (const auto entry = library.GetCharacterLibrary(code))
        return entry;
    if (DataUtility::CutToken(code))
        if (const auto entry = library.FindLibraryDataByBaseCode(DataUtility::CodeToBaseCode(code)))
            return entry;
    const auto enemy = MobTableHelper::GetMobData(static_cast<std::uint32_t>(code));
    const auto character = enemy ? CharacterTableHelper::GetCharacterDataByPersonCode(enemy->personCode) : nullptr;
    return character ? library.GetCharacterLibrary(character->baseCharacterCode) : nullptr;
}

bool QuestTransitions::IsLibraryButton(const QuestInfo& quest, Shared<CharacterLibraryData>& entry,
                                       Button& libraryButton) {
    static constexpr std::uint32_t kWithEntry[] = {1, 2, 10, 43, 63};  // enemies, beasts and materials
    const bool isShown = std::binary_search(std::begin(kWithEntry), std::end(kWithEntry), quest.ClearType());
    UIUtility::SetActive(&libraryButton, isShown);
    if (!isShown)
        return false;
    if (!entry || entry->LibraryData->code != quest.QuestData->clearParam1)
        entry = GetCharacterLibraryDataByQuestInfo(quest);
    const bool isKnown = entry && entry->Status != CharacterLibraryData::LibraryDataStatus::Unknown;
    UIUtility::EnableButton(&libraryButton, isKnown);
    return isKnown;
}

void QuestTransitions::OpenLibraryWindow(const QuestInfo& quest, const Shared<CharacterLibraryData>& entry,
                                         const Callback<>& onClose) {
    const auto closeOnce = [onClose](WindowBase& window) {
        return WindowChangeAction(&window, [onClose](WindowBase& closing) {
            closing.ClearAction();
            onClose();
        });
    };
    if (entry && entry->IsMonster()) {
        using Window = UICharacterLibraryDetailWindow;
        WindowManager::CreateAndOpen<Window>(WindowIndex::CharacterLibraryDetailWindow, {}, [=](Window& window) {
            window.SetUp(entry, 0);
            window.ToggleToTab(Window::Tab::Attribute);
            window.ActionOnClose += closeOnce(window);
        });
        return;
    }
    const std::uint64_t item = quest.QuestData->clearParam1;
    if (!Zoz::LibraryTableHelper::GetByItemCode(item))
        return;
    using Window = UIMaterialLibraryDetailWindow;
    WindowManager::CreateAndOpen<Window>(WindowIndex::MaterialLibraryDetailWindow, {}, [=](Window& window) {
        window.SetUpByStackItemId(item, false, false);
        window.ActionOnClose += closeOnce(window);
    });
}

static constexpr std::uint32_t kStory = 4;  // the category of stories

// Ends with the window; at once when there is no story to do.
Routine QuestTransitions::OpenStoryWindow() {
    const bool hasStory = static_cast<bool>(
        QuestModel::Get().InfoDict.First([](const auto& quest) { return quest->Category() == kStory; }));
    if (!hasStory)
        co_return;
    UIQuestWindow::OpenFor(UIQuestWindow::CategoriesStory, UIQuestWindow::QuestViewType::STORY);
    co_await WindowManager::UntilClosed(WindowIndex::QuestList);
}

}  // namespace Norwend::Models
