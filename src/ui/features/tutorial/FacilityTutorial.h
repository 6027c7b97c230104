#pragma once
#include "UITutorialMenuBase.h"

class UINorwendFacilityEdit;

// Tutorials among the facilities of the Norwend.
class FacilityTutorial : public UITutorialMenuBase {
protected:
    explicit FacilityTutorial(std::string_view key, Seen seen = Seen::ByItself);
    bool CanBePutOff() const override { return true; }
    static UINorwendFacilityEdit& Editor();  // without one the tutorial ends
    static void ShowCore();                  // with its menu, which the floor of the beasts hasn't
    static bool CanPay(std::uint32_t shopItemCode);
    static std::uint32_t FindFirst(std::uint32_t effectType);  // its serial; without one the tutorial ends

    // ---- Steps
    Routine EnterFromField(std::string_view textKey = {});  // by the button of the game menu, until the floor is there
    Routine ShowFacility(std::uint32_t serial);             // the floor on which it stands
    Routine GoTo(std::uint32_t effectType);                 // the first facility of a type, which is selected
    // Whoever leaves the Norwend meanwhile puts the rest off.
    Routine InviteAboard(Place place, std::string_view textKey, std::function<bool()> isDone);
    // From the shop of the core into the player's hand, and from there to the place that he likes. Whoever can't pay
    // is told so, and puts the rest off.
    Routine BuyFacility(std::uint32_t shopItemCode, std::string_view textKey, float positionY = 0);
    Routine PutDown(bool isNew, std::string_view textKey = {});
    Routine Use(std::string_view textKey = {});  // what the selected facility is for
    Routine PressOnFloor(Ref<SceneObject> spot, std::string_view textKey, float positionY);
};

// The floor without its menus and the salesman, for as long as it lives.
class EmptyFloor {
public:
    explicit EmptyFloor(UINorwendFacilityEdit& editor);
    EmptyFloor(const EmptyFloor&) = delete;
    ~EmptyFloor();

private:
    const Ref<UINorwendFacilityEdit> editor_;
    ScreenHold menu_;
};
