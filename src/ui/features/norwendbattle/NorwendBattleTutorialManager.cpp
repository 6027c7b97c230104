/*
 * Runs the lesson of the first battle as one routine that starts with the round and waits at its
 * steps for the player. Initialize creates a single instance under the battle's object root;
 * TeachAll marks the lesson as running while Teach goes through dramas, a line on the ground and
 * waits for what he does. If the object is hidden in mid-lesson, OnHidden takes back what may
 * still be on: drama, question, held screen, line, aim and paused input. isTeaching_ and isAsking_
 * tell it what there is to undo.
 */
#include "NorwendBattleTutorialManager.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleConquestArea.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "core/Instances.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "masterdata/TextOf.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_event_type.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/norwendbattle/battle/NorwendBattleHUDScore.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleRealTimeHelpMsgController.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/MoveLineEffectController.h"
#include "world/objects/Places.h"

using Norwend::Zoz::MoveLineEffectController;
using LineUse = MoveLineEffectController::UseType;

COMPONENT(NorwendBattleTutorialManager);

// For code that runs only while a battle exists, as it doesn't test for null. OnHidden and
// ClearLine allow for a battle that has gone and look it up themselves.
static NorwendBattleManager& Battle() {
    return *NorwendBattleManager::GetInstance();
}

void NorwendBattleTutorialManager::Initialize() {
    // A second call changes nothing while an instance is there, and without an object root none is
    // created.
    if (!instance_ && Battle().NorwendBattleObjectRoot)
        instance_ = Battle()
                        .NorwendBattleObjectRoot->AddChild("NorwendBattleTutorialManagerRoot")
                        .Add<NorwendBattleTutorialManager>();
}
void NorwendBattleTutorialManager::UnInitializeManager() {
    if (!instance_)
        return;
    instance_->GetObject().SetActive(false);
    instance_->GetObject().Destroy();
    instance_ = nullptr;
}

void NorwendBattleTutorialManager::OnShown() {
    Follow(Battle().onRoundStart, &NorwendBattleTutorialManager::OnRoundStart);
}
void NorwendBattleTutorialManager::OnHidden() {
    // A finished lesson has already reset the flag, so this returns and leaves the last aim on
    // display. Only a lesson that was cut short is cleaned up.
    if (!std::exchange(isTeaching_, false))
        return;
    UIDrama::Stop();
    // Forces a dialog shut only while the lesson's own question is waiting for its answer.
    if (std::exchange(isAsking_, false))
        CommonDialogManager::ForceClose();
    screen_.End();
    ClearLine();
    ShowAim();
    if (const auto battle = NorwendBattleManager::GetInstance())
        battle->Input->AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::Tutorial, false);
}
void NorwendBattleTutorialManager::OnRoundStart() {
    Start(TeachAll());
}
Routine NorwendBattleTutorialManager::TeachAll() {
    isTeaching_ = true;
    co_await Teach();
    isTeaching_ = false;
}

// ---- The lesson. Whatever the battlefield lacks is left out of it.

Routine NorwendBattleTutorialManager::Teach() {
    constexpr float kLooks = 2.5f;  // at the flag, before somebody speaks of it
    // Counts on from 30003, so kToArea is 30004, kIsTaken 30005 and kFree 30006. 30002 is used by
    // PracticeDriving.
    enum Drama { kWelcome = 30001, kToPlace = 30003, kToArea, kIsTaken, kFree };
    using Type = Norwend::Network::mission_protocol::enum_event_type;
    co_await PlayDrama(kWelcome, 0);
    co_await AskForPractice();
    if (practices_)
        co_await PracticeDriving();

    const auto& places = Battle().Areas->eventLocationList;
    const auto found =
        std::find_if(places.begin(), places.end(), [](const auto& one) { return one->IsOfType(Type::effect); });
    const Ref<NorwendBattleAreas::Location> place = found == places.end() ? nullptr : found->get();
    if (place && place->rectInfo.gameObj) {
        SetLine(place->rectInfo.gameObj->Position());
        co_await PlayDrama(kToPlace, 0);
        ShowAim("DIC_KVB_AIM_LESSON_PLACE");
        // A place that disappears also ends the wait, or the lesson would hang here.
        co_await Until([&] { return !place || !place->rectInfo.isActive; });
    }

    const auto& areas = Battle().Areas->conquestAreas;
    const Ref<NorwendBattleConquestArea> area = areas.empty() ? nullptr : areas.front().get();
    // A missing area counts as ours, so neither wait below hangs on an area that is gone.
    const auto isOurs = [&] { return !area || NorwendBattleManager::IsSelfTeam(area->OwnerTeamId); };
    if (area) {
        SetLine(area->Position);
        if (const auto self = Battle().SelfBattleCharacter)
            self->BattleCharacterController->LookAtTarget(area->Position);
        co_await PlayDrama(kToArea, 0);
        ShowAim("DIC_KVB_AIM_LESSON_AREA");
        co_await Until([&] {  // while he is asked something, the flag may become his
            return (isOurs() || area->InvaderTeamId) && !CommonDialogManager::IsCommonDialogOpened();
        });
        // Skipped if the area is his by now. Say team 2 invades an area that isn't ours: the wait
        // above ends, the drama plays, and the next wait lasts until the owner is his team.
        if (!isOurs())
            co_await PlayDrama(kIsTaken, 0);
        co_await Until([&] { return isOurs(); });
        ClearLine();
        co_await Seconds(kLooks);
    }
    // Needed when there was a place but no area: the line to the place is still on the ground
    // then.
    ClearLine();
    co_await PlayDrama(kFree, 0);
    ShowAim("DIC_KVB_AIM_LESSON_FIGHT");
}

