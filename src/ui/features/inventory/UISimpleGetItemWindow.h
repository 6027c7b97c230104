#pragma once
#include <map>
#include <optional>

#include "ui/windows/PlainWindow.h"

// Shows items that the player has just received.
class UISimpleGetItemWindow : public PlainWindow {
public:
    void Play(const std::map<std::uint64_t, std::uint32_t>& counts, const std::string& title,
              const std::string& description, const std::string& detail, std::optional<std::uint32_t> effectId = {});
};
