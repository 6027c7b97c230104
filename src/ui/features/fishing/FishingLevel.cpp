#include "FishingLevel.h"

#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldFishing.h"
#include "masterdata/FishExpData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Fishing.h"
#include "models/login/UserFlagModel.h"

using namespace Norwend::Zoz;

void ShowFishingExperience(Label& rate, ProgressBar& bar) {
    const auto fishing = FieldFishing::GetInstance();
    const std::uint64_t exp = Norwend::Models::UserFlagModel::Get().GetCurrentFishExp();
    const auto next = fishing ? fishing->NextFishExpData : nullptr;
    const std::string format = TextOf("DIC_CMN_FRACTION_FORMAT5");
    if (!next) {
        rate.text = FormatText(format, exp, "-");
        return bar.SetValue(1);
    }
    const std::uint64_t before = OrEmpty(fishing->CurrentFishExpData).totalExp;
    rate.text = FormatText(format, exp - before, next->totalExp - before);
    bar.SetValue(static_cast<float>(exp - before) / static_cast<float>(next->totalExp - before));
}
