/*
 * Runs the page of battles to be fought again within a week, with tabs for the difficulties, a
 * list of battles and a chest for enough wins. BeginWeek builds the tabs, chooses one and requests
 * the week's state; OnInfos then leads to ShowDifficulty, which redraws what depends on the chosen
 * tab. The toggles themselves hold the choice, and Selected reads it from them. A click on the
 * chest sends a request that OnBonus or OnBonusRefused answers. An entry barred by a character's
 * story reports to the page, which offers the way there.
 */
#include "UIQuestMemories.h"

#include <algorithm>

#include "UIQuestDetailIcon.h"
#include "UIQuestWindow.h"
#include "core/GameTime.h"
#include "core/constants/EffectID.h"
#include "core/constants/UserFlagKey.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldManager.h"
#include "masterdata/BattleMemoriesDifficultyTableData.h"
#include "masterdata/BattleMemoriesTableData.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/SHOP_CATEGORY.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/features/story/UIStoryWindow.h"
#include "ui/widgets/ListPlace.h"
#include "ui/widgets/TreasureChest.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UICommonDescriptionWindow.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Memories = BattleMemoriesModel;

COMPONENT(UIQuestMemoriesTabCell);
COMPONENT(UiQuestMemoriesCell);
COMPONENT(UIQuestMemories);

// ---- A difficulty

void UIQuestMemoriesTabCell::Setup(Difficulty difficulty) {
    difficulty_ = difficulty;
    difficultyLabel->text = difficulty->title.Str();
    ShowChest();
}
// Reads the state afresh from the model and leaves the title alone, so the page can call it on
// each tab whenever news arrives.
void UIQuestMemoriesTabCell::ShowChest() {
    const auto state = Memories::Get().ChestOf(*difficulty_);
    chest->Show(state);
    // On for every state but Closed, thus also while the chest still waits to be opened.
    UIUtility::SetActive(clearMark, state != Chest::Closed);
}

// ---- A battle

void UiQuestMemoriesCell::Setup(Memory memory, const std::string& difficulty) {
    constexpr std::uint64_t kNoRules = 1000;
    memory_ = memory;
    titleLabel->text = FormatText(TextOf("DIC_MEMORIES_CELL_TITLE"), difficulty, memory->title.Str());
    // The memory's code is also the code of its battle.
    const auto& battle = DatabaseAsset::GetInstance().GetBattleData(static_cast<std::uint32_t>(memory->code));
    // Codes 0 and 1000 both leave the mark off; 1001 would turn it on.
    UIUtility::SetActive(restriction, battle.regulationCode && battle.regulationCode != kNoRules);
    ShowBattle(battle);
    const bool isOpen = Memories::IsOpen(*memory);
    // Exactly one of the two parts shows, and both are set each time because the cell may have
    // held another battle.
    UIUtility::SetActive(available, isOpen);
    UIUtility::SetActive(unavailable, !isOpen);
}

void UiQuestMemoriesCell::OnClickBattle() {
    ChooseTeam(UITeamFormation::EntoryStatus::Memories, memory_->title.Str());
}
void UiQuestMemoriesCell::OnClickNonActive() {
    // A battle with no story code, or with one that leads to no character, falls through to the
    // general message.
    const auto hero =
        memory_->characterStoryCode ? CharacterTableHelper::GetBaseCharacterData(memory_->characterStoryCode) : nullptr;
    if (hero)
        onStoryMissing(hero);
    else
        CommonDialogManager::Open_Ok(TextOf("DIC_MEMORIES_DONT_CLEAR_MESSAGE"));
}

// ---- A week

void UIQuestMemories::OnShown() {
    // The handlers are in place before BeginWeek sends its request, so no reply can be missed.
    Follow(Memories::Get().OnInfos, &UIQuestMemories::ShowDifficulty);
    Follow(Memories::Get().OnBonus, &UIQuestMemories::OnBonus);
    Follow(Memories::Get().OnBonusRefused, &UIQuestMemories::OnBonusRefused);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIQuestMemories::OnInventoryUpdated);
    BeginWeek();
    ShowCurrency();
    UICommonDescriptionWindow::CreateOnce(UserFlagKey::IndexTutorialMemoriesBattle,
                                          "Several/Memories/UIMemoriesDescriptionBundle");
}
// Runs when the page appears and again when the week ends with the page open, so it resets all
// that belonged to the old week: dialog, tabs, end and data.
void UIQuestMemories::BeginWeek() {
    UIUtility::SetActive(characterDialog, false);
    auto rows = AllRows(Tables().PartialData->BattleMemoriesDifficultyTable);
    // Difficulties of equal priority keep the order of the table.
    std::ranges::stable_sort(rows, {}, [](const auto& row) { return row->priority; });
    memoriesTablCells.Show(difficulties, difficultyTab, rows,
                           [](UIQuestMemoriesTabCell& tab, const auto& row) { tab.Setup(row); });
    const auto field = FieldManager::GetInstance();
    // The last tab chosen is kept with the field's battles and so outlives this page. An index out
    // of range falls back to the first tab: with 3 rows, 2 stands but 3 becomes 0, and a negative
    // one grows huge in the cast and becomes 0 too.
    const auto last = field ? static_cast<std::size_t>(field->Battles->MemoriesBattleCategoryIndex) : 0;
    if (!rows.empty())
        memoriesTablCells[last < rows.size() ? last : 0].toggle->Set(true, false);
    // Must be renewed here, since OnFrame would otherwise begin the week again on each frame.
    weekEnd_ = Memories::WeekEnd();
    // Draws at once from what the model already knows; the reply to the request draws once more.
    ShowDifficulty();
    Memories::Get().RequestInfos();
}

