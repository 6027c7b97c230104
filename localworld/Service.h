#pragma once
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "Site.h"

// What the services that speak JSON share. For .cpp files only.
namespace LocalWorld {

// Ends a request: {"error": NAME, "error_description": TEXT}, with further members if there are any.
struct ServiceError : std::runtime_error {
    explicit ServiceError(std::string name, const std::string& description = "", nlohmann::json more = {},
                          int status = 400)
        : runtime_error(description), name(std::move(name)), more(std::move(more)), status(status) {}
    std::string name;
    nlohmann::json more;
    int status;
};

inline WebAnswer ToAnswer(const ServiceError& error) {
    nlohmann::json body = error.more.is_object() ? error.more : nlohmann::json::object();
    body["error"] = error.name;
    body["error_description"] = error.what();
    return {body.dump(), error.status};
}

// What the client has sent by this name, or an empty text.
inline std::string ParameterOf(const WebRequest& request, const std::string& name) {
    const auto found = request.parameters.find(name);
    return found == request.parameters.end() ? "" : found->second;
}

// Runs a request and tells its failure in the form that clients read.
template <class Work>
WebAnswer AnswerWith(Work work) {
    try {
        return {work().dump()};
    } catch (const ServiceError& error) {
        return ToAnswer(error);
    } catch (const nlohmann::json::exception&) {
        return ToAnswer(ServiceError("invalid_request", "a member is missing or has another type"));
    }
}

}  // namespace LocalWorld
