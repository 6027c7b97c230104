/*
 * Lists the rooms of one dungeon and lets the player join one. The list requests rooms, sorts the
 * answer and shows it page by page, with an extra row at the end while more remain; reaching that
 * end adds a page. A row leads a join through its steps: the regulation check, the confirmation,
 * the keyword if the room has one, and at last the request. Setup of the list comes first, since
 * searching and sorting use the dungeon code and paging uses the page size stored there.
 */
#include "UIInstanceDungeonRoomList.h"

#include <algorithm>

#include "DungeonTexts.h"
#include "UIInstanceDungeonJoinRoomWindow.h"
#include "UIInstanceDungeonPasswordInputWindow.h"
#include "UIMinutesLeft.h"
#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/UITextAnalysis.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/formation/RegulationUtility.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIInstanceDungeonRoomListCell);
COMPONENT(UIInstanceDungeonRoomList);

using namespace Norwend::Zoz;
using Norwend::Models::InstanceDungeonModel;

// ---- A room

void UIInstanceDungeonRoomListCell::SetUp(const Room& room) {
    room_ = room;
    // A null room is the extra row at the end of an unfinished list. It shows its own window and
    // needs nothing of what follows.
    mainWindow->SetActive(room != nullptr);
    addDrawWindow->SetActive(room == nullptr);
    const auto dungeon = room ? InstanceDungeonTableHelper::Get(room->Code) : nullptr;
    if (!room)
        return;
    // Light dungeons have no time limit to show, so their rows hide the word and never set the
    // time.
    const bool isTimed = OrEmpty(dungeon).dungeonType != InstanceDungeonModel::Light;
    roomNameLabel->text = UITextAnalysis::Analysis(room->Name);
    joinMemberLabel->text = std::to_string(room->Members.size());
    joinMemberMaxLabel->text = DungeonTexts::OfPlaces(OrEmpty(dungeon));
    lockIcon->SetActive(room->UsePassword != 0);
    // Undoes what OnTimeOut did, in case this cell is set up again for another room.
    buttonGuard->SetActive(false);
    // A room whose code isn't in the table is still listed but can't be joined.
    joinButton->GetObject().SetActive(dungeon != nullptr);
    remainTimeWordLabel->SetActive(isTimed);
    remainTime->OnExpired = {this, &UIInstanceDungeonRoomListCell::OnTimeOut};
    if (isTimed)
        remainTime->Set(room->LimitTimeRoot);
    if (!dungeon)
        return;
    const auto team = InstanceDungeonModel::Get().GetFormationData(dungeon->dungeonId);
    // Without a team the button stays usable, and the check is made in OnClickJoin.
    const bool isAllowed = !team || RegulationUtility::GetUnsafeRegulationList(&*team, dungeon->regulationCode).empty();
    joinButton->SetState(isAllowed ? Button::State::Normal : Button::State::Disabled, true);
}
void UIInstanceDungeonRoomListCell::OnTimeOut() {
    joinButton->GetObject().SetActive(false);
    buttonGuard->SetActive(true);
}

