#include "UICharacterJoinDetailWindow.h"

#include "CharacterFraming.h"
#include "CharacterParams.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "core/LayerUtility.h"
#include "core/constants/EffectID.h"
#include "core/constants/SEID.h"
#include "devtools/debugmenu/FeatureGallery.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Animation.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GENDER.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/character/DummyCharacter.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/story/StoryMode.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

using namespace Norwend::Zoz;
using namespace Norwend::Models;

COMPONENT(UICharacterJoinDetailWindow);

static constexpr float kPatience = 5;  // seconds, for a model, an action or an effect that never comes
static constexpr float kBehind = 1;    // how far behind the character its light is

// ---- Its life

void UICharacterJoinDetailWindow::OnWake() {
    characterParams->OnClickCloseAction.Add(this, &UICharacterJoinDetailWindow::OnCloseParams);
}
void UICharacterJoinDetailWindow::OnShown() {
    WindowBase::OnShown();
    Follow(Interface::onTap, &UICharacterJoinDetailWindow::OnTap);
}
void UICharacterJoinDetailWindow::OnHidden() {
    WindowBase::OnHidden();
    scene_.Stop();
    background_.End();
    delayedEffect_.End();
    if (avatarDisplay)
        avatarDisplay->UnloadAvatar();
    WindowManager::Close(WindowIndex::SkillDetailWindow);
}

void UICharacterJoinDetailWindow::SetUpCharacter(std::uint64_t characterCode, std::uint32_t gender, bool openFX,
                                                 bool messageEnabled, bool /*forceMercenary*/,
                                                 const Shared<Character>& characterInfo, bool isBeforeGet,
                                                 TalkKind talkKind) {
    isBeforeGet_ = isBeforeGet;
    Begin(characterCode, gender, characterInfo,
          {.hasLight = openFX, .hasMessage = messageEnabled, .talkKind = talkKind});
}

void UICharacterJoinDetailWindow::SetupCharacterDelayWithEffect(std::uint32_t playCode, std::uint64_t characterCode,
                                                                std::uint32_t gender, bool openFX, bool messageEnabled,
                                                                bool /*forceMercenary*/,
                                                                const Shared<Character>& characterInfo) {
    isBeforeGet_ = false;
    Scene scene{.hasLight = openFX, .hasMessage = messageEnabled};
    for (const auto& setting : PlayEffectSettingList)
        if (setting.code == playCode) {
            scene.effectCode = setting.effectCode;
            scene.effectPlayTime = setting.effectPlayTime;
        }
    Begin(characterCode, gender, characterInfo, scene);
}

void UICharacterJoinDetailWindow::Begin(std::uint64_t characterCode, std::uint32_t gender,
                                        const Shared<Character>& characterInfo, const Scene& scene) {
    // Who isn't owned wears what he has at first.
    CharacterInfo_ = characterInfo ? characterInfo : Shared<Character>::Make(MakeDummyCharacter(characterCode, gender));
    UIUtility::SetActive(characterParams, false);
    UIUtility::SetActive(messageObject, false);
    delayedEffect_.End();
    background_.End();
    scene_.Stop();
    scene_ = Start(Play(scene));
}

// ---- The scene

ActionController* UICharacterJoinDetailWindow::Actions() const {
    const auto& built = avatarDisplay->BuildedAvatarModel;
    return built && built->Model ? built->Model->Find<ActionController>() : nullptr;
}

void UICharacterJoinDetailWindow::LoadAvatar() {
    isLoaded_ = false;
    StandAside(0);
    avatarDisplay->OnAvatarLoaded = {this, [this] { isLoaded_ = true; }};
    avatarDisplay->BuildAvatar({.Index = 1,
                                .CharacterCode = CharacterInfo_->ItemCode,
                                .AddActionPath = JoinActionPath,
                                .Avatar = CharacterInfo_->Avatars,
                                .Weapons = CharacterInfo_->EquipmentIds},
                               {}, true);
}

Routine UICharacterJoinDetailWindow::Play(Scene scene) {
    LoadAvatar();
    co_await Until([&] { return isLoaded_; }, kPatience);
    co_await ShowModel(scene);
    if (scene.hasMessage) {
        messageLabel->text = FormatText(TextOf("DIC_BATTLE_CHARACTER_JOIN_MESSAGE_FORMAT1"), CharacterInfo_->Name);
        UIUtility::SetActive(messageObject, true);
        isTapped_ = false;
        co_await Until([&] { return isTapped_; });
        UIUtility::SetActive(messageObject, false);
    }
    UIUtility::SetActive(characterParams, true);
    characterParams->SetUp(CharacterInfo_);
    infoPanelAnimation->Play();
    co_await MoveAside();
}

