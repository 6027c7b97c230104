#include "WebAddress.h"

#include <curl/curl.h>

#include <algorithm>
#include <memory>

static std::string Lower(std::string_view text) {
    std::string lower(text);
    std::transform(lower.begin(), lower.end(), lower.begin(), [](unsigned char c) {
        return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : static_cast<char>(c);
    });
    return lower;
}

static std::string Decoded(std::string_view text) {  // %41 and + of an argument
    std::string decoded;
    for (std::size_t i = 0; i < text.size(); ++i)
        if (text[i] == '%' && i + 2 < text.size() && std::isxdigit(static_cast<unsigned char>(text[i + 1])) &&
            std::isxdigit(static_cast<unsigned char>(text[i + 2]))) {
            decoded += static_cast<char>(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16));
            i += 2;
        } else {
            decoded += text[i] == '+' ? ' ' : text[i];
        }
    return decoded;
}

WebAddress WebAddress::Of(std::string_view text) {
    WebAddress address;
    const auto colon = text.find("://");
    if (colon == text.npos)
        return address;
    address.scheme = Lower(text.substr(0, colon));
    text.remove_prefix(colon + 3);
    text = text.substr(0, text.find('#'));
    auto question = text.find('?');
    std::string_view arguments = question == text.npos ? std::string_view{} : text.substr(question + 1);
    text = text.substr(0, question);
    const auto slash = text.find('/');
    std::string_view host = text.substr(0, slash);
    if (const auto at = host.rfind('@'); at != host.npos)
        host.remove_prefix(at + 1);  // a name and password before the host
    address.host = Lower(host.substr(0, host.find(':')));
    address.path = slash == text.npos ? "" : std::string(text.substr(slash));
    while (!arguments.empty()) {
        const auto end = arguments.find('&');
        const auto argument = arguments.substr(0, end);
        const auto equals = argument.find('=');
        address.arguments[std::string(argument.substr(0, equals))] =
            equals == argument.npos ? "" : Decoded(argument.substr(equals + 1));
        arguments = end == arguments.npos ? std::string_view{} : arguments.substr(end + 1);
    }
    return address;
}

std::string WebAddress::Follow(const std::string& link, const std::string& page) {
    if (link.starts_with('#'))
        return page.substr(0, page.find('#')) + link;
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> address(curl_url(), &curl_url_cleanup);
    char* text = nullptr;
    const bool isAddress = curl_url_set(address.get(), CURLUPART_URL, page.c_str(), 0) == CURLUE_OK &&
                           curl_url_set(address.get(), CURLUPART_URL, link.c_str(),
                                        CURLU_NON_SUPPORT_SCHEME | CURLU_URLENCODE) == CURLUE_OK &&
                           curl_url_get(address.get(), CURLUPART_URL, &text, 0) == CURLUE_OK;
    const std::string followed = isAddress ? text : "";
    curl_free(text);
    return followed;
}
