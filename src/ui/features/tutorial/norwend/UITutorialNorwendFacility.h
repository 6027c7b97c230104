#pragma once
#include "FacilityTutorial.h"

struct FacilityBlockData;

// The first way into the Norwend: the player buys a facility, moves it, and opens the map that he buys next. All of it
// has to be done: whoever leaves early begins anew at his next login, with what he has bought.
class UITutorialNorwendFacility : public FacilityTutorial {
public:
    UITutorialNorwendFacility();
    void Open() override;
    void Close() override;

private:
    Routine Teach() override;
    Routine ShowNewButton();
    Routine SetUp(std::uint64_t itemCode, std::uint32_t shopItemCode, std::string_view buyKey, float positionY,
                  std::string_view placeKey);
    Routine MoveIt();
    Routine TravelOnMap();
    template <class Point>
    Routine PressPoint(std::uint32_t code, std::string_view textKey = {}, float positionY = 0);

    // Which post is shown to whom, by his first character.
    struct CharacterWarpPoint {
        Setting<std::uint64_t> baseCharacterCode{"baseCharacterCode"};
        Setting<std::uint32_t> warpPoint{"warpPoint"};
    };
    std::uint32_t FindPost();  // 0: none

    GroupList<CharacterWarpPoint, 8> characterWarpPoints{"characterWarpPoints"};
    Setting<std::uint32_t> crystalShopItemCode{"crystalShopItemCode", 100'004'002},
        mapShopItemCode{"mapShopItemCode", 100'004'001};
    Setting<std::uint64_t> crystalItemCode{"crystalItemCode", 22'201'020'001},
        mapItemCode{"mapItemCode", 22'200'110'001};
    Setting<std::uint32_t> coreBlockX{"coreBlockX", 6}, coreBlockY{"coreBlockY", 6};  // from where it is moved back
    bool isEnd_ = false;
};
