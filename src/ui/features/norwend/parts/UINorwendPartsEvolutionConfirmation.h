/*
 * Declares the window that sets a part or facility beside its next stage and lists the materials,
 * crystals and time needed to get there. The item is named by three values, Serial, ItemCode and
 * IsEquip, and a refresh feeds them through Set again instead of patching single labels. An
 * inventory update takes that same path, so the counts shown are worked out in one place only.
 */
#pragma once
#include "NorwendValues.h"
#include "UIEvolveUseStoneWindow.h"
#include "models/Answer.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UICampaignBand;
class UIItemDataIcon;
class UIRequirementItemCell;

// What a part or a facility of the Norwend becomes, what that takes, and the way there.
class UINorwendPartsEvolutionConfirmation : public WindowBase {
public:
    void Set(std::uint32_t serial, std::uint64_t itemCode, bool isEquipped);
    // The arguments are the window's own fields, which start as 0, 0 and false, so this is of use
    // only once an item has been set.
    void Refresh() { Set(Serial, ItemCode, IsEquip); }  // with what the player has now
    Button& GetConfirmButton() const { return *confirmButton; }

private:
    using CampaignType = NorwendData::CampaignType;
    void OnShown() override;
    void OnUpdateFavorite(std::uint32_t serial);
    void OnInventoryUpdated() { Refresh(); }

    // One body serves the table rows of parts and those of facilities. As a private template it
    // can be defined in the source file, as long as nothing outside that file uses it.
    template <class Row>
    void Show(const Row& before, const Row& after);
    void NeedItemListUpdate(std::uint32_t evolutionCostCode, CampaignType type, std::uint64_t campaignValue);
    UIRequirementItemCell& ShowMaterial(const NorwendData::INorwendItemData& item, std::uint32_t needed,
                                        std::uint32_t owned);
    void ShowCrystals();

    void OnClickEvolution();
    bool TellBusy() const;  // if the facility can't be built up now
    void PlayEvolution();
    void PlayEvolutionUseStone();
    // The answer comes by value, so the coroutine keeps its own copy while it is suspended; a
    // reference could dangle once the caller has returned.
    Routine Evolve(Norwend::Models::Answer answer);
    void TellSupporters();
    void OnClickHelp();
    void OnClickClose() { Close(); }

    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> itemNameLabel{"itemNameLabel"}, beforeLvLabel{"beforeLvLabel"}, afterLvLabel{"afterLvLabel"},
        afterMaxLvLavel{"afterMaxLvLavel"};
    // Bound as Absent, like campaignBand, so whatever uses it has to allow for a layout without
    // it.
    Bound<Label> gainLabel{"gainLabel", Absent};  // what the next level of a facility is good for
    Bound<SceneObject> subListItemGrid{"subListItemGrid"}, itemCountGrid{"itemCountGrid"};
    Template<UINorwendPartsEvolutionConfirmationListItem> subListItemTemplate{"subListItemTemplate"};
    Template<UIRequirementItemCell> itemCountTemplate{"itemCountTemplate"};
    Bound<SceneObject> collectTimeObj{"collectTimeObj"};
    Bound<Label> timeLabel{"timeLabel"}, crystalLabel{"crystalLabel"}, needCrystalLabel{"needCrystalLabel"};
    Bound<Button> confirmButton{"confirmButton"};
    Bound<SceneObject> normalEvolution{"normalEvolution"}, useStoneEvolution{"useStoneEvolution"};
    Bound<UICampaignBand> campaignBand{"campaignBand", Absent};

    using Me = UINorwendPartsEvolutionConfirmation;
    Handler onEvolution_{"OnClickEvolution", this, &Me::OnClickEvolution, Absent},
        onHelp_{"OnClickHelp", this, &Me::OnClickHelp, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {FieldMenuPart::ForceCloseFieldMenuBar}};

    std::uint32_t Serial = 0, MaterialSerial = 0;
    std::uint64_t ItemCode = 0;
    bool IsEquip = false, CanEvolution = false;
    std::uint32_t NeedCrystal = 0, campaignCode = 0;
    std::string ItemName, WebViewHelpPage;
    std::vector<ShortageItemData> shortageItemList;
    CellList<UINorwendPartsEvolutionConfirmationListItem> subListItems;
    std::vector<Ref<UIRequirementItemCell>> iconCountItems;
    std::size_t shownMaterials_ = 0;
};
