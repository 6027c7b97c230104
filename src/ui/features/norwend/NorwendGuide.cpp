/*
 * Loads the guide's model, shows his balloon and leads the player with a finger and spoken lines.
 * Load starts the model, and its callback makes the balloon; a tap or the balloon then sets
 * isRecommended_. While that is on, UpdateRecommendedNavigation asks the derived class for the
 * next step, says its line when the target changes and passes it to ShowFinger.
 * RecommendedNavigationTarget remembers the last target between frames, so clearing it makes a
 * line be said again.
 */
#include "NorwendGuide.h"

#include "engine/Camera.h"
#include "engine/Interface.h"
#include "engine/Panel.h"
#include "engine/PointerRouter.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/IconData.h"
#include "masterdata/NorwendTableData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/RealTimeTalkData.h"
#include "masterdata/lookups/Stories.h"
#include "models/UITextAnalysis.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/features/chat/UIRealTimeTalkBalloon.h"
#include "ui/features/norwend/interior/UINorwendFacilityRecommendationInfo.h"
#include "ui/widgets/UIFingerNavigation.h"
#include "ui/widgets/UIModelLoader.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

static NorwendGuide::Speaker PersonOfNorwend() {
    const auto body = FieldNorwends::NorwendBodyInfo();
    return body && body->Data ? body->Data->personData : nullptr;
}
NorwendGuide::Speaker NorwendGuide::GetSpeaker() const {
    return PersonOfNorwend();
}

// ---- He comes, and goes with his window

void NorwendGuide::Load() {
    constexpr std::uint32_t kObjectId = 0x80000042;
    const auto body = FieldNorwends::NorwendBodyInfo();
    // The loader is made once and kept. Together with the test below, this lets Load be called
    // repeatedly: nothing starts while a model is there or slot 0 is still loading.
    if (!RecommendationModelLoader) {
        RecommendationModelLoader = GetObject().AddChild("RecommendationModelLoader").Add<UIModelLoader>();
        RecommendationModelLoader->Initialize(kObjectId, {this, &NorwendGuide::OnRecommendationModelLoadEnd});
    }
    if (!guide_.HasModel() && !RecommendationModelLoader->IsLoading(0) && body && body->Data &&
        body->Data->recommendationModel)
        RecommendationModelLoader->LoadNorwendFacility(0, body->Data->recommendationModel);
}
void NorwendGuide::OnRecommendationModelLoadEnd(std::uint32_t, SceneObject* model, Component*) {
    UIModelView* view = View();
    // The view may be gone by the time the model arrives. The model is then deleted and guide_
    // stays empty, so a later Load can try again.
    if (!model || !view)
        return UIUtility::DeleteObject(model);
    guide_.OnLoadModel(*view, *model);
    balloon_ = guide_.MakeBalloon(RecommendationUIRoot, RecommendationTemplate, *view);
    balloon_->OnAsked = {this, &NorwendGuide::TellAgain};
    // The current state is applied once more because the balloon did not exist when it was last
    // set.
    SetRecommendation(isRecommended_);
    OnCome();
}
void NorwendGuide::OnHidden() {
    UIUtility::SetActive(RecommendedNavigation, false);
    RecommendedNavigationTarget = nullptr;
    isRecommended_ = false;
    WindowManager::Close(WindowIndex::RealTimeTalkBalloon);
}

bool NorwendGuide::OnSelected(const Collider* touched) {
    if (!guide_.IsSameObject(touched))
        return false;
    // During a build-up the tap changes nothing, yet it still counts as a touch on the guide.
    // Otherwise it toggles: the first tap turns the recommendation on, the second turns it off and
    // has a target chosen anew.
    if (!OwnedNorwend::IsReinforceNorwendParts())
        SetRecommendation(!isRecommended_);
    return true;
}

void NorwendGuide::SetRecommendation(bool on) {
    isRecommended_ = on;
    ChangeRecommendationTarget();
}
void NorwendGuide::TellAgain() {
    // With no remembered target, the next update takes even the same step for a new one and says
    // its line again.
    RecommendedNavigationTarget = nullptr;
    SetRecommendation(true);
}
void NorwendGuide::ChangeRecommendationTarget() {
    // The choice is kept while he is leading. It is made before the balloon is tested, so
    // hasTarget_ is also set while the model is still loading.
    if (!isRecommended_)
        hasTarget_ = ChooseTarget();
    if (!balloon_)
        return;
    balloon_->Show(hasTarget_ && !OwnedNorwend::IsReinforceNorwendParts());
    balloon_->SetState(isRecommended_);
}

