/*
 * Keeps the floor that is shown and the facilities that stand on it. UpdateRequiredNorwendData
 * takes the layout from the level, ShowFloor asks the stage for the ground, and when that has come
 * OnGround sets up Grid, names the boards and places the facilities. ObjectDataDic owns the
 * facilities made so far, also those of other floors, while ObjectInstallList refers to those
 * placed on this one. OnFrame then loads missing models bit by bit and finds room for the names.
 */
#include "FacilityFloors.h"

#include <algorithm>

#include "FacilityGuide.h"
#include "FacilityMoves.h"
#include "FacilityScholar.h"
#include "FacilityStage.h"
#include "UINorwendFacilityBoardsInfo.h"
#include "UINorwendFacilityEdit.h"
#include "UINorwendFacilityObjectPartsInfo.h"
#include "core/FrameBudget.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Tween.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/NorwendFacilityBlockData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendModelTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/TheField.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/widgets/UIModelLoader.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/FreeRoom.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(FacilityFloors);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void FacilityFloors::OnWake() {
    Editor().stage->OnGround.Add(this, &FacilityFloors::OnGround);
    // Neither of the two runs by itself; OnFrame hands the second one to the facilities.
    facilityObjectSelectTweenScale->SetEnabled(false);
    facilityObjectCanEvolutionTweenScale->SetEnabled(false);
}

// ---- What the level offers

bool FacilityFloors::UpdateRequiredNorwendData() {
    // Everything is looked up before anything is stored, so a failure leaves the former level,
    // model and floors together as they were.
    const auto self = TheField::Self();
    const auto body = FieldNorwends::NorwendBodyInfo();
    const auto level = self ? self->NorwendLevelData : nullptr;
    const auto model =
        body && level ? NorwendModelTableHelper::GetNorwendModelData(body->ItemCode, level->level) : nullptr;
    const Floors floors = level ? Tables().NorwendFacilityBlockTable.Find(level->facilityBlockTableCode) : Floors();
    if (!model || floors.empty())
        return false;
    level_ = level;
    model_ = model;
    norwendFloorData_ = floors;
    // After a change of level the floor shown may no longer exist; the first one of the table
    // takes its place.
    if (!floors.Contains(displayFloor))
        displayFloor = floors.begin()->key;
    return true;
}

std::optional<std::uint32_t> FacilityFloors::LevelThatOpens(const FacilityBlockData& block) const {
    std::optional<std::uint32_t> first;
    // The lowest level wins whatever the order of the table: if a square is 1 at level 4 and 0 at
    // levels 5 and 6, the answer is 5. A floor or row may be missing or shorter at some level,
    // hence the tests before the square is read.
    for (const auto& [level, row] : Tables().NorwendLevelTable) {
        const Floors floors = Tables().NorwendFacilityBlockTable.Find(row->facilityBlockTableCode);
        const auto squares = floors.Find(block.Floor).Find(block.Y);
        if (squares && block.X < squares->x.size() && squares->x[block.X] == 0 && (!first || row->level < *first))
            first = row->level;
    }
    return first;
}

void FacilityFloors::UpdateFloorInfo() {
    bool isUp = false, isDown = false;
    for (const auto& [floor, rows] : norwendFloorData_) {
        // The beasts' floor is not part of the way up and down: no button leads there, and while
        // it is shown there are no buttons and no label.
        if (floor == BeastFloorNumber || displayFloor == BeastFloorNumber)
            continue;
        isUp |= floor > displayFloor;
        isDown |= floor < displayFloor;
    }
    for (auto* button : {upFloorButton.Get(), carryUpButton.Get()})
        UIUtility::SetActive(button, isUp);
    for (auto* button : {downFloorButton.Get(), carryDownButton.Get()})
        UIUtility::SetActive(button, isDown);
    // With a single ordinary floor there is nothing to tell apart, so its label is hidden too.
    UIUtility::SetActive(floorLabel, isUp || isDown);
    UIUtility::SetLabelText(floorLabel, FormatText(TextOf("DIC_NORWEND_FACILITY_FLOOR_FORMAT"), displayFloor));
}

