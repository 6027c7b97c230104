#include "UIPresentBoxFilterWindow.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIPresentBoxFilterWindow);

using Norwend::Zoz::TextOf;

UIRaceIconRace UIPresentBoxFilterWindow::ConvertToRace(std::size_t button) {
    return button < static_cast<std::size_t>(FilterRaceType::Beast) ? static_cast<UIRaceIconRace>(button)
                                                                    : UIRaceIconRace::Beast;
}

void UIPresentBoxFilterWindow::SetUp(const FilterContitions& filter) {
    Confirmed = false;
    prevFilterContitions = filter;
    races_.chosen = filter.IsAllEquipment ? kAll : 0;
    for (std::size_t i = 1; i < raceButtons.size(); ++i)
        if (Contains(filter.EquipmentRaces, ConvertToRace(i)))
            races_.chosen |= 1u << i;
    rarities_.chosen = filter.IsAllRarity ? kAll : 0;
    for (const std::int32_t rarity : filter.Rarity)
        rarities_.chosen |= 1u << rarity;
    SelectedOther = filter.IsAllOther;
    ShowAll();
}
UIPresentBoxFilterWindow::FilterContitions UIPresentBoxFilterWindow::Chosen() const {
    FilterContitions filter;
    filter.IsAllEquipment = races_.chosen & kAll;
    for (std::size_t i = 1; i < raceButtons.size(); ++i)
        if (races_.chosen >> i & 1)
            filter.EquipmentRaces.push_back(ConvertToRace(i));
    filter.IsAllRarity = rarities_.chosen & kAll;
    for (std::size_t i = 1; i < rarityButtons.size(); ++i)
        if (rarities_.chosen >> i & 1)
            filter.Rarity.push_back(static_cast<std::int32_t>(i));
    filter.IsAllOther = SelectedOther;
    return filter;
}

// All of them and some of them exclude each other.
void UIPresentBoxFilterWindow::Toggle(Group& group) {
    for (std::size_t i = 0; i < group.buttons.size(); ++i)
        if (group.buttons.Get(i) == Button::current.Get())
            group.chosen = i ? (group.chosen & ~kAll) ^ 1u << i : group.chosen & kAll ? 0 : kAll;
    Show(group);
}
void UIPresentBoxFilterWindow::Show(const Group& group) {
    for (std::size_t i = 0; i < group.buttons.size(); ++i)
        UIButtonExtentions::ShowChosen(group.buttons[i], group.chosen >> i & 1);
}
void UIPresentBoxFilterWindow::ShowAll() {
    Show(races_);
    Show(rarities_);
    UIButtonExtentions::ShowChosen(*otherButton, SelectedOther);
}
void UIPresentBoxFilterWindow::OnClickOtherButton() {
    SelectedOther = !SelectedOther;
    ShowAll();
}
void UIPresentBoxFilterWindow::OnClickReset() {
    races_.chosen = rarities_.chosen = kAll;
    SelectedOther = true;
    ShowAll();
}

void UIPresentBoxFilterWindow::End(bool isConfirmed) {
    Confirmed = isConfirmed;
    Close();
}
void UIPresentBoxFilterWindow::OnClickCancel() {
    if (Chosen() == prevFilterContitions)
        return Close();
    CommonDialogManager::Open_YesNo(TextOf("DIC_CHARACTER_FILTER_IS_SAVE"), {this, [this] { End(true); }},
                                    {this, [this] { End(false); }});
}
