/*
 * Keeps the player's choice of materials to sell automatically and sells matching spoils. Items
 * are reserved first, then sold together by ExecuteReservedAutoSellItem, with one request for
 * each. Answers are matched to asked_ by their order alone, and the successful ones collect in
 * sold_ until the last answer has come, when a single message reports them. Settings live in
 * memory, and changes last only after Save.
 */
#include "AutoSellModel.h"

#include <algorithm>

#include "core/settings/NorwendPlayerPrefs.h"
#include "core/settings/StoredJson.h"
#include "engine/Contains.h"
#include "engine/TextFormat.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/serial_item_struct.h"
#include "protocol/stack_item_struct.h"
#include "ui/windows/UIWarningMessageWindow.h"

namespace Norwend::Models {

STORED_MEMBERS(AutoSellInfo, Category, Rarity)
STORED_RECORD(AutoSellModel::AutoSellSettings, SellMaterialFlags, IsShowAutoSellInfo)

using Settings = AutoSellModel::AutoSellSettings;

// ---- What is meant

namespace {

struct CategoryRow {
    const char* name;
    std::int32_t materialCategory;
    std::uint32_t sectionCode = 0;  // 0: of any section
};
// Must stay in the order of AutoSellCategory, because RowOf uses the enum's value as index. The
// last three share material category 3 and differ only by section.
constexpr CategoryRow kCategories[] = {
    {"FieldMaterial", 1}, {"BeastMaterial", 2}, {"Norwend", 3, 7}, {"Raid", 3, 34}, {"Blueprint", 3, 84}};

// Null for a value outside the table, which can come from stored settings. A negative one turns
// into a huge index and fails the same test.
const CategoryRow* RowOf(AutoSellCategory category) {
    const auto index = static_cast<std::size_t>(category);
    return index < std::size(kCategories) ? &kCategories[index] : nullptr;
}

}  // namespace

// Raid at rarity 4 takes an item of rarity 4, material category 3 and section 34. FieldMaterial
// has section 0 and so ignores the item's section. An unknown category matches nothing.
bool AutoSellInfo::IsEqual(const NorwendData::StackItem& item) const {
    const CategoryRow* row = RowOf(Category);
    return row && std::int64_t{item.rarity} == Rarity && item.materialCategory == row->materialCategory &&
           (!row->sectionCode || item.sectionCode == row->sectionCode);
}
std::string AutoSellInfo::ToString() const {
    const CategoryRow* row = RowOf(Category);
    return FormatText("Category:{0} Rarity:{1}", row ? row->name : "", Rarity);
}

// The order of the flags doesn't matter. Equal sizes and one-sided containment are enough only
// because each flag is listed once.
bool AutoSellModel::AutoSellSettings::Equals(const AutoSellSettings& otherSettings) const {
    const auto& other = otherSettings.SellMaterialFlags;
    return SellMaterialFlags.size() == other.size() && IsShowAutoSellInfo == otherSettings.IsShowAutoSellInfo &&
           std::all_of(SellMaterialFlags.begin(), SellMaterialFlags.end(),
                       [&](const auto& info) { return Contains(other, info); });
}
bool AutoSellModel::AutoSellSettings::SatisfyConditions(const NorwendData::StackItem& item) const {
    return std::any_of(SellMaterialFlags.begin(), SellMaterialFlags.end(),
                       [&](const auto& info) { return info.IsEqual(item); });
}

// ---- The player's choice

AutoSellModel::AutoSellModel() {
    On(&DispatcherClient::A2C_response_sellitem, &AutoSellModel::OnResponseSellItem);
    Load();
}

// Some players chose it while the window still offered it, and can't take it back there.
static constexpr AutoSellInfo kNoLongerOffered{AutoSellCategory::FieldMaterial, 3};

void AutoSellModel::Load() {
    AutoSellSettings stored;
    // If the stored text can't be read, the defaults apply, not whatever was filled in before the
    // failure.
    Settings = ReadRecord(Zoz::NorwendPlayerPrefs::GetString(SaveKey), stored) ? stored : AutoSellSettings();
    // Removed in memory only; the stored text keeps it until the next Save.
    std::erase(Settings.SellMaterialFlags, kNoLongerOffered);
}
void AutoSellModel::Save() const {
    Zoz::NorwendPlayerPrefs::SetString(SaveKey, WriteRecord(Settings));
}
bool AutoSellModel::GetAutoSellFlag(const AutoSellInfo& info) const {
    return Contains(Settings.SellMaterialFlags, info);
}
void AutoSellModel::InvertAutoSellFlag(const AutoSellInfo& info) {
    // Erasing tells whether the flag was there; it is added only if not, which keeps each flag
    // unique.
    if (!std::erase(Settings.SellMaterialFlags, info))
        Settings.SellMaterialFlags.push_back(info);
}

// ---- Selling

static constexpr std::uint32_t kOfItself = 1;  // the state of sales for whose answers nobody waits

// Keeps a pointer to the row, not a copy, so the row must outlive the sale and its report.
void AutoSellModel::ReserveAutoSellItem(const NorwendData::StackItem& item, std::uint32_t counts) {
    reserved_.push_back({&item, counts});
}
void AutoSellModel::ExecuteReservedAutoSellItem() {
    // Empties the reservation before selling, so a second call can't sell the same spoils again.
    SellIfSatisfyConditions(std::exchange(reserved_, {}));
}

// Multiplies in 64 bits, so large stacks don't overflow, and counts a negative price as 0: 3 items
// at 200 and 2 at -1 make 600.
static std::uint64_t PriceOf(const AutoSellModel::SellItems& items) {
    std::uint64_t price = 0;
    for (const auto& [item, count] : items)
        price += std::uint64_t{count} * static_cast<std::uint32_t>(std::max(item->salePrice, 0));
    return price;
}

void AutoSellModel::SellIfSatisfyConditions(const SellItems& sellItems) {
    if (!Zoz::NetworkManager::ExistSender())
        return;
    // Materials that the player's current quests ask for are kept, even if their flag is set.
    const auto wanted = QuestModel::Get().GetRequestItemCodeInOrderedQuests();
    SellItems candidates;
    for (const auto& each : sellItems)
        if (Settings.SatisfyConditions(*each.Item) && each.Item->sellable && !Contains(wanted, each.Item->id))
            candidates.push_back(each);
    if (candidates.empty())
        return;
    // All or nothing: if the purse can't take the whole sum, not even a part is sold.
    if (!ItemInventoryModel::Get().IsSellable(PriceOf(candidates))) {
        TellOfFullPurse();
        return;
    }
    for (const auto& each : candidates) {
        // Queued in the same order as the requests go out, one entry for each, since the answer
        // doesn't say which item it is about.
        asked_.push_back(each);
        Send([&](SenderClient& sender) { sender.C2A_request_sellitem(kOfItself, {}, {{each.Item->id, each.Count}}); });
    }
}

void AutoSellModel::OnResponseSellItem(std::uint32_t result, std::uint32_t state) {
    // Sales made elsewhere use another state and must not take an entry from the queue.
    if (state != kOfItself || asked_.empty())
        return;
    if (result == 0)
        sold_.push_back(asked_.front());
    // Taken off after a failure too, or all later answers would be matched to the wrong item.
    asked_.pop_front();
    if (asked_.empty())
        ReportSold();
}
// Forgets open requests and unreported sales, so that they don't mix with those of the next
// connection.
void AutoSellModel::OnRemoveReceiver() {
    asked_.clear();
    sold_.clear();
    IModel::OnRemoveReceiver();
}

void AutoSellModel::ReportSold() {
    // Cleared even when the player wants no message; otherwise these sales would turn up in a
    // later report.
    const SellItems sold = std::exchange(sold_, {});
    if (sold.empty() || !Settings.IsShowAutoSellInfo)
        return;
    UIWarningMessageWindow::OpenWarningMessageWindow(
        sold.size() == 1 ? FormatText(Zoz::TextOf("DIC_CMN_AUTO_SELL_SUCCESS_MESSAGE"), sold[0].Item->name,
                                      PriceOf(sold), sold[0].Count)
                         : FormatText(Zoz::TextOf("DIC_CMN_AUTO_SELL_MULTIPLE_SUCCESS_MESSAGE"), PriceOf(sold)),
        UIWarningMessageWindow::Type::Notice);
}

}  // namespace Norwend::Models
