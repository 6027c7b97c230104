/*
 * Builds rows of caption, old value and new value, and puts them into list items. The overload for
 * parts gives a fixed set of rows, while the one for facilities leaves out what does not apply, so
 * a row's position means nothing there. The list item then colours the new value by the direction
 * of the change.
 */
#include "NorwendValues.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"

COMPONENT(UINorwendPartsEvolutionConfirmationListItem);
COMPONENT(UINorwendPartsInfoListItem);

using Norwend::Zoz::StringTableHelper;
using Norwend::Zoz::TextOf;

// Rows stay even where both values are 0; a caller that wants them gone has to filter.
NorwendValues CompareValues(const NorwendData::NorwendPartsData& before, const NorwendData::NorwendPartsData& after) {
    return {{TextOf("DIC_PARAM_HP"), before.hp, after.hp},
            {TextOf("DIC_PARAM_PHYSICS_ATTACK"), before.physicsAttack, after.physicsAttack},
            {TextOf("DIC_PARAM_PHYSICS_DEFENSE"), before.physicsDefense, after.physicsDefense},
            {TextOf("DIC_PARAM_MAGIC_ATTACK"), before.magicAttack, after.magicAttack},
            {TextOf("DIC_PARAM_MAGIC_DEFENSE"), before.magicDefense, after.magicDefense}};
}

NorwendValues CompareValues(const NorwendData::NorwendFacilityData& before,
                            const NorwendData::NorwendFacilityData& after) {
    NorwendValues values;
    const auto add = [&](const std::string& key, std::uint32_t was, std::uint32_t is) {
        // The effect type ends the key: type 7 asks for the first caption with 7 behind it. It is
        // taken from the later row for both values.
        const std::string caption = StringTableHelper::Get(key + std::to_string(after.effectType));
        // A value that goes from 0 to 5 stays; one that is 0 on both sides or has no caption is
        // dropped.
        if ((was || is) && !caption.empty())
            values.push_back({caption, was, is});
    };
    add("DIC_PARAM_NORWEND_FACILITY_EFFECT_", before.effectValue, after.effectValue);
    add("DIC_PARAM_NORWEND_FACILITY_EFFECT_TIME_", before.effectTime, after.effectTime);
    add("DIC_PARAM_NORWEND_FACILITY_EFFECT_LIMIT_", before.effectStackLimit, after.effectStackLimit);
    return values;
}

void UINorwendPartsEvolutionConfirmationListItem::Set(const NorwendValue& value) {
    leftTextLabel->text = value.Caption;
    beforeValueTextLabel->text = AmountText(value.Before);
    afterValueTextLabel->text = AmountText(value.After);
    // 10 to 12 takes valueUpColor, 12 to 10 valueDownColor, and equal values valueColor.
    afterValueTextLabel->color = value.After > value.Before   ? valueUpColor.Get()
                                 : value.After < value.Before ? valueDownColor.Get()
                                                              : valueColor.Get();
}

void UINorwendPartsInfoListItem::Set(const std::string& leftText, const std::string& rightText) {
    leftTextLabel->text = leftText;
    rightTextLabel->text = rightText;
}
