#pragma once
#include <string>
#include <vector>

#include "engine/Ptr.h"
#include "masterdata/Forward.h"

namespace NorwendData {
struct ConditionEffectData;
}

// Colours the conditions that a skill's description names. Characters before a name say how: by default * makes it
// bold, ^ italic and _ underlined, ~ gives it the colour of the opposite, @ leaves it plain or makes another such
// character one like all others.
class SkillDescription {
public:
    std::string AnalysisDescription(const std::string& description);

private:
    enum class ConvertType { Normal, Escape, Reverse, Strong, Italic, Under };
    struct Prefix {
        std::string character;
        ConvertType type;
    };
    struct Piece {
        std::string text;
        bool isMarked = false;  // no other name is looked for in it
    };
    using Effect = NorwendData::ConditionEffectData;

    bool SetupDescriptionAnalysis();
    void MarkAll(std::vector<Piece>& pieces, const Effect& effect) const;
    std::size_t PrefixesBefore(const std::string& text, std::size_t position, std::vector<const Prefix*>& found) const;
    std::string Mark(const Effect& effect, const std::vector<const Prefix*>& prefixes, std::string& literals) const;

    std::vector<Prefix> prefixDic_;
    std::string buffColor_, debuffColor_;
    std::vector<Ptr<const Effect>> conditionEffectList_;  // longest name first
};
