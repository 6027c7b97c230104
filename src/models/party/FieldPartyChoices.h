#pragma once
#include <map>
#include <string>
#include <vector>

namespace Norwend::Models {

// The purposes or moods that parties can have: those that the table of texts has a name for.
class FieldPartyChoices {
public:
    explicit FieldPartyChoices(std::string keyPrefix);

    const std::map<std::uint32_t, int>& Positions() const { return positions_; }  // by bit, counted from 0
    int IndexOf(std::uint32_t type) const;                                        // -1 for one that isn't offered
    std::uint32_t All() const;
    std::string TextOf(std::uint32_t type) const;  // empty for one without a name
    std::vector<std::string> TextsOf(std::uint32_t types) const;

private:
    std::string KeyOf(std::uint32_t type) const;

    std::string keyPrefix_;
    std::map<std::uint32_t, int> positions_;
};

}  // namespace Norwend::Models
