/*
 * Defines the commands of the developers' console and the values it watches. A command pairs a
 * name and a hint with a function that takes the typed text and returns the answer to print; a
 * watched value pairs a label with a function that returns its present text. Most commands flip a
 * display or pass their text on to another class. The longest, TellLost, walks the characters and
 * event places of the field and lists those out of reach. Many functions check first whether the
 * field or the sender exists, as the console also works outside the field.
 */
#include <sys/utsname.h>

#include <filesystem>

#include "app/GameMainObject.h"
#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "devtools/DebugConsole.h"
#include "devtools/DebugManager.h"
#include "devtools/DebugNames.h"
#include "devtools/DebugOverlays.h"
#include "devtools/DebugRects.h"
#include "devtools/DebugSettings.h"
#include "devtools/DebugUIControl.h"
#include "devtools/OtherScene.h"
#include "engine/AppFolders.h"
#include "engine/EnumNames.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/PointerRouter.h"
#include "engine/Scene.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/ways/Reach.h"
#include "field/ways/WayPointSystem.h"
#include "models/TheField.h"
#include "protocol/enum_event_type.h"
#include "world/objects/SelfPlayerFieldData.h"

// What developers can ask and tell in their console, and the values that they see there.

using namespace Norwend::Zoz;
using EventType = Norwend::Network::mission_protocol::enum_event_type;

// ---- The program and the server

static const DebugConsole::Command kSystem{
    "system", "", [](const std::string&) {
        // Zeroed first, so that the names read as empty texts should uname fail; its result isn't
        // looked at.
        utsname machine{};
        uname(&machine);
        const Vector2 screen = Display::Size();
        // The ten arguments fill {0} to {9} in order. The fps are the rate aimed at, not a
        // measured one; the fps command counts the real ones.
        return FormatText(
            "Norwend {0}\nPlatform: {1} {2}\nScreen: ({3},{4}) {5}fps\nScene: {6}\nContent: {7}\nData: {8}\nCache: {9}",
            GameMainObject::Version().ToIndication(), machine.sysname, machine.machine, static_cast<int>(screen.x),
            static_cast<int>(screen.y), Time::GetClock().targetRate, currentScene->LoadedName(),
            AppFolders::Content().string(), AppFolders::Data().string(), AppFolders::Cache().string());
    }};

static const DebugConsole::Command kDo{"do", "TEXT (to the server)", [](const std::string& text) {
                                           // Without text or a sender nothing leaves the device.
                                           // The answer "sent" says only that the text was handed
                                           // over, not what the server made of it.
                                           if (text.empty() || !NetworkManager::ExistSender())
                                               return "nothing was sent";
                                           DebugManager::SendDebugCommand(text);
                                           return "sent";
                                       }};

// An empty answer means success; only a name that GoTo refuses gets a message.
static const DebugConsole::Command kScene{
    "scene", "NAME (of a gallery, window or component; none: the title)",
    [](const std::string& name) { return OtherScene::GoTo(name) ? "" : "there is no such scene"; }};

static const DebugConsole::Command kTime{
    "time", "DATE (of this device; none: the real one)", [](const std::string& text) {
        // There are three cases: no text returns to the real time, a valid date moves the clock,
        // and anything else leaves the clock alone. The answer ends with the resulting time in
        // each of them, after a warning in the last.
        const auto date = DateTime::Parse(text);
        if (text.empty())
            LocalTime::ResetAdjustTime();
        else if (date)
            LocalTime::AdjustTime(*date);
        return (date || text.empty() ? "" : "that is no date: ") + FormatText("{0}", LocalTime::Now());
    }};

// ---- What is shown above the game

static std::string Switch(DebugManager::OptionTypes type) {
    // The state is asked again after the change, so the answer tells what DebugManager really
    // shows and not merely what was requested.
    DebugManager::ShowUI(type, !DebugManager::IsMenuActive(type));
    return DebugManager::IsMenuActive(type) ? "on" : "off";
}
static const DebugConsole::Command kInfo{"info", "(frames, ping and buttons for developers)", [](const std::string&) {
                                             return Switch(DebugManager::OptionTypes::DebugInfo);
                                         }};
static const DebugConsole::Command kMemory{
    "memory", "(that the game uses)", [](const std::string&) { return Switch(DebugManager::OptionTypes::MemMonitor); }};
static const DebugConsole::Command kFps{"fps", "(are counted)",
                                        [](const std::string&) { return Switch(DebugManager::OptionTypes::FPS); }};
static const DebugConsole::Command kProfile{
    "profile", "(of the next seconds, into profiler.log)", [](const std::string&) {
        // The profiling component sits on DebugManager's own object. The command returns at once,
        // while the recording goes on.
        DebugManager::GetInstance().GetObject().Require<DebugProfiling>().Begin();
        return "begun";
    }};
static const DebugConsole::Command kHide{"hide", "(all that only developers see, or no longer)",
                                         [](const std::string&) {
                                             // One command serves both directions: it inverts the
                                             // present state and then reads it back for the
                                             // answer.
                                             DebugUIControl::SetEnable(!DebugUIControl::Enable());
                                             return DebugUIControl::Enable() ? "shown" : "hidden";
                                         }};
