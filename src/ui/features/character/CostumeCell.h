#pragma once
#include <array>

#include "core/NorwendBehaviour.h"
#include "core/RemainingTimeControl.h"
#include "masterdata/Forward.h"

class Label;
class UICharacterOutfit;
class UIIcon;
class UIItemDataIcon;

// A look that a character may wear. A tap dresses the model in it; that one is marked, and the one that is worn.
class CostumeCell : public NorwendBehaviour {
public:
    Bound<Label> costumeName{"costumeName"};
    Bound<UIItemDataIcon> costumeIcon{"costumeIcon"};
    Bound<SceneObject> selectFrame{"selectFrame"}, equipedFrame{"equipedFrame"};
    Bound<SceneObject> enabledGroup{"enabledGroup", Absent}, disabledGroup{"disabledGroup"};  // owned or not

    void SetEquipped(bool isEquiped);
    void SetSelected(bool isSelected);
    bool IsSelected() const { return isSelected_; }
    bool IsEquiped() const { return isEquipped_; }
    bool IsPossenssion() const { return isPossessed_; }
    bool CanWear() const { return isPossessed_ && !isEquipped_; }
    virtual std::uint64_t Code() const = 0;

protected:
    void SetPossession(bool isPossenssion);
    Ref<UICharacterOutfit> outfitInfo_;

private:
    bool isEquipped_ = false, isSelected_ = false, isPossessed_ = false;
};

// What the character looks like at one of its rarities.
class RarityCostumeCell : public CostumeCell {
public:
    Bound<Label> ReleaseDescriptionLabel{"ReleaseDescriptionLabel", Absent};

    void Setup(UICharacterOutfit& outfitInfo, const NorwendData::CharacterData& rarityCostumeCharaData,
               std::int32_t ownedRarity);
    std::uint64_t Code() const override;
    std::int32_t Rarity() const;

private:
    void OnClickSelected();
    Handler onClickSelected_{"OnClickSelected", this, &RarityCostumeCell::OnClickSelected};
    Ptr<const NorwendData::CharacterData> charaData_;
};

// One that is sold, or was: with what it gives, and its price until it is owned.
class UIPremiumCostumeCell : public CostumeCell {
public:
    static constexpr std::size_t kAbilities = 6;

    Bound<SceneObject> expiredGroup{"expiredGroup"};                           // it isn't on sale
    BoundList<SceneObject> lineupDisplaySettings{"lineupDisplaySettings", 4};  // why it isn't, by the costume's type
    BoundList<SceneObject> abilityLabelRoot{"abilityLabelRoot", kAbilities};
    BoundList<Label> abilityLabel{"abilityLabel", kAbilities};
    Bound<Label> descriptionLabel{"descriptionLabel"};  // in place of abilities
    Bound<SceneObject> sellInfoRoot{"sellInfoRoot"};
    Bound<Label> priceLabel{"priceLabel"}, purchaseTimeLimitLabel{"purchaseTimeLimitLabel"};
    Bound<UIIcon> currencyIcon{"currencyIcon"};
    Setting<Color> ownedColor{"ownedColor"}, offeredColor{"offeredColor"};  // of what it gives, or would give

    void Setup(UICharacterOutfit& outfitInfo, const NorwendData::CostumeTableData& costumeData);
    std::uint64_t Code() const override;
    void OnClickSelected();

private:
    void OnWake() override;
    void OnFrame() override { timeCtrl_.Update(); }
    void SetupSellInfo();
    void ShowAbilityLabel();
    void ExpiredProcess();
    void OnTime(double secondsLeft);
    void OnClickPurchaseButton();
    void OpenShop();
    void OnShopClosed();
    static bool CanOpenShop();

    Handler onClickSelected_{"OnClickSelected", this, &UIPremiumCostumeCell::OnClickSelected},
        onClickPurchase_{"OnClickPurchaseButton", this, &UIPremiumCostumeCell::OnClickPurchaseButton, Absent};
    Ptr<const NorwendData::CostumeTableData> costumeData_;
    Norwend::Zoz::RemainingTimeControl timeCtrl_;
};
