#pragma once
#include <string>
#include <vector>

#include "core/NorwendBehaviour.h"
#include "masterdata/Forward.h"

class Label;

// What a part or a facility of the Norwend adds, beside what it will add or has added before.
struct NorwendValue {
    std::string Caption;
    std::uint32_t Before = 0, After = 0;
};
using NorwendValues = std::vector<NorwendValue>;

NorwendValues CompareValues(const NorwendData::NorwendPartsData& before, const NorwendData::NorwendPartsData& after);
// Only those that facilities of this kind have.
NorwendValues CompareValues(const NorwendData::NorwendFacilityData& before,
                            const NorwendData::NorwendFacilityData& after);

// One of them in a window.
class UINorwendPartsEvolutionConfirmationListItem : public NorwendBehaviour {
public:
    void Set(const NorwendValue& value);

private:
    Bound<Label> leftTextLabel{"leftTextLabel"}, beforeValueTextLabel{"beforeValueTextLabel"},
        afterValueTextLabel{"afterValueTextLabel"};
    Setting<Color> valueUpColor{"valueUpColor"}, valueDownColor{"valueDownColor"}, valueColor{"valueColor"};
};

// A value in a list, with what it belongs to.
class UINorwendPartsInfoListItem : public NorwendBehaviour {
public:
    void Set(const std::string& leftText, const std::string& rightText);

private:
    Bound<Label> leftTextLabel{"leftTextLabel"}, rightTextLabel{"rightTextLabel"};
};
