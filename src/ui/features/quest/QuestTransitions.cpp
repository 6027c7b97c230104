/*
 * Decides where a quest leads the player and takes him there. GetQuestTransitionType turns the
 * clear type into a transition, and ExcuteQuestTransitionProcess turns that into an automatic
 * move, a window or a request for a menu. GetClosedWindowActionByQuestInfo packs both into a
 * callback, with some exceptions of its own. The library methods find the entry for a quest's
 * target, set the button by it and open the matching detail window. A new transition needs a case
 * in the mapping as well as in the process.
 */
#include "models/quest/QuestTransitions.h"

#include "battle/colosseum/ColosseumManager.h"
#include "engine/Button.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/LibraryData.h"
#include "masterdata/MobData.h"
#include "masterdata/QuestData.h"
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
#include "protocol/quest_clear_type.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/library/UICharacterLibraryDetailWindow.h"
#include "ui/features/library/UIMaterialLibraryDetailWindow.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using Goal = Network::mission_protocol::quest_clear_type;
using Type = QuestTransitionType;

Type QuestTransitions::GetQuestTransitionType(const QuestInfo& quest) {
    // This setting of the quest wins over its clear type, so such a quest moves automatically even
    // where the switch would open a window.
    if (quest.isAutoMoveRegardlessOfClearType())
        return Type::AutoMove;
    switch (quest.ClearType()) {
        case Goal::destory_enemy:
        case Goal::collection_item:
        case Goal::talk:
        case Goal::recttouch:
        case Goal::catchup_monster_type:
        case Goal::join_raid:
        case Goal::play_dailyboss:
        case Goal::collection_item_no_use:
        case Goal::instancedungeon_join:
        case Goal::dailyboss_score:
        case Goal::tower_floor:
        case Goal::npc_colosseum:
        case Goal::win_area_battleid:
        case Goal::win_region_battleid:
        case Goal::area_party_battle:
        case Goal::fishing_count:
        case Goal::fishing_size:
        case Goal::collection_item_character_rarity:
        case Goal::play_weeklyboss:
        case Goal::cumulative_collection_item:
        case Goal::fishing_level:
        case Goal::area_boss_join:
        case Goal::area_boss_victory:
        case Goal::join_tower_battle:
        case Goal::join_region_battleid:
        case Goal::join_battleid:
            return Type::AutoMove;
        case Goal::quest_clear:
            // The clear type alone does not decide here; the quest's data says whether there is a
            // place to move to. Without one the result is Exception, for which the process does
            // nothing.
            return quest.QuestData->IsAutoMove() ? Type::AutoMove : Type::Exception;
        case Goal::characterlevel:
        case Goal::characterequipchange:
        case Goal::use_stackitem_effecttype:
        case Goal::equipment_reinforcement:
        case Goal::team_setcharacter:
        case Goal::evolution_character:
            return Type::CharacterWindow;
        // This group shares the facility editor, but not after a window has closed: there most of
        // these goals open the game menu instead, while character_drama and play_irregular_drama
        // keep the editor.
        case Goal::set_facility_effecttype:
        case Goal::evolution_facility_effecttype:
        case Goal::facility_collect:
        case Goal::character_drama:
        case Goal::equipment_product:
        case Goal::play_irregular_drama:
        case Goal::shop_buy_subj:
            return Type::FacilityEditWindow;
        case Goal::use_boostitem_effecttype:
        case Goal::shop_sell:
            return Type::InventoryWindow;
        case Goal::shop_buy:
            return Type::LotteryWindow;
        case Goal::play_colosseum:
        case Goal::win_colosseum:
            return Type::Colosseum;
        case Goal::play_colosseum_event:
        case Goal::win_colosseum_event:
            return Type::ColosseumEvent;
        case Goal::play_duel:
        case Goal::win_duel:
            return Type::Duel;
        case Goal::play_duel_event:
        case Goal::win_duel_event:
            return Type::DuelEvent;
        case Goal::chat_use:
            return Type::ChatWindow;
        case Goal::request_friend:
            return Type::FriendWindow;
        case Goal::war_entry:
        case Goal::war_battlecount:
            return Type::War;
        case Goal::play_battlememories:
            return Type::BattleMemories;
        case Goal::norwendbattle_gamecode_clear:
        case Goal::norwendbattle_gamecode_win:
            return Type::NorwendBattle;
        // A clear type without a case leads nowhere, so a new one stays without effect until it is
        // added above.
        default:
            return Type::Exception;
    }
}

// Does nothing when there is no field menu, so it can be called back at a time when that window is
// gone.
static void OpenGameMenu() {
    const auto menu = WindowManager::GetWindow<UIFieldMenu>();
    if (!menu)
        return;
    WindowManager::RefreshTemporarilyHideWindow(FieldMenuPart::SwitchHomeButton);
    menu->OnClickGameMenu();
    WindowManager::RefreshTemporarilyHideWindow(FieldMenuPart::SwitchHomeButton);
}

