/*
 * Plays one scene from its script. SceneStart loads the script and ReadCoomands makes a command of
 * each usable entry; from then on OnUpdate shows CommandTime to the commands in their order, once
 * a frame, and moves it on. When all have finished, or when somebody calls End, the commands are
 * broken off and camera, mixer, music and characters are put in order. PlayingEventCode and
 * IsLoadingSceneFile together say whether the scene still plays, and ParentEvent links a nested
 * scene to the one around it.
 */
#include "EventSceneSystem.h"

#include "app/NorwendSceneManager.h"
#include "characters/looks/ModelLightComponent.h"
#include "core/ControlText.h"
#include "core/assets/ResourcesPath.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/EventSceneCameraControl.h"
#include "direction/events/EventSceneCommandReader.h"
#include "direction/events/EventSceneCommands.h"
#include "direction/events/FrameCommands.h"
#include "direction/events/SceneSurroundings.h"
#include "engine/ComponentType.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "field/scene/FieldScene.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/chat/ChatLogModel.h"
#include "sound/SoundManager.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/story/UIEventSceneMenu.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/HeldEffect.h"
#include "world/objects/EventCharacterData.h"

using namespace Norwend::Zoz;
using EventScene::EventSceneCommandBase;

COMPONENT(EventSceneSystem);

EventSceneSystem& EventSceneSystem::Create() {
    return currentScene->Root().AddChild("EventSceneRootObject_").Add<EventSceneSystem>();
}

// ---- Its script

static void ShowProgress(float rate) {
    if (const auto scenes = NorwendSceneManager::GetInstance())
        scenes->SetLoadingProgress(rate, false);
}

Routine EventSceneSystem::SceneStart(std::uint64_t eventCode, Ref<EventSceneSystem> parentEvent) {
    ShowProgress(0);
    WindowManager::Close({WindowIndex::GameMenu, WindowIndex::ChatWindow});
    Norwend::Models::ChatLogModel::Get().ChatWindowOpend = false;
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>())
        menu->CloseDuelHeldNotification();
    ParentEvent = parentEvent;
    GetObject().name += std::to_string(eventCode);
    CharacterRootObject = GetObject().AddChild("CharacterRootObject");
    CharacterRootObject->Add<ModelLightComponent>();
    // Set before the loading, so that IsPlaying holds from here on; OnUpdate still does nothing
    // until IsLoadingSceneFile is false again.
    PlayingEventCode = eventCode;
    IsLoadingSceneFile = true;
    ShowProgress(0.4f);
    EventSceneCommandReader reader;
    // The callback refers to the local reader, which lives on in the coroutine while the load is
    // awaited.
    const Callback<const ControlText::Lines&> onLines(this, [&reader](const auto& lines) { reader.Read(lines); });
    const std::string path = ResourcesPath::GetEventSceneFilePath(eventCode);
    co_await ControlText::LoadBlockCameraData(path, onLines);
    ShowProgress(0.9f);
    if (!reader.IsValid())
        Log::Warning("event scene " + std::to_string(eventCode) + " has no commands");
    ReadCoomands(eventCode, reader);
    IsLoadingSceneFile = false;
}

void EventSceneSystem::ReadCoomands(std::uint64_t code, const EventSceneCommandReader& reader) {
    for (const auto& [key, value] : reader.DataList) {
        const auto* kind = EventScene::FindCommandKind(key);
        const bool isAllowed = key != "Benchmark" || code == GameSettingsHelper::BenchmarkPlayEventSceneCode();
        // An unknown name is passed over without a warning, and so is Benchmark in any scene but
        // the one from the settings.
        if (!kind || !isAllowed)
            continue;
        auto command = kind->make();
        command->Set(*this, *kind);
        // A mistake costs only its own entry: the command joins the list after it has been read
        // without an exception, and the loop goes on.
        try {
            command->ReadCommand(value);
            CommandList.push_back(std::move(command));
        } catch (const std::exception& mistake) {
            Log::Warning("event scene " + std::to_string(code) + ": <" + key + "=" + value + ">: " + mistake.what());
        }
    }
}

