#include "FieldCompany.h"

#include "Config.h"

namespace Norwend::Zoz {

enum NorwendBefore { kHidden, kPlain, kWithParts };

void FieldCompany::RememberNorwend() {
    GameConfig& config = Config::GetGameConfig();
    if (config.CreateFieldNorwend.value())
        config.NorwendBeforeServant.SetValue(config.CreateNorwendParts.value() ? kWithParts : kPlain);
    else if (!config.CreateFieldServant.value())
        config.NorwendBeforeServant.SetValue(kHidden);  // else another companion has hidden it
}

void FieldCompany::BringBackNorwend() {
    GameConfig& config = Config::GetGameConfig();
    const int before = config.NorwendBeforeServant.value();
    if (!config.CreateFieldServant.value() || before == kHidden)
        return;
    config.CreateFieldNorwend.SetValue(true);
    config.CreateNorwendParts.SetValue(before == kWithParts);
}

}  // namespace Norwend::Zoz
