#include "UINorwendFacilityObjectPartsInfo.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/LOTTERY_CATEGORY.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "models/norwend/NorwendCrewModel.h"
#include "models/story/SoundPlayerModel.h"
#include "protocol/bought_lottery_pack_item.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "ui/features/lottery/UILotteryResult.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/FreeRoom.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINorwendFacilityObjectPartsInfo);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Type = Norwend::Network::mission_protocol::enum_norwendfacility_effect_type;

static constexpr float kBelow = 10;       // its feet
static constexpr Vector2 kMargin{12, 8};  // around its name

bool UINorwendFacilityObjectPartsInfo::IsKind(std::uint32_t effectType) const {
    return row_ && row_->effectType == effectType;
}

void UINorwendFacilityObjectPartsInfo::OnWake() {
    balloonHome_ = eventBalloon->GetObject().LocalPosition();
    UIUtility::SetActive(evolutionDisplay, false);
    UIUtility::SetActive(rouletteDisplay, false);
}
void UINorwendFacilityObjectPartsInfo::OnShown() {
    using Me = UINorwendFacilityObjectPartsInfo;
    Follow(EquipSmithingModel::Get().OnNotifyActiveEquipmentProduct, &Me::OnSmithing);
    Follow(AutoTrainingModel::Get().OnNotifyActiveTraining, &Me::OnTraining);
    Follow(AnimaConverterModel::Get().OnNotifyActiveAnimaConverter, &Me::OnConversion);
    Follow(SoundPlayerModel::Get().OnPlaySoundPlayer, &Me::ShowBalloon);
    AskForProgress();
}

