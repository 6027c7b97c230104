/*
 * Explains the currencies of the game menu and shows how much the player has. A click on
 * UICurrencyData gathers lines from the facility model, the limits and the texts, and hands them
 * to a balloon that is made at the first click and reused afterwards. UICurrencyDisplay works
 * apart from it: it fills its entries when shown and again whenever the inventory changes, and
 * opens the purchase window for stones or gold.
 */
#include "UICurrencyData.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/DataUtility.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/features/norwend/parts/NorwendGrowth.h"
#include "ui/features/shop/UIPurchaseWindow.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UICurrencyData);
COMPONENT(UICurrencyDisplay);

using namespace Norwend::Zoz;
using Norwend::Models::CurrencyType;
using Norwend::Models::ItemInventoryModel;
using Norwend::Models::NorwendFacilityInstallModel;

// ---- Where it comes from

static std::uint32_t GetManaMax() {
    // The limit belongs to the player in the field; while there is none, 0 is shown.
    const auto self = Norwend::Models::TheField::Self();
    return self ? self->GetMana().Max() : 0;
}

// What stands beside the mana: the stars of beasts, and the wagon's level.
static void TellOfWagon(std::vector<UIInstalledExpantionBalloon::ContentsLine>& lines) {
    using enum UIInstalledExpantionBalloon::LineType;
    const auto self = Norwend::Models::TheField::Self();
    // The level data may be missing even when there is a player, so both are checked before the
    // stars are read.
    if (self && self->NorwendLevelData) {
        lines.push_back({Title, TextOf("DIC_NORWEND_MENU_BEASTS"), ""});
        lines.push_back({TotalLabel,
                         FormatText(TextOf("DIC_NORWEND_MENU_BEASTS_JOIN"), self->NorwendLevelData->beastRarityLimit),
                         ""});
    }
    // An empty text means nothing to tell, and then the heading is left out as well.
    if (const std::string growth = TellHowToGrow(); !growth.empty()) {
        lines.push_back({Title, TextOf("DIC_NORWEND_MENU_WAGON"), ""});
        lines.push_back({TotalLabel, growth, ""});
    }
}

static std::string Amount(std::uint32_t amount) {
    return AmountText(amount);
}

// Adds one line for each facility, with its level and its value. Diggings are shown per hour,
// warehouses as they are, because their value is an amount and not a rate.
void UICurrencyData::SetFacilityData(Lines& lines, const Facilities& data, bool perHour) {
    for (const auto& facility : data) {
        double value = static_cast<double>(facility->effectValue);
        // effectTime is taken in seconds: 50 in 600 seconds gives 50 * 3600 / 600 = 300 an hour. A
        // time of 0 gives 0 instead of a division by zero. The cast below drops the fraction, so
        // 10 in 7000 seconds, about 5.14 an hour, is shown as 5.
        if (perHour)
            value = facility->effectTime > 0 ? value * 3600 / static_cast<double>(facility->effectTime) : 0;
        lines.push_back({UIInstalledExpantionBalloon::LineType::ItemLabel, FormatText("Lv{0}", facility->level),
                         Amount(static_cast<std::uint32_t>(value))});
    }
}

