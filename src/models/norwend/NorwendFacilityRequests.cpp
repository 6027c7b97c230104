/*
 * Carries out the changing side of the facility model: it sends installations, removals,
 * replacements and collections to the server and reacts to the installation's answer. An accepted
 * answer is compared with what the field lists as installed; a facility that isn't there yet may
 * get its description shown and then be introduced through one of the events. Collecting first
 * checks the room for gold and crystal, then picks the diggings that have something to fetch and
 * asks for them in one request. News of the Norwend from the field marks the grants as outdated
 * and reports the battle power if it has changed.
 */
#include <algorithm>

#include "core/GameTime.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "models/ResultTexts.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "protocol/setting_norwend_facility_struct.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWarningMessageWindow.h"

// Installing facilities, and collecting what they have yielded.

namespace Norwend::Models {

using Effect = Network::mission_protocol::enum_norwendfacility_effect_type;
using Row = NorwendData::NorwendFacilityData;
using Setting = NorwendFacilityInstallModel::Setting;
using Zoz::GameSettingsHelper;
using Zoz::StringTableHelper;
using Zoz::TextOf;

NorwendFacilityInstallModel::NorwendFacilityInstallModel() {
    // Connects the answer to RequestSetFacility in its three forms, since they all end in the same
    // request.
    On(&DispatcherClient::A2C_response_set_norwend_facility, &NorwendFacilityInstallModel::OnInstallationAnswer);
}

// ---- The player's Norwend

void NorwendFacilityInstallModel::OnUpdateSelfNorwend() {
    // Comes first, so that listeners of the next event which ask for the grants don't get the old
    // ones.
    Refresh();
    OnUpdateSelfNorwendInfo.Raise();
    UpdateNorwendBp();
}
void NorwendFacilityInstallModel::UpdateNorwendBp() {
    const std::uint32_t power = Zoz::BattlePowerUtility::GetNorwendBattlePower();
    // Stores the new power and compares it with the former one in one step. Going from 0 to 1200
    // sends a report; a second call with 1200 sends nothing.
    if (std::exchange(BattlePower, power) != power)
        Send([=](SenderClient& sender) { sender.C2A_request_update_norwend_battlepower(power); });
}

// ---- Installing

Setting NorwendFacilityInstallModel::ConvSetting(bool attach, std::uint32_t serial, std::uint32_t floor, std::uint8_t x,
                                                 std::uint8_t z, float rotation) {
    // One turn is added to a negative rotation: -90 becomes 270. Below -360 the result is still
    // negative and ends as 0, since a negative float must not be cast to an unsigned number.
    // Fractions are cut off, and 360 or more passes unchanged.
    const float direction = rotation < 0 ? rotation + 360 : rotation;
    return {attach, serial, {floor, x, z, static_cast<std::uint32_t>(std::max(direction, 0.0f))}};
}
void NorwendFacilityInstallModel::RequestSetFacility(bool attach, std::uint32_t serial, std::uint32_t floor,
                                                     std::uint8_t x, std::uint8_t z, float rotation) {
    RequestSetFacility({ConvSetting(attach, serial, floor, x, z, rotation)});
    // Runs as soon as the request has been handed over, without waiting for the answer. Removing a
    // facility doesn't touch the badge.
    if (attach)
        Zoz::BadgeManager::CheckNorwendFacility(serial);
}
void NorwendFacilityInstallModel::RequestReplaceFacility(std::uint32_t oldSerial, std::uint32_t newSerial,
                                                         std::uint32_t floor, std::uint8_t x, std::uint8_t z,
                                                         float rotation) {
    // Both steps travel in one request for the same place, the removal before the placing.
    // OnInstallationAnswer recognises a replacement by the number of settings, so a plain
    // installation has to stay a list of one.
    RequestSetFacility(
        {ConvSetting(false, oldSerial, floor, x, z, rotation), ConvSetting(true, newSerial, floor, x, z, rotation)});
    Zoz::BadgeManager::CheckNorwendFacility(newSerial);
}
void NorwendFacilityInstallModel::RequestSetFacility(const std::vector<Setting>& settings) {
    // Ask has its counterpart in the Answered call at the top of OnInstallationAnswer.
    Get().Ask([&](SenderClient& sender) { sender.C2A_request_set_norwend_facility(settings); });
}

// The first one that the field doesn't know yet.
static Ptr<const Row> FindNew(const std::vector<Setting>& settings) {
    // Depends on the field still holding the state from before the answer. If the new serial is
    // already listed there, the result is null and no introduction follows.
    const auto installed = NorwendFacilityInstallModel::GetInstalledFacilityList();
    const auto isNew = [&](const Setting& setting) {
        return setting.attach && std::none_of(installed.begin(), installed.end(),
                                              [&](const auto& facility) { return facility.serial == setting.serial; });
    };
    const auto found = std::find_if(settings.begin(), settings.end(), isNew);
    const auto item = found == settings.end() ? nullptr : NorwendFacilityInstallModel::GetFacilityInfo(found->serial);
    return item ? NorwendFacilityInstallModel::GetFacilityData(item->ItemCode) : nullptr;
}

// Looks at the removed facilities among the settings and compares effects, not codes. Swapping a
// gold digging for one of a higher level therefore counts as the same kind.
static bool ReplacesOneOfItsKind(const Row& facility, const std::vector<Setting>& settings) {
    return std::ranges::any_of(settings, [&](const Setting& setting) {
        const auto item = setting.attach ? nullptr : NorwendFacilityInstallModel::GetFacilityInfo(setting.serial);
        const auto old = item ? NorwendFacilityInstallModel::GetFacilityData(item->ItemCode) : nullptr;
        return old && old->effectType == facility.effectType;
    });
}

// Handles refusal and success, and tells the listeners of the outcome in both cases.
void NorwendFacilityInstallModel::OnInstallationAnswer(std::uint32_t result, const std::vector<Setting>& settings) {
    Answered();
    if (result != 0) {
        // A refusal that involves placing gets one fixed text; a mere removal gets the text for
        // its result. The facilities are refreshed when the player closes the dialog.
        const bool isPlacing = std::ranges::any_of(settings, [](const Setting& one) { return one.attach != 0; });
        CommonDialogManager::Open_Ok(isPlacing ? TextOf("DIC_NORWEND_FACILITY_REPLACE_ERROR3") : TextOfResult(result),
                                     {this, &NorwendFacilityInstallModel::Refresh});
    } else if (const auto facility = FindNew(settings)) {
        const bool isReplacement = settings.size() != 1;
        // Worked out now and captured by value, because the introduction may run only after the
        // description has been closed, when the settings of this answer may be gone.
        const bool isOneMore = !ReplacesOneOfItsKind(*facility, settings);
        const Callback<> introduce(this, [=, this] {
            Introduce(*facility, isReplacement);
            // A pump that takes the place of another doesn't raise their number, so it isn't
            // introduced as a second one.
            if (isOneMore)
                IntroduceSecondPump(*facility);
        });
        if (facility->showDescriptionOnInstall)
            ShowDescription(*facility, introduce);
        else
            introduce();
    }
    // Raised without waiting for a description that may still be open.
    OnUpdateNorwendFacilitySet.Raise(result == 0);
}

// Rows with the facility's own code don't count, so the answer is the same whether or not the
// field already lists the new one.
static bool HasAnotherOfItsKind(const Row& facility) {
    const auto installed = NorwendFacilityInstallModel::GetInstalledFacilityDataList();
    return std::any_of(installed.begin(), installed.end(), [&](const auto& other) {
        return other->code != facility.code && other->effectType == facility.effectType;
    });
}

void NorwendFacilityInstallModel::Introduce(const Row& facility, bool isReplacement) {
    // The message is only tested here, not shown: a row without one gets no introduction. Higher
    // levels, replacements and further facilities of the same effect are passed over too.
    if (facility.level > 1 || facility.firstInstalledMessage.IsEmpty() || isReplacement ||
        HasAnotherOfItsKind(facility))
        return;
    if (facility.code == GameSettingsHelper::NorwendSmithingCode())
        OnSmithingFacilityInstalled.Raise();
    else if (facility.code == GameSettingsHelper::NorwendLotteryCode())
        OnLotteryFacilityInstalled.Raise();
    else if (facility.code == GameSettingsHelper::NorwendEquipStrengtheningCode())
        OnEquipStrengtheningFacilityInstalled.Raise();
    else if (facility.code == GameSettingsHelper::NorwendSkillStrengtheningCode())
        OnSkillStrengtheningFacilityInstalled.Raise();
}
void NorwendFacilityInstallModel::IntroduceSecondPump(const Row& facility) {
    const auto effect = static_cast<std::int32_t>(facility.effectType);
    const bool isPump = effect == Effect::gold_digging_expansion || effect == Effect::crystal_digging_expansion;
    // Kinds are counted apart: a gold pump beside crystal pumps alone raises nothing.
    if (isPump && HasAnotherOfItsKind(facility))
        OnSecondPumpFacilityInstalled.Raise();
}

// ---- Collecting

void NorwendFacilityInstallModel::RequestLumpCollect() {
    // The check may open its warning even if no digging turns out to be ready. If both stores are
    // full, the list is empty and no request goes out.
    const auto serials = GetCollectableFacilities(CheckIfCollectable());
    if (serials.empty())
        return;
    RequestReceiveEvent(serials);
    OnSendRequestLumpCollect.Raise();
}
void NorwendFacilityInstallModel::RequestReceiveEvent(const std::vector<std::uint32_t>& serials) {
    Send([&](SenderClient& sender) { sender.C2A_request_receive_facility_bounty(serials); });
}

NorwendFacilityInstallModel::Collectable NorwendFacilityInstallModel::CheckIfCollectable() {
    const auto& owned = ItemInventoryModel::Get();
    // A store exactly at its limit counts as full: with a limit of 1000, 999 can still collect and
    // 1000 can't.
    const Collectable collectable{owned.GetGoldCount() < ItemInventoryModel::GoldLimit(),
                                  owned.GetCrystalCount() < ItemInventoryModel::CrystalLimit()};
    if (collectable.gold && collectable.crystal)
        return collectable;
    const std::string gold = StringTableHelper::Get("DIC_CMN_GOLD");
    const std::string crystal = StringTableHelper::Get("DIC_CMN_CRYSTAL");
    // Names what is full: both in the one format, or in the other the single one, which is crystal
    // if gold still has room.
    const std::string text =
        !collectable.gold && !collectable.crystal
            ? FormatText(StringTableHelper::Get("DIC_NORWEND_MENU_LIMIT_WARING_MESSAGE_FORMAT2"), gold, crystal)
            : FormatText(StringTableHelper::Get("DIC_NORWEND_MENU_LIMIT_WARING_MESSAGE_FORMAT1"),
                         collectable.gold ? crystal : gold);
    UIWarningMessageWindow::OpenWarningMessageWindow(text, UIWarningMessageWindow::Type::Warning);
    return collectable;
}

// What lay there when the server last counted can be fetched at once; the rest takes its time.
static bool HasYield(const NorwendFacilityInstallModel::Installed& digging) {
    // Turns the interval into thousandths, the scale of the digging's time: 60 becomes 60000.
    // Multiplying in 64 bits keeps a long interval from overflowing.
    const std::uint64_t interval = GameSettingsHelper::NorwendFacilityCollectionInterval() * std::uint64_t{1000};
    // A base value other than 0 is enough by itself. Otherwise the full interval must have passed,
    // and the exact moment of its end already counts.
    return digging.basevalue || GameTime::Now() >= GameTime(digging.time + interval);
}
std::vector<std::uint32_t> NorwendFacilityInstallModel::GetCollectableFacilities(Collectable wanted) {
    std::vector<std::pair<std::uint64_t, std::uint32_t>> diggings;  // code and serial
    for (const Installed& installed : GetInstalledFacilityList()) {
        const auto item = GetFacilityInfo(installed.serial);
        const auto facility = item ? GetFacilityData(item->ItemCode) : nullptr;
        if (!facility)
            continue;
        const auto effect = static_cast<std::int32_t>(facility->effectType);
        // Gold and crystal are the two kinds fetched here; mana diggings are not picked up.
        const bool isWanted = (wanted.gold && effect == Effect::gold_digging_expansion) ||
                              (wanted.crystal && effect == Effect::crystal_digging_expansion);
        if (isWanted && HasYield(installed))
            diggings.emplace_back(facility->code, installed.serial);
    }
    // Orders by code, and equal codes keep the order of installation: code 30 with serial 7, 10
    // with 9 and 30 with 2 give the serials 9, 7, 2.
    std::stable_sort(diggings.begin(), diggings.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    std::vector<std::uint32_t> serials;
    for (const auto& [code, serial] : diggings)
        serials.push_back(serial);
    return serials;
}

}  // namespace Norwend::Models
