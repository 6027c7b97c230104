/*
 * Turns a record of InventoryFilterModel into a panel of buttons and back. The base holds the
 * common groups with a bit mask for each, and UIFilterPanel ties a panel to one member of the
 * model through its template argument. Setup loads a record into the masks, clicks change only
 * these, and Chosen gathers them into a new record for Save, Duplicate and, through the latter,
 * Equal. A panel with a further group overrides Take and Give, which have to cover the same
 * fields.
 */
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
    // One bit for each value, the lowest for the second button: 6 means buttons 2 and 3.
    std::int32_t AttributeFilter = 0, RoleFilter = 0, RaceFilter = 0, RarityFilter = 0, EquipTypeFilter = 0;

    virtual void Setup(const IFilter& filter) = 0;
    virtual void Save() = 0;  // to the model
    virtual void ResetFilter() = 0;
    virtual Shared<IFilter> Duplicate() const = 0;  // what is chosen now
    // Compares the masks as they are now, so clicks that haven't been saved count.
    bool Equal(const IFilter& other) const { return Duplicate()->Equal(other); }

    // Of any group: a click on one of its buttons, and how they show what is chosen.
    static void Choose(const BoundList<Button>& buttons, std::int32_t& chosen, std::int32_t all);
    static void Refresh(const BoundList<Button>& buttons, std::int32_t chosen);
    // AllUpTo(3) is 7, the bits of the values 1 to 3. The value has to stay below 31 to fit the
    // signed result.
    static constexpr std::int32_t AllUpTo(int value) { return (1 << value) - 1; }

protected:
    // What a filter has of the groups above.
    template <class From, class To>
    static void CopyGroups(const From& from, To& to) {
        // Copies a group only if both sides have a field of that name, so the same function loads
        // and gathers, and panels may lack groups. A field renamed on one side still compiles but
        // is no longer copied.
        if constexpr (requires { from.AttributeFilter, to.AttributeFilter; })
            to.AttributeFilter = from.AttributeFilter;
        if constexpr (requires { from.RoleFilter, to.RoleFilter; })
            to.RoleFilter = from.RoleFilter;
        if constexpr (requires { from.RaceFilter, to.RaceFilter; })
            to.RaceFilter = from.RaceFilter;
        if constexpr (requires { from.RarityFilter, to.RarityFilter; })
            to.RarityFilter = from.RarityFilter;
        if constexpr (requires { from.EquipTypeFilter, to.EquipTypeFilter; })
            to.EquipTypeFilter = from.EquipTypeFilter;
    }
    void RefreshButtonAll();
    // Virtual because it decides which bits a click for all rarities sets.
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

// The panel of one of the model's filters. Those with groups of their own copy these themselves.
template <auto filter>
class UIFilterPanel : public UIInventoryFilterBase {
public:
    using Record = std::remove_cvref_t<decltype(std::declval<Model>().*filter)>;
    void Setup(const IFilter& from) override {
        // The filter must be of this panel's record type; another one makes the cast throw
        // std::bad_cast.
        const auto& record = dynamic_cast<const Record&>(from);
        CopyGroups(record, *this);
        // Take also draws the panel's own group, since RefreshButtonAll knows only those of the
        // base.
        Take(record);
        RefreshButtonAll();
    }
    // Replaces the whole record, so a field that neither CopyGroups nor Give fills goes back to
    // its default.
    void Save() override { Model::Get().*filter = Chosen(); }
    // Resets the panel alone; the model keeps its filter until Save.
    void ResetFilter() override { Setup(Record()); }
    Shared<IFilter> Duplicate() const override { return Chosen().Duplicate(); }
    Record Chosen() const {
        Record record;
        CopyGroups(*this, record);
        // Comes after the common groups, on a record that otherwise has its default values.
        Give(record);
        return record;
    }

protected:
    // Empty for panels that have only common groups. Overriding just one of the two would lose the
    // group on loading or on saving.
    virtual void Take(const Record&) {}
    virtual void Give(Record&) const {}
};

// The member pointer settles both the record type and the place to save, so these panels need no
// code of their own.
class UIEquipmentFilter : public UIFilterPanel<&Norwend::Models::InventoryFilterModel::Equipment> {};
class UIAnimaFilter : public UIFilterPanel<&Norwend::Models::InventoryFilterModel::Anima> {};
class UIEquipmentShopFilter : public UIFilterPanel<&Norwend::Models::InventoryFilterModel::EquipmentShop> {};
class UIVotingItemShopFilter : public UIFilterPanel<&Norwend::Models::InventoryFilterModel::VotingItemShop> {};

class UIPremiumShopFilter : public UIFilterPanel<&Norwend::Models::InventoryFilterModel::PremiumShop> {
public:
    Bound<Button> otherButton{"otherButton"};
    std::int32_t OtherFilter = 0;  // 0: other things, too

private:
    void Take(const Record& record) override;
    void Give(Record& record) const override { record.OtherFilter = OtherFilter; }
    void OnClickOther();
    Handler onClickOther_{"OnClickOther", this, &UIPremiumShopFilter::OnClickOther, Absent};
};

class UINorwendPartsFilter : public UIFilterPanel<&Norwend::Models::InventoryFilterModel::Parts> {
public:
    BoundList<Button> norwendPartsButtons{"norwendPartsButtons", 0};
    std::int32_t NorwendPartsFilter = 0;

private:
    void Take(const Record& record) override;
    // The field has another name in the record than in the panel, so it is copied by hand here and
    // in Take.
    void Give(Record& record) const override { record.PartsFilter = NorwendPartsFilter; }
    Model::eRarityFilter HighestRarity() const override { return Model::eRarityFilter::Five; }
    void OnClickNorwendParts();
    Handler onClickNorwendParts_{"OnClickNorwendParts", this, &UINorwendPartsFilter::OnClickNorwendParts, Absent};
};

class UICardFilter : public UIFilterPanel<&Norwend::Models::InventoryFilterModel::Card> {
public:
    BoundList<Button> cardTypeButtons{"cardTypeButtons", 0};
    std::int32_t CardTypeFilter = 0;
    void Save() override;  // the name has a search of its own

private:
    void Take(const Record& record) override;
    // Save goes its own way, but Duplicate and Equal still gather the card type through this.
    void Give(Record& record) const override { record.CardTypeFilter = CardTypeFilter; }
    Model::eRarityFilter HighestRarity() const override { return Model::eRarityFilter::Five; }
    void OnClickCardTypeIcon();
    Handler onClickCardTypeIcon_{"OnClickCardTypeIcon", this, &UICardFilter::OnClickCardTypeIcon, Absent};
};
