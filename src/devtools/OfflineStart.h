#pragma once
#include <optional>
#include <string_view>

#include "app/GameMainObject.h"

// Leads into the field, a battle or a match without any server and past the title: norwend --offline area
class OfflineStart : public NorwendBehaviour {
public:
    using Mode = GameMainObject::OfflineInitMode;
    static std::optional<Mode> ModeOf(std::string_view name);  // "area", "battle" or "colosseum"
    Mode mode = Mode::AreaBlock;
    static void GoToField(Mode mode);                             // of a game that runs already
    static void Choose(std::uint32_t area, std::uint32_t block);  // where all of it is; Mode::Battle and the like, too

private:
    void OnFirstFrame() override { Start(Begin()); }
    Routine Begin();
};
