/*
 * Fills and runs one confirmation window for three exchanges: anima for anima, equipment for what
 * it breaks into, and a Norwend part likewise. Each of the setup methods calls Show first, which
 * resets the shared widgets and the limit flag, then writes the giving and the receiving side. The
 * convert button stays off until both anima are chosen or the checkbox is ticked. OnClickConvert
 * picks the request by type_, and the window closes when one of the events followed in OnShown
 * arrives, not when the request is sent.
 */
#include "UIAnimaConverterSetWindow.h"

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/ConvertAnimaData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Norwend.h"
#include "models/anima/AnimaConverterModel.h"
#include "models/equipment/EquipmentInventoryInfo.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/anima/UIAnimaConverterAnimaSelectWindow.h"
#include "ui/features/inventory/UIInventoryCellBase.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAnimaConverterSetWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- One side

void UIAnimaConverterSetWindow::AnimaSetData::ShowCaptions(const std::string& rarity, const std::string& count) {
    RateRarityLabel->text = rarity;
    RateCountLabel->text = count;
}
// Exactly one of the two icon objects is active afterwards. Without an item both numbers get the
// placeholder text. With one they keep what they showed before, so ShowCounts has to follow.
void UIAnimaConverterSetWindow::AnimaSetData::ShowItem(const Item& item, std::optional<std::uint32_t> level) {
    UIUtility::SetActive(AnimaCharaIconObj, static_cast<bool>(item));
    UIUtility::SetActive(AnimaBlankIconObj, !item);
    if (item)
        UIInventoryCellBase::ShowIcon(*AnimaCharaIcon, {.Data = item, .Level = level});
    else
        BeforeNum->text = AfterNum->text = TextOf("DIC_CMN_EMPTY_NUM");
}
void UIAnimaConverterSetWindow::AnimaSetData::ShowCounts(std::int64_t owned, std::int64_t change) {
    BeforeNum->text = AmountText(owned);
    // Never shows less than 0: with 3 owned and a change of -5 the sum is -2, and the label reads
    // 0.
    AfterNum->text = AmountText(std::max<std::int64_t>(owned + change, 0));
}

// Puts the common widgets into the starting state for one kind of exchange. Call it before
// anything that sets isOverInventoryLimit_ or enables the button, because it resets both.
// checkboxKey is read only for the dismantling kinds, so the anima setup may pass nullptr.
void UIAnimaConverterSetWindow::Show(Type type, const char* titleKey, const char* buttonKey, const char* checkboxKey) {
    type_ = type;
    const bool isAnima = type == Type::AnimaConvert;
    // Only a rate has a window to go back to. The dismantling kinds drop it, since OnClickClose
    // calls OpenPreviousWindow for every kind.
    if (!isAnima)
        previousWindow.reset();
    titleLabel->text = TextOf(titleKey);
    convertButtonLabel->text = TextOf(buttonKey);
    checkboxLabel->text = isAnima ? "" : TextOf(checkboxKey);
    UIUtility::SetActive(checkBox, !isAnima);
    // Switches the label's parent, so that whatever else stands below it disappears together with
    // the time.
    UIUtility::SetActive(convertTimeLavel->GetObject().GetParent(), isAnima);
    checkBox->Set(false, false);
    // Every kind starts with the button off, and the reason given fits what the player still has
    // to do.
    WhyGrey::EnableButton(convertButton, false, isAnima ? "DIC_WHY_CHOOSE_BOTH_ANIMA" : "DIC_WHY_TICK");
    isOverInventoryLimit_ = false;
}

// ---- Anima

