#include "UICardParameters.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/card/CardInventoryInfo.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICardParameters);

using Norwend::Zoz::TextOf;

void UICardParameters::Show(const Card& card, const Card& before) {
    static constexpr std::uint32_t (Card::*kValues[])()
        const = {&Card::BaseHP, &Card::BasePhysicsAttack, &Card::BaseMagicAtack, &Card::BasePhysicsDefense,
                 &Card::BaseMagicDefense};
    const auto plus = [](const Card& of, std::uint32_t base) {
        return static_cast<std::uint32_t>(of.ParameterBonusToScale() * static_cast<float>(base));
    };
    const auto put = [&](OrNull<Label> label, const std::string& text, bool hasGrown) {
        UIUtility::SetLabelText(label, text);
        UIUtility::SetLabelColor(label, hasGrown ? changedParamColor : normalParamColor);
    };
    const std::string format = TextOf("DIC_CARD_SWAP_ADD_PARAM_FORMAT");
    for (std::size_t i = 0; i < std::size(kValues); ++i) {
        const std::uint32_t base = (card.*kValues[i])(), old = (before.*kValues[i])();
        put(baseLabels.Get(i), AmountText(base), old < base);
        put(plusLabels.Get(i), FormatText(format, plus(card, base)), plus(before, old) < plus(card, base));
    }
    put(bonusLabel, FormatText(TextOf("DIC_CARD_SWAP_ADD_PERSENT_FORMAT"), card.ParameterBonus),
        before.ParameterBonus < card.ParameterBonus);
    UIUtility::SetProgressBarValue(bonusGauge, card.ParameterBonusToProgressBarValue());
    UIUtility::SetProgressBarValue(refineGauge, card.GetRefineGaugeValue());
}
