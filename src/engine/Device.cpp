#include "Device.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <utility>

#include "Log.h"
#include "Process.h"

namespace Device {

namespace {

Facts facts;
Wishes wishes;
bool isReal = false, loopbackCounts = false;
std::chrono::steady_clock::time_point readAt;

std::string FirstLine(const std::filesystem::path& file) {
    std::string line;
    std::ifstream stream(file);
    std::getline(stream, line);
    return line;
}

std::string SystemText() {
    utsname kernel{};
    uname(&kernel);
    std::string text = std::string(kernel.sysname) + " " + kernel.release;
    std::ifstream release("/etc/os-release");
    for (std::string line; std::getline(release, line);)
        if (line.starts_with("PRETTY_NAME=")) {
            line = line.substr(line.find('=') + 1);
            std::erase(line, '"');
            text = line + " / " + text;
        }
    return text;
}

void ReadBattery() {
    facts.batteryLevel = -1;
    facts.batteryState = BatteryState::Unknown;
    std::error_code none;  // a machine without any has no such folder
    for (const auto& supply : std::filesystem::directory_iterator("/sys/class/power_supply", none)) {
        if (FirstLine(supply.path() / "type") != "Battery" || FirstLine(supply.path() / "scope") == "Device")
            continue;  // a mouse's battery is none of ours
        const std::string capacity = FirstLine(supply.path() / "capacity"),
                          status = FirstLine(supply.path() / "status");
        if (!capacity.empty())
            facts.batteryLevel = std::clamp(static_cast<float>(std::atoi(capacity.c_str())) / 100.0f, 0.0f, 1.0f);
        facts.batteryState = status == "Charging"       ? BatteryState::Charging
                             : status == "Discharging"  ? BatteryState::Discharging
                             : status == "Not charging" ? BatteryState::NotCharging
                             : status == "Full"         ? BatteryState::Full
                                                        : BatteryState::Unknown;
        return;
    }
}

void ReadNetwork() {
    ifaddrs* first = nullptr;
    bool found = false;
    if (getifaddrs(&first) == 0)
        for (const ifaddrs* each = first; each; each = each->ifa_next)
            found |= each->ifa_addr &&
                     (each->ifa_addr->sa_family == AF_INET || each->ifa_addr->sa_family == AF_INET6) &&
                     (each->ifa_flags & IFF_RUNNING) && (loopbackCounts || !(each->ifa_flags & IFF_LOOPBACK));
    freeifaddrs(first);
    facts.reachability = found ? Reachability::ReachableViaLocalAreaNetwork : Reachability::NotReachable;
}

}  // namespace

const Facts& Now() {
    using std::chrono::steady_clock;
    if (isReal && steady_clock::now() - readAt > std::chrono::seconds(3)) {
        readAt = steady_clock::now();
        ReadBattery();
        ReadNetwork();
    }
    return facts;
}

void UseReal(bool worldIsLocal) {
    isReal = true;
    loopbackCounts = worldIsLocal;
    readAt = {};
    const std::string product = FirstLine("/sys/devices/virtual/dmi/id/product_name");
    facts.model = product.empty() ? "PC" : product;
    facts.system = SystemText();
}

const Wishes& Wanted() {
    return wishes;
}

void SetOrientation(Orientation orientation) {
    wishes.orientation = orientation;
}

void SetNeverSleeps(bool never) {
    wishes.neverSleeps = never;
}

void CopyText(const std::string& text) {
    wishes.copiedText = text;
}
std::string TakeCopiedText() {
    return std::exchange(wishes.copiedText, {});
}

static std::mutex unopenedLock;
static std::string unopenedUrl;
static void KeepUnopened(const std::string& url) {
    const std::lock_guard guard(unopenedLock);
    unopenedUrl = url;
}
std::string TakeUnopenedUrl() {
    const std::lock_guard guard(unopenedLock);
    return std::exchange(unopenedUrl, {});
}

// A browser that has shown the page for a while may end as it likes.
static void StartBrowser(const std::string& url) {
    using std::chrono::steady_clock;
    static constexpr std::chrono::seconds kUntilShown(10);
    Process::Start({"xdg-open", url}, [url, start = steady_clock::now()] {
        if (steady_clock::now() - start < kUntilShown)
            KeepUnopened(url);
    });
}

bool OpenUrl(const std::string& url) {
    const auto starts = [&](std::string_view scheme) {
        return url.size() > scheme.size() && std::equal(scheme.begin(), scheme.end(), url.begin(), [](char a, char b) {
                   return a == (b >= 'A' && b <= 'Z' ? b + ('a' - 'A') : b);
               });
    };
    if (!starts("http://") && !starts("https://") && !starts("mailto:")) {
        Log::Warning("an address that is no web page was not opened");
        return false;
    }
    wishes.openedUrls.push_back(url);
    if (isReal)
        try {
            StartBrowser(url);
        } catch (...) {
            Log::Caught("browser");
            KeepUnopened(url);
            return false;
        }
    return true;
}

Fixed::Fixed(Facts wanted)
    : before_(std::exchange(facts, std::move(wanted))),
      wishesBefore_(std::exchange(wishes, {})),
      realBefore_(std::exchange(isReal, false)) {}

Fixed::~Fixed() {
    facts = std::move(before_);
    wishes = std::move(wishesBefore_);
    isReal = realBefore_;
}

}  // namespace Device
