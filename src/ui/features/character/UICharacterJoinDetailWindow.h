/*
 * Declares a window that stages the arrival of one character, optionally after an effect that is
 * played first. Both public entries take the character's code, gender and record, while the
 * private routines receive the choices for one run bundled in a Scene. Input reaches the running
 * scene through a flag instead of a direct call. The effects and the routine handle are members,
 * so that they outlast the call that set them.
 */
#pragma once
#include "core/WindowIndex.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/character/JoiningCharacter.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"
#include "world/effects/HeldEffect.h"

class ActionController;
class Animation;
class CharacterParams;
class Label;
class UIAvatarComponent;

// A character joins the player: it arrives, and says so until a touch; then it steps aside for what it is worth.
class UICharacterJoinDetailWindow : public WindowBase {
public:
    using TalkKind = Norwend::Models::TalkKind;
    using Character = Norwend::Models::CharacterInventoryInfo;
    static constexpr const char* JoinActionPath = "Action/ACT_CHARA_JOIN";

    struct PlayEffectSetting {  // what is played before the character is seen, by the code of what the player has drawn
        Setting<unsigned> code{"code"};
        Setting<int> effectCode{"effectCode"};
        Setting<float> effectPlayTime{"effectPlayTime"};
    };
    GroupList<PlayEffectSetting, 4> PlayEffectSettingList{"PlayEffectSettingList"};
    Setting<Vector2> cameraShiftFrom{"cameraShiftFrom"}, cameraShiftTo{"cameraShiftTo", {0.5f, 0}};
    Setting<float> charaMoveSec{"charaMoveSec", 0.5f};
    Bound<UIAvatarComponent> avatarDisplay{"avatarDisplay"};
    Bound<SceneObject> messageObject{"messageObject"};
    Bound<Label> messageLabel{"messageLabel"};
    Bound<CharacterParams> characterParams{"characterParams"};
    Bound<Animation> infoPanelAnimation{"infoPanelAnimation"};

    // Somebody whom the player doesn't own yet comes without a record; `isBeforeGet`: he will, a little later.
    void SetUpCharacter(std::uint64_t characterCode, std::uint32_t gender, bool openFX, bool messageEnabled,
                        bool forceMercenary, const Shared<Character>& characterInfo, bool isBeforeGet,
                        TalkKind talkKind);
    // Unlike SetUpCharacter it takes no TalkKind and no isBeforeGet, but a code that stands for
    // what is played beforehand. A Scene that isn't told otherwise has the kind CharacterJoin.
    void SetupCharacterDelayWithEffect(std::uint32_t playCode, std::uint64_t characterCode, std::uint32_t gender,
                                       bool openFX, bool messageEnabled, bool forceMercenary,
                                       const Shared<Character>& characterInfo);

private:
    // The choices for one run. Play and ShowModel take it by value, so each routine keeps its own
    // copy across its waits; a reference could dangle once the caller's Scene is gone. With the
    // defaults there is neither light nor message, and the effect code is 0.
    struct Scene {
        bool hasLight = false, hasMessage = false;
        TalkKind talkKind = TalkKind::CharacterJoin;
        int effectCode = 0;  // before it
        float effectPlayTime = 0;
    };
    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void Begin(std::uint64_t characterCode, std::uint32_t gender, const Shared<Character>& characterInfo,
               const Scene& scene);
    Routine Play(Scene scene);
    Routine ShowModel(Scene scene);
    Routine MoveAside();
    void StandAside(float part);
    void OnLateFrame() override;
    void TakeIntoView(EffectController& effect);
    void LoadAvatar();
    ActionController* Actions() const;
    // A tap does nothing by itself: it leaves a mark that stays set until something clears it.
    // Code that waits for a new tap must therefore reset the mark first, or an earlier tap ends
    // the wait at once.
    void OnTap() { isTapped_ = true; }
    void OnCloseParams();
    // The back button counts as a tap on the scene: it is bound to OnTap and doesn't close the
    // window from here.
    BackHandler onBack_{"OnBackButtonEvent", this, &UICharacterJoinDetailWindow::OnTap, Absent};

    WhileShown screen_{
        this,
        {ScreenState::EffectBlur, WindowIndex::FieldMenu, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
         WindowIndex::ChatWindow, WindowIndex::InventoryWindow, WindowIndex::ShopWindow, WindowIndex::QuestReward,
         WindowIndex::QuestRewardDetailWindow, WindowIndex::StoryWindow, WindowIndex::CharacterLibraryDetailWindow,
         WindowIndex::LotteryWindow, WindowIndex::LotteryPointShopWindow, WindowIndex::PresentBoxWindow}};
    Shared<Character> CharacterInfo_;
    HeldEffect background_, delayedEffect_;
    RoutineHandle scene_;
    bool isBeforeGet_ = false, isLoaded_ = false, isTapped_ = false;
    bool isUpright_ = false;  // as which screen the character stands there
    float aside_ = 0;
};
