#pragma once
#include <map>
#include <string>
#include <string_view>

// The words of a web page, for a label: links become its own links, everything else is plain text.
std::string PageText(std::string_view html, const std::string& address);

// An address in parts: "https", "example.com", "/news/1", {"id": "5"}.
struct WebAddress {
    std::string scheme{}, host{}, path{};
    std::map<std::string, std::string> arguments{};
    static WebAddress Of(std::string_view text);
    bool IsPage() const { return (scheme == "http" || scheme == "https") && !host.empty(); }
};
