/*
 * Joins the things in the player's inventory with their battle table rows, and keeps the list of
 * presets in step with the server. The Request methods send through Ask; the matching On methods
 * call Answered first, then store the result and notify whoever waits. Incoming presets pass
 * through Completed, which fills gaps, and then through the preset's own Setup. Both look things
 * up in the inventory dictionaries, so SetNorwendbattlePreset rebuilds those before it reads a
 * record.
 */
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattlePartSlotPos.h"
#include "masterdata/NorwendBattlePartsCategory.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "masterdata/NorwendCoverData.h"
#include "masterdata/NorwendDataBasePartialKVB.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/NorwendTableData.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/SenderClient.h"
#include "protocol/norwendbattle_equipment_preset_struct.h"
#include "ui/windows/CommonDialogManager.h"

// The player's Norwends for the battle between Norwends, and what they can be built of.

namespace Norwend::Models {

using Zoz::NorwendBattleTableHelper;
using Zoz::StringTableHelper;

// ---- What the player owns

void NorwendBattleModel::UpdateInventoryInfo() {
    UpdateInventoryPartsData();
    UpdateInventoryBodyData();
    UpdateInventoryCoverData();
    UpdateInventoryBaseData();
}

// Where the tables lack something of a thing, it can't be used.
void NorwendBattleModel::UpdateInventoryPartsData() {
    // Rebuilt from nothing, so parts that have left the inventory disappear here as well.
    InventoryPartExtendInventoryInfoDict.Clear();
    for (const auto& [serial, part] : ItemInventoryModel::Get().NorwendPartsInventoryDic) {
        const auto data = part->Data;
        const auto battleData = data ? NorwendBattleTableHelper::GetNorwendBattlePartData(data->code) : nullptr;
        if (!battleData)
            continue;
        const bool isWeapon = battleData->partsCategory == NorwendData::NorwendBattlePartsCategory::Weapon;
        const auto skill =
            isWeapon ? NorwendBattleTableHelper::GetNorwendBattleSkillData(battleData->skillCode) : nullptr;
        // A weapon without a skill row is left out. Other parts are kept with a null skill, so
        // code that reads the skill must expect that.
        if (skill || !isWeapon)
            InventoryPartExtendInventoryInfoDict[serial] = std::make_shared<NorwendBattlePartExtendInventoryInfo>(
                NorwendBattlePartExtendInventoryInfo{serial, {data, battleData, skill}});
    }
}
// Shared by bodies and covers, which differ only in their types and table lookup. Infos is keyed
// by serial, and a thing without Data or without a battle row is skipped.
template <class Info, class Things, class Infos, class F>
static void TakeOwned(const Things& things, Infos& infos, F findBattleData) {
    infos.Clear();
    for (const auto& [serial, thing] : things)
        if (const auto battleData = thing->Data ? findBattleData(thing->Data->code) : nullptr)
            infos[serial] = std::make_shared<Info>(Info{serial, {thing->Data, battleData}});
}
void NorwendBattleModel::UpdateInventoryBodyData() {
    TakeOwned<NorwendBattleBodyExtendInventoryInfo>(ItemInventoryModel::Get().NorwendBodyInventoryDic,
                                                    InventoryBodyExtendInventoryInfoDict,
                                                    NorwendBattleTableHelper::GetNorwendBattleBodyData);
}
void NorwendBattleModel::UpdateInventoryCoverData() {
    TakeOwned<NorwendBattleCoverExtendInventoryInfo>(ItemInventoryModel::Get().NorwendCoverInventoryDic,
                                                     InventoryCoverExtendInventoryInfoDict,
                                                     NorwendBattleTableHelper::GetNorwendBattleCoverData);
}
// Unlike the other three, this reads the role table and not the inventory: bases have no serial
// and are keyed by baseModelId. If two rows share that id, the later one stays.
void NorwendBattleModel::UpdateInventoryBaseData() {
    InventoryBaseExtendDataDict.Clear();
    for (const auto& role : Zoz::AllRows(Zoz::Tables().PartialDataKVB->NorwendBattleRoleTable))
        InventoryBaseExtendDataDict[role->baseModelId] = {role};
}

std::vector<NorwendBattleModel::PartInfo> NorwendBattleModel::GetPartExtendInfoList(NorwendData::NorwendBattleRole role,
                                                                                    Slot slot) const {
    return InventoryPartExtendInventoryInfoDict.Select(
        [=](const PartInfo& part) { return part->ExtendData.IsRoleAndSlotAvailable(role, slot); });
}
// Searches by item code, not by the serial that keys the dictionary. NorwendTableData is read
// without a null check, so each entry must have it. Completed relies on a false result when no
// body matches.
NorwendBattleModel::BodyInfo NorwendBattleModel::GetExtendInventoryBodyInfoByCode(std::uint64_t code) const {
    return InventoryBodyExtendInventoryInfoDict.First(
        [=](const BodyInfo& body) { return body->ExtendData.NorwendTableData->code == code; });
}
NorwendBattleModel::CoverInfo NorwendBattleModel::GetExtendInventoryCoverInfoByCode(std::uint64_t code) const {
    return InventoryCoverExtendInventoryInfoDict.First(
        [=](const CoverInfo& cover) { return cover->ExtendData.NorwendTableData->code == code; });
}

// Decides for the presets whether the tables or the player place a part. A slot without a case
// here counts as FREE, so a new weapon slot needs its own case to get its transform from the
// tables.
NorwendBattlePartSlotPos NorwendBattleModel::GetSlotPosBySlotId(Slot slot) {
    switch (slot) {
        case Slot::Main_Weapon:
            return NorwendBattlePartSlotPos::X_S_Weapon_D_R;
        case Slot::Sub_Weapon:
            return NorwendBattlePartSlotPos::X_S_Weapon_D_L;
        case Slot::Top_Weapon:
            return NorwendBattlePartSlotPos::X_F_Weapon_U_F;
        default:
            return NorwendBattlePartSlotPos::FREE;
    }
}

// ---- Presets

NorwendBattleModel::Preset NorwendBattleModel::CurrentNorwendPreset() const {
    // Null until the number is known, and also when it lies past the list: with 3 presets, 0 to 2
    // give a preset and 3 gives null.
    return currentPresetNo && *currentPresetNo < NorwendPresets.size() ? NorwendPresets[*currentPresetNo] : nullptr;
}

void NorwendBattleModel::RequestSelfPreset() {
    Ask([](SenderClient& sender) { sender.C2A_request_norwendbattle_preset(0); });
    // Set once the request is made, not when the answer arrives, so it does not prove that
    // NorwendPresets is filled.
    IsInited = true;
}
void NorwendBattleModel::RequestOpenNorwendBattleEquipLoadWindow() {
    auto& model = Get();
    if (model.currentPresetNo)
        model.RequestSelfPreset();
    else  // that comes with them
        model.Ask([](SenderClient& sender) { sender.C2A_request_norwendbattle_userdata(0); });
    // OnPresets runs this after storing the answer. The assignment replaces a callback that was
    // still waiting.
    model.onRecvPreset = &NorwendBattleModel::OpenEquipLoadWindow;
}
void NorwendBattleModel::OnPresets(const PresetRecords& presets) {
    Answered();
    // Before the callback, so that a window opened by it finds the new presets.
    SetNorwendbattlePreset(presets);
    CallOnce(onRecvPreset);
}

// What the player no longer owns gives way to what everybody has. A blank stands for a name that is meant to be empty.
static constexpr const char* kEmptyName = " ";
// Works on its own copy, so the received record stays as it was. The inventory dictionaries must
// be current, or owned bodies and covers would be replaced.
static NorwendBattlePresetInfo::Record Completed(NorwendBattlePresetInfo::Record preset) {
    static constexpr std::uint64_t kDefaultRole = 3'002'000'101;
    const auto& model = NorwendBattleModel::Get();
    if (!preset.rolecode)
        preset.rolecode = kDefaultRole;
    if (!model.GetExtendInventoryBodyInfoByCode(preset.bodycode)) {
        const auto& bodies = ItemInventoryModel::Get().NorwendBodyInventoryDic;
        // Takes the first body in the inventory. With none at all the code is 0, and IsPresetEmpty
        // then reports the preset as empty.
        preset.bodycode = bodies.empty() ? 0 : bodies.begin()->second->ItemCode;
    }
    if (!model.GetExtendInventoryCoverInfoByCode(preset.covercode))
        preset.covercode = ItemInventoryModel::RequiredCoverCode;
    // The order matters: an empty name gets the default text, while a single blank becomes an
    // empty name. Cleared first, the blank would end up as the default.
    if (preset.description.empty())
        preset.description = StringTableHelper::Get("DIC_KVB_PRESET_DEFAULT_NAME");
    else if (preset.description == kEmptyName)
        preset.description.clear();
    return preset;
}
void NorwendBattleModel::SetNorwendbattlePreset(const PresetRecords& presets) {
    // Must come first, because Completed and Setup below look up bodies, covers and parts in what
    // this rebuilds.
    UpdateInventoryInfo();
    NorwendPresets.clear();
    // Makes numbered blanks first, so records may arrive in any order: slots 2, 0, 1 still land at
    // their own index. A slot number past the list is skipped, and a blank that gets no record
    // keeps its number.
    for (std::uint32_t number = 0; number < presets.size(); ++number) {
        NorwendPresets.push_back(Preset::Make());
        NorwendPresets.back()->PresetSlot = number;
    }
    for (const PresetRecord& preset : presets)
        if (preset.presetslotno < NorwendPresets.size())
            NorwendPresets[preset.presetslotno]->Setup(Completed(preset));
}

void NorwendBattleModel::RequestSavePreset(const NorwendBattlePresetInfo& preset) {
    if (Zoz::NgwordTableHelper::IsNameContainNGWord(preset.PresetName)) {
        CommonDialogManager::Open_Ok(
            StringTableHelper::Get("DIC_KVB_MENU_ITEM_SAVE_PRESET_NAME_INCLUDE_NGWORD_DIALOG"));
        return;
    }
    // Only the record gets the blank for an empty name; the preset itself is unchanged. Sent back
    // by the server, the blank is turned into an empty name again by Completed.
    PresetRecord record = preset.ConverToPresetStruct();
    if (record.description.empty())
        record.description = kEmptyName;
    // The lambda holds record by reference, so Ask has to call it before this method returns.
    Ask([&](SenderClient& sender) { sender.C2A_request_norwendbattle_preset_save(record); });
}
void NorwendBattleModel::OnPresetSaved(std::uint32_t result, const PresetRecord& preset) {
    Answered();
    const bool isSaved = result == 0;
    // Refills the existing preset object in place, so whoever shares it sees the saved state. The
    // inventory dictionaries are not rebuilt here, so Completed judges by their last update.
    if (isSaved && preset.presetslotno < NorwendPresets.size())
        NorwendPresets[preset.presetslotno]->Setup(Completed(preset));
    CommonDialogManager::Open_Ok(StringTableHelper::Get(isSaved ? "DIC_KVB_MENU_ITEM_SAVE_PRESET_SUCCESSED"
                                                                : "DIC_KVB_MENU_ITEM_SAVE_PRESET_FAILED"));
    // Called after a failure too; listeners have to look at the flag.
    onRecvPresetSaved(isSaved);
}

// Leaves currentPresetNo alone; it changes only when OnPresetSlotChanged reports success.
void NorwendBattleModel::RequestChangePresetSlot(std::uint32_t slot) {
    Ask([=](SenderClient& sender) { sender.request_norwendbattle_change_usepresetslot(slot); });
}
void NorwendBattleModel::OnPresetSlotChanged(std::uint32_t result, std::uint32_t presetNo) {
    Answered();
    if (result != 0) {
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_KVB_MENU_ITEM_SAVE_PRESET_FAILED"));
        // After a failure the old number stays in use and onRecvUsePresetSlotChanged is not
        // called.
        return;
    }
    // Stored without a range check, which CurrentNorwendPreset makes on reading. It must be set
    // before the callback, so that listeners see the new preset.
    currentPresetNo = presetNo;
    onRecvUsePresetSlotChanged();
}

}  // namespace Norwend::Models
