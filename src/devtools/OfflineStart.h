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
    struct Place {
        std::uint32_t area, block;
    };
    static void GoToField(Mode mode, std::optional<Place> place = {});  // of a game that runs already
    static void Choose(Place place);                                    // where field, battles and matches are

private:
    void OnFirstFrame() override { Start(Begin()); }
    Routine Begin();
};
