/*
 * Two console commands that hand text or a file to a routine and return at once. An empty answer
 * means that sending has begun, any other text tells why it can't; how it ended reaches the
 * console later, through TellSent or TellFailed.
 */
#include "app/GameMainObject.h"
#include "app/Slack.h"
#include "core/PrivateText.h"
#include "core/settings/Deployment.h"
#include "devtools/DebugConsole.h"
#include "engine/TextFormat.h"
#include "engine/WallClock.h"

// What developers write into their chat from the console.

using Norwend::Zoz::GameMainObject;

static void TellSent() {
    DebugConsole::Log("The chat has it.", DebugConsole::MessageType::SYSTEM);
}
static void TellFailed(const std::string& reason) {
    DebugConsole::Log("The chat can't be reached: " + reason, DebugConsole::MessageType::ERROR);
}

// The API goes first; the hook of the deployment is used only where the API isn't there.
static const DebugConsole::Command kChat{
    "chat", "TEXT (to all developers)", [](const std::string& text) {
        const Deployment& deployment = Deployment::Current();
        if (Slack::SlackAPI::IsThere())
            GameMainObject::StartRoutineFromOutside(
                Slack::SlackAPI::PostMessage({deployment.chatChannel, text}, &TellSent, &TellFailed));
        else if (!deployment.chatHook.empty())
            GameMainObject::StartRoutineFromOutside(Slack::IncomingWebhooks::SendMessage(
                deployment.chatHook, {.channel = deployment.chatChannel, .text = text}, &TellSent, &TellFailed));
        else
            return "there is no chat";
        return "";
    }};

static const DebugConsole::Command kChatLog{
    "chatlog", "(what the console shows, as a file for all developers)", [](const std::string&) {
        // A hook is no way out here, unlike for "chat": this needs UploadFile of the API.
        if (!Slack::SlackAPI::IsThere())
            return "there is no chat for files";
        // Gathered before the upload starts, so what this upload reports about itself isn't in its
        // file.
        std::string log;
        for (const auto& message : DebugConsole::Messages())
            log += PrivateText::Mask(message.text) + "\n";
        // Local time down to the second: two logs within the same second get the same name.
        const std::string name = FormatText("log-{0:yyyyMMdd-HHmmss}.txt", WallClock::LocalNow());
        GameMainObject::StartRoutineFromOutside(Slack::SlackAPI::UploadFile(
            Slack::UploadData{log, name, "", "", Deployment::Current().chatChannel}, &TellSent, &TellFailed));
        return "";
    }};