// The result is empty when nothing should follow. For example, talk gives the same move as the
// button, while instancedungeon_join gives nothing although its transition is AutoMove.
Callback<> QuestTransitions::GetClosedWindowActionByQuestInfo(const Shared<QuestInfo>& quest) {
    Type type = GetQuestTransitionType(*quest);
    // A quest that moves regardless of its clear type skips the exceptions too, so for it even
    // instancedungeon_join keeps the move.
    if (!quest->isAutoMoveRegardlessOfClearType())
        switch (quest->ClearType()) {  // those that differ from the button
            case Goal::set_facility_effecttype:
            case Goal::evolution_facility_effecttype:
            case Goal::facility_collect:
            case Goal::equipment_product:
            case Goal::shop_buy_subj:
                return Callback<>(&OpenGameMenu);
            case Goal::quest_clear:
                // Replaces the Exception that the mapping gives when the quest's data has no
                // automatic move, so after closing this goal always tries to move.
                type = Type::AutoMove;
                break;
            case Goal::instancedungeon_join:
                return {};
            default:
                break;
        }
    // Tested after the switch, because quest_clear may just have replaced this value.
    if (type == Type::Exception)
        return {};
    // The lambda holds a shared reference, so the quest lives as long as the callback. The
    // transition is the one chosen now and is not worked out again when the callback runs.
    return Callback<>(quest.get(), [type, quest] { ExcuteQuestTransitionProcess(type, *quest); });
}

// The page on which the goal is reached.
static void OpenCharacters(std::uint32_t clearType) {
    WindowManager::ShowCharacterWindow([clearType](CharacterWindow& window) {
        // The six clear types that map to CharacterWindow each have a case here. One added to the
        // mapping alone would open the window without choosing a page.
        switch (clearType) {
            case Goal::characterlevel:
            case Goal::use_stackitem_effecttype:
                return window.ToggleToLevelUpTab(true);
            case Goal::characterequipchange:
            case Goal::equipment_reinforcement:
                return window.ToggleToEquipmentInfoTab(true);
            case Goal::team_setcharacter:
                return window.ToggleToTeamFormation(true, 0);
            case Goal::evolution_character:
                return window.ToggleToCharacterEvolutionTab(true);
        }
    });
}
static void OpenInventory(std::uint32_t clearType) {
    using Window = UIInventoryWindowBase;
    // Two goals lead here: shop_sell opens the materials, and use_boostitem_effecttype falls to
    // the others.
    const auto tab =
        clearType == Goal::shop_sell ? Window::InventoryTabType::Materials : Window::InventoryTabType::Others;
    WindowManager::CreateAndOpen<Window>(WindowIndex::InventoryWindow, {}, [tab](Window& window) {
        // The category is set up before the tab is chosen, so that the choice is made last and
        // stands.
        window.Setup(Window::InventoryWindowCategory::Others, false, true);
        window.ToggleTab(tab, true);
    });
}
static void OpenFacilityEditor() {
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>())
        menu->TransitionToFacilityEdit();
}
static void OpenChat() {
    const auto chat = WindowManager::GetWindow(WindowIndex::ChatWindow);
    // The window may exist without being open, so both are tested; a chat that is already open is
    // left as it is.
    if (!chat || !chat->IsOpen())
        UIChatWindow::OpenChatWindow();
}