// The minutes count up to the next full one.
void UIQuestMemories::OnFrame() {
    if (Norwend::GameTime::DateTimeNow() > weekEnd_)
        BeginWeek();
    ShowTime();
}
void UIQuestMemories::ShowTime() {
    const auto seconds = static_cast<std::int64_t>(weekEnd_.SecondsSince(Norwend::GameTime::DateTimeNow()));
    // Each unit is what the larger ones leave over. 90061 seconds give 1 day, 1 hour and 1 full
    // minute, shown as 2.
    const std::int64_t days = seconds / 86400, hours = seconds % 86400 / 3600, minutes = seconds % 3600 / 60 + 1;
    UIUtility::SetLabelText(remainingTimeLabel,
                            days    ? FormatText(TextOf("DIC_MEMORIES_LAST_TIME_FULL"), days, hours, minutes)
                            : hours ? FormatText(TextOf("DIC_MEMORIES_LAST_TIME_MIDDLE"), hours, minutes)
                                    : FormatText(TextOf("DIC_MEMORIES_LAST_TIME_LOW"), minutes));
}
void UIQuestMemories::ShowCurrency() {
    // The currency is whatever item this shop tab takes as its price, so the table decides which
    // one is counted. Without the tab the label shows 0.
    const auto shop = ShopTableHelper::GetShopTabLineUpData(
        GameSettingsHelper::GuildShopCode(), static_cast<std::uint32_t>(NorwendData::SHOP_CATEGORY::MEMORIES));
    const auto count = shop ? ItemInventoryModel::Get().GetPossessionCount(shop->tabPriceItemCode) : 0;
    UIUtility::SetLabelText(currencyLabel, AmountText(count));
}

// ---- The chosen difficulty

UIQuestMemoriesTabCell::Difficulty UIQuestMemories::Selected() const {
    // The first tab that is on wins. With no tab on, or no tabs at all, the result is null, which
    // callers have to check.
    for (const auto& tab : memoriesTablCells)
        if (tab->toggle->IsOn())
            return tab->GetDifficultyData();
    return nullptr;
}
void UIQuestMemories::OnChangeTopTag() {
    // Changing tabs turns one toggle off and another on; only the one that goes on is acted upon.
    if (!Toggle::current || !Toggle::current->IsOn())
        return;
    const auto field = FieldManager::GetInstance();
    // The position of the tab is stored for the next BeginWeek. Without a field nothing is stored,
    // but the difficulty is still shown.
    for (std::size_t i = 0; i < memoriesTablCells.size(); ++i)
        if (field && memoriesTablCells[i].toggle.Get() == Toggle::current.Get())
            field->Battles->MemoriesBattleCategoryIndex = static_cast<int>(i);
    ShowDifficulty();
}
void UIQuestMemories::ShowDifficulty() {
    // Done for all tabs and before the early return, since a reply may change chests other than
    // that of the chosen difficulty.
    for (const auto& tab : memoriesTablCells)
        tab->ShowChest();
    const auto difficulty = Selected();
    if (!difficulty)
        return;
    const auto* info = Memories::Get().InfoOf(difficulty->code);
    // Wins beyond the goal are not shown: 7 wins with 5 needed read as 5. A difficulty with no
    // info yet counts as 0.
    clearCountLabel->text = AmountText(info ? std::min(info->clear_count, difficulty->needWinCount) : 0);
    clearGoalLabel->text = FormatText(TextOf("DIC_MEMORIES_UNDER_CLEAR_MAX"), difficulty->needWinCount);
    const auto state = Memories::Get().ChestOf(*difficulty);
    chest->Show(state);
    UIUtility::SetActive(bonusButton, state == Chest::Waiting);
    ShowRewards(*difficulty);
    ShowBattles(*difficulty);
}
void UIQuestMemories::ShowRewards(const Memories::Difficulty& difficulty) {
    // The items of all draws go into one flat list, in order and without merging duplicates. If
    // the lottery is not found the list stays empty and is still passed on.
    std::vector<NorwendData::LotteryItemData> items;
    if (const auto lottery = LotteryTableHelper::GetLotteryData(difficulty.rewardCode))
        for (const auto& draw : lottery->lotteryDrawList)
            for (const auto& item : LotteryTableHelper::GetLotteryItemList(draw.lotteryItemDataCode))
                items.push_back(item);
    iconMemoriesReward.Show(rewards, reward, items, [](UIQuestDetailIcon& icon, const auto& item) {
        icon.Setup(ItemTableHelper::GetItemData(item.itemCode, true), item.itemCount, true);
    });
}
void UIQuestMemories::ShowBattles(const Memories::Difficulty& difficulty) {
    const auto memories = Memories::MemoriesOf(difficulty.code);
    entries_.Show(entryTable, entryCell, memories, [&](UiQuestMemoriesCell& entry, const auto& memory) {
        // Set on each entry because the page, not the cell, owns the dialog about the missing
        // story.
        entry.onStoryMissing = {this, &UIQuestMemories::OnStoryMissing};
        entry.Setup(memory, difficulty.title.Str());
    });
    UIUtility::SetActive(noItemLabel, memories.empty());
    // The table is laid out with its new entries before the scroll view is given its place.
    entryTable->Reposition();
    ListPlace::StartUnlessSeen(*entryScrollView, ListOf(difficulty.code));
}