void UIAnimaConverterSetWindow::Setup(std::uint64_t serial, Ptr<const NorwendData::NorwendFacilityData> data,
                                      Ptr<const NorwendData::ConvertAnimaData> rateData, bool init) {
    facilitySerial_ = serial;
    facility_ = data;
    // A null rate keeps the one from an earlier call. If there has never been one, the method
    // returns before Show, so type_ can't become AnimaConvert without a rate. The icon and convert
    // handlers rely on that when they dereference rate_.
    if (rateData)
        rate_ = rateData;
    if (!rate_)
        return;
    // Forgets the choices of both sides for a fresh start. The return from the anima selection
    // passes false, or the choice just made would be lost here.
    if (init)
        beforeAnimaInfo.AnimaItemData = afterAnimaInfo.AnimaItemData = {};
    Show(Type::AnimaConvert, "DIC_ANIMA_CONVERTER_RATE_SELECT_WINDOW_TITLE",
         "DIC_ANIMA_CONVERTER_RATE_SELECT_CELL_CONVERT_BUTTON", nullptr);
    ShowAnima(beforeAnimaInfo, rate_->beforeRarity, rate_->beforeCount, -1);
    ShowAnima(afterAnimaInfo, rate_->afterRarity, rate_->afterCount, 1);
    // Has to come after Show, which has just turned the button off.
    WhyGrey::EnableButton(convertButton, beforeAnimaInfo.AnimaItemData && afterAnimaInfo.AnimaItemData,
                          "DIC_WHY_CHOOSE_BOTH_ANIMA");
    // OrEmpty lets the time be read from an empty row when there is no facility.
    const auto seconds = static_cast<std::uint32_t>(OrEmpty(facility_).effectTime);
    convertTimeLavel->text = HoursMinutesSeconds("DIC_CMN_TIME_HMS_FORMAT", seconds);
}
// The sign tells the sides apart: -1 for what is given, 1 for what is received. With a count of 20
// the change is -20 on the first side and 20 on the second.
void UIAnimaConverterSetWindow::ShowAnima(AnimaSetData& side, std::uint32_t rarity, std::uint32_t count, int sign) {
    side.ShowCaptions(FormatText(TextOf("DIC_ANIMA_CONVERTER_RATE_SELECT_CELL_RARITY"), rarity),
                      FormatText(TextOf("DIC_ANIMA_CONVERTER_RATE_SELECT_CELL_CONUT"), count));
    side.ShowItem(side.AnimaItemData);
    // The count is widened to a signed 64-bit value before the multiplication. As std::uint32_t
    // times -1 it would wrap around to a huge positive number. Without an item ShowItem has
    // already written the placeholders, so no counts are looked up.
    if (side.AnimaItemData)
        side.ShowCounts(ItemInventoryModel::Get().GetAnimaCount(side.AnimaItemData.Code), std::int64_t{count} * sign);
}

// The same character can't stand on both sides.
void UIAnimaConverterSetWindow::OpenAnimaSelectWindow(AnimaSetData& side, const AnimaSetData& other,
                                                      std::uint32_t rarity, std::uint32_t count) {
    using Select = UIAnimaConverterAnimaSelectWindow;
    // The code of the other side's anima after CutToken, or 0 while nobody is chosen there.
    const std::uint64_t taken = other.AnimaItemData ? DataUtility::CutToken(other.AnimaItemData.Code) : 0;
    // Holds the address of the side, which is a member of this window, so the choice lands in
    // beforeAnimaInfo or afterAnimaInfo itself. Setup then redraws both sides with init false and
    // decides anew whether the button is enabled.
    const Callback<const Item&> onSelected(this, [this, chosen = &side](const Item& item) {
        chosen->AnimaItemData = item;
        Setup(facilitySerial_, facility_, rate_, false);
    });
    // The side is recognised by its address, so callers must pass the members themselves and not
    // copies of them.
    WindowManager::CreateAndOpen<Select>([=, isBefore = &side == &beforeAnimaInfo](Select& window) {
        window.Setup(onSelected, rarity, count, isBefore, taken);
    });
}
void UIAnimaConverterSetWindow::OnClickBeforeIcon() {
    // The same icons are shown when something is taken apart, but then there is nothing to choose
    // and rate_ may be null.
    if (type_ == Type::AnimaConvert)
        OpenAnimaSelectWindow(beforeAnimaInfo, afterAnimaInfo, rate_->beforeRarity, rate_->beforeCount);
}
void UIAnimaConverterSetWindow::OnClickAfterIcon() {
    if (type_ == Type::AnimaConvert)
        OpenAnimaSelectWindow(afterAnimaInfo, beforeAnimaInfo, rate_->afterRarity, rate_->afterCount);
}

// ---- Taking apart