// ---- Its course

static bool IsWaitingForPlayer() {
    const auto menu = WindowManager::GetWindow<UIEventSceneMenu>();
    return CommonDialogManager::IsCommonDialogOpened() || (menu && menu->IsSkipPressed());
}

void EventSceneSystem::OnUpdate() {
    if (!PlayingEventCode || IsLoadingSceneFile)
        return;
    // The last frame has already added its time. Going back to seenTime_ undoes that, so with a
    // picture seen at 2.0 and a clock at 2.1, the commands get 2.0 for as long as the player is
    // asked.
    if (IsWaitingForPlayer())
        CommandTime = seenTime_;  // else a slow frame would take away what he has just tapped
    seenTime_ = CommandTime;
    bool isUnfinished = false;
    for (const auto& command : CommandList) {
        // A command that holds the clock also keeps the later ones from their update in this
        // frame, and a requested skip waits too. After End the loop must stop as well, since the
        // scene is over.
        const bool isHeld = command->Update(CommandTime);
        if (isHeld || !IsPlaying())  // a command may lead to its end
            return;
        isUnfinished |= !command->IsFinished();
    }
    // seenTime_ jumps along, or an open dialog would pull the clock back in the next frame. A skip
    // from 4 to 30 seconds sets both to 30 and adds no frame time.
    if (SkipCommandTime) {
        CommandTime = seenTime_ = *std::exchange(SkipCommandTime, {});
        for (const auto& command : CommandList)
            command->Skip(CommandTime);
    } else {
        CommandTime += Time::Delta();
    }
    // Needs a full pass in which each command has finished; a script without commands therefore
    // ends at its first update.
    if (!isUnfinished)
        End();
}

void EventSceneSystem::End() {
    if (!IsPlaying())
        return;
    // Cleared before anything else, so that a second call, such as the one from OnRemoved, returns
    // at once.
    PlayingEventCode.reset();
    IsLoadingSceneFile = false;
    for (const auto& command : CommandList)
        command->BreakOff();
    ReturnCamera();
    SettleWhatIsLeft();
    for (const auto& [id, data] : CharacterList)
        if (data)
            data->DeleteThisObject();
    CharacterList = {};
    CachedEffectList.clear();
}

// Lives around a change of the mixer: made before it, gone after it. If scenes go from A to B and
// then to C, the outermost one keeps A as the state before and C as the last choice, and goes back
// to A only if C is still set.
EventSceneSystem::SnapshotChange::SnapshotChange(EventSceneSystem& scene) : scene_(scene.Outermost()) {
    if (!scene_.snapshotBefore_)
        scene_.snapshotBefore_ = SoundManager::MixerSnapshot();
}
EventSceneSystem::SnapshotChange::~SnapshotChange() {
    scene_.snapshot_ = SoundManager::MixerSnapshot();
}

void EventSceneSystem::SettleWhatIsLeft() {
    // Empty in a nested scene, because SnapshotChange writes to the outermost one; so only that
    // one sets the mixer back.
    const auto snapshot = std::exchange(snapshotBefore_, {});
    if (snapshot && SoundManager::MixerSnapshot() == snapshot_)  // else somebody has chosen another one meanwhile
        SoundManager::ChangeMixerSnapshot(*snapshot, 1);
    if (std::exchange(IsMusicPaused, false))
        SoundManager::UnPauseBGM(true);
    if (std::exchange(IsLoadingShown, false) && !ParentEvent)
        SceneSurroundings::BringBackScreen();
}

void EventSceneSystem::OnSkipFromUI(const EventScene::EventSkip& command) {
    // Skips go forward only; OnUpdate makes the jump after the commands have had their turn.
    if (CommandTime < command.EndTime)
        SkipCommandTime = command.EndTime;
}

// ---- Who plays