void FacilityFloors::ShowFloor() {
    UpdateFloorInfo();
    if (!model_)
        return;
    // The number of rows gives the size of the ground. The floors' models follow one another: from
    // 500, floor 1 has 500 and floor 3 has 502. Floor 0 is treated as 1, since the unsigned sum
    // would otherwise go one below the first.
    const auto size = static_cast<std::uint32_t>(norwendFloorData_.Find(displayFloor).size());
    Editor().stage->SetupGround(model_->facilityFieldModel + std::max(displayFloor, 1u) - 1, size);
}
void FacilityFloors::ChangeFloor(std::uint32_t floor) {
    // A floor the level doesn't have is ignored, so displayFloor stays one of norwendFloorData_.
    if (displayFloor == floor || !norwendFloorData_.Contains(floor))
        return;
    // The new floor has to be set before ShowFloor, which reads it. What stands on it changes
    // later, when OnGround is called.
    const bool wasWithBeasts = std::exchange(displayFloor, floor) == BeastFloorNumber;
    ShowFloor();
    if (wasWithBeasts)
        Editor().OpenTopMenu();  // the core's buttons are back
}

void FacilityFloors::ChangeFloorToFacilityExist(std::uint32_t serial) {
    const auto installed = NorwendFacilityInstallModel::GetInstalledFacilityList();
    const auto found =
        std::find_if(installed.begin(), installed.end(), [serial](const auto& one) { return one.serial == serial; });
    // A serial that isn't in the list at all changes nothing and opens no dialog.
    if (found == installed.end())
        return;
    // Floor 0 means that it is listed but stands nowhere. Then there is no floor to go to, and the
    // dialog leads to the inventory instead.
    if (found->grid.floor)
        return ChangeFloor(found->grid.floor);
    CommonDialogManager::Open_Ok(TextOf("DIC_NORWEND_FACILITY_REINSTALL_MAP"),
                                 {this, [this] { Editor().OnClickInventoryOpen(); }});
}

void FacilityFloors::OnGround() {
    const auto rows = norwendFloorData_.Find(displayFloor);
    if (rows.empty())
        return;
    // The grid comes first, because both of the next steps read its blocks.
    Grid.Setup(displayFloor, rows, Editor().stage->View());
    NameBoards();
    UpdateFacilityList();
}
void FacilityFloors::NameBoards() {
    const UIModelView* view = Editor().stage->View();
    std::map<std::uint32_t, UINorwendFacilityBoardsInfo::Squares> squares;  // by the level that opens them
    // Squares that open at the same level share one sign: three for level 5 and two for level 7
    // make two signs. Without a view the map stays empty, so the view is not used below.
    for (const auto& block : Grid.Blocks())
        if (const auto level = view && block->HasBoards() ? LevelThatOpens(*block) : std::nullopt)
            squares[*level].push_back(block->BlockObject);
    boards_.Show(ObjectPartsUIRoot, BoardsTemplate, squares,
                 [&](UINorwendFacilityBoardsInfo& sign, const auto& one) { sign.Set(one.first, one.second, *view); });
}

// ---- The facilities on it

FacilityObjectData* FacilityFloors::Find(std::uint32_t serial) const {
    // This also finds facilities of other floors and the one in the player's hand, which
    // FindInstalled leaves out.
    const auto found = ObjectDataDic.find(serial);
    return found == ObjectDataDic.end() ? nullptr : found->second.get();
}
FacilityObjectData* FacilityFloors::FindInstalled(std::uint32_t serial) const {
    for (const auto& facility : ObjectInstallList)
        if (facility && facility->SerialCode == serial)
            return facility.Get();
    return nullptr;
}
FacilityObjectData* FacilityFloors::FindByKind(std::uint32_t effectType) const {
    for (const auto& facility : ObjectInstallList)
        if (facility && facility->IsKind(effectType))
            return facility.Get();
    return nullptr;
}
FacilityObjectData* FacilityFloors::FindByCollider(const Collider* touched) const {
    for (const auto& [serial, facility] : ObjectDataDic)
        if (facility->IsSameObject(touched))
            return facility.get();
    return nullptr;
}
FacilityObjectData* FacilityFloors::FindByName(Vector2 pixels) const {
    // The signs are measured in the coordinates of the interface, so the touch is converted once
    // before the comparison.
    const Vector2 touched(Interface::FromScreen(*ObjectPartsUIRoot, pixels));
    for (const auto& facility : ObjectInstallList) {
        const auto sign = facility ? facility->PartsUI : nullptr;
        const auto place = sign && sign->IsNameShown() ? sign->PlaceOfName() : std::nullopt;
        // The left and lower bounds belong to the name, the others don't: with x 10 and width 50,
        // a touch at 10 hits and one at 60 misses. Two names side by side never both match.
        if (place && touched.x >= place->x && touched.x < place->x + place->width && touched.y >= place->y &&
            touched.y < place->y + place->height)
            return facility.Get();
    }
    return nullptr;
}

