/*
 * Checks how the names of conditions in a skill's description get coloured markup, how signs
 * before a name change it, and what happens when the setting for such a sign is empty.
 */
#include "engine/Log.h"
#include "tests/masterdata/MasterDataTest.h"
#include "ui/features/skill/SkillDescription.h"

TEST(SkillDescriptionTest, NamesOfConditionsAreMarked) {
    // Hidden lacks isDisplay and stays plain, and the row without a name must match nowhere. FF
    // also occurs in the colour codes, so markup already put in mustn't be searched again. Burning
    // Rage must be marked whole, not just its Burn.
    const MasterData data(R"({
        "GameSettings": {"SKILL_DESCRIPTION_BUFF_COLOR": ["00FF00"], "SKILL_DESCRIPTION_DEBUFF_COLOR": ["FF0000"]},
        "ConditionEffectTable": {"1": {"code": 1, "name": "Burn", "isDebuf": true, "isDisplay": true},
                                 "2": {"code": 2, "name": "Burning Rage", "isDisplay": true},
                                 "3": {"code": 3, "name": "", "isDisplay": true},
                                 "4": {"code": 4, "name": "Hidden"}, "5": {"code": 5, "name": "FF", "isDisplay": true}}})");
    const std::string red = "[c][FF0000]Burn[-][/c]", green = "[c][00FF00]Burn[-][/c]";
    // A ~ gives the debuff Burn the colour of a buff, * makes it bold and ^ italic, while @ turns
    // what follows into plain text.
    const std::pair<const char*, std::string> cases[] = {
        {"Nothing of it, but Hidden", "Nothing of it, but Hidden"},
        {"A Burn and a Burn.", "A " + red + " and a " + red + "."},
        {"~Burn", green},
        {"*Burn", "[b]" + red + "[/b]"},
        {"^*Burn", "[b][i]" + red + "[/i][/b]"},
        {"*~Burn", "[c][00FF00][b]Burn[/b][-][/c]"},
        {"@Burn", "Burn"},
        {"@*Burn", "*" + red},
        {"@@Burn", "@" + red},
        {"*@Burn", "[b]Burn[/b]"},
        {"^@*Burn", "*[i]" + red + "[/i]"},  // only the character behind it is one like all others
        {"Burning Rage", "[c][00FF00]Burning Rage[-][/c]"},
        {"{0} Burn {1}", "{0} " + red + " {1}"}};
    SkillDescription description;
    for (const auto& [text, marked] : cases)
        EXPECT_EQ(description.AnalysisDescription(text), marked) << text;
}

TEST(SkillDescriptionTest, ASettingThatIsEmptyLeavesTheTextAsItIs) {
    const MasterData data(R"({
        "GameSettings": {"SKILL_DESCRIPTION_ESCAPE_SEQUENCE_STRONG": [""]},
        "ConditionEffectTable": {"1": {"code": 1, "name": "Burn", "isDisplay": true}}})");
    // The capture has to exist before the call to catch the message that names the setting.
    const Log::Capture log;
    EXPECT_EQ(SkillDescription().AnalysisDescription("*Burn"), "*Burn");
    EXPECT_TRUE(log.Contains("SKILL_DESCRIPTION_ESCAPE_SEQUENCE_STRONG"));
}
