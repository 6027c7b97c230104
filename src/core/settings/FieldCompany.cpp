#include "FieldCompany.h"

#include "Config.h"

namespace Norwend::Zoz {

enum NorwendBefore { kUnknown = -1, kNotHidden, kPlain, kWithParts };

void FieldCompany::RememberNorwend() {
    GameConfig& config = Config::GetGameConfig();
    if (config.CreateFieldNorwend.value())  // else another companion has hidden it, or the player himself
        config.NorwendBeforeServant.SetValue(config.CreateNorwendParts.value() ? kWithParts : kPlain);
}

// Older versions kept its parts among the settings when a companion hid it, and none when the player did.
void FieldCompany::CompleteSettings() {
    GameConfig& config = Config::GetGameConfig();
    if (config.NorwendBeforeServant.value() != kUnknown)
        return;
    const bool isHidden = config.CreateFieldServant.value() && !config.CreateFieldNorwend.value();
    config.NorwendBeforeServant.SetValue(isHidden && config.CreateNorwendParts.value() ? kWithParts : kNotHidden);
}

void FieldCompany::ForgetNorwend() {
    Config::GetGameConfig().NorwendBeforeServant.SetValue(kNotHidden);
}

void FieldCompany::BringBackNorwend() {
    GameConfig& config = Config::GetGameConfig();
    const int before = config.NorwendBeforeServant.value();
    if (before <= kNotHidden)
        return;
    config.CreateFieldNorwend.SetValue(true);
    config.CreateNorwendParts.SetValue(before == kWithParts);
    ForgetNorwend();
}

}  // namespace Norwend::Zoz