void UINorwendFacilityObjectPartsInfo::Set(const Record& record, std::uint64_t evolutionExpiredAt,
                                           const NorwendData::NorwendFacilityData& row, const Record* old) {
    record_ = record;
    row_ = &row;
    evolutionExpiredAt_ = evolutionExpiredAt;
    UIHeight = row.uiHeight;
    UIUtility::SetLabelText(facilityNameLabel, row.name);
    UIUtility::SetActive(evolutionDisplay, evolutionExpiredAt != 0);
    if (evolutionExpiredAt)
        evolutionDisplay->Set(evolutionExpiredAt, row.evolutionTime);
    UIUtility::SetActive(eventBalloon, true);
    eventBalloon->Set(record, row, old);
    if (IsKind(Type::daily_roulette))
        rouletteDisplay->Set(record.time, record.basevalue);
    AskForProgress();
}
void UINorwendFacilityObjectPartsInfo::SetNew(const NorwendData::NorwendFacilityData& row) {
    UIHeight = row.uiHeight;
    UIUtility::SetLabelText(facilityNameLabel, row.name);
    UIUtility::SetActive(evolutionDisplay, false);
    UIUtility::SetActive(eventBalloon, false);
}
void UINorwendFacilityObjectPartsInfo::OnLateFrame() {
    UpdateCharacter();
    if (const auto feet = nameSign ? PlaceOver(0) : std::nullopt)
        nameSign->GetObject().SetLocalPosition(Vector3(*feet + nameAside_) - GetObject().LocalPosition() +
                                               Vector3(0, -kBelow, 0));
}
std::optional<Rect> UINorwendFacilityObjectPartsInfo::PlaceOfName() const {
    const auto feet = nameSign && displayRoot->IsActiveInHierarchy() ? PlaceOver(0) : std::nullopt;
    if (!feet)
        return std::nullopt;
    const Vector2 size = facilityNameLabel->PrintedSize() + kMargin;
    const Vector2 middle = *feet + nameAside_ - Vector2{0, kBelow};
    return Rect{middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}
std::optional<Rect> UINorwendFacilityObjectPartsInfo::PlaceOfBalloon() const {
    constexpr float kSide = 76;
    if (!eventBalloon->IsEventActive())
        return std::nullopt;
    const Vector3 middle = GetObject().LocalPosition() + eventBalloon->GetObject().LocalPosition();
    return Rect{middle.x - kSide / 2, middle.y - kSide / 2, kSide, kSide};
}
void UINorwendFacilityObjectPartsInfo::KeepBalloonOff(std::vector<Rect>& taken) {
    SceneObject& balloon = eventBalloon->GetObject();
    const Vector2 now(balloon.LocalPosition() - balloonHome_);
    balloon.SetLocalPosition(balloonHome_);
    const auto place = PlaceOfBalloon();
    if (!place)
        return;
    const Vector2 way = FreeRoom::WayToRoom(
        *place, {.taken = taken, .screen = FreeRoom::ScreenOf(GetObject()), .most = 2 * place->width, .now = now});
    balloon.SetLocalPosition(balloonHome_ + Vector3(way));
    taken.push_back(*PlaceOfBalloon());
}
std::optional<Rect> UINorwendFacilityObjectPartsInfo::PlaceOfBody() const {
    constexpr float kHalfBlock = 0.35f, kOfHeight = 0.6f;  // the balloon hangs higher than it reaches
    if (!displayRoot->IsActiveInHierarchy() || !row_)
        return std::nullopt;
    const float half = kHalfBlock * static_cast<float>(std::max<std::uint32_t>(row_->requiredBlock, 1));
    const auto feet = PlaceOver(0), top = PlaceOver(UIHeight * kOfHeight);
    if (!feet || !top)
        return std::nullopt;
    float beside = 0;  // however the room is turned
    for (const Vector2 corner : {Vector2{half, half}, Vector2{half, -half}})
        beside = std::max(beside, std::abs(PlaceOver(0, corner)->x - feet->x));
    return Rect{feet->x - beside, feet->y, 2 * beside, top->y - feet->y};
}
bool UINorwendFacilityObjectPartsInfo::IsNameShown() const {
    return nameSign && nameSign->GetObject().IsActiveInHierarchy();
}
// Else it stands a little aside, or on its top.
void UINorwendFacilityObjectPartsInfo::FindRoomForName(const std::function<bool(const Rect&)>& take) {
    nameAside_ = {};
    const auto home = PlaceOfName(), body = PlaceOfBody();
    if (!home)
        return;
    const float half = home->width / 2, top = body ? body->height + kBelow : 0;
    for (const float up : {0.0f, top})
        for (const float part : {0.0f, 0.25f, -0.25f, 0.5f, -0.5f})
            if (take({home->x + part * half, home->y + up, home->width, home->height})) {
                nameAside_ = {part * half, up};
                return ShowName(true);
            }
    ShowName(false);
}
void UINorwendFacilityObjectPartsInfo::ShowName(bool isShown) {
    UIUtility::SetActive(nameSign, isShown);
}
void UINorwendFacilityObjectPartsInfo::SetInHand(bool isInHand) {
    UIUtility::SetActive(inHandMark, isInHand);
    if (isInHand)
        ShowName(true);
}
bool UINorwendFacilityObjectPartsInfo::IsBuildUpComplete() const {
    return evolutionExpiredAt_ && evolutionDisplay->IsComplete();
}

// ---- Work that the facility does. The answers come to all displays; the server is asked once while this one is shown.

void UINorwendFacilityObjectPartsInfo::AskForProgress() {
    if (!row_ || !IsShown())
        return;
    if (std::exchange(askedFor_, row_->effectType) != row_->effectType) {
        if (IsKind(Type::product_equipment))
            return EquipSmithingModel::Get().SendRequestGetActiveEquipmentProduct();
        if (IsKind(Type::auto_training))
            return AutoTrainingModel::Get().SendRequestActiveTrainingFacility(record_.serial);
        if (IsKind(Type::anima_converter))
            return AnimaConverterModel::Get().OnSendRequestAnimaConverterDetail(record_.serial);
    }
    OnSmithing(EquipSmithingModel::Get().InProgress);
    OnTraining();
    OnConversion(AnimaConverterModel::Get().InProgressInfo);
}

void UINorwendFacilityObjectPartsInfo::ShowProgress(std::uint64_t startedAt, std::uint64_t expiredAt) {
    constexpr std::uint64_t kSecond = 1000;
    if (evolutionExpiredAt_)  // it is built up meanwhile
        return;
    UIUtility::SetActive(evolutionDisplay, expiredAt != 0);
    if (expiredAt)
        evolutionDisplay->Set(expiredAt, (expiredAt - std::min(startedAt, expiredAt)) / kSecond);
}
void UINorwendFacilityObjectPartsInfo::ShowBalloon() {
    if (row_)
        eventBalloon->Set(record_, *row_, nullptr);
}
void UINorwendFacilityObjectPartsInfo::OnSmithing(const Shared<Smithing>& progress) {
    if (IsKind(Type::product_equipment))
        ShowProgress(progress ? progress->StartedAt : 0, progress ? progress->ExpiredAt : 0);
}
void UINorwendFacilityObjectPartsInfo::OnConversion(const Conversion& progress) {
    if (IsKind(Type::anima_converter))
        ShowProgress(progress ? progress->StartedAt : 0, progress ? progress->ExpiredAt : 0);
}
void UINorwendFacilityObjectPartsInfo::OnTraining() {
    if (!IsKind(Type::auto_training))
        return;
    const auto training = AutoTrainingModel::Get().GetTrainingInProgressInfo(record_.serial);
    ShowProgress(training ? training->StartedAt : 0, training ? training->ExpiredAt : 0);
    ShowBalloon();
}

// ---- The daily roulette

void UINorwendFacilityObjectPartsInfo::SetVisibleRouletteDisplay(bool isVisible) {
    UIUtility::SetActive(rouletteDisplay, isVisible && IsKind(Type::daily_roulette));
}
Routine UINorwendFacilityObjectPartsInfo::TurnRoulette() {
    const auto answer = NorwendCrewModel::TurnRoulette();
    co_await answer;
    if (answer.Worked())
        OnRoulettePrize(std::get<2>(*answer), std::get<3>(*answer));
}
void UINorwendFacilityObjectPartsInfo::OnRoulettePrize(const Items& items, const Items& excludeItems) {
    WindowManager::PerformedToCreateAndWindow<UILotteryResult>([items, excludeItems](UILotteryResult& window) {
        window.Play(0, NorwendData::LOTTERY_CATEGORY::PRAY, items, excludeItems,
                    TextOf("DIC_DAILY_ROULETTE_WINDOW_TITLE"));
    });
}