void UIAnimaConverterSetWindow::SetupDismantle(const Shared<EquipmentInventoryInfo>& equipment) {
    const auto data = ItemTableHelper::GetEquipment(equipment->ItemCode);
    // A missing equipment row leads to an empty result as well, so one check covers both lookups,
    // and data can be used below without another.
    const auto result = data ? ItemTableHelper::GetItemData(data->dismantlingCode, true) : Item();
    if (!result)
        return Close();
    auto& inventory = ItemInventoryModel::Get();
    // The result may be equipment again or some other item. That decides the checkbox text here
    // and whether the equipment limit matters further down.
    const bool isEquipment = DataUtility::ToCodeToken(data->dismantlingCode) ==
                             Norwend::Network::mission_protocol::enum_item_code_token::equipment;
    const std::int64_t quantity = data->dismantlingQuantity, owned = inventory.GetPossessionCount(result.Code);
    Show(Type::EquipmentDismantle, "DIC_EQUIPMENT_DISMANTLE_TITLE", "DIC_EQUIPMENT_DISMANTLE_EXECUTE",
         isEquipment ? "DIC_EQUIPMENT_DISMANTLE_CHECK_BOX" : "DIC_EQUIPMENT_DISMANTLE_GET_ITEM_CHECK_BOX");
    const auto countText = [](std::int64_t count) {
        return FormatText(TextOf("DIC_EQUIPMENT_DISMANTLE_CELL_CONUT"), count);
    };
    beforeAnimaInfo.ShowCaptions(data->name.Str(), countText(1));
    beforeAnimaInfo.ShowItem(*data);
    beforeAnimaInfo.ShowCounts(equipment->Count, -1);
    afterAnimaInfo.ShowCaptions(result.Name.Str(), countText(quantity));
    afterAnimaInfo.ShowItem(result);
    afterAnimaInfo.ShowCounts(owned, quantity);

    // Adds up the Count of each entry, as one entry may stand for several pieces.
    std::int64_t all = 0;
    for (const auto& [code, piece] : inventory.EquipmentInventoryInfoDic)
        all += piece->Count;
    // The 1 is the piece that goes away. With a limit of 100 and 99 pieces owned, a quantity of 2
    // gives 99 + 2 - 1 = 100 and still fits; with 100 owned it gives 101 and doesn't. Set after
    // Show, which clears the flag.
    isOverInventoryLimit_ = isEquipment && ItemInventoryModel::EquipmentLimit() < all + quantity - 1;
    // The number owned before the exchange, handed over ahead of the request.
    InventoryRequests::Get().DismantlingPartsHaveCount = static_cast<std::uint32_t>(owned);
    equipment_ = equipment;
}

// Works like SetupDismantle, except that the result is a Norwend part too, so the limit applies in
// each case. Parts are counted by inventory entries here, not by a Count field.
void UIAnimaConverterSetWindow::SetUpDismantle(const Shared<NorwendPartsInventoryInfo>& part) {
    const auto data = NorwendPartsTableHelper::GetItem(part->ItemCode);
    const auto result = data ? NorwendPartsTableHelper::GetItem(data->dismantlingCode) : nullptr;
    if (!result)
        return Close();
    auto& inventory = ItemInventoryModel::Get();
    const auto owned = static_cast<std::int64_t>(inventory.FindNorwendParts(result->code).size());
    Show(Type::NorwendPartsDismantle, "DIC_NORWEND_PARTS_DISMANTLE_TITLE", "DIC_NORWEND_PARTS_DISMANTLE_EXECUTE",
         "DIC_NORWEND_PARTS_DISMANTLE_CHECK_BOX");
    // Both sides are written alike: the level serves as the caption and goes to the icon as well.
    const auto show = [](AnimaSetData& side, const NorwendData::NorwendPartsData& row, std::int64_t count) {
        const auto level = static_cast<std::uint32_t>(row.level);
        side.ShowCaptions(FormatText(TextOf("DIC_NORWEND_PARTS_DISMANTLE_CELL_LEVEL"), level),
                          FormatText(TextOf("DIC_NORWEND_PARTS_DISMANTLE_CELL_CONUT"), count));
        side.ShowItem(row, level);
    };
    const std::int64_t quantity = data->dismantlingQuantity;
    show(beforeAnimaInfo, *data, 1);
    beforeAnimaInfo.ShowCounts(std::ssize(inventory.FindNorwendParts(data->code)), -1);
    show(afterAnimaInfo, *result, quantity);
    afterAnimaInfo.ShowCounts(owned, quantity);
    // Same sum as for equipment: one part leaves and `quantity` parts arrive, so a result of
    // exactly the limit is still allowed.
    isOverInventoryLimit_ = std::int64_t{GameSettingsHelper::DefaultLimitNorwendParts()} <
                            static_cast<std::int64_t>(inventory.NorwendPartsInventoryDic.size()) + quantity - 1;
    InventoryRequests::Get().DismantlingPartsHaveCount = static_cast<std::uint32_t>(owned);
    part_ = part;
}

