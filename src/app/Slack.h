#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/Callback.h"
#include "engine/Routine.h"

// The developers' chat: messages and files for its channels. Addresses and token are settings of the deployment. What
// the service itself says of a message that has reached it is not looked at.
namespace Slack {

struct PostMessageData {
    std::string channel, text{}, parse{}, zodo_names{}, username{}, icon_url{}, icon_emoji{};
};
struct UploadData {
    std::string content, filename{}, title{}, initial_comment{}, channels{};
};

class SlackAPI {
public:
    static bool IsThere();
    static Routine PostMessage(PostMessageData data, Callback<> onSuccess, Callback<const std::string&> onError);
    static Routine UploadFile(UploadData data, Callback<> onSuccess, Callback<const std::string&> onError);
    static Routine UploadFile(std::filesystem::path filePath, UploadData data, Callback<> onSuccess,
                              Callback<const std::string&> onError);
};

struct Field {
    std::string title, value{}, isShort{};  // the last one is "short" there
};
struct Attachment {
    std::string fallback{}, color{}, pretext{}, author_name{}, author_zodo{}, author_icon{}, title{}, title_zodo{},
        text{};
    std::vector<Field> fields{};
    std::string image_url{}, thumb_url{}, footer{}, footer_icon{}, ts{};
    std::vector<std::string> mrkdwn_in{};
};
struct Payload {
    std::string channel{}, username{}, text{}, icon_emoji{}, icon_url{};
    std::vector<Attachment> attachments{};
};

// An address that takes messages for one channel, and needs no token.
class IncomingWebhooks {
public:
    static Routine SendMessage(std::string url, Payload payload, Callback<> onSuccess,
                               Callback<const std::string&> onError);
};

}  // namespace Slack
