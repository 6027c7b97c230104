#include "PageText.h"

#include <algorithm>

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

namespace {

std::string Resolve(const std::string& link, const std::string& page) {
    if (link.find("://") != link.npos)
        return link;
    const auto host = page.find("://") + 3;
    if (link.starts_with("/"))
        return page.substr(0, page.find('/', host)) + link;
    const auto slash = page.rfind('/');
    return (slash < host ? page + "/" : page.substr(0, slash + 1)) + link;
}

// Looks no further than to what it finds: a page may have any number of tags.
std::size_t FindTag(std::string_view html, const std::string& lowerTag) {
    const auto found = std::search(html.begin(), html.end(), lowerTag.begin(), lowerTag.end(),
                                   [](char c, char wanted) { return (c >= 'A' && c <= 'Z' ? c + 32 : c) == wanted; });
    return found == html.end() ? html.npos : static_cast<std::size_t>(found - html.begin());
}

// What the tag of a link leads to; empty for others.
std::string LinkOf(std::string_view tag) {
    const auto start = Lower(tag).find("href=");
    if (start == tag.npos || start + 6 >= tag.size())
        return {};
    const char quote = tag[start + 5];
    if (quote != '"' && quote != '\'')
        return {};
    const auto end = tag.find(quote, start + 6);
    return std::string(tag.substr(start + 6, end == tag.npos ? end : end - start - 6));
}

constexpr std::pair<std::string_view, std::string_view> kEntities[] = {
    {"&lt;", "<"}, {"&gt;", ">"}, {"&quot;", "\""}, {"&#39;", "'"}, {"&nbsp;", " "}, {"&amp;", "&"}};

}  // namespace

std::string PageText(std::string_view html, const std::string& address) {
    std::string text;
    const auto newLine = [&] {
        while (text.ends_with(' '))
            text.pop_back();
        if (!text.empty() && !text.ends_with("\n\n"))
            text += '\n';
    };
    while (!html.empty()) {
        if (html[0] != '<') {
            const auto* entity = std::find_if(std::begin(kEntities), std::end(kEntities),
                                              [&](const auto& known) { return html.starts_with(known.first); });
            const bool isEntity = entity != std::end(kEntities),
                       isBlank = std::string_view(" \t\r\n").find(html[0]) != html.npos;
            if (isEntity)
                text += entity->second;
            else if (!isBlank)
                text += html[0];
            else if (!text.empty() && !text.ends_with(' ') && !text.ends_with('\n'))
                text += ' ';
            html.remove_prefix(isEntity ? entity->first.size() : 1);
            continue;
        }
        const auto end = html.find('>');
        const auto tag = html.substr(1, end == html.npos ? end : end - 1);
        const std::string name = Lower(tag.substr(0, tag.find_first_of(" \t\r\n/", 1)));
        html = end == html.npos ? std::string_view{} : html.substr(end + 1);
        if (name == "script" || name == "style" || name == "head" || name == "title") {  // nothing to read
            const auto close = FindTag(html, "</" + name);
            html = close == html.npos ? std::string_view{} : html.substr(close);
        } else if (const auto link = name == "a" ? LinkOf(tag) : ""; !link.empty()) {
            text += "[url=" + Resolve(link, address) + "][u]";
        } else if (name == "/a") {
            text += "[/u][/url]";
        } else if (name.size() == 2 && name[0] == 'h' && std::isdigit(static_cast<unsigned char>(name[1]))) {
            newLine();
            newLine();
            text += "[b]";
        } else if (name.size() == 3 && name.starts_with("/h") && std::isdigit(static_cast<unsigned char>(name[2]))) {
            text += "[/b]";
            newLine();
        } else if (name == "br" || name == "p" || name == "/p" || name == "div" || name == "li" || name == "tr" ||
                   name == "hr") {
            newLine();
        }
    }
    return text;
}
