#pragma once
#include <map>
#include <string>
#include <string_view>

// An address in parts: "https", "example.com", "/news/1", {"id": "5"}.
struct WebAddress {
    std::string scheme{}, host{}, path{};
    std::map<std::string, std::string> arguments{};
    static WebAddress Of(std::string_view text);
    bool IsPage() const { return (scheme == "http" || scheme == "https") && !host.empty(); }

    // Where a link leads that stands on a page; empty for what is no address.
    static std::string Follow(const std::string& link, const std::string& page);
};