void UIInstanceDungeonRoomListCell::OnClickJoin() {
    const auto dungeon = room_ ? InstanceDungeonTableHelper::Get(room_->Code) : nullptr;
    if (!dungeon)
        return;
    const auto team = InstanceDungeonModel::Get().GetFormationData(dungeon->dungeonId);
    // A regulation code of 0 means no check. Otherwise a missing team is passed on as null and the
    // check decides.
    if (dungeon->regulationCode &&
        !RegulationUtility::GetUnsafeRegulationList(team ? &*team : nullptr, dungeon->regulationCode).empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_INSTANCE_DUNGEON_NOT_MEET_REGULATION"));
    Confirm(dungeon);
}

void UIInstanceDungeonRoomListCell::Confirm(const Dungeon& dungeon) {
    using Window = UIInstanceDungeonJoinRoomWindow;
    // The room is captured on its own because this row may be given another room while the windows
    // are open. The shared pointer keeps the chosen one alive.
    const auto setUp = [=, this, room = room_](Window& window) {
        window.ActionOnClosed = {this, [=, this](WindowBase& closed) {
                                     closed.ActionOnClosed = {};
                                     // The next step waits until the confirmation has closed, and
                                     // a refusal ends the join here.
                                     if (dynamic_cast<Window&>(closed).Result())
                                         room->UsePassword ? AskPassword(dungeon, room) : Join(dungeon, room, "");
                                 }};
        window.SetUp(*dungeon, room->LimitTimeRoot);
        // Two codes are in play: Code names the kind of dungeon in the table, InstanceDungeonId
        // this very room.
        InstanceDungeonModel::Get().RequestInstanceDungeonDetail(room->InstanceDungeonId);
    };
    WindowManager::CreateAndOpen<Window>({this, setUp});
}
void UIInstanceDungeonRoomListCell::AskPassword(const Dungeon& dungeon, const Room& room) {
    using Window = UIInstanceDungeonPasswordInputWindow;
    const auto setUp = [=, this](Window& window) {
        window.Setup({this, [=](const std::string& password) { Join(dungeon, room, password); }});
    };
    WindowManager::CreateAndOpen<Window>({this, setUp});
}

void UIInstanceDungeonRoomListCell::Join(const Dungeon& dungeon, const Room& room, const std::string& password) {
    auto& model = InstanceDungeonModel::Get();
    // Light dungeons are joined without a team, so they branch off before one is looked up.
    if (dungeon->dungeonType == InstanceDungeonModel::Light)
        return model.RequestJoinInstanceLightDungeon(dungeon->code, room->InstanceDungeonId, password);
    // The other kinds send the team along, so without one no request is made.
    if (const auto team = model.GetFormationData(dungeon->dungeonId))
        model.RequestJoinInstanceDungeon(dungeon->code, room->InstanceDungeonId, password,
                                         Config::GetGameConfig().InstanceDungeonAutoJoinParty.value(),
                                         InstanceDungeonModel::PlayerPrefsFormationToStruct(*team));
}

// ---- All of them

void UIInstanceDungeonRoomList::OnShown() {
    Follow(InstanceDungeonModel::Get().OnUpdateInstanceDungeonList,
           &UIInstanceDungeonRoomList::OnRecvResponseRecommendSearchRoom);
}
void UIInstanceDungeonRoomList::Setup(std::uint32_t code, bool isLightDungeon) {
    // Serves both as the number of rooms to ask for and as the size of a page.
    drawListMax = GameSettingsHelper::DungeonRoomOneDrawSearchListNum();
    dungeonCode = code;
    InstanceDungeonModel::Get().RequestInstanceDungeonList(code, static_cast<std::uint32_t>(drawListMax),
                                                           isLightDungeon);
}
void UIInstanceDungeonRoomList::Clear() {
    searchList.clear();
    SetSearchList(true);
}
void UIInstanceDungeonRoomList::SendSearch(const std::string& name) {
    InstanceDungeonModel::Get().RequestInstanceSearchRoom(name, dungeonCode);
}
void UIInstanceDungeonRoomList::OnRecvResponseRecommendSearchRoom(const std::vector<Record>& rooms) {
    // An answer that arrives while the list is suspended is dropped.
    if (IsSuspended)
        return;
    searchList = rooms;
    // Back to one page before drawing, or the new list would open as far as the player had
    // scrolled the old one.
    pageCount = 1;
    SortRooms();
    SetSearchList(true);
}

// Those with a free place come first, then those without a keyword, then whoever has more time left.
void UIInstanceDungeonRoomList::SortRooms() {
    // At least 1, for an unknown dungeon or a limit of 0: with 0 places, even an empty room would
    // count as full.
    const std::size_t places = std::max(OrEmpty(InstanceDungeonTableHelper::Get(dungeonCode)).playerLimit, 1u);
    const auto rank = [=](const Record& room) {
        // False sorts before true, so full rooms and those with a keyword sink. The ~ turns the
        // order of the time round: 600 comes before 300 because ~600 is less than ~300.
        return std::tuple(room.members.size() >= places, room.usepassword != 0, ~room.limittime);
    };
    std::stable_sort(searchList.begin(), searchList.end(),
                     [&](const Record& a, const Record& b) { return rank(a) < rank(b); });
}

void UIInstanceDungeonRoomList::SetSearchList(bool fromStart) {
    // With 45 rooms and pages of 20 this gives 20, then 40, then 45; the smaller value keeps the
    // index within the list.
    const std::size_t shown = std::min(searchList.size(), drawListMax * pageCount);
    std::vector<Room> rooms;
    for (std::size_t i = 0; i < shown; ++i)
        rooms.push_back(std::make_shared<Norwend::Models::InstanceDungeonInfo>(searchList[i]));
    // In that example the first two pages end with the extra row, 21 and 41 rows in all, and the
    // third has 45 and no extra.
    isAddDraw = shown < searchList.size();
    if (isAddDraw)
        rooms.push_back(nullptr);
    rows_.Show(
        *uiTable, baseCell, std::move(rooms),
        [](UIInstanceDungeonRoomListCell& cell, const Room& room) { cell.SetUp(room); }, fromStart);
}

void UIInstanceDungeonRoomList::OnFrame() {
    // Once all rooms are shown isAddDraw is false, so no further page is added and the scroll bar
    // isn't asked.
    if (!isAddDraw || !end_.IsReached(*scrollBar))
        return;
    ++pageCount;
    // Unlike a new answer, another page must not send the player back to the start.
    SetSearchList(false);
}
