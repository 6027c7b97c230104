/*
 * Shows the player's running boosts in turn, with name, bar and remaining time, or a hint when
 * there is none to show. Update rebuilds the list from StackItemManager and restarts the Watch
 * routine, which refreshes the current boost, switches to the next and calls Update again when one
 * has run out. Both work on displayBoostItemEffects and currentIndex, so a change of the list has
 * to go through Update. The buttons lead to the effects window, the mana extension, the inventory
 * or the shop.
 */
#include "UIBoostItemIndicator.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Tween.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/Rows.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/StackBoostItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "models/dungeon/EliteDungeonModel.h"
#include "models/shop/ShopModel.h"
#include "ui/features/dungeon/UIJoinEliteDungeonWindow.h"
#include "ui/features/hud/UIShowUsingItemWindow.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::EliteDungeonModel;
using Norwend::Models::ShopModel;
using Boost = StackItemManager::Boost;

COMPONENT(UIBoostItemIndicator);

static std::uint64_t Now() {
    return Norwend::GameTime::Now().ConvertToServerTime();
}

void UIBoostItemIndicator::OnShown() {
    if (const auto items = StackItemManager::GetInstance()) {
        Follow(items->OnInitializeBoostItemEffects, &UIBoostItemIndicator::Update);
        Follow(items->OnBoostItemEffectStart, &UIBoostItemIndicator::Update);
        Follow(items->OnBoostItemEffectEnd, &UIBoostItemIndicator::Update);
    }
    if (const auto field = FieldManager::GetInstance())
        Follow(field->Norwends->NotifyUpdateSelfNorwend, &UIBoostItemIndicator::OnUpdateSelfNorwend);
    // Events that came before the Follow calls went unheard, so the state is read once here.
    Update();
}
void UIBoostItemIndicator::OnUpdateSelfNorwend() {
    // With boosts on display a rebuild would start again from the first one at each notice.
    // Without any, the hint and the shortcut still depend on whether there is a Norwend.
    if (displayBoostItemEffects.empty())
        Update();
}

// ---- Which there are

bool UIBoostItemIndicator::IsDisplay(const Effect& effect) const {
    constexpr std::uint64_t kDay = 24 * 60 * 60 * 1000;
    // Times are in milliseconds and whole days are compared: with the default of 99, a boost with
    // 98.9 days left counts as 98 and is shown, one with 99 is not. This limit holds for looping
    // effects too, which are only spared the check for being active.
    return StackItemManager::IsShowEffect(effect.BoostType()) && effect.InBlock() &&
           (effect.IsLoop() || effect.IsActive(Now())) && effect.GetRemainingTime(Now()) / kDay < unlimitedDay;
}
void UIBoostItemIndicator::Update() {
    const auto items = StackItemManager::GetInstance();
    displayBoostItemEffects = items ? items->GetAvailableBoostItemEffectState() : StackItemManager::Effects();
    // Taken before the filter, so that a boost that runs but isn't displayed still keeps the hint
    // of having none away outside the dungeon.
    const bool isAnyRunning = !displayBoostItemEffects.empty();
    std::erase_if(displayBoostItemEffects, [this](const Effect& effect) { return !IsDisplay(effect); });
    currentIndex = 0;
    // The old routine indexes the list that has just been replaced, so it must not run on.
    watch_.Stop();
    const bool isNone = displayBoostItemEffects.empty(), hasNorwend = FieldNorwends::HasNorwend();
    effectRoot->SetActive(!isNone);
    shortCutButton->GetObject().SetActive(hasNorwend);
    const bool isDungeon = EliteDungeonModel::Get().IsNowEliteDungeon();
    // In an elite dungeon the hint appears whenever nothing is displayed; elsewhere only if no
    // boost is running at all.
    effectEndIndicatorRoot->SetActive(isNone && hasNorwend && (isDungeon || !isAnyRunning));
    manaEffectEndSprite->SetActive(isNone && hasNorwend && isDungeon);
    effectEndLabel->text = TextOf(isDungeon ? "DIC_BATTLE_ELITE_LOST_MANA" : "DIC_FIELD_NO_BOOST_EFFECT");
    if (isNone)
        return;
    TweenAlpha::Begin(*effectRoot, 0, 1);  // it may have been fading out
    watch_ = Start(Watch());
}

// ---- How long

void UIBoostItemIndicator::Refresh(const Effect& effect) {
    boostName->text = effect.Name().Str();
    // A looping effect has no end to count towards, so its bar stays full and its time empty.
    progressBar->SetValue(effect.IsLoop() ? 1 : effect.GetNormalizedRemainingTime(Now()));
    // Milliseconds become seconds: 90000 is passed on as 90.
    timeRemain->text =
        effect.IsLoop() ? "" : RemainingTimeText("DIC_CMN_REMAINING_TIME_", effect.GetRemainingTime(Now()) / 1000);
}
Routine UIBoostItemIndicator::Watch() {
    constexpr float kFade = 0.2f;
    // With the defaults of 1 and 5 the first boost gets six rounds, 0 to 5. Later ones get five,
    // because the loop's step raises the reset 0 to 1 before the next round.
    for (float shown = 0;; shown += interval) {
        // Fetched anew in each round, as the index may have moved on during the wait.
        const auto& effect = displayBoostItemEffects[currentIndex];
        if (!IsDisplay(effect)) {
            Update();  // which begins anew
            // Update has replaced the list, so effect no longer refers to anything valid, and a
            // new routine may already be running.
            co_return;
        }
        Refresh(effect);
        co_await Seconds(interval);
        if (shown < switchInterval || displayBoostItemEffects.size() < 2)
            continue;
        shown = 0;
        TweenAlpha::Begin(*effectRoot, kFade, 0);
        // The index moves only after the fade out, so the name and time change while they can't be
        // seen.
        co_await Seconds(kFade);
        currentIndex = (currentIndex + 1) % displayBoostItemEffects.size();
        TweenAlpha::Begin(*effectRoot, kFade, 1);
    }
}