static const DebugConsole::Command kNames{"names", "(over those who fight)", [](const std::string&) {
                                              DebugNames::Show(!DebugNames::IsSeen());
                                              return DebugNames::IsSeen() ? "shown" : "hidden";
                                          }};
static const DebugConsole::Command kRects{"rects", "(edges of places where something happens)", [](const std::string&) {
                                              // A reference, so the flip below changes the setting
                                              // itself, the same one that the toggle in
                                              // ConnectionStartScene writes. The assignment inside
                                              // the call hands the new value to DebugRects, which
                                              // keeps setting and display in step.
                                              bool& isShown = DebugSettings::IsDebugBlockRectShow;
                                              DebugRects::Show(isShown = !isShown);
                                              return isShown ? "shown" : "hidden";
                                          }};

// ---- Who can't be reached

namespace {

// Dereferences gameObj without a check, so callers must have tested it, as both uses in TellLost
// do.
Vector3 PlaceOf(const ActiveBlockEventLocation& location) {
    return location.rectInfo.gameObj->Position();
}
// Gathers one line for each character or fishing place that no way point reaches, and for each
// fish that no fishing place reaches. The typed text is ignored.
std::string TellLost(const std::string&) {
    const auto blocks = BlockManager::GetInstance();
    const auto field = FieldManager::GetInstance();
    // All three are needed: the blocks for event places and way points, the field for the
    // characters.
    if (!blocks || !field || !blocks->WayPoint)
        return "only in the field";
    const auto& ways = *blocks->WayPoint;
    std::string lost;
    const auto report = [&](const std::string& who, Vector3 place) {
        lost += FormatText("{0} at {1:0.0} {2:0.0} {3:0.0}\n", who, place.x, place.y, place.z);
    };
    // Empty entries and the player's own character are passed over; the others are tested by where
    // they stand now.
    for (const auto& [id, one] : field->CharacterList)
        if (one && !FieldManager::IsSelfObjectID(id) && !Reach::From(ways, one->GetObject().Position()))
            report(FormatText("{0} : {1}", id, one->Name), one->GetObject().Position());
    for (const auto& location : blocks->ActiveEventLocationList) {
        if (!location || !location->rectInfo.gameObj)
            continue;
        const Vector3 place = PlaceOf(*location);
        // True for a fishing place from which the fish at "place" can be caught, judged by that
        // place's position, rotation and scale. The tests before IsFishInLine weed out empty
        // entries, other event types and places without an object, so their order matters.
        const auto reachesFish = [&](const auto& spot) {
            return spot && spot->IsOfType(EventType::fishing_spot) && spot->rectInfo.gameObj &&
                   Reach::IsFishInLine(place, PlaceOf(*spot), spot->rectInfo.gameObj->Rotation(),
                                       NetworkManager::s3cVector(spot->location.scale));
        };
        const auto& all = blocks->ActiveEventLocationList;
        // A fishing place is measured against the way points, since the player has to get there.
        if (location->IsOfType(EventType::fishing_spot) && !Reach::From(ways, place))
            report(FormatText("fishing place {0}", location->rectInfo.eventID), place);
        // A fish needs no way point, just one fishing place in line with it. With two places of
        // which one reaches it, nothing is reported; with no fishing places at all, none_of is
        // true and every fish is listed.
        if (location->IsOfType(EventType::fishing_spawn) && std::none_of(all.begin(), all.end(), reachesFish))
            report(FormatText("fish {0}", location->rectInfo.eventID), place);
    }
    // Each report ends with a line break, so an empty text means that nobody was lost.
    return lost.empty() ? "all can be reached" : "not reached:\n" + lost;
}
const DebugConsole::Command kReach{"reach", "(whom no way point of this block reaches)", TellLost};

// ---- Values

const DebugConsole::WatchVar kPlace{"Place", [] {
                                        const auto self = Norwend::Models::TheField::Self();
                                        if (!self)
                                            return std::string("-");
                                        const Vector3 place = self->GetObject().Position();
                                        return FormatText("{0:0.0} {1:0.0} {2:0.0}, {3}", place.x, place.y, place.z,
                                                          FieldScene::GetInstance()->GetCurrentBlockName());
                                    }};
// In the field this is the name of its internal state; elsewhere the name of the loaded scene
// stands in.
const DebugConsole::WatchVar kState{"State", [] {
                                        const auto scene = FieldScene::GetInstance();
                                        return scene ? std::string(EnumNames::NameOf(scene->InternalState()))
                                                     : currentScene->LoadedName();
                                    }};
const DebugConsole::WatchVar kObjects{"Objects in view", [] {
                                          const auto field = FieldManager::GetInstance();
                                          return std::to_string(field ? field->CharacterList.size() : 0);
                                      }};
const DebugConsole::WatchVar kFinger{"Under the finger", [] {
                                         std::string path;
                                         // Climbs from the object that was hit to the root and
                                         // puts each parent in front: "Icon" becomes
                                         // "Button/Icon", then "Window/Button/Icon". With nothing
                                         // under the finger the loop never runs and "-" is shown.
                                         for (auto* object = PointerRouter::ObjectAt(Input::MousePosition()); object;
                                              object = object->GetParent())
                                             path = path.empty() ? object->name : object->name + "/" + path;
                                         return path.empty() ? "-" : path;
                                     }};

}  // namespace
