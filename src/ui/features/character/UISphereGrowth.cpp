/*
 * Writes a row of labels for each target of a growth sphere: the value now, and the value after
 * the growth if a sphere is chosen. The index of the loop is at once the target, the place in the
 * growth's changes and the place in values, so all three must keep the same order.
 */
#include "UISphereGrowth.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/character/SphereGrowth.h"
#include "protocol/enum_zuzerevova_effect_target.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UISphereGrowth);

using Norwend::Models::SphereGrowth;
using Norwend::Zoz::TextOf;
using Target = Norwend::Network::mission_protocol::enum_zuzerevova_effect_target;

void UISphereGrowth::Setup(const SphereGrowth& growth, bool isChosen) {
    const std::string locked = TextOf("DIC_ZUZEREVOVA_PASSIVESKILL_UNOPENED_FORMAT");
    const auto textOf = [&](int target, std::uint32_t value) {
        return target == Target::rarity ? FormatText(TextOf("DIC_ZUZEREVOVA_UPGRADE_RARITY_FORMAT"), value)
                                        : AmountText(value);
    };
    for (int target = 0; target < static_cast<int>(SphereGrowth::kTargets); ++target) {
        const auto& change = growth.changes[static_cast<std::size_t>(target)];
        auto& value = values[static_cast<std::size_t>(target)];
        // Extra levels count for the level alone, and make it rise even if the change itself
        // doesn't.
        const int extra = target == Target::level ? growth.extraLevels : 0;
        const bool rises = change.rises || extra > 0;
        // A rise wins over the mark for a useless target, which needs marksUseless as well.
        const char* format = rises                               ? "DIC_PARAM_UP_COLOR_FORMAT"
                             : change.isTargeted && marksUseless ? "DIC_PARAM_DOWN_COLOR_FORMAT"
                                                                 : "DIC_ZUZEREVOVA_UPGRADE_NOT_CHANGE_PARAM_FORMAT";
        value.beforeLabel->text = change.before ? textOf(target, *change.before) : locked;
        value.afterLabel->text =
            !isChosen ? ""
            : change.after
                ? FormatText(
                      TextOf(format),
                      textOf(target, static_cast<std::uint32_t>(static_cast<std::int64_t>(*change.after) + extra)))
                : "--";
        UIUtility::SetActive(value.arrow, isChosen);
    }
}