// Does its work by the transition, but also needs the quest: several goals share one window, and
// only the clear type tells which page of it is meant.
void QuestTransitions::ExcuteQuestTransitionProcess(Type type, const QuestInfo& quest) {
    using Battle = Network::mission_protocol::enum_colosseum_type;
    using Zoz::ColosseumManager;
    switch (type) {
        case Type::AutoMove:
            return AutoMoveModel::Get().DoAutoMoveByQuestInfo(quest);
        case Type::FacilityEditWindow:
            return OpenFacilityEditor();
        case Type::CharacterWindow:
            // CharacterWindow stands for goals on different pages, so the clear type is handed on.
            return OpenCharacters(quest.ClearType());
        case Type::InventoryWindow:
            return OpenInventory(quest.ClearType());
        case Type::Colosseum:
            // This case and the next three differ only in the battle type they ask for; the menu
            // is requested from the manager, not opened here.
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
        case Type::LotteryWindow:  // whatever is bought counts
            // The goal does not name a shop, so the one for the menu is taken from the game
            // settings.
            return UIShopWindow::OpenShopWindow(Zoz::GameSettingsHelper::MenuShopCode(), 0);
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
    // The same number can name different things, so it is tried in turn: as the code of an entry,
    // as a code from which a base code is taken, and as the code of a mob. The first match wins,
    // and the order matters if a number would fit more than one.
    const std::uint64_t code = quest.QuestData->clearParam1;
    if (const auto entry = library.GetCharacterLibrary(code))
        return entry;
    if (DataUtility::CutToken(code))
        if (const auto entry = library.FindLibraryDataByBaseCode(DataUtility::CodeToBaseCode(code)))
            return entry;
    // A mob has no entry under its own code. The way leads from the mob to its person code, from
    // there to a character, and from that to the entry of its base character. A gap at any step
    // gives null.
    const auto enemy = MobTableHelper::GetMobData(static_cast<std::uint32_t>(code));
    const auto character = enemy ? CharacterTableHelper::GetCharacterDataByPersonCode(enemy->personCode) : nullptr;
    return character ? library.GetCharacterLibrary(character->baseCharacterCode) : nullptr;
}

// These goals name an enemy or an item in clearParam1, which is what the library can explain. For
// other goals the button is hidden.
static bool AsksForEntry(std::uint32_t clearType) {
    switch (clearType) {
        case Goal::destory_enemy:
        case Goal::collection_item:
        case Goal::catchup_monster_type:
        case Goal::collection_item_no_use:
        case Goal::cumulative_collection_item:
            return true;
        default:
            return false;
    }
}
// Sets the button and returns whether it can be used. The entry is kept by the caller and serves
// as a store between calls: it is read here and replaced when it belongs to another quest. When
// the button is hidden the entry is left untouched, so the caller must go by the result and not by
// the entry.
bool QuestTransitions::IsLibraryButton(const QuestInfo& quest, Shared<CharacterLibraryData>& entry,
                                       Button& libraryButton) {
    const bool isShown = AsksForEntry(quest.ClearType());
    UIUtility::SetActive(&libraryButton, isShown);
    if (!isShown)
        return false;
    // An entry whose code equals clearParam1 is reused. One that was found through a base code or
    // a mob can have another code, and is then looked up again on each call.
    if (!entry || entry->LibraryData->code != quest.QuestData->clearParam1)
        entry = GetCharacterLibraryDataByQuestInfo(quest);
    // An entry that exists but is still unknown to the player counts like a missing one: the
    // button is seen, but grey and with a reason.
    const bool isKnown = entry && entry->Status != CharacterLibraryData::LibraryDataStatus::Unknown;
    WhyGrey::EnableButton(libraryButton, isKnown, "DIC_WHY_NOT_MET");
    return isKnown;
}

// Opens one of two windows, or none. When none opens, onClose is not called either, so a caller
// must not rely on it for going on.
void QuestTransitions::OpenLibraryWindow(const QuestInfo& quest, const Shared<CharacterLibraryData>& entry,
                                         const Callback<>& onClose) {
    // Makes a close action tied to the given window. It clears the window's action before it calls
    // onClose, so one closing leads to one call even if onClose deals with the same window again.
    const auto closeOnce = [onClose](WindowBase& window) {
        return WindowChangeAction(&window, [onClose](WindowBase& closing) {
            closing.ClearAction();
            onClose();
        });
    };
    // Only monsters go to the character library. An entry of another kind, or none at all, falls
    // through to the lookup by item.
    if (entry && entry->IsMonster()) {
        using Window = UICharacterLibraryDetailWindow;
        WindowManager::CreateAndOpen<Window>([=](Window& window) {
            window.SetUp(entry, 0);
            // The tab is chosen after SetUp, once the window has the entry it is to show.
            window.ToggleToTab(Window::Tab::Attribute);
            window.ActionOnClose += closeOnce(window);
        });
        return;
    }
    // Here clearParam1 is read as the code of an item. If the library has no such item there is
    // nothing to show, so this is tested before a window is made.
    const std::uint64_t item = quest.QuestData->clearParam1;
    if (!Zoz::LibraryTableHelper::GetByItemCode(item))
        return;
    using Window = UIMaterialLibraryDetailWindow;
    WindowManager::CreateAndOpen<Window>([=](Window& window) {
        window.SetUpByStackItemId(item, false, false);
        // Added to the actions already there, not put in their place, so what the window does on
        // closing by itself is kept.
        window.ActionOnClose += closeOnce(window);
    });
}

static constexpr std::uint32_t kStory = 4;  // the category of stories

// Ends with the window; at once when there is no story to do.
Routine QuestTransitions::OpenStoryWindow() {
    // Only whether a story is found matters, not which one. The test comes before the window is
    // opened, so a player without a story sees no empty list and the awaiting caller goes straight
    // on.
    const bool hasStory = static_cast<bool>(
        QuestModel::Get().InfoDict.First([](const auto& quest) { return quest->Category() == kStory; }));
    if (!hasStory)
        co_return;
    UIQuestWindow::OpenFor(UIQuestWindow::CategoriesStory, UIQuestWindow::QuestViewType::STORY);
    co_await WindowManager::UntilClosed(WindowIndex::QuestList);
}

}  // namespace Norwend::Models
