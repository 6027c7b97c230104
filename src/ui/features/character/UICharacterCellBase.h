#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/InventoryFilterModel.h"

class Button;
class DragForwarder;
class HoldPressButton;
class Label;
class ProgressBar;
class ScrollView;
class Sprite;
class Toggle;
class UICostIcon;
class UIElementIcon;
class UIHeightTypeIcon;
class UIItemDataIcon;
class UINotificationBadgeController;
class UIRaceIcon;
class UIRollIcon;
class UIStringBadgeController;

namespace NorwendData {
struct MobData;
}

// A character in any list. Its list makes it, fills it by one of the Setup functions, and fills it again for somebody
// else; a layout leaves out what it doesn't want to show.
//
//     cell->Setup(character, isInTeam, {.isSelected = character == chosen, .scroll = list, .onTap = {this,
//     &X::OnTap}});
class UICharacterCellBase : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using eIconDisp = Norwend::Models::InventoryFilterModel::eIconDisp;
    using OnTapHandler = Callback<UICharacterCellBase&>;

    Bound<UIItemDataIcon> itemDataIcon{"itemDataIcon"};
    Bound<DragForwarder> dragScrollView{"dragScrollView", Absent};
    Bound<Toggle> toggle{"toggle", Absent};  // is on while the character is chosen
    Bound<SceneObject> trainingIcon{"trainingIcon", Absent};
    Bound<UIStringBadgeController> newBadgeController{"newBadgeController", Absent};
    Bound<UINotificationBadgeController> notificationBadgeController{"notificationBadgeController", Absent},
        buffBadgeController{"buffBadgeController", Absent};
    Bound<SceneObject> mercenaryFrame{"mercenaryFrame", Absent}, legendFrame{"legendFrame", Absent};
    Bound<UIElementIcon> elementIcon{"elementIcon", Absent}, elementMobIcon{"elementMobIcon", Absent};
    Bound<UIRollIcon> roleIcon{"roleIcon", Absent};
    Bound<UICostIcon> costIcon{"costIcon", Absent};
    Bound<SceneObject> stanimaContainer{"stanimaContainer", Absent};
    Bound<ProgressBar> staminaBar{"staminaBar", Absent};
    Bound<SceneObject> moreThanFull{"moreThanFull", Absent};  // over the bar: it has eaten more than it needs
    Bound<Sprite> staminaStatusMask{"staminaStatusMask", Absent}, staminaBarSprite{"staminaBarSprite", Absent};
    Setting<Color> staminaBarDefaultColor{"staminaBarDefaultColor", Color::White()},
        staminaBarLimitColor{"staminaBarLimitColor", {1, 0, 1, 1}};  // more than the character needs
    Bound<Button> restoreStaminaButton{"restoreStaminaButton", Absent};
    Bound<SceneObject> lowStaminaObject{"lowStaminaObject", Absent}, noStaminaObject{"noStaminaObject", Absent};
    Bound<SceneObject> inBattlePartyObject{"inBattlePartyObject", Absent},
        selectedServantObject{"selectedServantObject", Absent}, grayoutFilterObject{"grayoutFilterObject", Absent};
    Bound<HoldPressButton> holdPressButton{"holdPressButton", Absent};

    Shared<Character> characterInfo;                     // null: an empty place, or somebody who isn't owned
    Func<bool, const Character&> ShowWarningObjectFunc;  // the icon warns of him
    bool IsCollectByLibrary = false;                     // what the collection hasn't opened is a question mark

    // ---- Filling
    struct Place {  // in a list whose player chooses
        bool isSelected = false;
        ScrollView* scroll = nullptr;
        int toggleGroup = 0;
        OnTapHandler onTap{};
        std::optional<bool> isReplay{};  // of others: without their stamina
    };
    void Setup(const Shared<Character>& character, std::optional<bool> isInTeam = {});
    void Setup(const Shared<Character>& character, bool isInTeam, const Place& place);
    void SetUp(const NorwendData::CharacterData& data, const OnTapHandler& onTap);  // nobody needs to own it
    virtual void SetUpEnemy(const NorwendData::MobData& mob, bool isLeader);
    virtual void ResetData();
    virtual void SetupCharacter(const Shared<Character>& character);
    void LoadIcon() { LoadIcon(characterInfo); }
    void LoadIcon(const Shared<Character>& character);

    // ---- What it shows besides
    void UpdateIconShowStatus(eIconDisp mark);  // one mark, as the player has chosen for his lists
    void SetTeamIcon(bool isInTeam) { isTeamIconActive_ = isInTeam; }  // seen at the next choice of the mark
    bool isInTeam() const { return isTeamIconActive_; }
    void SetTrainingIcon(bool active);
    void SetLeaderIcon(bool active);
    void ShowArrow(int arrowState);
    void ShowLowStaminaObject(bool show);                  // false: nobody is warned
    virtual void ChangeDisplayType(bool isColosseumType);  // with the stamina, or without
    void PreparationShowBossCharacter();
    void ShowGrayOutFilter(bool show);

    // ---- Taps
    void SetButtonActive(bool active);
    void SetHoldButtonActive(bool active);
    void SetScrollView(ScrollView* scroll);
    void AddOnTap(const OnTapHandler& onTap) { onTap_ += onTap; }
    void ClearOnTapEvent();
    void CountEveryTap();  // for layouts with a button: none switches the cell on
    void OnClickRestoreStaminaButton();
    // A touch on the mark of an enemy tells what it resists.
    void SetConditionResistInfoAction(Ptr<const NorwendData::MobData> mob, bool showStatus, std::uint32_t level);
    void OnClickConditionResistInfo() { showConditionResistInfo_(); }

    // ---- Badges: texts that take turns with each other and with a red dot
    enum class BadgeText { New, Evolvable, Campaign };
    void UpdateNewBadge();
    void UpdateEvolvableBadge();
    void UpdateCampaignBadge();
    void UpdateLimitBreakableBadge();
    void UpdateNotificationBadge(bool active);
    void UpdateBuffBadge(bool active, bool force = false);
    void ClearBadge();
    void ActivateTextBadge();  // after the updates