// ---- The finger

void NorwendGuide::UpdateRecommendedNavigation() {
    const bool hasFinger = RecommendedNavigation && RecommendedNavigation->GetObject().IsActive();
    // With the recommendation off, this still goes on as long as a target or a visible finger is
    // left; the empty step below then clears the one and hides the other.
    if (!isRecommended_ && !RecommendedNavigationTarget && !hasFinger)
        return;
    // Leaving here keeps the remembered target, so a step that becomes new behind a window is
    // announced once the room is in front again.
    if (WindowManager::IsActiveWindow(WindowIndex::TutorialNorwendFacility) ||
        WindowManager::IsActiveWindow(WindowIndex::TutorialNorwendExterior) || !IsInFront())
        return;
    const Step step = isRecommended_ ? NextStep() : Step();
    // Only a change of target speaks: for targets A, A, B in three frames, lines are said in the
    // first and the third.
    if (step.target && step.target != RecommendedNavigationTarget) {
        SayLine(step);
        isSpeaking_ = true;
    }
    RecommendedNavigationTarget = step.target;
    ShowFinger(step);
}
void NorwendGuide::ShowFinger(const Step& step) {
    constexpr int kDepth = 20, kPanelDepth = -4;  // over the panels of the buttons, under windows
    // The finger is asked for once, at the first step that has a target; without a target the
    // exchange is not reached and the flag stays unset.
    if (step.target && !std::exchange(isFingerAsked_, true))
        UIFingerNavigation::LoadNavigation(kDepth, *RecommendationUIRoot,
                                           {this, [this](UIFingerNavigation& finger) {
                                                RecommendedNavigation = finger;
                                                finger.GetObject().Require<Panel>().depth = kPanelDepth;
                                                // It starts hidden, since the step may have ended
                                                // while it was loading; the Show below follows the
                                                // current step.
                                                finger.Show(false);
                                            }});
    if (!RecommendedNavigation)
        return;
    RecommendedNavigation->Show(step.target);
    const UIModelView* view = View();
    if (!step.target || !view)
        return;
    auto& finger = RecommendedNavigation->GetObject();
    const Vector3 place = step.target->Position();
    // A target inside the model view is seen through that view's camera, so its place goes from
    // world to screen to interface coordinates. Other targets lend their position directly.
    if (step.target->IsBelow(*view->ModelRoot))
        finger.SetLocalPosition(
            Interface::FromScreen(*RecommendationUIRoot, Vector2(view->GetCamera()->WorldToScreenPoint(place))));
    else
        finger.SetPosition(place);
}

void NorwendGuide::FallSilent() {
    // Closes the balloon only if the finger has had a line since the last call, so that other talk
    // in the same window is left alone.
    if (std::exchange(isSpeaking_, false))
        WindowManager::Close(WindowIndex::RealTimeTalkBalloon);
}
void NorwendGuide::SayLine(const Step& step) const {
    const auto norwend = PersonOfNorwend();
    // The lines follow the series of the Norwend's own person, or 0 without one, while the icon
    // comes from GetSpeaker, which a derived class may change. Only the first line is used, with
    // thing as {0} and place as {1}.
    const auto lines = RealTimeTalkTableHelper::GetData(norwend ? norwend->series : 0, step.talk);
    if (!lines.empty())
        PlayRecommendedNavigationTalk(FormatText(UITextAnalysis::Analysis(lines[0].text), step.thing, step.place),
                                      GetSpeaker());
}
bool NorwendGuide::IsInFront() const {
    constexpr Vector2 kCorner{1, 1};  // where there are no buttons
    // Whatever lies at this point tells what is on top: if it is not below this object, or nothing
    // is hit, the room does not count as in front.
    const auto* touched = PointerRouter::ObjectAt(kCorner);
    return touched && touched->IsBelow(GetObject());
}
void NorwendGuide::PlayRecommendedNavigationTalk(const std::string& text, const Speaker& speaker, float leastSeconds) {
    if (text.empty() || !speaker || !speaker->realTimeTalkIcon)
        return;
    // It opens itself, unless something more important is told.
    WindowManager::PerformedToWindow<UIRealTimeTalkBalloon>(
        WindowIndex::RealTimeTalkBalloon, [=, icon = *speaker->realTimeTalkIcon](UIRealTimeTalkBalloon& window) {
            window.Request(text, icon, true, leastSeconds);
        });
}
