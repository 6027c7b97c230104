/*
 * Writes what is sent to the developers into two folders: reports as a file each, chat messages as
 * lines of one text file with uploads beside it. Requests are handled inside AnswerWith, to which
 * the code throws a ServiceError for what it can't serve. Only the chat takes the lock, since its
 * requests share a file.
 */
#include "Developers.h"

#include <fstream>

#include "Authority.h"
#include "Service.h"
#include "engine/AppFolders.h"

namespace LocalWorld {

using Json = nlohmann::json;

Developers::Developers(const std::filesystem::path& folder, std::string chatToken)
    : reports_(folder / "reports"), chat_(folder / "chat"), chatToken_(std::move(chatToken)) {}

WebAnswer Developers::TakeReport(const WebRequest& request) {
    return AnswerWith([&]() -> Json {
        const std::string name = Json::parse(request.body).at("kind");
        // The name becomes part of a file's name, so a slash is refused as well: it would lead
        // into another folder.
        if (!AppFolders::IsSafe(name) || name.find('/') != name.npos)
            throw ServiceError("invalid_request", "such reports are unknown");
        std::filesystem::create_directories(reports_);
        // The body is kept as it came, and the random token gives two reports of the same kind a
        // file each.
        Files::Write(reports_ / (name + "-" + RandomToken() + ".json"), request.body, true);
        return Json::object();
    });
}

void Developers::AddMessage(const std::string& channel, const std::string& text) {
    std::filesystem::create_directories(chat_);
    std::ofstream(chat_ / "messages.txt", std::ios::app) << "#" << channel << ": " << text << "\n";
}

// It answers as such services do: a refusal is an answer, too.
WebAnswer Developers::AnswerChat(const WebRequest& request) {
    const std::lock_guard guard(lock_);
    return AnswerWith([&]() -> Json {
        if (request.path == "/hook") {
            const Json message = Json::parse(ParameterOf(request, "payload"));
            AddMessage(message.at("channel"), message.at("text"));
            return {{"ok", true}};
        }
        // Whatever follows needs the token. A wrong one is told in the JSON itself, while an
        // unknown path further down throws and becomes a 404.
        if (request.authorization != "Bearer " + chatToken_)
            return {{"ok", false}, {"error", "invalid_auth"}};
        if (request.path == "/api/chat.postMessage") {
            const Json message = Json::parse(request.body);
            AddMessage(message.at("channel"), message.at("text"));
        } else if (request.path == "/api/files.upload") {
            // One request may bring several files: each is announced in the chat by its name and
            // stored under it.
            for (const auto& [name, bytes] : request.files) {
                if (!AppFolders::IsSafe(name) || name.find('/') != name.npos)
                    return {{"ok", false}, {"error", "invalid_name"}};
                AddMessage(ParameterOf(request, "channels"), name);
                Files::Write(chat_ / name, bytes, true);
            }
        } else {
            throw ServiceError("not_found", "", {}, 404);
        }
        return {{"ok", true}};
    });
}

}  // namespace LocalWorld
