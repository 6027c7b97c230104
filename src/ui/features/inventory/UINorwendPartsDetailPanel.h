/*
 * Declares the detail panel for Norwend parts. It builds on the shared item panel, filling its own
 * labels and skill table in Initialize and keeping its buttons in step with the part's state
 * through ShowButtons. ShowSkill is static and takes its table and cell from the caller, so that
 * other screens can show the same skill lines without having this panel.
 */
#pragma once
#include "UIItemDetailPanel.h"
#include "models/norwend/NorwendInventoryInfos.h"

class Table;
class UINotificationBadgeController;
class UISkillParameterCell;

// A part of the Norwend: what it adds, the skill it brings, and what can be done with it.
class UINorwendPartsDetailPanel : public UIItemDetailPanel {
public:
    bool Shows(const Norwend::Models::ItemInventoryInfo& item) const override;
    void Initialize(const ItemInfo& item) override;
    // The lines about a skill; without one (0) the same lines are empty.
    static void ShowSkill(Table& grid, Template<UISkillParameterCell>& cell, std::uint64_t skillCode);

private:
    // Starts listening for favourite changes, which OnUpdateFavorite then receives.
    void OnShown() override;
    void OnUpdateFavorite(std::uint32_t serial);
    void ShowButtons();
    Shared<Norwend::Models::NorwendPartsInventoryInfo> Part() const;
    void ChangeFavorite(bool isFavorite);
    // The locked button is the one seen on a favourite, so pressing it takes the mark away, and
    // the unlocked one sets it.
    void OnClickLockedFavoriteButton() { ChangeFavorite(false); }
    void OnClickUnlockedFavoriteButton() { ChangeFavorite(true); }
    void OnClickEvolutionButton();
    void OnClickDismantleButton();

    Bound<Label> itemLevelLabel{"itemLevelLabel"};
    // Filled by index from an array in Initialize, so the order and the count of 5 have to agree
    // with it.
    BoundList<Label> values{"values", 5};  // health, attack and defence, the magic ones
    Bound<Table> skillGrid{"skillGrid"};
    Template<UISkillParameterCell> skillParameterCell{"skillParameterCell"};
    Bound<SceneObject> lockedFavoriteButton{"lockedFavoriteButton"}, unlockedFavoriteButton{"unlockedFavoriteButton"};
    Bound<Button> sellButton{"sellButton"}, buildButton{"buildButton"}, mergeItemButton{"mergeItemButton"},
        dismantleButton{"dismantleButton"}, evolutionButton{"evolutionButton"};
    Bound<Label> buildButtonLabel{"buildButtonLabel"};
    Bound<SceneObject> battleSetLabel{"battleSetLabel", Absent};
    Bound<UINotificationBadgeController> evolutionNotificaitonBadge{"evolutionNotificaitonBadge", Absent};

    using Me = UINorwendPartsDetailPanel;
    Handler onLocked_{"OnClickLockedFavoriteButton", this, &Me::OnClickLockedFavoriteButton, Absent};
    Handler onUnlocked_{"OnClickUnlockedFavoriteButton", this, &Me::OnClickUnlockedFavoriteButton, Absent};
    Handler onEvolution_{"OnClickEvolutionButton", this, &Me::OnClickEvolutionButton, Absent};
    Handler onDismantle_{"OnClickDismantleButton", this, &Me::OnClickDismantleButton, Absent};
};
