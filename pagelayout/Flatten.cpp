#include "Flatten.h"

#include <gumbo.h>

#include <algorithm>
#include <memory>

namespace {

constexpr int kDeepest = 200;

const GumboVector* ChildrenOf(const GumboNode& node) {
    return node.type == GUMBO_NODE_ELEMENT    ? &node.v.element.children
           : node.type == GUMBO_NODE_DOCUMENT ? &node.v.document.children
                                              : nullptr;
}

int DepthOf(const GumboNode& node) {
    int depth = 0;
    if (const GumboVector* children = ChildrenOf(node))
        for (unsigned i = 0; i < children->length; ++i)
            depth = std::max(depth, DepthOf(*static_cast<const GumboNode*>(children->data[i])));
    return depth + 1;
}

void AddEscaped(std::string& html, std::string_view text) {
    for (const char letter : text)
        if (letter == '&' || letter == '<' || letter == '"')
            html += "&#" + std::to_string(static_cast<int>(letter)) + ";";
        else
            html += letter;
}

void Write(std::string& html, const GumboNode& node, int depth) {
    if (node.type == GUMBO_NODE_TEXT || node.type == GUMBO_NODE_WHITESPACE) {
        const bool isStyle = node.parent && node.parent->v.element.tag == GUMBO_TAG_STYLE;
        isStyle ? void(html += node.v.text.text) : AddEscaped(html, node.v.text.text);
        return;
    }
    const GumboVector* children = ChildrenOf(node);
    if (!children || (node.type == GUMBO_NODE_ELEMENT && node.v.element.tag == GUMBO_TAG_SCRIPT))
        return;
    const std::string name =
        node.type == GUMBO_NODE_ELEMENT && depth < kDeepest ? gumbo_normalized_tagname(node.v.element.tag) : "";
    if (!name.empty()) {
        html += "<" + name;
        const GumboVector& attributes = node.v.element.attributes;
        for (unsigned i = 0; i < attributes.length; ++i) {
            const auto& attribute = *static_cast<const GumboAttribute*>(attributes.data[i]);
            html += std::string(" ") + attribute.name + "=\"";
            AddEscaped(html, attribute.value);
            html += '"';
        }
        html += '>';
    }
    for (unsigned i = 0; i < children->length; ++i)
        Write(html, *static_cast<const GumboNode*>(children->data[i]), depth + 1);
    if (!name.empty())
        html += "</" + name + ">";
}

}  // namespace

std::string Flatten(std::string html) {
    const GumboOutput* page = gumbo_parse_with_options(&kGumboDefaultOptions, html.data(), html.size());
    if (DepthOf(*page->document) <= kDeepest)
        return html;
    std::string flat = "<!doctype html>";
    Write(flat, *page->document, 0);
    return flat;  // the tree ends with the program
}
