#include "UICharacterJoinDetailWindow.h"

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "masterdata/TextOf.h"
#include "models/character/DummyCharacter.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "sound/SoundManager.h"
#include "ui/features/character/CharacterFraming.h"
#include "ui/features/character/UICharacterStats.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/menu/FeatureGallery.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UICharacterJoinDetailWindow);

static constexpr const char* JoinActionPath = "Action/ACT_CHARA_JOIN";

void UICharacterJoinDetailWindow::SetUpCharacter(std::uint64_t characterCode, std::uint32_t gender, bool openFX,
                                                 bool messageEnabled, bool /*forceMercenary*/,
                                                 const Shared<Character>& characterInfo, bool isBeforeGet,
                                                 TalkKind /*talkKind*/) {
    isBeforeGet_ = isBeforeGet;
    isMessageWanted_ = messageEnabled;
    if (openFX)
        background_.Play({.id = Norwend::EffectID::EvolutionEffect, .loop = true});
    SetCharacter(characterCode, gender, characterInfo);
    presentation_ = Start(Present(nullptr));
}

void UICharacterJoinDetailWindow::SetupCharacterDelayWithEffect(std::uint32_t playCode, std::uint64_t characterCode,
                                                                std::uint32_t gender, bool openFX, bool messageEnabled,
                                                                const Shared<Character>& characterInfo) {
    SetUpCharacter(characterCode, gender, openFX, messageEnabled, false, characterInfo, false, TalkKind::CharacterJoin);
    for (const auto& effect : PlayEffectSettingList)
        if (effect.code == playCode && effect.effectCode) {
            presentation_.Stop();
            presentation_ = Start(Present(&effect));
        }
}

void UICharacterJoinDetailWindow::SetCharacter(std::uint64_t characterCode, std::uint32_t gender,
                                               const Shared<Character>& characterInfo) {
    presentation_.Stop();
    isTapped_ = false;
    character_ = characterInfo ? characterInfo : Shared<Character>::Make(MakeDummyCharacter(characterCode, gender));
    UIUtility::SetActive(messageObject, false);
    UIUtility::SetActive(infoPanel, false);
    nameLabel->text = character_->Name;
    avatarDisplay->OnAvatarLoaded = {this, &UICharacterJoinDetailWindow::OnAvatarLoaded};
    avatarDisplay->UpdateCameraShift(cameraShiftFrom);
    avatarDisplay->BuildAvatar({.Index = 1,
                                .CharacterCode = character_->ItemCode,
                                .AddActionPath = JoinActionPath,
                                .Avatar = character_->Avatars,
                                .Weapons = character_->EquipmentIds},
                               {}, true);
}

void UICharacterJoinDetailWindow::OnAvatarLoaded() {
    const auto& data = OrEmpty(character_->Data);
    FrameCharacter(*avatarDisplay, data, data.personData);
}
ActionController* UICharacterJoinDetailWindow::Actions() const {
    const auto& built = avatarDisplay->BuildedAvatarModel;
    return built && built->Model ? built->Model->FindBelow<ActionController>(true) : nullptr;
}

// Whatever is missing, the player gets to the panel and out of here.
Routine UICharacterJoinDetailWindow::Present(const PlayEffectSetting* effect) {
    constexpr double kLongestLoad = 5, kLongestArrival = 5;
    const bool isThere = co_await Until([this] { return Actions() != nullptr; }, kLongestLoad);
    if (isThere && effect) {
        const Ref<SceneObject> model = avatarDisplay->BuildedAvatarModel->Model;
        model->SetActive(false);
        arrival_.Play({.id = effect->effectCode, .loop = true, .position = model->Position()});
        co_await Seconds(effect->effectPlayTime);
        UIUtility::SetActive(model, true);
    }
    SoundManager::OneShotSE(Sound::SEID::MonsterJoin);
    if (auto* actions = Actions(); actions && actions->StartAction(ACTION_ID::B_CHARACTER_JOIN_ST)) {
        co_await Until([this] { return !Actions() || Actions()->IsActionDone(); }, kLongestArrival);
        if (Actions())
            Actions()->StartAction(ACTION_ID::B_CHARACTER_JOIN_LP);
    }
    SoundManager::OneShotSE(Sound::SEID::WindowOpen);
    if (isMessageWanted_) {
        messageLabel->text = FormatText(TextOf("DIC_BATTLE_CHARACTER_JOIN_MESSAGE_FORMAT1"), character_->Name);
        messageObject->SetActive(true);
        co_await Until([this] { return isTapped_; });
        messageObject->SetActive(false);
    }
    infoPanel->SetActive(true);
    characterParamsView->SetUp(character_, UICharacterStats::AbilityCharacterType::NewCharacter, false, false);
    for (float passed = 0; passed < charaMoveSec; passed += Time::Delta()) {
        const float way = passed / charaMoveSec;
        avatarDisplay->UpdateCameraShift(cameraShiftFrom.Get() + (cameraShiftTo.Get() - cameraShiftFrom.Get()) * way);
        co_await NextFrame();
    }
    avatarDisplay->UpdateCameraShift(cameraShiftTo);
}

void UICharacterJoinDetailWindow::OnClickClose() {
    BattlePowerNotificationModel::Get().UpdateEntityWaitForBattleFormationUpdate();
    if (!isBeforeGet_ || UIDrama::IsDramaMemories)
        return Close();
    CommonDialogManager::Open_Ok(TextOf("DIC_CHARACTER_JOIN_INHERITANCE_BUGED"),
                                 {this, &UICharacterJoinDetailWindow::Close});
}

void UICharacterJoinDetailWindow::Close() {
    presentation_.Stop();
    background_.End();
    arrival_.End();
    WindowManager::Close(WindowIndex::SkillDetailWindow);
    WindowBase::Close();
    avatarDisplay->UnloadAvatar();
}
void UICharacterJoinDetailWindow::Closed() {
    WindowBase::Closed();
    ClearAction();
}

static const FeatureGallery::Row kJoining{
    "Somebody joins", [] {
        constexpr std::uint64_t kSomebody = 60'000'000'704;
        using Window = UICharacterJoinDetailWindow;
        WindowManager::CreateAndOpen<Window>(WindowIndex::CharacterJoinDetailWindow, {}, [](Window& window) {
            window.SetUpCharacter(kSomebody, 0, true, true, false, nullptr, false, Window::TalkKind::CharacterJoin);
        });
    }};
