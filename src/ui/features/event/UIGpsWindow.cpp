#include "UIGpsWindow.h"

#include <algorithm>
#include <cmath>

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GpsGiveTableData.h"
#include "masterdata/GpsHintTableData.h"
#include "masterdata/GpsListTableData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Rewards.h"
#include "models/ResultTexts.h"
#include "models/event/EventRequests.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGpsWindow);

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using State = enum_result_state;

void UIGpsWindow::SetUp(Ptr<const NorwendData::GpsListTableData> data) {
    if (!Location::IsEnabledByUser())
        return Refuse(TextOf("DIC_GPS_MAIN_ORDER_GPS_ON"));
    if (!data)
        return;
    gpsData = data;
    place_.reset();
    receivedDatas.reset();
    canGpsEffect = true;
    UIUtility::SetActive(objRootText, gpsData->mapId == 0);
    UIUtility::SetActive(objRootMap, gpsData->mapId != 0);
    UIUtility::SetActive(spriteFlagRoot, false);
    UIUtility::SetActive(objPreparationEffect, false);
    gpsPotisionLabel->text = TextOf("DIC_GPS_MAIN_CHECK_NOW");
    gpsMapPotisionLabel->text = TextOf("DIC_GPS_MAIN_CHECK_NOW");
    if (gpsData->mapId)
        LoadMap();
}
void UIGpsWindow::LoadMap() {
    UIUtility::DeleteObject(objDeleteMap);
    mapLoad_ = LoadHandle<Prefab>::Make(Callback<Shared<Prefab>>(this, [this](const Shared<Prefab>& map) {
        if (map)
            objDeleteMap = map->Make(*mapRoot);
    }));
    Game::NewResources::ResourcesManager::GetInstance().LoadGpsMapTemplate(gpsData->mapId, mapLoad_);
    Start(LoadGifts());
}
Routine UIGpsWindow::LoadGifts() {
    const auto answer = Norwend::Models::EventRequests::AskGpsGifts();
    co_await answer;
    if (answer)
        receivedDatas = std::get<0>(*answer);
}
void UIGpsWindow::OnHidden() {
    Location::Stop();
    mapLoad_ = nullptr;
    UIUtility::DeleteObject(objDeleteMap);
    objDeleteMap = nullptr;
    gpsData = nullptr;
}

// ---- Where he is

void UIGpsWindow::OnFrame() {
    if (!gpsData)
        return;
    switch (Location::GetStatus()) {
        case Location::Status::Stopped:
            return Location::Start();
        case Location::Status::Failed:
            return Refuse(TextOf("DIC_GPS_MAIN_ORDER_GPS_ON"));
        case Location::Status::Running:
            place_ = Location::Last();
            return OnLocated();
        case Location::Status::Initializing:
            break;
    }
}
void UIGpsWindow::OnLocated() {
    gpsPotisionLabel->text = FormatText("{0}, {1}", place_->latitude, place_->longitude);
    gpsMapPotisionLabel->text = FormatText(TextOf("DIC_GPS_MAIN_RESPONSE_TITLE"), place_->latitude, place_->longitude);
    if (gpsData->mapId == 0)
        return;
    UIUtility::SetActive(spriteFlagRoot, true);
    UIUtility::SetActive(objPreparationEffect, canGpsEffect && IsGiftHere());
    MoveFlag();
}

// Of several at one place only the first one counts.
bool UIGpsWindow::IsGiftHere() const {
    const auto now = TableTimeNow();
    for (const auto& gift : Tables().PartialData->GpsGiveTable)
        if (gift.startAt <= now && now < gift.endAt && gift.rbLatitude <= place_->latitude &&
            place_->latitude <= gift.ltLatitude && gift.ltLongitude <= place_->longitude &&
            place_->longitude <= gift.rbLongitude)
            return receivedDatas && !Contains(*receivedDatas, gift.code);
    return false;
}

