#include "UINorwendFacilitySpeechBalloon.h"

#include "FacilityGuide.h"
#include "FacilityMoves.h"
#include "UINorwendFacilityEdit.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Random.h"
#include "engine/Tween.h"
#include "engine/Until.h"
#include "masterdata/PersonTableData.h"
#include "models/UITextAnalysis.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/FreeRoom.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINorwendFacilitySpeechBalloon);

void UINorwendFacilitySpeechBalloon::OnWake() {
    home_ = speechBalloonObject->LocalPosition();
    UIUtility::SetActive(speechBalloonObject, false);
}
void UINorwendFacilitySpeechBalloon::OnLateFrame() {
    speechBalloonObject->SetLocalPosition(home_);
    UINorwendObjectPartsInfo::OnLateFrame();
    GiveWay(*speechBalloonObject, *this, HangingMarks::Rank::Words);
}
void UINorwendFacilitySpeechBalloon::OnShown() {
    UIUtility::SetActive(speechBalloonObject, false);
    speech_.Stop();
    SetMessage(messages);
}

void UINorwendFacilitySpeechBalloon::SetSpeaker(Ptr<const NorwendData::PersonTableData> person) {
    const auto face = person ? person->realTimeTalkIcon : nullptr;
    UIUtility::SetActive(speakerIcon, static_cast<bool>(face));
    speakerIcon->Set(face);
}
std::optional<Rect> UINorwendFacilitySpeechBalloon::PlaceOfSpeaker() const {
    if (!speakerPlace || !speakerPlace->GetObject().IsActiveInHierarchy())
        return std::nullopt;
    return FreeRoom::PlaceOf(*speakerPlace);
}

void UINorwendFacilitySpeechBalloon::SetMessage(const std::vector<std::string>& texts) {
    messages = texts;
    if (messages.empty()) {
        speech_.Stop();
        UIUtility::SetActive(speechBalloonObject, false);
    } else if (IsShown() && !speech_.IsRunning()) {
        speech_ = Start(Speech());
    }
}

namespace {

struct Turn {  // the others listen
    inline static bool isTaken = false;
    Turn() { isTaken = true; }
    ~Turn() { isTaken = false; }
};

// A lesson speaks alone, and so does whoever has something to say to the player himself. Nobody talks behind a window,
// nor over the floor while the player looks for a place there.
bool MaySpeak(const SceneObject& balloon) {
    const auto* room = balloon.FindAbove<UINorwendFacilityEdit>();
    return !UITutorialControl::HoldsWorld() && !UINorwendAlertDuvar::IsAsking() &&
           !WindowManager::IsActiveWindow(WindowIndex::RealTimeTalkBalloon) &&
           (!room || (room->guide->IsInFront() && !room->moves->IsMoving()));
}

}  // namespace

bool UINorwendFacilitySpeechBalloon::IsSomebodySpeaking() {
    return Turn::isTaken;
}

Routine UINorwendFacilitySpeechBalloon::Speech() {
    constexpr float kPause = 4;  // after others; shorter than his own, so that everybody has his turn
    const auto isQuiet = [this] { return !Turn::isTaken && MaySpeak(GetObject()); };
    for (;;) {
        co_await Seconds(speechBalloonCloseTime);
        while (!isQuiet()) {
            co_await Until(isQuiet);
            co_await Seconds(kPause);
        }
        const Turn turn;
        const auto chosen = static_cast<std::size_t>(Random::Range(0, static_cast<int>(messages.size())));
        UIUtility::SetLabelText(messageText, UITextAnalysis::Analysis(messages[chosen]));
        UIUtility::SetActive(speechBalloonObject, true);
        scaleTween->ResetToBeginning();
        scaleTween->PlayForward();
        co_await Until([this] { return !MaySpeak(GetObject()); }, speechBalloonOpneTime);
        UIUtility::SetActive(speechBalloonObject, false);
    }
}
