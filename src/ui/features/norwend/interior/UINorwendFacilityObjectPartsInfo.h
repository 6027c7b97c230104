#pragma once
#include <functional>
#include <optional>

#include "UINorwendObjectPartsInfo.h"
#include "models/anima/AnimaConverterModel.h"
#include "models/character/AutoTrainingModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "protocol/norwend_facility_struct.h"
#include "ui/features/norwend/interior/UINorwendFacilityEventBalloon.h"

class Label;
class Sprite;
class UIEvolutionRemainingTime;
class UIRouletteRemainingTime;

// Over a facility: how long it is still built or busy, and what it has for the player.
class UINorwendFacilityObjectPartsInfo : public UINorwendObjectPartsInfo {
public:
    using Record = Norwend::Network::mission_protocol::norwend_facility_struct;
    Bound<UINorwendFacilityEventBalloon> eventBalloon{"eventBalloon"};

    // `old`: the record before a change, where one has just come.
    void Set(const Record& record, std::uint64_t evolutionExpiredAt, const NorwendData::NorwendFacilityData& row,
             const Record* old);
    void SetNew(const NorwendData::NorwendFacilityData& row);  // nobody knows yet where it will stand
    bool IsBuildUpComplete() const;
    std::optional<Rect> PlaceOfName() const;  // on the screen; none: it isn't seen
    std::optional<Rect> PlaceOfBalloon() const;
    void KeepBalloonOff(std::vector<Rect>& taken);  // what has to be seen; it adds its own place
    std::optional<Rect> PlaceOfBody() const;        // of the thing itself
    bool IsNameShown() const;
    void FindRoomForName(const std::function<bool(const Rect&)>& take);  // true: nothing else is there
    void SetInHand(bool isInHand);  // the player moves it: among all others he has to find it
    void SetVisibleRouletteDisplay(bool isVisible);
    void StartDailyRoulette() { Start(TurnRoulette()); }

private:
    using Smithing = Norwend::Models::SmithingInProgressInfo;
    using Trainings = Norwend::Models::AutoTrainingModel::Trainings;
    using Conversion = Norwend::Models::AnimaConverterModel::InProgress;
    using Items = std::vector<Norwend::Network::mission_protocol::bought_lottery_pack_item>;

    void OnWake() override;
    void OnShown() override;
    void OnHidden() override { askedFor_ = 0; }
    void OnLateFrame() override;
    void ShowName(bool isShown);
    void AskForProgress();
    void ShowProgress(std::uint64_t startedAt, std::uint64_t expiredAt);
    void ShowBalloon();
    void OnSmithing(const Shared<Smithing>& progress);
    void OnTraining();
    void OnConversion(const Conversion& progress);
    Routine TurnRoulette();
    void OnRoulettePrize(const Items& items, const Items& excludeItems);
    bool IsKind(std::uint32_t effectType) const;

    Bound<Label> facilityNameLabel{"facilityNameLabel", Absent};
    Bound<Sprite> nameSign{"nameSign", Absent};  // below its name, at its feet
    Bound<SceneObject> inHandMark{"inHandMark", Absent};
    Bound<UIEvolutionRemainingTime> evolutionDisplay{"evolutionDisplay"};
    Bound<UIRouletteRemainingTime> rouletteDisplay{"rouletteDisplay"};
    Record record_;
    Ptr<const NorwendData::NorwendFacilityData> row_;
    std::uint64_t evolutionExpiredAt_ = 0;  // 0: it isn't built up
    std::uint32_t askedFor_ = 0;            // the kind whose progress the server was asked for
    Vector3 balloonHome_;                   // over the facility
    Vector2 nameAside_;                     // from the middle below it
};