protected:
    void OnShown() override;
    void OnHidden() override;
    virtual void ShowCharacterInfo() {}  // after a long press
    void ShowEnemyIcon(const NorwendData::MobData& mob, bool isLeader);

private:
    void OnTap() { onTap_(*this); }
    void OnTapToggle();
    Handler callOnTap_{"OnTap", this, &UICharacterCellBase::OnTap, Absent},
        callOnTapToggle_{"OnTapToggle", this, &UICharacterCellBase::OnTapToggle, Absent},
        callRestore_{"OnClickRestoreStaminaButton", this, &UICharacterCellBase::OnClickRestoreStaminaButton, Absent},
        callResist_{"OnClickConditionResistInfo", this, &UICharacterCellBase::OnClickConditionResistInfo, Absent};

    void ShowIcons(const NorwendData::CharacterData& data);
    void HideBadges();
    void ShowStamina();
    Routine RefreshStamina();
    bool IsWarned();
    bool CanShowBadges() const;
    void SetBadgeText(BadgeText text, bool isWanted);
    void ShowBadgeOfTurn();
    void OnStartBadgeAnimation();

    OnTapHandler onTap_;
    Norwend::Models::CharacterStamina stamina_;
    RoutineHandle refreshStamina_;
    bool isTeamIconActive_ = false, warnsOfStamina_ = true;
    Callback<> showConditionResistInfo_;
    std::vector<BadgeText> badgeTexts_;
    bool isNotificationWanted_ = false;  // takes its turn after the texts
    std::size_t badgeTurn_ = 0;
    std::uint32_t badgePulses_ = 0;  // of this turn
    bool activatesBadgeWhenShown_ = false;
};
