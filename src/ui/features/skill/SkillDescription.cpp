/*
 * Puts colour and style tags around the condition names in a description. The first call loads the
 * prefix characters, the colours and the names; after that each name, longest first, is looked for
 * in a list of text pieces. A hit splits its piece in three, and the marked middle is not searched
 * again, so no shorter name is found inside a longer one or inside tags. PrefixesBefore collects
 * the characters that stand before a name, and Mark turns them into tags.
 */
#include "SkillDescription.h"

#include <algorithm>

#include "engine/Contains.h"
#include "engine/Log.h"
#include "engine/Utf8.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/Rows.h"

using namespace Norwend::Zoz;

bool SkillDescription::SetupDescriptionAnalysis() {
    // Filled prefixes are the sign that the setup is done; after a failure they are still empty,
    // so the next call tries again.
    if (!prefixDic_.empty())
        return true;
    const std::tuple<const char*, const char*, ConvertType> settings[] = {
        {"SKILL_DESCRIPTION_ESCAPE_SEQUENCE_ESCAPE", "@", ConvertType::Escape},
        {"SKILL_DESCRIPTION_ESCAPE_SEQUENCE_STRONG", "*", ConvertType::Strong},
        {"SKILL_DESCRIPTION_ESCAPE_SEQUENCE_REVERSE", "~", ConvertType::Reverse},
        {"SKILL_DESCRIPTION_ESCAPE_SEQUENCE_ITALIC", "^", ConvertType::Italic},
        {"SKILL_DESCRIPTION_ESCAPE_SEQUENCE_UNDER", "_", ConvertType::Under}};
    std::vector<Prefix> prefixes;
    for (const auto& [key, standard, type] : settings) {
        // Only the first character of a setting counts. It may take several bytes in UTF-8, which
        // is why a prefix is kept as a string.
        const std::string character(Utf8::Prefix(GameSettings::Read(key, 0, standard), 1));
        if (character.empty()) {
            Log::Error("[不正値]" + std::string(key) + " : ");
            return false;
        }
        prefixes.push_back({character, type});
    }
    // Stored only once every prefix has been read, so that a failure halfway leaves nothing that
    // looks finished.
    prefixDic_ = prefixes;
    buffColor_ = GameSettings::Read("SKILL_DESCRIPTION_BUFF_COLOR", 0, "");
    debuffColor_ = GameSettings::Read("SKILL_DESCRIPTION_DEBUFF_COLOR", 0, "");
    // Empty names have to stay out: MarkAll would find them at every place and not come to an end.
    conditionEffectList_ = AllRows(Tables().ConditionEffectTable,
                                   [](const Effect& effect) { return effect.isDisplay && !effect.name.IsEmpty(); });
    // The length is counted in bytes, which is enough here, since a name that contains another is
    // longer in bytes too. Names of equal length keep the order of the table.
    std::stable_sort(conditionEffectList_.begin(), conditionEffectList_.end(),
                     [](const auto& a, const auto& b) { return a->name.View().size() > b->name.View().size(); });
    return true;
}

std::string SkillDescription::AnalysisDescription(const std::string& description) {
    if (!SetupDescriptionAnalysis())
        return description;
    std::vector<Piece> pieces{{description}};
    for (const auto& effect : conditionEffectList_)
        MarkAll(pieces, *effect);
    std::string text;
    for (const auto& piece : pieces)
        text += piece.text;
    return text;
}

// From the end, since a name may begin inside of another place where it could stand.
void SkillDescription::MarkAll(std::vector<Piece>& pieces, const Effect& effect) const {
    const std::string name = effect.name.Str();
    // Going down, the loop doesn't meet the pieces it inserts behind i. It needn't: the last
    // occurrence is taken each time, so the rest behind it can't hold this name any more.
    for (std::size_t i = pieces.size(); i-- > 0;) {
        if (pieces[i].isMarked)
            continue;
        for (std::size_t at; (at = pieces[i].text.rfind(name)) != std::string::npos;) {
            std::vector<const Prefix*> prefixes;
            const std::size_t start = PrefixesBefore(pieces[i].text, at, prefixes);
            std::string literals;
            const std::string marked = Mark(effect, prefixes, literals);
            // Has to be copied before the piece is cut. The cut at start takes the prefixes away
            // with the name; those meant literally come back through literals.
            const Piece rest{pieces[i].text.substr(at + name.size())};
            pieces[i].text.resize(start);
            pieces.insert(pieces.begin() + static_cast<std::ptrdiff_t>(i) + 1, {{literals + marked, true}, rest});
        }
    }
}

// Where they begin; the first one found is the first in the text.
std::size_t SkillDescription::PrefixesBefore(const std::string& text, std::size_t position,
                                             std::vector<const Prefix*>& found) const {
    // Goes left one prefix at a time until something else stands there. For "x*_Stun" it starts at
    // 3, takes _ and then *, and returns 1.
    for (bool isPrefix = true; isPrefix;) {
        isPrefix = false;
        for (const auto& prefix : prefixDic_)
            if (const auto size = prefix.character.size();
                position >= size && text.compare(position - size, size, prefix.character) == 0) {
                found.insert(found.begin(), &prefix);
                position -= size;
                isPrefix = true;
                break;
            }
    }
    return position;
}

std::string SkillDescription::Mark(const Effect& effect, const std::vector<const Prefix*>& prefixes,
                                   std::string& literals) const {
    std::vector<ConvertType> types;
    bool isPlain = false;
    // An escape uses up the prefix after it: "@*Stun" keeps a visible * and is coloured as usual,
    // and "@@Stun" shows one @. Only an escape right before the name, with no partner left, makes
    // it plain.
    for (std::size_t i = 0; i < prefixes.size(); ++i)
        if (prefixes[i]->type != ConvertType::Escape)
            types.push_back(prefixes[i]->type);
        else if (i + 1 < prefixes.size())
            literals += prefixes[++i]->character;
        else
            isPlain = true;
    // Plain only means without the usual colour; "*@Stun" is still bold. Normal goes to the front
    // so that the colour tags lie innermost, and Reverse brings a colour of its own.
    if (!isPlain && !Contains(types, ConvertType::Reverse))
        types.insert(types.begin(), ConvertType::Normal);

    std::string text = effect.name.Str();
    for (const ConvertType type : types)
        if (type == ConvertType::Normal || type == ConvertType::Reverse) {
            // The comparison flips the kind for Reverse: a debuff marked with ~ gets the buff
            // colour, and a buff the debuff colour.
            const bool isDebuff = effect.isDebuf != (type == ConvertType::Reverse);
            // Without a colour in the settings the name gets no colour tags at all.
            if (const auto& color = isDebuff ? debuffColor_ : buffColor_; !color.empty())
                text = "[c][" + color + "]" + text + "[-][/c]";
        } else {
            // The closing bracket is part of the tag, so that the same string serves for both
            // ends: "b]" makes "[b]" and "[/b]".
            const std::string tag = type == ConvertType::Strong ? "b]" : type == ConvertType::Italic ? "i]" : "u]";
            text = "[" + tag + text + "[/" + tag;
        }
    return text;
}
