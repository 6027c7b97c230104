/*
 * Declares the material filter panel and the icon it shows for each section. An icon only
 * remembers its category and section and hands both to OnClickAction when tapped; the panel holds
 * the choice itself and tells each icon whether to look lit. The choice reaches the shared model
 * through Save alone.
 */
#pragma once
#include "InventoryFilterPanels.h"

class Label;
class Sprite;
class UIIcon;

// A section of materials in the filter: it is grey while it is left out.
class UIInventoryFilterIcon : public NorwendBehaviour {
public:
    using FilterData = Norwend::Models::MaterialFilter::FilterData;
    Callback<std::int32_t, std::uint32_t> OnClickAction;  // category, section
    std::int32_t Category = 0;
    std::uint32_t SectionCode = 0;

    void Setup(std::int32_t category, const FilterData& data);
    void Enable(bool isEnabled);

private:
    void OnClickIcon() { OnClickAction(Category, SectionCode); }
    Bound<Sprite> spriteBackGround{"spriteBackGround"};
    Bound<UIIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"};
    Handler onClickIcon_{"OnClickIcon", this, &UIInventoryFilterIcon::OnClickIcon, Absent};
};

// Materials, by their sections: those of the field, of beasts, and others.
class UIMaterialFilter : public UIInventoryFilterBase {
public:
    void Setup(const IFilter& filter) override;
    void Save() override;
    // Goes through Setup with a default filter, so only the panel's copy is reset and the shared
    // model stays as it was until Save.
    void ResetFilter() override { Setup(Model::MaterialFilter()); }
    Shared<IFilter> Duplicate() const override;

private:
    static constexpr std::size_t kCategories = 3;
    Model::eRarityFilter HighestRarity() const override { return Model::eRarityFilter::Five; }
    void OnWake() override;
    void RefreshCategories();
    void OnClickMaterilIcon(std::int32_t category, std::uint32_t sectionCode);
    void OnClickAll();

    Template<UIInventoryFilterIcon> materialFilterIcon{"materialFilterIcon"};
    BoundList<SceneObject> grids{"grids", kCategories};  // by category, from 1
    // Paired with the categories like the grids: index 0 is the button of category 1.
    BoundList<Button> allButtons{"allButtons", kCategories};
    Handler onClickAll_{"OnClickAll", this, &UIMaterialFilter::OnClickAll, Absent};

    std::vector<Ref<UIInventoryFilterIcon>> icons_;
    // The working copy. Its own rarity may lag behind RarityFilter, which Save and Duplicate
    // therefore write over it.
    Model::MaterialFilter nextMaterialFilter_;
};
