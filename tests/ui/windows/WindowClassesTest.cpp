#include <gtest/gtest.h>

#include <set>

#include "core/assets/TemplateTable.h"
#include "engine/ComponentType.h"

using namespace Game::NewResources;

static bool IsThere(const std::string& name) {
    const auto* type = FindType(name);
    return type && type->create;
}

TEST(WindowClassesTest, EachClassOfTheTableIsThere) {
    std::vector<TemplateEntry> entries(AllParts().begin(), AllParts().end());
    for (const WindowIndex index : AllWindows())
        entries.push_back(EntryOf(index));
    for (const auto& entry : entries)
        EXPECT_TRUE(!*entry.windowClass || IsThere(entry.windowClass)) << entry.name;
}

// Servers and stored files know their numbers, but nothing opens them.
TEST(WindowClassesTest, OnlyWindowsWithoutAUseHaveNoClass) {
    const std::set<std::string> unused{"Download",
                                       "DownloadProgress",
                                       "CharacterStatus",
                                       "BattleResult",
                                       "NotificationWindow",
                                       "PreferenceWindow",
                                       "AnimaEnhanceCharacterSelectWindow",
                                       "RaidEndBattleScoreBoard",
                                       "RaidBattleScorePlayerList",
                                       "RaidBossDescription",
                                       "EquipSmithingStatusWindow",
                                       "LeaveAreaConfirmWindow",
                                       "FishingGaugeWindow",
                                       "AbnormalConditionFilterWindow",
                                       "PassiveSkillFilterWindow",
                                       "SkillDetailFilterWindow"};
    std::set<std::string> found;
    for (const WindowIndex index : AllWindows()) {
        const auto& entry = EntryOf(index);
        const std::string path = entry.path;
        if (!*entry.windowClass && !IsThere(path.substr(path.rfind('/') + 1)))
            found.insert(entry.name);
    }
    EXPECT_EQ(found, unused);
}
