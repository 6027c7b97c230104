#pragma once
#include "FacilityCrew.h"
#include "FacilityEditPart.h"
#include "models/inventory/StackItemInventoryInfo.h"

namespace NorwendData {
struct DailyBuffData;
struct DailyPresentData;
}  // namespace NorwendData

// What the characters aboard have to say when the player taps them: a story, a present, a few words. Whoever has been
// listened to may give him something, which the server decides.
class FacilityTalks : public FacilityEditPart {
public:
    using Talk = FacilityCrew::Talk;
    bool OnScreenTappedForNpc(const Collider* touched);  // true: it was meant for one of them
    bool IsSilent(const Collider* touched) const;  // somebody who never has anything to say, as the player's own hero
    void ShowNpcTapEvent(const Talk& talk, bool isRequestRemake);
    // In place of all buttons.
    Routine PlayDrama(std::int32_t code, std::int32_t index, bool isAchievement = false);

private:
    using Items = std::vector<Norwend::Models::StackItemInventoryInfo>;

    void OnShown() override;
    bool OpenSelection(std::uint32_t series);
    Ptr<const Talk> ChooseSmallTalk(std::uint32_t series) const;  // null: he has nothing to say
    Routine PlayTalk(Ptr<const Talk> talk, bool isRequestRemake);
    static Routine PlayScene(std::uint64_t scene, Ptr<const Talk> talk, bool isRequestRemake);
    Routine PlayPresent(Ptr<const NorwendData::DailyPresentData> present);
    static void SendNpcTalkEnd(const Talk& talk, bool isRequestRemake);
    static bool IsOrderRefused();  // the talk was about a quest that he doesn't want
    void OnReceiveDailyPresent(Ptr<const NorwendData::DailyBuffData> buff, const Items& items);
    RoutineHandle playing_;
    std::vector<std::uint32_t> heard_;  // the codes of talks, the last one at the end
};
