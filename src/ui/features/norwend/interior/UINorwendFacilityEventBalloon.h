#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "core/RemainingTimeControl.h"
#include "engine/Event.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "protocol/norwend_facility_struct.h"

class Label;
class Sprite;
class TweenAlpha;
class UIItemDataIcon;

namespace NorwendData {
struct NorwendFacilityData;
}

// Over a facility that has something for the player: what it has dug up, who trains there, news to read, music.
class UINorwendFacilityEventBalloon : public NorwendBehaviour {
public:
    using Record = Norwend::Network::mission_protocol::norwend_facility_struct;
    using Facility = NorwendData::NorwendFacilityData;

    Event<> OnCollect;  // something has been taken, and the player reads how much

    // `old`: the record before a change, where one has just come.
    void Set(const Record& record, const Facility& row, const Record* old);
    void EventExecution();
    bool IsEventActive() const { return root->IsActiveInHierarchy(); }
    bool IsEffectLimit() const;  // it can't hold more
    // What was taken, between two records; negative where they make no sense.
    static std::int64_t CollectedAmount(const Facility& row, const Record& old, const Record& now);

private:
    void OnWake() override;
    void OnShown() override;
    void OnFrame() override { remainingTimeCtrl_.Update(); }
    void Refresh();
    void OnUpdateRemainingTime(double seconds);
    void ShowCollected(const Record& old);
    void ShowOnly(Sprite* picture);
    Sprite* BookshelfPicture() const;
    std::string FullInventory() const;  // whose room is used up
    void OnClickEvent();

    Bound<SceneObject> root{"root"};
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<TweenAlpha> incomeNumberTween{"incomeNumberTween"};
    Bound<Label> incomeNumberLabel{"incomeNumberLabel"};
    Bound<Sprite> goldSprite{"goldSprite"}, crystalSprite{"crystalSprite"}, soundPlayerSprite{"soundPlayerSprite"},
        anniversarySprite{"anniversarySprite"}, worldHistorySprite{"worldHistorySprite"},
        hollowBardsSprite{"hollowBardsSprite"};
    Record record_;
    Ptr<const Facility> row_;
    Norwend::Zoz::RemainingTimeControl remainingTimeCtrl_;

    Handler onClickEvent_{"OnClickEvent", this, &UINorwendFacilityEventBalloon::OnClickEvent};
};
