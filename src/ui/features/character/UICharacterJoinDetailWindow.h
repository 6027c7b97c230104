#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "models/character/JoiningCharacter.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"
#include "world/effects/HeldEffect.h"

class ActionController;
class Label;
class UIAvatarComponent;
class UICharacterStats;

// Somebody joins the player: he arrives, says so until the player taps, and then shows what he is worth.
class UICharacterJoinDetailWindow : public WindowBase {
public:
    using TalkKind = Norwend::Models::TalkKind;
    using Character = Norwend::Models::CharacterInventoryInfo;

    // Without `characterInfo` it is somebody as the tables know him. `isBeforeGet`: the player only meets him.
    void SetUpCharacter(std::uint64_t characterCode, std::uint32_t gender, bool openFX, bool messageEnabled,
                        bool forceMercenary, const Shared<Character>& characterInfo, bool isBeforeGet,
                        TalkKind talkKind);
    // The same after an effect, which belongs to a prize; one without an effect begins at once.
    void SetupCharacterDelayWithEffect(std::uint32_t playCode, std::uint64_t characterCode, std::uint32_t gender,
                                       bool openFX, bool messageEnabled, const Shared<Character>& characterInfo);
    void Close() override;
    void Closed() override;

private:
    struct PlayEffectSetting {
        Setting<std::uint32_t> code{"code"};  // of the prize
        Setting<int> effectCode{"effectCode"};
        Setting<float> effectPlayTime{"effectPlayTime"};  // seconds until he is seen
    };
    void SetCharacter(std::uint64_t characterCode, std::uint32_t gender, const Shared<Character>& characterInfo);
    Routine Present(const PlayEffectSetting* effect);
    ActionController* Actions() const;  // null until his model is there
    void OnAvatarLoaded();
    void OnClickMessage() { isTapped_ = true; }
    void OnClickClose();

    Bound<UIAvatarComponent> avatarDisplay{"avatarDisplay"};
    Bound<SceneObject> messageObject{"messageObject"}, infoPanel{"infoPanel"};
    Bound<Label> messageLabel{"messageLabel"}, nameLabel{"nameLabel"};
    Bound<UICharacterStats> characterParamsView{"characterParamsView"};
    Setting<Vector2> cameraShiftFrom{"cameraShiftFrom"}, cameraShiftTo{"cameraShiftTo", {0.5f, 0}};
    Setting<float> charaMoveSec{"charaMoveSec", 0.4f};
    GroupList<PlayEffectSetting, 4> PlayEffectSettingList{"PlayEffectSettingList"};
    Handler onClickMessage_{"OnClickMessage", this, &UICharacterJoinDetailWindow::OnClickMessage, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UICharacterJoinDetailWindow::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::FieldMenu, WindowIndex::GameMenu,
                        WindowIndex::CharacterWindow, WindowIndex::ChatWindow, WindowIndex::InventoryWindow,
                        WindowIndex::ShopWindow, WindowIndex::QuestReward, WindowIndex::QuestRewardDetailWindow,
                        WindowIndex::StoryWindow, WindowIndex::CharacterLibraryDetailWindow, WindowIndex::LotteryWindow,
                        WindowIndex::LotteryPointShopWindow, WindowIndex::PresentBoxWindow}};

    Shared<Character> character_;
    bool isBeforeGet_ = false, isMessageWanted_ = true, isTapped_ = false;
    RoutineHandle presentation_;
    HeldEffect background_, arrival_;
};
