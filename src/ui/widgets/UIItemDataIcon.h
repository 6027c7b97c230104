#pragma once
#include <optional>

#include "UIIcon.h"
#include "engine/Event.h"
#include "engine/Signal.h"
#include "engine/Widget.h"
#include "masterdata/IconData.h"
#include "masterdata/Views.h"

class HitBox;
class Label;
class UIHonorIcon;
class UIRarityStarsTable;

namespace NorwendData {
struct ShopTabLineUpItemData;
}

// The parts of an item's icon, from the back to the front. What a layout leaves out is never shown.
class UIItemDataIconSettings : public NorwendBehaviour {
public:
    Bound<Widget> rootWidget{"rootWidget", Absent};
    Bound<Sprite> backgroundSprite{"backgroundSprite"}, animaBackgroundSprite{"animaBackgroundSprite", Absent},
        anima2BackgroundSprite{"anima2BackgroundSprite", Absent},
        conversionEquipmentBackground{"conversionEquipmentBackground", Absent};
    Bound<UIIcon> uiIcon{"uiIcon"};
    Bound<UIHonorIcon> honorIcon{"honorIcon", Absent};  // in place of the picture of a title
    Bound<Sprite> animaCoreFrameSprite{"animaCoreFrameSprite", Absent},
        anima2CoreFrameSprite{"anima2CoreFrameSprite", Absent};
    Bound<Sprite> lockIconSprite{"lockIconSprite"}, leaderIconSprite{"leaderIconSprite"},
        teamIconSprite{"teamIconSprite"}, equipmentIconSprite{"equipmentIconSprite"},
        kvbEquipmentIconSprite{"kvbEquipmentIconSprite"},
        equipmentNotSynthesizableIconSprite{"equipmentNotSynthesizableIconSprite"},
        onlyDisplayEquipmentIconSprite{"onlyDisplayEquipmentIconSprite"};
    Bound<UIRarityStarsTable> rarityStarsTable{"rarityStarsTable"};
    Bound<Label> levelLabel{"levelLabel"}, conversionEquipmentLevelLabel{"conversionEquipmentLevelLabel", Absent};
    Bound<Label> possessionCountLabel{"possessionCountLabel"},
        possessionCountMultiplayLabel{"possessionCountMultiplayLabel", Absent}, receiveCountLabel{"receiveCountLabel"},
        receiveCountMultiplayLabel{"receiveCountMultiplayLabel", Absent}, selectNumberLabel{"selectNumberLabel"};
    Bound<Sprite> selectNumberSprite{"selectNumberSprite", Absent};
    Bound<SceneObject> manuallySelectFrame{"manuallySelectFrame", Absent},
        warningObjectRoot{"warningObjectRoot", Absent}, restrictionRoot{"restrictionRoot", Absent},
        ArrowLightFrame{"ArrowLightFrame", Absent};
    Bound<Sprite> ArrowUpSprite{"ArrowUpSprite", Absent}, ArrowDownSprite{"ArrowDownSprite", Absent};
    Bound<UIIcon> ownerCharacterIcon{"ownerCharacterIcon", Absent};
    Bound<HitBox> iconCollider{"iconCollider", Absent};
    Setting<Color> normalColor{"normalColor"}, maxLevelColor{"maxLevelColor", {0, 1, 0, 1}};

    Callback<> onClick;
    void OnClick() override { onClick(); }

    void SetDepths(int start);
    void ShowPicture(const NorwendData::INorwendItemData& item, UIIconSettings::Size size, bool isQuestionMark);
    void SetupBackground(int rarity);
    void SetupOwnerIcon(std::uint64_t itemCode, UIIconSettings::Size size);
    void SetupOnlyWithIcon(const NorwendData::IconData& icon, UIIconSettings::Size size, int startDepth);
    void SetupLevel(int level, bool isMaximumLevel);
    void SetupConversionEquipmentLevel(std::uint32_t level);
    void SetupPossessionCount(std::uint32_t count);
    void SetupReceiveCount(std::uint32_t count);
    void SetupSelectNumber(int number);
    void ShowArrow(int state);  // below 0: down, above 0: up

    void ShowOwnerIcon(const NorwendData::IconData* icon, UIIconSettings::Size size);
};

