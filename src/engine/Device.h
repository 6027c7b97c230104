#pragma once
#include <string>
#include <vector>

#include "Maths.h"

// The machine that the game runs on. Until the program asks for the real one it is a plain device that never changes,
// and nothing leaves the program: no test depends on where it runs.
namespace Device {

enum class BatteryState { Unknown, Charging, Discharging, NotCharging, Full };
enum class Reachability { NotReachable, ReachableViaCarrierDataNetwork, ReachableViaLocalAreaNetwork };

struct Facts {
    std::string model = "Plain device";
    std::string system = "Plain system 1.0";  // name and version
    float batteryLevel = -1;                  // 0 to 1; below 0: unknown
    BatteryState batteryState = BatteryState::Unknown;
    Reachability reachability = Reachability::ReachableViaLocalAreaNetwork;
};

const Facts& Now();  // what changes is read anew every few seconds

// For a world on this very machine, the machine itself is network enough.
void UseReal(bool worldIsLocal);

// ---- What the game wants of the device. The screen follows all but the pages.

enum class Orientation { AutoRotation, Portrait, LandscapeLeft };

struct Wishes {
    Orientation orientation = Orientation::AutoRotation;
    bool neverSleeps = false;
    std::vector<std::string> openedUrls;
    std::string copiedText;
};
const Wishes& Wanted();
void SetOrientation(Orientation orientation);
void SetNeverSleeps(bool never);
void CopyText(const std::string& text);  // for the player to paste elsewhere
std::string TakeCopiedText();            // once
// Shows a page in the player's own browser. False for anything that is no http, https or mailto address.
bool OpenUrl(const std::string& url);
std::string TakeUnopenedUrl();  // once: the last page for which no browser was found

// While one lives the device is as a test wants it.
class Fixed {
public:
    explicit Fixed(Facts facts);
    ~Fixed();
    Fixed(const Fixed&) = delete;

private:
    Facts before_;
    Wishes wishesBefore_;
    bool realBefore_;
};

}  // namespace Device
