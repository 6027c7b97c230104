/*
 * Keeps in the settings what the Norwend looked like before it was hidden, and by whom, so that it
 * can come back the same way. RememberNorwend and RememberParts note the state, BringBackNorwend
 * restores it and ForgetNorwend clears it. The notes must be taken while the settings still show
 * the old state.
 */
#include "FieldCompany.h"

#include "Config.h"

namespace Norwend::Zoz {

// The numbers are stored in the settings, so they must not change. The order counts too: HadParts
// takes everything from kWithParts upwards as having parts.
enum NorwendBefore { kUnknown = -1, kNotHidden, kPlain, kWithParts, kPartsAlone };

void FieldCompany::RememberNorwend() {
    GameConfig& config = Config::GetGameConfig();
    if (config.CreateFieldNorwend.value())  // else another companion has hidden it, or the player himself
        config.NorwendBeforeServant.SetValue(config.CreateNorwendParts.value() ? kWithParts : kPlain);
}

// Older versions kept its parts among the settings when a companion hid it, and none when the player did.
void FieldCompany::CompleteSettings() {
    GameConfig& config = Config::GetGameConfig();
    // Anything but kUnknown has been settled already, so later logins change nothing.
    if (config.NorwendBeforeServant.value() != kUnknown)
        return;
    const bool isHidden = config.CreateFieldServant.value() && !config.CreateFieldNorwend.value();
    config.NorwendBeforeServant.SetValue(isHidden && config.CreateNorwendParts.value() ? kWithParts : kNotHidden);
}

bool FieldCompany::HadParts() {
    GameConfig& config = Config::GetGameConfig();
    const bool isHidden = !config.CreateFieldNorwend.value();
    // The note counts only while the Norwend is hidden; for a visible one the setting alone
    // decides.
    return config.CreateNorwendParts.value() || (isHidden && config.NorwendBeforeServant.value() >= kWithParts);
}
void FieldCompany::RememberParts() {
    // kPartsAlone doesn't count as hidden by a companion, so BringBackNorwend leaves the player's
    // own choice alone.
    Config::GetGameConfig().NorwendBeforeServant.SetValue(HadParts() ? kPartsAlone : kNotHidden);
}
void FieldCompany::ForgetNorwend() {
    Config::GetGameConfig().NorwendBeforeServant.SetValue(kNotHidden);
}

bool FieldCompany::IsNorwendHidden() {
    const int before = Config::GetGameConfig().NorwendBeforeServant.value();
    return before == kPlain || before == kWithParts;
}
void FieldCompany::BringBackNorwend() {
    GameConfig& config = Config::GetGameConfig();
    if (!IsNorwendHidden())
        return;
    // HadParts needs both the hidden state and the note, so it is asked before the next two steps
    // change them.
    config.CreateNorwendParts.SetValue(HadParts());
    config.CreateFieldNorwend.SetValue(true);
    ForgetNorwend();
}

}  // namespace Norwend::Zoz