// Whoever has just said that he wants to learn isn't asked again. Somebody else may play here since.
static std::optional<std::uint32_t>& WhoHasAgreed() {
    struct Answer {
        std::optional<std::uint32_t> account;
    };
    static Answer& slot = Instances::Slot<Answer>();
    return slot.account;
}
void NorwendBattleTutorialManager::Agree() {
    WhoHasAgreed() = Norwend::Models::UserInfoModel::Get().AccountId;
}
Routine NorwendBattleTutorialManager::AskForPractice() {
    // Taking the answer empties it, so it counts once. If account 7 has agreed, 7 practises
    // without a question; if 9 plays instead, the answer is dropped and 9 is asked. An empty
    // answer equals no account.
    practices_ = std::exchange(WhoHasAgreed(), std::nullopt) == Norwend::Models::UserInfoModel::Get().AccountId;
    if (practices_)
        co_return;
    const auto answer = [this](bool yes) {
        practices_ = yes;
        isAsking_ = false;
    };
    // Set before the dialog opens, since the wait below ends on it and OnHidden needs it to close
    // the question.
    isAsking_ = true;
    Battle().Input->AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::Tutorial, true);
    CommonDialogManager::Open_YesNo(Norwend::Zoz::TextOf("DIC_KVB_TUTORIAL_ASK_SKIP_INTERACTIVE"),
                                    {this, [=] { answer(true); }}, {this, [=] { answer(false); }});
    co_await Until([&] { return !isAsking_; });
    Battle().Input->AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::Tutorial, false);
}
Routine NorwendBattleTutorialManager::PracticeDriving() {
    constexpr int kPractice = 30002;
    constexpr float interactiveMoveDistance = 5;
    co_await PlayDrama(kPractice, 1);
    const auto here = [] {
        const auto self = Battle().SelfBattleData();
        return self ? self->GetObject().Position() : Vector3();
    };
    const Vector3 start = here();
    ShowControls(true);
    ShowAim("DIC_KVB_AIM_LESSON_DRIVE");
    // Measured straight from the start: 3 along one axis and 4 along another make exactly 5, which
    // isn't enough yet, and driving back in a circle doesn't help.
    co_await Until([&] { return Distance(here(), start) > interactiveMoveDistance; });
    ShowControls(false);
    ShowAim();
}
void NorwendBattleTutorialManager::ShowControls(bool on) {
    const auto menu = WindowManager::GetWindow(WindowIndex::NorwendBattleFieldMenu);
    if (auto* rings = menu ? menu->GetObject().Find<UINorwendBattleFieldMenuTutorialCtrl>() : nullptr)
        on ? rings->ActiveCopy() : rings->HideCopy();
}

void NorwendBattleTutorialManager::ShowAim(const char* key) {
    const auto menu = WindowManager::GetWindow(WindowIndex::NorwendBattleFieldMenu);
    // The key must not be null; an empty one takes the aim away.
    if (auto* score = menu ? menu->GetObject().Find<NorwendBattleHUDScore>() : nullptr)
        score->TellLesson(*key ? Norwend::Zoz::TextOf(key) : "");
}

// Nobody drives meanwhile, and the display makes room. Whoever is being asked whether to leave answers first,
// and hears nothing more if he does.
Routine NorwendBattleTutorialManager::PlayDrama(int code, int index) {
    co_await Until([] { return !CommonDialogManager::IsCommonDialogOpened() && !Battle().Round->IsLeaving(); });
    auto& input = *Battle().Input;
    input.AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::Tutorial, true);
    screen_.Want({WindowIndex::NorwendBattleFieldMenu, WindowIndex::UINorwendBattleFieldUIControllPanel});
    const std::uint32_t request = UIDrama::Play(code, index, {.reset = false});
    // The request number ties the wait to this very drama.
    co_await Until([&] { return !UIDrama::IsPlaying(request); });
    screen_.End();
    input.AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::Tutorial, false);
    // Drags from before the drama are dropped as control returns, so that none of them carries on.
    input.ResetRotationDragging();
    input.ResetMoveDragging();
}

// ---- The line on the ground

void NorwendBattleTutorialManager::SetLine(Vector3 target) {
    if (const auto self = Battle().SelfBattleData())
        self->GetObject().Require<MoveLineEffectController>().Set(LineUse::TutorialMove, {target}, true);
}
void NorwendBattleTutorialManager::ClearLine() {
    // Battle, own data or the line itself may be missing; then there is nothing to clear.
    const auto battle = NorwendBattleManager::GetInstance();
    const auto self = battle ? battle->SelfBattleData() : nullptr;
    if (auto* line = self ? self->GetObject().Find<MoveLineEffectController>() : nullptr)
        line->Clear(LineUse::TutorialMove);
}