// The icon of anything that has an item code: in nearly every window. It keeps what it should show; the parts are made
// at the first use and follow each change from then on.
//
//     icon->ShowLevel = true;
//     icon->SetupWithLevel(ItemTableHelper::GetItemData(code), level);
class UIItemDataIcon : public NorwendBehaviour {
public:
    // A part that is shown or not; a change is seen at once.
    class Switch : public Setting<bool> {
    public:
        using Setting::Setting;
        Switch& operator=(bool on) {
            Setting::operator=(on);
            static_cast<UIItemDataIcon*>(owner)->ApplySwitches();
            return *this;
        }
    };
    Switch ShowRarity{"showRarity", true}, ShowBackground{"showBackground", true}, ShowIcon{"showIcon", true};
    Switch ShowLockIcon{"showLockIcon"}, ShowLeaderIcon{"showLeaderIcon"}, ShowTeamIcon{"showTeamIcon"},
        ShowEquipmentIcon{"showEquipmentIcon"}, ShowKVBEquipmentIcon{"showEquipmentIconForKVB"},
        ShowEquipmentNotSynthesizableIcon{"showEquipmentNotSynthesizableIcon"},
        ShowOnlyDisplayEquipmentIcon{"showOnlyDisplayEquipmentIcon"};
    Switch ShowLevel{"showLevel"}, ShowCollider{"showCollider"}, ShowAnimaBackground{"showAnimaBackground"},
        ShowAnima2Background{"showAnima2Background"};
    Switch ShowPossessionCount{"showPossessionCount"}, ShowReceiveCount{"showReceiveCount"},
        ShowSelectNumber{"showSelectNumber"}, ShowManuallySelectFrame{"showManuallySelectFrame"};
    Switch IsActiveDragScrollView{"isActiveDragScrollView", true};  // a drag on the icon scrolls its list

    Setting<int> startDepth{"startDepth"};
    Setting<UIIconSettings::Size> iconSize{"iconSize"};
    Setting<bool> isPreferenceAnima{"isPreferenceAnima"};  // anima get their own background
    // Parts of its own in place of the usual ones: a copy of them, or, to avoid the creation, themselves.
    Bound<UIItemDataIconSettings> itemDataIconSettings{"itemDataIconSettings", Absent};
    Setting<bool> shouldAvoidCreation{"shouldAvoidCreation"};
    Signal onClick{"onClick"};  // empty: a click opens the details
    bool IsShowQuestionMark = false, IsBackgroundRarityInfluenced = true;
    std::optional<Norwend::Zoz::WindowIndex> PrevWindow;  // opens again when the details are closed
    Event<> OnOpenDetailWindowAction;
    Func<bool> ShowWarningObjectFunc;

    void Setup(const NorwendData::INorwendItemData& item, bool isAcquirable = false);
    void SetupWithLevel(const NorwendData::INorwendItemData& item, int level, bool isAcquirable = false);
    void SetupWithPossessionCount(const NorwendData::INorwendItemData& item, std::uint32_t count);
    void SetupWithReceiveCount(const NorwendData::INorwendItemData& item, std::uint32_t count);
    void SetupOnlyIcon(const NorwendData::IconData& icon) { Setup(icon, 0); }
    void Setup(const NorwendData::IconData& icon, int rarity);
    void Setup(const NorwendData::ShopTabLineUpItemData& row, std::optional<int> rarity = {});
    virtual void Clear();

    void SetupLevel(bool enable, int level, bool isMaxLevel);
    void SetupSelectNumber(int number);
    void SetArrowState(int state);
    void CreateOwnerIcon(std::uint32_t iconType, std::uint32_t iconCode);  // until the next setup
    void ShowWarningObject(bool show);
    void SetSerial(std::uint32_t serial) { serial_ = serial; }

    const NorwendData::INorwendItemData& ItemData() const { return item_; }
    UIItemDataIconSettings* GetSetting() const { return setting_.Get(); }
    void OpenDetailWindow();
    void OpenQuestRewardDetailWindow();
    void OpenDetailWindowForLottery();

private:
    void OnWake() override;
    void OnDefaultBuild() override;
    void OnClickIcon();
    void OnLoad(Shared<Prefab> prefab);
    void Adopt(UIItemDataIconSettings* setting);
    void Begin(const NorwendData::INorwendItemData& item, std::uint64_t ownerCode);
    void SetConversion(const NorwendData::INorwendItemData& item);
    void LoadAndApply();
    void Apply();
    void ApplySwitches();

    NorwendData::INorwendItemData item_;
    std::shared_ptr<const NorwendData::IconData> ownIcon_;  // where the item has none of its own
    std::uint64_t ownerCode_ = 0;                           // of the item that the small character icon belongs to
    std::optional<int> level_, selectNumber_;
    bool isMaxLevel_ = false, isAcquirable_ = false;
    std::optional<std::uint32_t> conversionLevel_, possessionCount_, receiveCount_;
    int arrowState_ = 0;
    std::uint32_t serial_ = 0;
    Ref<UIItemDataIconSettings> setting_;
    Norwend::Zoz::LoadHandle<Prefab> load_;
};
