#include "FieldCompany.h"

#include "Config.h"

namespace Norwend::Zoz {

enum NorwendBefore { kNotHidden, kPlain, kWithParts };

void FieldCompany::RememberNorwend() {
    GameConfig& config = Config::GetGameConfig();
    if (config.CreateFieldNorwend.value())  // else another companion has hidden it, or the player himself
        config.NorwendBeforeServant.SetValue(config.CreateNorwendParts.value() ? kWithParts : kPlain);
}

void FieldCompany::ForgetNorwend() {
    Config::GetGameConfig().NorwendBeforeServant.SetValue(kNotHidden);
}

void FieldCompany::BringBackNorwend() {
    GameConfig& config = Config::GetGameConfig();
    const int before = config.NorwendBeforeServant.value();
    if (before == kNotHidden)
        return;
    config.CreateFieldNorwend.SetValue(true);
    config.CreateNorwendParts.SetValue(before == kWithParts);
    ForgetNorwend();
}

}  // namespace Norwend::Zoz
