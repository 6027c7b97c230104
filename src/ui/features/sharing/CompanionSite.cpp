#include "CompanionSite.h"

#include <nlohmann/json.hpp>

#include "account/ZodoAuth.h"
#include "app/AccessPoint.h"
#include "app/GameMainObject.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "engine/WallClock.h"
#include "masterdata/TextOf.h"

using Norwend::Zoz::AccessPoint;
using Norwend::Zoz::TextOf;
using QuorveZodo::ZodoAuth;
using QuorveZodo::ZodoResult;

HttpFormPart CompanionSite::World() {
    const auto& world = AccessPoint::Current().world;
    return {"world_number", std::to_string(world ? world->WorldId : 0)};
}
HttpFormPart CompanionSite::Picture(std::string name, std::string png) {
    const std::string time = FormatText("{0:" + TextOf("DIC_PHOTO_FILENAME_TIME") + "}", WallClock::LocalNow());
    return {std::move(name), std::move(png), TextOf("DIC_PHOTO_FILENAME_PREFIX") + time + ".png"};
}

static CompanionSite::Answer Read(const HttpRequest& request) {
    const auto json = nlohmann::json::parse(request.Bytes(), nullptr, false);
    const auto text = [&](const char* key) {
        const auto found = json.find(key);
        return found != json.end() && found->is_string() ? found->get<std::string>() : std::string();
    };
    if (json.is_object())
        return {text("code"), text("message"), text("url")};
    return {"", request.Status() ? request.Error() : TextOf("DIC_ORISON_FAILES_TIMEOUT"), ""};
}

Routine CompanionSite::Ask(std::string path, Form form) {
    constexpr int kPatience = 60;
    struct Token {
        bool isAnswered = false;
        std::string text{}, failure{};
    };
    const auto token = std::make_shared<Token>();
    if (ZodoAuth::GetZodoSessionToken().empty())
        *token = {true, "", "NotSignedIn"};
    else
        ZodoAuth::CreateZodoExportToken({this, [token](const ZodoResult& result, const std::string& text) {
                                             *token = {true, text, result.CodeName()};
                                         }});
    co_await Until([&] { return token->isAnswered; });
    Last = {"", "FAILED. Error = " + token->failure, ""};
    if (token->text.empty())
        co_return;
    HttpOptions options;
    options.headers.push_back("Authorization: Bearer " + token->text);
    options.timeoutSeconds = kPatience;
    options.followRedirects = false;
    const HttpRequest request =
        HttpRequest::PostForm(Norwend::Zoz::GameMainObject::AccountSvUrl() + path, form, std::move(options));
    co_await Until([&] { return request.IsDone(); });
    Last = Read(request);
}