void UIBoostItemIndicator::OnClickShowUsingItem() {
    UIShowUsingItemWindow::OpenWindow();
}

// ---- The way to more

void UIBoostItemIndicator::OnClickManaEffectExtendButton() {
    const bool hasMana = std::any_of(displayBoostItemEffects.begin(), displayBoostItemEffects.end(),
                                     [](const Effect& effect) { return effect.BoostType() == Boost::EliteDungeonExp; });
    // The choice is offered only in an elite dungeon without a displayed mana boost; otherwise the
    // inventory is the one way left.
    if (!EliteDungeonModel::Get().IsNowEliteDungeon() || hasMana)
        return OpenBuffItemInventoryWindow();
    CommonDialogManager::Open_TwoEditedTextCancel(
        TextOf("DIC_FIELD_ASK_MANA_OR_BUFF_SHORTCUT"), TextOf("DIC_FIELD_SHORTCUT_MANA_EXTEND"),
        TextOf("DIC_FIELD_SHORTCUT_BUFF_ITEM"), {this, [] { OpenManaExtendWindow(); }},
        {this, [] { OpenBuffItemInventoryWindow(); }});
}
void UIBoostItemIndicator::OpenManaExtendWindow() {
    using Window = UIJoinEliteDungeonWindow;
    WindowManager::CreateAndOpen<Window>([](Window& window) {
        const auto extend = [](std::uint32_t count) {
            EliteDungeonModel::Get().RequestUpdateExtraFieldConditon(count);
        };
        window.Setup(EliteDungeonModel::Get().CurrentEliteDungeonData, true, {&window, extend});
    });
}

// Whoever has none hears where they come from.
static void TellOfMissingBoosts() {
    using Offer = NorwendData::ShopTabLineUpItemData;
    const auto tabOf = [](const Offer& row) { return ShopTableHelper::GetShopTabLineUpDataByLineupCode(row.tabCode); };
    // The first offer that gives a boost, is on sale and has a tab to open. The tab is checked
    // here because the shop is opened by the tab's codes.
    const auto offer = FirstRow(Tables().ShopTabLineUpItemTable, [&](const Offer& row) {
        return StackedItemBoostTableHelper::GetStackBoostItem(row.itemCode) && ShopModel::Get().IsOnSale(row) &&
               tabOf(row);
    });
    const auto tab = offer ? tabOf(*offer) : nullptr;
    const std::string text = TextOf("DIC_FIELD_NO_BOOST_ITEM");
    // Without such an offer the dialog only informs; with one it asks whether to go to the shop.
    if (tab)
        CommonDialogManager::Open_YesNo(text + "\n" + TextOf("DIC_FIELD_NO_BOOST_ITEM_SHOP"),
                                        {WindowManager::GetInstance().Get(),
                                         [tab] { UIShopWindow::OpenShopWindow(tab->shopCode, tab->tabCategory); }});
    else
        CommonDialogManager::Open_Ok(text);
}

// Boosts first; nothing else can be chosen.
void UIBoostItemIndicator::OpenBuffItemInventoryWindow() {
    using Item = Norwend::Models::StackItemInventoryInfo;
    const auto isBoost = [](const Item& item) { return StackItemManager::GetBoostItem(item.Data) != nullptr; };
    const auto& owned = Norwend::Models::ItemInventoryModel::Get().StackItemInventoryInfoDic;
    // An entry with a count of 0 doesn't count as owned.
    if (std::none_of(owned.begin(), owned.end(),
                     [&](const auto& entry) { return entry.second->Count && isBoost(*entry.second); }))
        return TellOfMissingBoosts();
    // The wishes are shared by the inventory windows, so they are set before ShowInventory opens
    // one.
    auto& wishes = UIInventoryWindowBase::Wishes;
    wishes.TemporarilyDefaultSortAction = [isBoost](InventoryLists::StackItems items, bool isDesc) {
        // The direction only orders the items within each group: with boosts 3 and 7 and another
        // item 5, ascending gives 3, 7, 5 and descending 7, 3, 5.
        std::stable_sort(items.begin(), items.end(), [=](const auto& a, const auto& b) {
            if (isBoost(*a) != isBoost(*b))
                return isBoost(*a);
            return isDesc ? a->ItemCode > b->ItemCode : a->ItemCode < b->ItemCode;
        });
        return items;
    };
    wishes.TemporarilyDisableItemAction = [isBoost](const Item& item) { return !isBoost(item); };
    UIInventoryWindowBase::KeepTabListOnToggle = true;
    constexpr auto kPage = UIInventoryWindowBase::InventoryTabType::Others;
    // The other tabs are left out once the window is open.
    const auto showPage = [](UIInventoryWindowBase& window) { window.ShowOnlySpecifiedTab({kPage}); };
    UIInventoryWindowBase::ShowInventory(UIInventoryWindowBase::InventoryWindowCategory::Others, kPage,
                                         {.onInventoryOpen = {WindowManager::GetInstance().Get(), showPage}});
}