void UICurrencyData::OnClickFrame() {
    using enum UIInstalledExpantionBalloon::LineType;
    auto& model = NorwendFacilityInstallModel::Get();
    const auto& facilities = model.Granted();
    std::string title;
    Lines lines;
    // Skips empty texts, which would leave a blank line in the balloon.
    const auto note = [&](const std::string& text) {
        if (!text.empty())
            lines.push_back({TotalLabel, text, ""});
    };
    // Writes what the three currencies share: first the income with its diggings, then the tank
    // with its warehouses. The pump's name becomes the title of the balloon, while the tank's name
    // is a heading among the lines. Since lines are only appended, the order of the calls is the
    // order on the screen.
    const auto tell = [&](const char* pump, const char* hourly, std::uint32_t perHour, const Facilities& diggings,
                          const char* tank, std::uint32_t limit, const Facilities& warehouses) {
        title = TextOf(pump);
        lines.push_back({TotalLabel, TextOf(hourly), Amount(perHour)});
        SetFacilityData(lines, diggings, true);
        lines.push_back({Title, TextOf(tank), ""});
        lines.push_back({TotalLabel, TextOf("DIC_NORWEND_MENU_MAX_TANK_VALUE"), Amount(limit)});
        SetFacilityData(lines, warehouses, false);
    };
    constexpr const char* kCollected = "DIC_NORWEND_MENU_COLLECTION_VALUE_PER_HOUR";
    if (type == DataType::Crystal) {
        // Before tell(), so that the use of the crystals stands above the income.
        note(TellOfUpgrade("DIC_NORWEND_MENU_CRYSTAL_USE"));
        tell("DIC_CMN_CRYSTAL_PUMP", kCollected, model.CrystalCollectionPerHour(), facilities.CrystalDiggings,
             "DIC_CMN_CRYSTAL_TANK", ItemInventoryModel::CrystalLimit(), facilities.CrystalWarehouses);
    } else if (type == DataType::Gold) {
        tell("DIC_CMN_GOLD_PUMP", kCollected, model.GoldCollectionPerHour(), facilities.GoldDiggings,
             "DIC_CMN_GOLD_TANK", ItemInventoryModel::GoldLimit(), facilities.GoldWarehouses);
    } else if (type == DataType::Mana) {
        note(TextOf("DIC_NORWEND_MENU_MANA_USE"));
        // Mana differs in three ways: its hourly text speaks of recovery, its limit comes from the
        // player and not from the inventory, and the wagon follows at the end.
        tell("DIC_CMN_MANA_PUMP", "DIC_NORWEND_MENU_MANA_RECOVERY_VALUE_PER_HOUR", model.ManaCollectionPerHour(),
             facilities.ManaDiggings, "DIC_CMN_MANA_TANK", GetManaMax(), facilities.ManaWarehouses);
        TellOfWagon(lines);
    }
    // The copy is kept for later clicks; only its contents are set anew each time.
    if (!expantionBalloon) {
        expantionBalloon = UIUtility::Instantiate(balloonWidjet, installedExpantionBalloonBase);
        UIUtility::SetActive(expantionBalloon, true);
    }
    expantionBalloon->SetUp(title, lines, balloonGroupId);
}

// ---- How much there is

void UICurrencyDisplay::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UICurrencyDisplay::OnInventoryUpdated);
    // The event tells of later changes only, so the first amounts are fetched here.
    UpdateCurrecyData();
}
void UICurrencyDisplay::UpdateCurrecyData() {
    for (auto& entry : objectList) {
        const CurrencyType type = entry.currencyType;
        UIUtility::SetLabelText(entry.countLabel, AmountText(ItemInventoryModel::Get().GetCurrecyCount(type)));
        // Only stones and gold have a purchase handler below, so no other entry shows a plus.
        UIUtility::SetActive(entry.plusButton, type == CurrencyType::Stone || type == CurrencyType::Gold);
        // An entry without an icon takes 0 as its code and is skipped, just like a currency that
        // has no item code.
        if (const auto code = entry.icon ? ItemInventoryModel::GetCurrencyCode(type) : 0)
            entry.icon->Setup(ItemTableHelper::GetItemData(code, DataUtility::ToCodeToken(code), true));
    }
}
void UICurrencyDisplay::OnClickBuyStone() {
    UIPurchaseWindow::OpenPurchaseWindow(UIPurchaseWindow::PurchaseLineupType::Stone);
}
void UICurrencyDisplay::OnClickBuyGold() {
    UIPurchaseWindow::OpenPurchaseWindow(UIPurchaseWindow::PurchaseLineupType::Gold);
}