// The tick is the player's consent to the dismantling. Taking it away turns the button off again.
void UIAnimaConverterSetWindow::OnCheckBoxValueChange() {
    WhyGrey::EnableButton(convertButton, checkBox->IsOn(), "DIC_WHY_TICK");
}

// ---- Doing it

void UIAnimaConverterSetWindow::OnClickConvert() {
    auto& inventory = ItemInventoryModel::Get();
    // Stops before a request is sent, and hands the dialog the inventory's Refresh as its
    // callback. An anima exchange doesn't end here, because Show clears the flag and only the
    // dismantling setups set it.
    if (isOverInventoryLimit_)
        return CommonDialogManager::Open_Ok(
            TextOf(type_ == Type::EquipmentDismantle ? "DIC_ERROR_LIMIT_EQUIPMENT_DISMANTLE"
                                                     : "DIC_ERROR_LIMIT_NORWEND_PARTS_DISMANTLE"),
            {&inventory, &ItemInventoryModel::Refresh});
    if (type_ == Type::EquipmentDismantle)
        Start(Dismantle(InventoryRequests::SendRequestItemDismantle(*equipment_), "DIC_ERROR_EQUIPMENT_DISMANTLE"));
    else if (type_ == Type::NorwendPartsDismantle)
        Start(Dismantle(InventoryRequests::SendRequestNorwendPartsDismantle(*part_),
                        "DIC_ERROR_NORWEND_PARTS_DISMANTLE"));
    else if (type_ == Type::AnimaConvert)
        AnimaConverterModel::Get().OnSendAnimaConverterStart(static_cast<std::uint32_t>(facilitySerial_), rate_->id,
                                                             beforeAnimaInfo.AnimaItemData.Code,
                                                             afterAnimaInfo.AnimaItemData.Code);
}

// What comes of it is shown by the model.
Routine UIAnimaConverterSetWindow::Dismantle(Answer answer, const char* errorKey) {
    // Suspends until the answer is there. A failure reloads the inventory and leaves this window
    // open; after a success it is the followed completion event that closes it.
    co_await answer;
    if (!answer.Worked({}, errorKey))
        ItemInventoryModel::Get().Refresh();
}

// Both dismantling events lead to the same handler, which just closes the window.
void UIAnimaConverterSetWindow::OnShown() {
    auto& converter = AnimaConverterModel::Get();
    auto& inventory = InventoryRequests::Get();
    Follow(converter.OnRecvAnimaConverterStartDict, &Me::OnRecvAnimaConverterStart);
    Follow(converter.OnRecvAnimaRateListReloadDict, &Me::OnRecvAnimaRateListReload);
    Follow(inventory.OnNorwendPartsDismantleComplete, &Me::OnDismantleComplete);
    Follow(inventory.OnEquipmentDismantleComplete, &Me::OnDismantleComplete);
}
// Uses Close instead of OnClickClose, so the rate selection doesn't come back once the conversion
// has started. The editor may not be open, hence the check.
void UIAnimaConverterSetWindow::OnRecvAnimaConverterStart() {
    Close();
    if (const auto editor = WindowManager::GetWindow<UINorwendFacilityEdit>())
        editor->ClearSelectedFacilityObject();
}
// The chosen rate may no longer be on offer, so the player is taken back first, then the list is
// requested again and a dialog tells about it.
void UIAnimaConverterSetWindow::OnRecvAnimaRateListReload() {
    OnClickClose();
    AnimaConverterModel::Get().OnSendAnimaConverterRateList(static_cast<std::uint32_t>(facilitySerial_), false);
    CommonDialogManager::Open_Ok(TextOf("DIC_ANIMA_CONVERTER_RATE_SELECT_RELOAD_DIALOG"));
}
// Whoever goes back from a rate chooses another one.
void UIAnimaConverterSetWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}