FacilityObjectData& FacilityFloors::MakeFacility(std::uint32_t serial, UIModelView& view) {
    // One that was made before is used again with its model and its sign, so going back to a floor
    // doesn't build it anew.
    auto& facility = ObjectDataDic[serial];
    if (!facility) {
        facility = std::make_unique<Facility>(serial, view, Grid);
        if (auto* status = UIUtility::Instantiate(ObjectPartsUIRoot, ObjectPartsTemplate)) {
            // The new one is already in the dictionary, so the first sign is raised by 1 and the
            // second by 2.
            if (auto* panel = status->GetObject().Find<Panel>())
                panel->depth = panel->depth + static_cast<int>(ObjectDataDic.size());  // none runs into another
            facility->HangStatus(*status, view);
        }
    }
    return *facility;
}

// One that can't be shown is left out, and the log says so once.
bool FacilityFloors::IsPlaceable(const Facility::Record& record, std::set<std::uint32_t>& seen) {
    const auto info = NorwendFacilityInstallModel::GetFacilityInfo(record.serial);
    const auto row = info ? NorwendFacilityTableHelper::GetItem(info->ItemCode) : nullptr;
    // The order matters: the row is read for its size just after it has been found. A size of 0
    // counts as one block.
    const char* mistake = !seen.insert(record.serial).second ? "is installed twice"
                          : !info                            ? "isn't owned"
                          : !row                             ? "has an unknown code"
                          : !Grid.IsFree(record.grid.x, record.grid.z, std::max<std::uint32_t>(row->requiredBlock, 1))
                              ? "has no room where it stands"
                              : nullptr;
    // The list is gone through again at each update, so reported_ keeps the serials that have been
    // named in the log.
    if (mistake && reported_.insert(record.serial).second)
        Log::Error("The facility " + std::to_string(record.serial) + " " + mistake + ".");
    return !mistake;
}

void FacilityFloors::UpdateFacilityList() {
    UIModelView* view = Editor().stage->View();
    if (!view || Grid.Blocks().empty())
        return;
    // The grid is emptied first, so IsPlaceable tests against what this pass has placed. If two
    // claim the same square, the earlier record keeps it.
    Grid.StoreAll();
    ObjectInstallList.clear();
    std::set<std::uint32_t> seen;
    for (const auto& record : NorwendFacilityInstallModel::GetInstalledFacilityList()) {
        // The floor is tested first, so records of other floors are neither checked for room nor
        // reported.
        if (record.grid.floor != displayFloor || !IsPlaceable(record, seen))
            continue;
        Facility& facility = MakeFacility(record.serial, *view);
        if (!facility.IsEdited)  // the player has it in his hand
            facility.Set(record, nullptr);
        // What the player holds takes no squares and isn't in the list; otherwise it would be in
        // its own way when he puts it down.
        if (facility.IsEdited)
            continue;
        Grid.Install(facility.BlockX, facility.BlockY, facility.Side(), record.serial);
        ObjectInstallList.emplace_back(facility);
    }
    // What is left over belongs to another floor or to the storage. It goes to sleep instead of
    // being deleted, and the selection is dropped before that, so that nobody goes on editing
    // something hidden.
    for (const auto& [serial, gone] : ObjectDataDic)
        if (!FindInstalled(serial) && !gone->IsEdited && gone->Root->IsActive()) {
            if (Editor().SelectedFacilityObject() == gone.get())
                Editor().Select(nullptr);
            gone->Dormancy();
        }
    // Both are told after the grid and the list are complete, since they may look at them.
    Editor().moves->OnFacilityList();
    Editor().guide->OnFacilityList();
    TellOfStoredMap();
}

// He needs the map, and can't use it from the storage.
void FacilityFloors::TellOfStoredMap() {
    constexpr const char* kFlag = UserFlagKey::IndexTutorialNorwendFacilityReinstallMap;
    if (!UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial)->GetFlag(kFlag))
        return;
    CommonDialogManager::Open_Ok(TextOf("DIC_NORWEND_FACILITY_REINSTALL_MAP"));
    // Setting the flag back makes this a single message, although the list is updated often.
    UserFlagModel::Set(UserFlagKey::CategoryTutorial, kFlag, 0);
}

