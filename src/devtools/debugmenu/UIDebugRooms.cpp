// Rooms for the Norwend, which may also be installed wherever there is a place.
#include <algorithm>

#include "DebugItemSets.h"
#include "UIDebugAddItem.h"
#include "engine/Contains.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/lookups/Norwend.h"
#include "models/TheField.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/norwend_facility_struct.h"
#include "protocol/setting_norwend_facility_struct.h"
#include "ui/features/norwend/interior/FacilityGrid.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// Both kinds end with "other rooms". Before them come either the "rooms at first", or each of the
// "rooms to build up" at its highest level, where a room for which no such level is found is left
// out.
UIDebugAddItem::Codes UIDebugAddItem::Rooms(bool atHighestLevel) {
    Codes codes = atHighestLevel ? Codes() : DebugItemSet("rooms at first");
    if (atHighestLevel)
        for (const std::uint64_t code : DebugItemSet("rooms to build up"))
            if (const auto best = NorwendFacilityTableHelper::GetMaxLevelItem(code))
                codes.push_back(best->code);
    const Codes& others = DebugItemSet("other rooms");
    codes.insert(codes.end(), others.begin(), others.end());
    return codes;
}
// Takes its list by value, so the caller's own stays as it was; those of the gods come to stand in
// front.
static std::vector<std::uint64_t> WithThoseOfGods(std::vector<std::uint64_t> rooms) {
    const auto& gods = DebugItemSet("rooms of gods");
    rooms.insert(rooms.begin(), gods.begin(), gods.end());
    return rooms;
}

void UIDebugAddItem::OnClickSendAllNorwendFacility() {
    Give(Rooms(false), "Rooms at their lowest level were granted.\n count:{0}");
}
void UIDebugAddItem::OnClickSendAllNorwendFacilityMax() {
    Give(Rooms(true), "Rooms at their highest level were granted.\n count:{0}");
}
void UIDebugAddItem::OnClickGodFacility() {
    Give(WithThoseOfGods(Rooms(true)), "神は{0}個の内装施設を付与しました");
}

// ---- Installing them

void UIDebugAddItem::OnClickGodFacilitySet() {
    // InstallRooms reads the level data without asking whether it is there, so a lack of it has to
    // be met here, before anything is granted.
    const auto self = TheField::Self();
    if (!self || !self->NorwendLevelData)
        return CommonDialogManager::Open_Ok("There is no Norwend yet to put them into.");
    AskAndRun(
        "内装自動設置機能です\n神＋αを振り込りこみます\n空いている内装スペースに順に配置していきます\nスペースがなくな"
        "った場合は設置されません\nこの処理を開始しますか？",
        [this] { return GodFacilitySet(); },
        "Debug自動設置：工程は終了しました。内容はDebugConsoleに出力されています。");
}

Routine UIDebugAddItem::GodFacilitySet() {
    constexpr std::uint32_t kCrystals = 1000;
    const Codes wanted = WithThoseOfGods(Rooms(true));
    std::vector<Grant> missing{{kCrystal, kCrystals}};
    // Only rooms the player doesn't have are asked for, so a second run grants no second copies.
    // The crystals are asked for each time.
    for (const std::uint64_t code : wanted)
        if (!ItemInventoryModel::Get().HasItem(code))
            missing.push_back({code, 1});
    ShowProgress("Debug自動設置：内装振込開始");
    // Must come first, as both steps after it find their rooms in the inventory.
    co_await GiveAndWait(missing);
    // Goes before the other rooms: this one has to be installed to be built up, and they might
    // take the last place.
    co_await BuildUpGoldRoom();
    ShowProgress("Debug自動設置：内装設置開始");
    co_await InstallRooms(wanted);
}

static Shared<OtherItemInventoryInfo> FindRoom(std::uint64_t code) {
    for (const auto& room : NorwendFacilityInstallModel::GetFacilityInventory())
        if (room->ItemCode == code)
            return room;
    return nullptr;
}

