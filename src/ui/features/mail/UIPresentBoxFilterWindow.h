#pragma once
#include "UIPresentBoxWindow.h"
#include "core/constants/UIRaceIconRace.h"

// Which presents the box lists: equipment of some races, some rarities, and what is no equipment.
class UIPresentBoxFilterWindow : public WindowBase {
public:
    using FilterContitions = UIPresentBoxWindow::FilterContitions;
    enum class FilterRaceType { All, Human, Elf, Dwarf, Ork, Lizard, Gassy, Ancient, Wajin, Beast };

    bool Confirmed = false;  // else what is chosen doesn't count
    void SetUp(const FilterContitions& filter);
    FilterContitions Chosen() const;

private:
    // Each group has a first button for all, and a bit for what every other one stands for.
    struct Group {
        const BoundList<Button>& buttons;
        std::uint32_t chosen = kAll;
    };
    static constexpr std::uint32_t kAll = 1;
    static void Toggle(Group& group);
    static void Show(const Group& group);
    static UIRaceIconRace ConvertToRace(std::size_t button);

    void ShowAll();
    void OnClickRaceButton() { Toggle(races_); }
    void OnClickRarityButton() { Toggle(rarities_); }
    void OnClickOtherButton();
    void OnClickReset();
    void End(bool isConfirmed);
    void OnClickOk() { End(true); }
    void OnClickCancel();

    BoundList<Button> raceButtons{"raceButtons", 10};  // in the order of FilterRaceType
    BoundList<Button> rarityButtons{"rarityButtons", 7};
    Bound<Button> otherButton{"otherButton"};
    using Me = UIPresentBoxFilterWindow;
    Handler onRace_{"OnClickRaceButton", this, &Me::OnClickRaceButton, Absent},
        onRarity_{"OnClickRarityButton", this, &Me::OnClickRarityButton, Absent},
        onOther_{"OnClickOtherButton", this, &Me::OnClickOtherButton, Absent},
        onReset_{"OnClickReset", this, &Me::OnClickReset, Absent}, onOk_{"OnClickOk", this, &Me::OnClickOk, Absent};
    BackHandler onCancel_{"OnClickCancel", this, &Me::OnClickCancel};

    Group races_{raceButtons}, rarities_{rarityButtons};
    bool SelectedOther = true;
    FilterContitions prevFilterContitions;
};
