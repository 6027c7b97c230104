#pragma once
#include <filesystem>
#include <mutex>

#include "Site.h"

namespace LocalWorld {

// What reaches the developers: reports of crashes, and the messages and files of their chat. All of it is kept in a
// folder each.
class Developers {
public:
    Developers(const std::filesystem::path& folder, std::string chatToken);

    WebAnswer TakeReport(const WebRequest& request);
    WebAnswer AnswerChat(const WebRequest& request);
    const std::string& ChatToken() const { return chatToken_; }

private:
    void AddMessage(const std::string& channel, const std::string& text);

    const std::filesystem::path reports_, chat_;
    const std::string chatToken_;
    std::mutex lock_;
};

}  // namespace LocalWorld