// One of them is of use only once it has been built up.
Routine UIDebugAddItem::BuildUpGoldRoom() {
    constexpr std::uint64_t kRoom = 22'900'029'901, kBuiltUp = kRoom + 1;
    constexpr float kMore = 2;
    const auto room = FindRoom(kRoom);
    const auto data = NorwendFacilityTableHelper::GetItem(kRoom);
    // There is nothing to do without the room or its data, when the built-up one is already owned,
    // or when OwnedNorwend reports a reinforcement.
    if (!room || !data || FindRoom(kBuiltUp) || OwnedNorwend::IsReinforceNorwendParts())
        co_return;
    // With a list of one, InstallRooms passes over every other room.
    const Codes alone{kRoom};
    co_await InstallRooms(alone);
    const auto installed = NorwendFacilityInstallModel::GetInstalledFacilityList();
    // InstallRooms doesn't say when it finds no place, so the list is fetched again and searched
    // for the serial. A room that stood there before the call is found just the same.
    if (std::none_of(installed.begin(), installed.end(), [&](const auto& one) { return one.serial == room->Serial; }))
        co_return;  // there was no place for it
    ShowProgress("Debug自動設置：施設を強化します : " + data->name.Str());
    const Answer begun = InventoryRequests::SendCharacterEvolutionRequest(kRoom, room->Serial, 0);
    co_await begun;
    if (!begun)
        co_return;  // the others are installed all the same
    // The full time and kMore on top pass before the server is asked to check: with an
    // evolutionTime of 60 that is 62 seconds.
    co_await Seconds(static_cast<float>(data->evolutionTime) + kMore);
    const Answer ended = InventoryRequests::SendCheckEvolutionRequest(kRoom, room->Serial);
    co_await ended;
    // The built-up room comes under a code of its own, one higher. If it hasn't come when the
    // patience runs out, the run goes on without an error.
    co_await Until([] { return static_cast<bool>(FindRoom(kBuiltUp)); }, kPatience);
    WindowManager::Close(WindowIndex::EvolutedNorwendPartsInfo);
}

// Each where there is room for it, floor by floor, all in one request.
Routine UIDebugAddItem::InstallRooms(Codes wanted) {
    using Install = NorwendFacilityInstallModel;
    std::vector<Install::Setting> settings;
    const auto installed = Install::GetInstalledFacilityList();
    const auto isInstalled = [&](std::uint32_t serial) {
        // The first list dates from before this run, and rooms placed since then stand only in
        // settings. Without the second search, a room placed on one floor would be placed again on
        // the next.
        return std::any_of(installed.begin(), installed.end(), [=](const auto& one) { return one.serial == serial; }) ||
               std::any_of(settings.begin(), settings.end(), [=](const auto& one) { return one.serial == serial; });
    };
    const auto& level = *FieldManager::GetInstance()->Self->NorwendLevelData;
    for (const auto& [floor, rows] : Tables().NorwendFacilityBlockTable.Find(level.facilityBlockTableCode)) {
        // Each floor has its own grid, which must know the rooms already standing there before a
        // place is sought, or new ones would be laid over them.
        FacilityGrid grid;
        grid.Setup(floor, rows, nullptr);
        const auto sideOf = [](const OtherItemInventoryInfo& room) {
            // At least 1, also for a room without data or with a requiredBlock of 0.
            return std::max<std::uint32_t>(OrEmpty(Install::GetFacilityData(room.ItemCode)).requiredBlock, 1);
        };
        for (const auto& one : installed)
            if (const auto room = Install::GetFacilityInfo(one.serial); room && one.grid.floor == floor)
                grid.Install(one.grid.x, one.grid.z, sideOf(*room), one.serial);
        // The order of the inventory, not that of wanted, decides who gets a place first when
        // space is short.
        for (const auto& room : Install::GetFacilityInventory()) {
            const bool isWanted = Contains(wanted, room->ItemCode);
            // Null also when this floor has no place left for the room; it then gets another try
            // on the next floor.
            const auto* place = isWanted && !isInstalled(room->Serial) ? grid.FirstPlaceFor(sideOf(*room)) : nullptr;
            if (!place)
                continue;
            settings.push_back(Install::ConvSetting(true, room->Serial, floor, place->X, place->Y, 0));
            // Marked at once, so that the next room isn't given the same place. The server hears
            // of it only after the last floor.
            grid.Install(place->X, place->Y, sideOf(*room), room->Serial);
        }
    }
    if (settings.empty())
        co_return;
    const auto answer = Norwend::Models::SendFor(&DispatcherClient::A2C_response_set_norwend_facility,
                                                 [&](auto&) { Install::RequestSetFacility(settings); });
    co_await answer;
    // 0 means success. Any other result ends the whole run, with the number in the message.
    if (const std::uint32_t result = std::get<0>(*answer))
        throw Ended(FormatText("The rooms couldn't be installed ({0}).", result));
}