void EventSceneSystem::AddCharacterList(std::uint32_t objectId, EventCharacterData& data) {
    data.GetObject().SetParent(*CharacterRootObject, false);
    data.ObjectID = objectId;
    // A second object with a taken number gets parent and number, but GetCharaData goes on finding
    // the first.
    if (!CharacterList.Contains(objectId))
        CharacterList[objectId] = data;
}

void EventSceneSystem::DestoryCharacter(std::uint32_t objectId) {
    if (const auto data = GetCharaData(objectId))
        data->DeleteThisObject();
    CharacterList.Erase(objectId);
}

void EventSceneSystem::SetActiveAllCharacter(bool isActive) {
    for (const auto& [id, data] : CharacterList)
        if (data)
            data->GetObject().SetActive(isActive);
}

std::shared_ptr<HeldEffect> EventSceneSystem::DequeueEffect(int id) {
    auto& effects = CachedEffectList[id];
    if (effects.empty())
        return nullptr;
    const auto effect = effects.front();
    effects.pop_front();
    return effect;
}

// ---- Its commands

std::vector<EventSceneCommandBase*> EventSceneSystem::FindCommands(std::string_view command) const {
    std::vector<EventSceneCommandBase*> found;
    for (const auto& one : CommandList)
        if (one->GetCommand() == command)
            found.push_back(one.get());
    return found;
}

// Asks the scenes around this one, up to the outermost, but not this one itself.
bool EventSceneSystem::IsCommandRunnigInParent(std::string_view command) const {
    if (!ParentEvent)
        return false;
    const auto commands = ParentEvent->FindCommands(command);
    return ParentEvent->IsCommandRunnigInParent(command) ||
           std::any_of(commands.begin(), commands.end(), [](const auto* one) { return one->InTime; });
}
bool EventSceneSystem::IsExistCommandInParent(std::string_view command) const {
    return ParentEvent && (!ParentEvent->FindCommands(command).empty() || ParentEvent->IsExistCommandInParent(command));
}
bool EventSceneSystem::IsPlayedAround(std::uint64_t eventCode) const {
    return PlayingEventCode == eventCode || (ParentEvent && ParentEvent->IsPlayedAround(eventCode));
}
EventSceneSystem& EventSceneSystem::Outermost() {
    return ParentEvent ? ParentEvent->Outermost() : *this;
}

// ---- The camera, for scenes that take it over

Routine EventSceneSystem::InitializeCommand() {
    const auto camera = CameraUtil::FindCameraComponent();
    // Without a SwitchEventSceneCamera in the script nothing is stored, and ReturnCamera then
    // finds no control and leaves the camera alone.
    if (!camera || !camera->Control() || FindCommands("SwitchEventSceneCamera").empty())
        co_return;
    PreCameraControl = camera->Control();
    PreCameraControl->DetachInputControlEvent();
    PrePos = PreCameraControl->Root().LocalPosition();
    PreAngles = PreCameraControl->Root().LocalAngles();
    PreFov = PreCameraControl->FieldOfView();
}

Routine EventSceneSystem::FinalizeCommand() {
    ReturnCamera();
    co_return;
}

void EventSceneSystem::ReturnCamera() {
    // Taken out at once, so the camera is given back a single time, even if End follows
    // FinalizeCommand.
    const auto control = std::exchange(PreCameraControl, nullptr);
    const auto camera = CameraUtil::FindCameraComponent();
    if (!control || !camera)
        return;
    const auto now = camera->Control();
    if (now != control && !std::dynamic_pointer_cast<EventSceneCameraControl>(now))
        return;  // the map has come back with another one
    // Position, angles and field of view are restored before the control takes the camera over
    // again; attaching its input undoes the detaching in InitializeCommand.
    control->Root().SetLocalPosition(PrePos);
    control->Root().SetLocalAngles(PreAngles);
    control->SetFieldOfView(PreFov);
    control->AttachInputControlEvent();
    camera->SetCameraControl(control);
}
