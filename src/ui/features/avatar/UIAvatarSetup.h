#pragma once
#include <array>

#include "core/constants/InputName.h"
#include "field/managers/AvatarSetupBlockManager.h"
#include "ui/features/avatar/UIAvatarItemCell.h"
#include "ui/windows/WindowBase.h"

class CharacterZoomCamera;
class InputField;
class Label;
class UIRollIcon;
namespace Norwend::Models {
class UserFlagCategory;
}

// Gives an avatar its name and its look. The avatar stands behind it, and changes with each choice.
class UIAvatarSetup : public WindowBase {
public:
    using Avatar = Norwend::Zoz::AvatarSetupBlockManager::CharacterAvatar;

    void Initialize(Avatar& avatar);
    Callback<const Avatar&> OnAvatarSetupCompletedAction;  // the player is content with it
    Callback<> OnAvatarSetupCanceledAction;
    void Close() override;

    // The server has the player's choice. Whoever sent it says when that is over.
    bool IsWaitingCreateAccount() const { return isWaitingCreateAccount_; }
    void SetIsWaitingCreateAccount(bool isWaiting);
    static std::uint32_t InputNameMaxLength();

private:
    using Item = NorwendData::AvatarItemData;
    using Part = NorwendData::AVATAR_PART;
    struct Choice {
        Part part;
        std::uint64_t Norwend::Zoz::AvatarSetupBlockManager::Parameters::*value;
        std::size_t worn;  // where the owned avatar has it
    };
    static const std::array<Choice, 4> kChoices;

    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void Open() override;

    void ShowInformation();
    void ShowName();
    Routine MakeCells();
    void OnItemSelected(UIAvatarItemCell& cell);
    void OnCellClicked(UIAvatarItemCell& cell);
    void ShowUnlockForm(Ptr<const Item> item);
    void OnFlagUpdated(Norwend::Models::UserFlagCategory& category);
    bool IsLocked(const Item& item) const;
    bool IsLockedChoice(const Choice& choice) const;
    std::uint64_t Kept(const Choice& choice) const;
    void RevertSelectedLockedAvatarItem();

    void OnClickOK();
    void OnClickClose();
    void OnClickPurchase();
    void OnClickNextAvatar();
    void OnClickPreviousAvatar();
    void OnClickNameInfoButton();
    void OnUpdateNameField();
    void OnClickRoleIcon() { ShowBalloon(true); }
    void OnClickSkillIcon() { ShowBalloon(false); }
    void ShowBalloon(bool isRole);
    void ResetBalloon();

    Bound<InputField> InputName{"InputName"};
    BoundList<SceneObject> lists{"lists", 4};  // in the order of kChoices
    Bound<Label> avatarDescription{"avatarDescription"}, balloonRoleLabel{"balloonRoleLabel"},
        balloonSkillLabel{"balloonSkillLabel"}, lockedAvatarItemName{"lockedAvatarItemName"},
        lockedAvatarItemPriceLabel{"lockedAvatarItemPriceLabel"};
    Bound<SceneObject> objBalloonRole{"objBalloonRole"}, objBalloonSkill{"objBalloonSkill"},
        nameInfoButton{"nameInfoButton"}, lockedAvatarItemRoot{"lockedAvatarItemRoot"},
        waitCreateAccountDialog{"waitCreateAccountDialog"}, nextAvatarButton{"nextAvatarButton"},
        previousAvatarButton{"previousAvatarButton"};
    Bound<UIRollIcon> roleIcon{"roleIcon"};
    Bound<UIIcon> skillIcon{"skillIcon"}, lockedAvatarItemIcon{"lockedAvatarItemIcon"},
        lockedAnotherGenderAvatarItemIcon{"lockedAnotherGenderAvatarItemIcon"},
        lockedAvatarItemCurrencyIcon{"lockedAvatarItemCurrencyIcon"};
    Template<UIAvatarItemCell> AvatarItemCellTemplate{"AvatarItemCellTemplate"};
    Setting<float> baloonDeleteMaxTime{"baloonDeleteMaxTime", 5.0f};

    Handler onClickOK_{"OnClickOK", this, &UIAvatarSetup::OnClickOK};
    BackHandler onClickClose_{"OnClickClose", this, &UIAvatarSetup::OnClickClose};
    Handler onClickPurchase_{"OnClickPurchase", this, &UIAvatarSetup::OnClickPurchase};
    Handler onClickNextAvatar_{"OnClickNextAvatar", this, &UIAvatarSetup::OnClickNextAvatar};
    Handler onClickPreviousAvatar_{"OnClickPreviousAvatar", this, &UIAvatarSetup::OnClickPreviousAvatar};
    Handler onClickNameInfoButton_{"OnClickNameInfoButton", this, &UIAvatarSetup::OnClickNameInfoButton};
    Handler onUpdateNameField_{"OnUpdateNameField", this, &UIAvatarSetup::OnUpdateNameField};
    Handler onClickRoleIcon_{"OnClickRoleIcon", this, &UIAvatarSetup::OnClickRoleIcon};
    Handler onClickSkillIcon_{"OnClickSkillIcon", this, &UIAvatarSetup::OnClickSkillIcon};

    Ref<Avatar> avatar_;
    Ref<CharacterZoomCamera> zoomCamera_;
    Ref<UIAvatarItemCell> lockedCell_;  // which could be bought
    RoutineHandle setUp_;
    bool isWaitingCreateAccount_ = false;
    float balloonLeft_ = 0;  // seconds
};