void FacilityFloors::LoadModel(Facility& facility) {
    constexpr std::uint32_t kFirstObjectId = 0x80000041;
    const std::uint32_t wanted = facility.MasterData ? facility.MasterData->facilityModel : 0;
    // OnFrame comes here again while a model is on its way, and the remembered code stops a second
    // request. If the facility needs another model, the codes differ and it is asked for. Without
    // master data the code is 0, like a new entry, so nothing is loaded.
    if (facility.Model || std::exchange(askedModels_[facility.SerialCode], wanted) == wanted)
        return;
    if (!facilityModelLoader_) {
        facilityModelLoader_ = GetObject().Add<UIModelLoader>();
        facilityModelLoader_->Initialize(kFirstObjectId, {this, &FacilityFloors::OnFacilityLoadEnd});
    }
    facilityModelLoader_->LoadNorwendFacility(facility.SerialCode, wanted);
}
void FacilityFloors::OnFacilityLoadEnd(std::uint32_t serial, SceneObject* model, Component*) {
    Facility* facility = Find(serial);
    UIModelView* view = Editor().stage->View();
    if (!model)
        return;
    // Clear may have removed the facility during the load, or the view may have gone. The model
    // has no owner then and is deleted here.
    if (!facility || !view)
        return UIUtility::DeleteObject(model);
    facility->OnLoadModel(*view, *model);
}

// Some models come with each frame, so that none takes long.
void FacilityFloors::OnFrame() {
    constexpr int kMilliseconds = 2;
    FrameBudget budget(kMilliseconds);
    for (const auto& [serial, facility] : ObjectDataDic) {
        if (!facility->Root || !facility->Root->IsActive())
            continue;
        // The budget limits just the loading. Whoever finds it spent gets his turn in a later
        // frame, but the update below isn't put off.
        if (!budget.IsSpent())
            LoadModel(*facility);
        facility->OnUpdate(*facilityObjectCanEvolutionTweenScale);
    }
    // The names come last, when the facilities have been updated for this frame.
    ArrangeNames();
}
// None lies over another one, over another facility or below a balloon, and the nearest are read first. While the
// player moves one, only that is named. Balloons leave the scholar to be seen and tapped.
void FacilityFloors::ArrangeNames() const {
    const bool isMoving = Editor().moves->IsMoving();
    struct Name {
        Ref<UINorwendFacilityObjectPartsInfo> sign;
        float height;  // of its feet, on the screen
    };
    std::vector<Name> names;
    for (const auto& facility : ObjectInstallList)
        if (const auto sign = facility ? facility->PartsUI : nullptr)
            if (const auto feet = sign->PlaceOfName() ? sign->PlaceOver(0) : std::nullopt)
                names.push_back({sign, feet->y});
    // Early ones choose first. The sort is stable, so two at the same height keep their order and
    // don't swap names from frame to frame.
    std::ranges::stable_sort(names, {}, &Name::height);
    std::vector<Rect> seen;
    if (const auto scholar = Editor().scholar->Place())
        seen.push_back(*scholar);
    std::vector<std::pair<Rect, const UINorwendFacilityObjectPartsInfo*>> taken;  // with whose thing is there
    // Balloons and bodies are gathered in a pass of their own, before any name is placed. In a
    // single pass a name could take a spot that the body of a later sign covers.
    for (const Name& name : names) {
        name.sign->KeepBalloonOff(seen);
        if (const auto balloon = name.sign->PlaceOfBalloon())
            taken.emplace_back(*balloon, nullptr);
        if (const auto body = name.sign->PlaceOfBody())
            taken.emplace_back(*body, name.sign.Get());
    }
    // A name may lie over its own facility but not over another. Balloons and placed names have no
    // owner and so block everybody; a board passes no owner and gives way to everything. A free
    // place is taken at once, so the next one to ask finds it occupied.
    const auto take = [&](const Rect& place, const UINorwendFacilityObjectPartsInfo* owner) {
        const bool isFree = !isMoving && std::ranges::none_of(taken, [&](const auto& one) {
            return (!owner || one.second != owner) && FreeRoom::Overlap(one.first, place);
        });
        if (isFree)
            taken.emplace_back(place, nullptr);
        return isFree;
    };
    for (const Name& name : names)
        name.sign->FindRoomForName([&](const Rect& place) { return take(place, name.sign.Get()); });
    // The boards choose after the names and get what room is left.
    for (const auto& sign : boards_)
        sign->FindSquare([&](const Rect& place) { return take(place, nullptr); });
}

void FacilityFloors::Clear() {
    // The references go before the facilities they point to, and the grid goes last because the
    // facilities were made with it.
    ObjectInstallList.clear();
    ObjectDataDic.clear();
    Grid.Clear();
}
