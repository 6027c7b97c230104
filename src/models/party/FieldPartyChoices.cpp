/*
 * Finds out which of the sixteen kinds have a name in the table of texts and numbers them for a
 * list of choices. The constructor does this once, and the other methods work from the positions
 * it stored or build the text key anew.
 */
#include "FieldPartyChoices.h"

#include <bit>

#include "masterdata/TextOf.h"
#include "models/party/FieldPartyInfo.h"

namespace Norwend::Models {

using Zoz::StringTableHelper;

FieldPartyChoices::FieldPartyChoices(std::string keyPrefix) : keyPrefix_(std::move(keyPrefix)) {
    // Doubling visits one bit at a time. Unnamed kinds leave no gap: if only TYPE_1 and TYPE_3
    // have names, they get positions 0 and 1.
    for (std::uint32_t type = FieldPartyPurposeType::TYPE_1; type <= FieldPartyPurposeType::TYPE_16; type <<= 1)
        if (!TextOf(type).empty())
            positions_.emplace(type, static_cast<int>(positions_.size()));
}

std::string FieldPartyChoices::KeyOf(std::uint32_t type) const {
    if (type == FieldPartyPurposeType::NONE)
        return keyPrefix_ + "NONE";
    if (type == FieldPartyPurposeType::ALL)
        return keyPrefix_ + "ALL";
    // For the value 4 the bit width is 3, which gives TYPE_3. A mix of several kinds has no key.
    return std::has_single_bit(type) ? keyPrefix_ + "TYPE_" + std::to_string(std::bit_width(type)) : "";
}
std::string FieldPartyChoices::TextOf(std::uint32_t type) const {
    return StringTableHelper::Get(KeyOf(type));
}

int FieldPartyChoices::IndexOf(std::uint32_t type) const {
    const auto found = positions_.find(type);
    return found == positions_.end() ? -1 : found->second;
}
std::uint32_t FieldPartyChoices::All() const {
    std::uint32_t all = 0;
    for (const auto& [type, position] : positions_)
        all |= type;
    return all;
}
std::vector<std::string> FieldPartyChoices::TextsOf(std::uint32_t types) const {
    std::vector<std::string> texts;
    for (const auto& [type, position] : positions_)
        if (type & types)
            texts.push_back(Zoz::TextOf(KeyOf(type)));
    return texts;
}

}  // namespace Norwend::Models