// ---- The chest

void UIQuestMemories::OnClickGetBonus() {
    // The state is asked for again at the click, so that a second click after the chest has
    // changed sends nothing.
    if (const auto difficulty = Selected(); difficulty && Memories::Get().ChestOf(*difficulty) == Chest::Waiting)
        Memories::Get().RequestBonus(difficulty->code);
}
void UIQuestMemories::OnBonusRefused() {
    CommonDialogManager::Open_Ok(TextOf("DIC_MEMORIES_BOUNTY_RESULT_ERROR"));
}
void UIQuestMemories::OnBonus(const Memories::Items& items, const Memories::Items& presents) {
    // First of all the chest and its button are redrawn, as the model's state may have changed
    // with the bonus.
    ShowDifficulty();
    if (!presents.empty())
        UIOverflowPopup::CreateOverflowPopup(GetObject(), UIOverflowPopup::Type::STORY_REWARD);
    UISimpleGetItemWindow::Counts counts;
    // Both lists are added up by item, so the player sees one total: 3 received and 2 sent as
    // presents show as 5.
    for (const auto* list : {&items, &presents})
        for (const auto& item : *list)
            counts[item.itemcode] += item.count;
    UISimpleGetItemWindow::Show(counts, TextOf("DIC_MEMORIES_BOUNTY_RESULT_TITLE"),
                                TextOf("DIC_MEMORIES_BOUNTY_RESULT_SUCCESS"), "",
                                Norwend::EffectID::QuestClearConfettiEffect);
}

// ---- Ways on

void UIQuestMemories::OnClickMemoriesShop() {
    FieldManager::ForceSelfMoveStop(false);
    // Dereferenced unchecked: this page has to sit somewhere below a UIQuestWindow.
    auto& window = *GetObject().FindAbove<UIQuestWindow>();
    // Leaving for the shop would lose what the quest window was to do on closing, so the callback
    // carries a copy. On return it opens this page first and puts the copy back afterwards.
    const Callback<> comeBack(&window, [&window, wayBack = window.ActionOnClose] {
        UIQuestWindow::OpenMemories();
        window.ActionOnClose = wayBack;
    });
    UIShopWindow::OpenShopWindow(GameSettingsHelper::GuildShopCode(),
                                 static_cast<std::uint32_t>(NorwendData::SHOP_CATEGORY::MEMORIES), {}, comeBack);
    WayBack::GoOn(WindowIndex::QuestList);
}
void UIQuestMemories::OnStoryMissing(Ptr<const NorwendData::CharacterData> character) {
    // Kept for the button that opens the story, which comes as a separate click without any
    // argument.
    missingHero_ = character;
    characterIcon->Set(*NorwendData::INorwendItemData(*character).Icon);
    characterLabel->text =
        FormatText(TextOf("DIC_MEMORIES_DONT_CLEAR_CHARACTER_MESSAGE"), ItemInventoryModel::NameOf(*character));
    UIUtility::SetActive(characterDialog, true);
}
void UIQuestMemories::OnClickMemoriesCharacterClose() {
    UIUtility::SetActive(characterDialog, false);
}
void UIQuestMemories::OnClickMemoriesCharacterStory() {
    // Closing only hides the dialog and leaves missingHero_ set, so it can still be read below.
    OnClickMemoriesCharacterClose();
    if (missingHero_)
        UIStoryWindow::OpenStoryWindow(*missingHero_);
}
