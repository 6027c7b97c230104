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

    BoundList<Button> raceButtons{"raceButtons", 0}, rarityButtons{"rarityButtons", 0},
        equipTypeButtons{"equipTypeButtons", 0};
    std::int32_t RaceFilter = 0, RarityFilter = 0, EquipTypeFilter = 0;

    virtual void Setup(const IFilter& filter) = 0;
    virtual void Save() = 0;  // to the model
    virtual void ResetFilter() = 0;
    virtual Shared<IFilter> Duplicate() const = 0;  // what is chosen now
    bool Equal(const IFilter& other) const { return Duplicate()->Equal(other); }

    // Of any group: a click on one of its buttons, and how they show what is chosen.
    static void Choose(const BoundList<Button>& buttons, std::int32_t& chosen, std::int32_t all);
    static void Refresh(const BoundList<Button>& buttons, std::int32_t chosen);

protected:
    void RefreshButtonAll();
    virtual Model::eRarityFilter HighestRarity() const { return Model::eRarityFilter::Six; }  // that there is

private:
    void OnClickRaceIcon();
    void OnClickRarityIcon();
    void OnClickEquipType();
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