// The map's top left corner is where the flag's parent is. Beyond the edge an arrow stands in for the flag.
void UIGpsWindow::MoveFlag() {
    const auto& map = *gpsData;
    const float across = map.mapRbLongitude - map.mapLtLongitude, down = map.mapLtLatitude - map.mapRbLatitude;
    if (across == 0 || down == 0)
        return UIUtility::SetActive(spriteFlagRoot, false);
    const Vector2 place{map.mapWidth * (place_->longitude - map.mapLtLongitude) / across,
                        -map.mapHeight * (map.mapLtLatitude - place_->latitude) / down};
    const Vector2 inside{std::clamp(place.x, -mapMargin, map.mapWidth + mapMargin),
                         std::max(std::min(place.y, mapMargin - mapViewTop), -mapViewHeight - mapMargin)};
    spriteFlagRoot->SetLocalPosition({inside.x, inside.y, spriteFlagRoot->LocalPosition().z});
    PointTo(place - inside);
}
void UIGpsWindow::PointTo(Vector2 beyond) {
    const bool isOnMap = beyond == Vector2();
    UIUtility::SetActive(spriteFlag, isOnMap);
    UIUtility::SetActive(spriteFlagBg, !isOnMap);
    if (!isOnMap)
        UIUtility::SetActive(objPreparationEffect, false);
    const float angle = isOnMap ? 0 : std::atan2(beyond.y, beyond.x) * Maths::kRadiansToDegrees;
    spriteFlagBg->SetLocalAngles({0, 0, angle});  // the arrow itself points to the right
}

// ---- The gifts

void UIGpsWindow::OnConfirm() {
    if (!place_ || !NetworkManager::ExistSender())
        return;
    canGpsEffect = false;
    waiting_.BeginForAnswer();
    Follow(NetworkManager::GetInstance()->GetReceiver().A2C_response_gps_get_bonus,
           &UIGpsWindow::OnResponseGpsGetBonus);
    Norwend::Models::EventRequests::ClaimGpsGift(place_->latitude, place_->longitude);
}
void UIGpsWindow::OnResponseGpsGetBonus(std::uint32_t result, const Codes& giveDatas, const Codes& gaveDatas) {
    waiting_.End();
    const bool isAnswered = result == State::success || result == State::error_gps_gave_bonus;
    if (isAnswered && !(giveDatas.empty() && gaveDatas.empty()))
        Start(ShowGifts(giveDatas, gaveDatas));
    else if (isAnswered || result == State::error_gps_not_found)
        Refuse(TextOf("DIC_GPS_MAIN_RESPONSE_FAILE"));
    else if (Norwend::Models::TellRefusal(result))
        Close();
}
void UIGpsWindow::Refuse(const std::string& text) {
    gpsData = nullptr;
    CommonDialogManager::Open_Ok(text);
    Close();
}

Routine UIGpsWindow::ShowGifts(Codes given, Codes before) {
    for (const auto code : given)
        co_await ShowGift(code, "DIC_GPS_MAIN_RESPONSE_INFO_GET", "DIC_GPS_MAIN_RESPONSE_SUCCESS");
    for (const auto code : before)
        co_await ShowGift(code, "DIC_GPS_MAIN_RESPONSE_INFO_GOT", "DIC_GPS_MAIN_RESPONSE_GIVED");
    Close();
}
Routine UIGpsWindow::ShowGift(std::uint32_t giveCode, const char* info, const char* detail) {
    const auto hint =
        FirstRow(Tables().PartialData->GpsHintTable, &NorwendData::GpsHintTableData::gpsGiveCode, giveCode);
    if (!hint || DataUtility::ToCodeToken(hint->rewardCode) != enum_item_code_token::packitem)
        co_return;
    UISimpleGetItemWindow::Counts items;
    for (const auto& item : RewardItems(hint->rewardCode))
        items[item.code] += item.count;
    if (items.empty())
        co_return;
    UISimpleGetItemWindow::Show(items, hint->rewardPlace.Str(), FormatText(TextOf(info), hint->rewardTitle.Str()),
                                TextOf(detail));
    co_await WindowManager::UntilClosed(WindowIndex::SimpleGetItemWindow);
}