void UICharacterJoinDetailWindow::TakeIntoView(EffectController& effect) {
    UIUtility::SetLayer(effect, LayerUtility::UiModel.Layer());
}

// It arrives, and goes on being glad.
Routine UICharacterJoinDetailWindow::ShowModel(Scene scene) {
    const Ref<SceneObject> root = avatarDisplay->View ? avatarDisplay->View->ModelRoot.Get() : nullptr;
    if (!isLoaded_ || !root)
        co_return;
    const auto& data = OrEmpty(CharacterInfo_->Data);
    const auto& person = OrEmpty(data.personData);
    FrameCharacter(*avatarDisplay, data, data.personData);
    root->SetLocalPosition(root->LocalPosition() + Vector3(person.characterJoinViewWidth,
                                                           person.characterJoinViewHeight,
                                                           person.characterJoinViewDepth));
    auto& camera = *avatarDisplay->View->GetCamera();
    camera.layers = camera.layers | LayerUtility::TransparentFX.Mask();
    const auto& eye = camera.GetObject();
    const Quaternion upright = eye.Rotation() * Quaternion::Euler({-90, 0, 0});  // its rings lie on the ground else
    if (scene.hasLight)
        background_.Play({.id = Norwend::EffectID::EvolutionEffect,
                          .loop = true,
                          .position = root->Position() + Vector3::Up() + eye.Forward() * kBehind},
                         {this, [this, upright](EffectController& light) {
                              TakeIntoView(light);
                              light.GetObject().SetRotation(upright);
                          }});
    if (scene.effectCode) {
        root->SetActive(false);
        delayedEffect_.Play({.id = scene.effectCode, .loop = true, .position = root->Position()},
                            {this, &UICharacterJoinDetailWindow::TakeIntoView});
        co_await Until([&] { return !delayedEffect_.IsPending(); }, kPatience);
        co_await Seconds(scene.effectPlayTime);
        if (!root)
            co_return;
        root->SetActive(true);
    }
    auto* actions = Actions();
    if (!actions)
        co_return;
    RealTimeTalkManager::RequestWithoutDuplicationByKind(static_cast<std::uint32_t>(scene.talkKind), person.series);
    PlaySE(Sound::SEID::MonsterJoin);
    if (actions->StartAction(ACTION_ID::B_CHARACTER_JOIN_ST))
        co_await Until([&] { return !Actions() || Actions()->IsActionDone(); }, kPatience);
    if (Actions())
        Actions()->StartAction(ACTION_ID::B_CHARACTER_JOIN_LP);
    PlaySE(Sound::SEID::WindowOpen);
}

// To where what it is worth leaves room for it: that stands beside it, or below it on an upright screen.
Routine UICharacterJoinDetailWindow::MoveAside() {
    for (float elapsed = 0; elapsed < charaMoveSec; elapsed += Time::Delta()) {
        const float part = elapsed / charaMoveSec;
        StandAside(part * (2 - part));
        co_await NextFrame();
    }
    StandAside(1);
}
void UICharacterJoinDetailWindow::StandAside(float part) {
    constexpr float kValues = 0.48f;  // of an upright screen
    isUpright_ = Display::IsUpright();
    aside_ = part;
    const float below = isUpright_ ? kValues * part : 0;
    avatarDisplay->UpdateViewportRect({0, below, 1, 1 - below});
    avatarDisplay->UpdateCameraShift(Lerp(cameraShiftFrom.Get(), cameraShiftTo.Get(), isUpright_ ? 0 : part));
}
void UICharacterJoinDetailWindow::OnLateFrame() {
    if (Display::IsUpright() != isUpright_)  // the screen has been turned
        StandAside(aside_);
}

// ---- Its end

void UICharacterJoinDetailWindow::OnCloseParams() {
    BattlePowerNotificationModel::Get().UpdateEntityWaitForBattleFormationUpdate();
    if (isBeforeGet_ && !StoryMode::IsDramaMemories)
        CommonDialogManager::Open_Ok(TextOf("DIC_CHARACTER_JOIN_INHERITANCE_BUGED"),
                                     {this, &UICharacterJoinDetailWindow::Close});
    else
        Close();
}

static const FeatureGallery::Row kJoining{
    "Somebody joins", [] {
        constexpr std::uint64_t kSable = 60'000'000'503;
        const WindowManager::WindowAction<UICharacterJoinDetailWindow> setUp = [](UICharacterJoinDetailWindow& window) {
            window.SetUpCharacter(kSable, static_cast<std::uint32_t>(NorwendData::GENDER::FEMALE), true, true, false,
                                  nullptr, false, TalkKind::CharacterJoin);
        };
        WindowManager::CreateAndOpen(WindowIndex::CharacterJoinDetailWindow, {}, setUp);
    }};
