#pragma once
#include "core/NorwendBehaviour.h"
#include "models/inventory/InventoryFilterModel.h"

class Button;

// A panel that edits one of the player's filters. Each group has a button for every value behind a first one for all of
// them; what is chosen counts only once it is saved.
class UIInventoryFilterBase : public NorwendBehaviour {
public:
    using Model = Norwend::Models::InventoryFilterModel;
    using IFilter = Norwend::Models::IFilter;

    BoundList<Button> attributeButtons{"attributeButtons", 0}, roleButtons{"roleButtons", 0},
        raceButtons{"raceButtons", 0}, rarityButtons{"rarityButtons", 0}, equipTypeButtons{"equipTypeButtons", 0};
    std::int32_t AttributeFilter = 0, RoleFilter = 0, RaceFilter = 0, RarityFilter = 0, EquipTypeFilter = 0;

    virtual void Setup(const IFilter& filter) = 0;
    virtual void Save() = 0;  // to the model
    virtual void ResetFilter() = 0;
    virtual Shared<IFilter> Duplicate() const = 0;  // what is chosen now
    bool Equal(const IFilter& other) const { return Duplicate()->Equal(other); }

    // Of any group: a click on one of its buttons, and how they show what is chosen.
    static void Choose(const BoundList<Button>& buttons, std::int32_t& chosen, std::int32_t all);
    static void Refresh(const BoundList<Button>& buttons, std::int32_t chosen);
    static constexpr std::int32_t AllUpTo(int value) { return (1 << value) - 1; }

protected:
    void RefreshButtonAll();
    virtual Model::eRarityFilter HighestRarity() const { return Model::eRarityFilter::Six; }  // that there is

private:
    void OnClickAttributeIcon();
    void OnClickRoleIcon();
    void OnClickRaceIcon();
    void OnClickRarityIcon();
    void OnClickEquipType();
    Handler onClickAttributeIcon_{"OnClickAttributeIcon", this, &UIInventoryFilterBase::OnClickAttributeIcon, Absent};
    Handler onClickRoleIcon_{"OnClickRoleIcon", this, &UIInventoryFilterBase::OnClickRoleIcon, Absent};
    Handler onClickRaceIcon_{"OnClickRaceIcon", this, &UIInventoryFilterBase::OnClickRaceIcon, Absent};
    Handler onClickRarityIcon_{"OnClickRarityIcon", this, &UIInventoryFilterBase::OnClickRarityIcon, Absent};
    Handler onClickEquipType_{"OnClickEquipType", this, &UIInventoryFilterBase::OnClickEquipType, Absent};
};

class UIEquipmentFilter : public UIInventoryFilterBase {
public:
    void Setup(const IFilter& filter) override;
    void Save() override { Model::Get().Equipment = Chosen(); }
    void ResetFilter() override { Setup(Model::EquipmentFilter()); }
    Shared<IFilter> Duplicate() const override { return Chosen().Duplicate(); }
    Model::EquipmentFilter Chosen() const;
};

class UIAnimaFilter : public UIInventoryFilterBase {
public:
    void Setup(const IFilter& filter) override;
    void Save() override { Model::Get().Anima = Chosen(); }
    void ResetFilter() override { Setup(Model::AnimaFilter()); }
    Shared<IFilter> Duplicate() const override { return Chosen().Duplicate(); }
    Model::AnimaFilter Chosen() const;
};

class UIEquipmentShopFilter : public UIInventoryFilterBase {
public:
    void Setup(const IFilter& filter) override;
    void Save() override { Model::Get().EquipmentShop = Chosen(); }
    void ResetFilter() override { Setup(Model::EquipmentShopFilter()); }
    Shared<IFilter> Duplicate() const override { return Chosen().Duplicate(); }
    Model::EquipmentShopFilter Chosen() const;
};

class UIPremiumShopFilter : public UIInventoryFilterBase {
public:
    Bound<Button> otherButton{"otherButton"};
    std::int32_t OtherFilter = 0;  // 0: other things, too

    void Setup(const IFilter& filter) override;
    void Save() override { Model::Get().PremiumShop = Chosen(); }
    void ResetFilter() override { Setup(Model::PremiumShopFilter()); }
    Shared<IFilter> Duplicate() const override { return Chosen().Duplicate(); }
    Model::PremiumShopFilter Chosen() const;

private:
    void OnClickOther();
    Handler onClickOther_{"OnClickOther", this, &UIPremiumShopFilter::OnClickOther, Absent};
};

class UIVotingItemShopFilter : public UIInventoryFilterBase {
public:
    void Setup(const IFilter& filter) override;
    void Save() override { Model::Get().VotingItemShop = Chosen(); }
    void ResetFilter() override { Setup(Model::VotingItemShopFilter()); }
    Shared<IFilter> Duplicate() const override { return Chosen().Duplicate(); }
    Model::VotingItemShopFilter Chosen() const;
};

class UINorwendPartsFilter : public UIInventoryFilterBase {
public:
    BoundList<Button> norwendPartsButtons{"norwendPartsButtons", 0};
    std::int32_t NorwendPartsFilter = 0;

    void Setup(const IFilter& filter) override;
    void Save() override { Model::Get().Parts = Chosen(); }
    void ResetFilter() override { Setup(Model::NorwendPartsFilter()); }
    Shared<IFilter> Duplicate() const override { return Chosen().Duplicate(); }
    Model::NorwendPartsFilter Chosen() const;

private:
    Model::eRarityFilter HighestRarity() const override { return Model::eRarityFilter::Five; }
    void OnClickNorwendParts();
    Handler onClickNorwendParts_{"OnClickNorwendParts", this, &UINorwendPartsFilter::OnClickNorwendParts, Absent};
};

class UICardFilter : public UIInventoryFilterBase {
public:
    BoundList<Button> cardTypeButtons{"cardTypeButtons", 0};
    std::int32_t CardTypeFilter = 0;

    void Setup(const IFilter& filter) override;
    void Save() override;  // the name has a search of its own
    void ResetFilter() override { Setup(Model::CardFilter()); }
    Shared<IFilter> Duplicate() const override { return Chosen().Duplicate(); }
    Model::CardFilter Chosen() const;

private:
    Model::eRarityFilter HighestRarity() const override { return Model::eRarityFilter::Five; }
    void OnClickCardTypeIcon();
    Handler onClickCardTypeIcon_{"OnClickCardTypeIcon", this, &UICardFilter::OnClickCardTypeIcon, Absent};
};
