/*
 * Four earlier states of the settings are put through FieldCompany to see when the wagon is
 * switched on again, and that it happens only once.
 */
#include "core/settings/Config.h"
#include "core/settings/FieldCompany.h"
#include "tests/core/TestFolder.h"

using namespace Norwend::Zoz;

TEST(FieldCompanyTest, TheWagonOfOlderVersionsComesBackIfACompanionHidIt) {
    const struct {
        int companions;
        bool hasWagon, hasParts, comesBack;
    } cases[] = {{1, false, true, true}, {1, false, false, false}, {0, false, true, false}, {0, true, true, true}};
    for (const auto& before : cases) {
        SCOPED_TRACE(&before - cases);
        // Each case needs a fresh folder, or the first one would count as the single time for all.
        const TestFolder folder;
        GameConfig& config = Config::GetGameConfig();
        config.CreateFieldServant.SetValue(before.companions);
        config.CreateFieldNorwend.SetValue(before.hasWagon);
        config.CreateNorwendParts.SetValue(before.hasParts);
        FieldCompany::CompleteSettings();
        FieldCompany::BringBackNorwend();
        EXPECT_EQ(config.CreateFieldNorwend.value(), before.comesBack);
        FieldCompany::CompleteSettings();  // once
        // A wagon hidden after that stays hidden.
        config.CreateFieldNorwend.SetValue(false);
        FieldCompany::BringBackNorwend();
        EXPECT_FALSE(config.CreateFieldNorwend.value());
    }
}
