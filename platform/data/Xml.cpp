#include "platform/data/Xml.h"

#include <fmt/core.h>

#include <algorithm>
#include <pugixml.hpp>

namespace platform {

namespace {

constexpr int DEEPEST = 128;

void trim(std::string& text) {
    constexpr const char* BLANKS = " \t\r\n";
    text.erase(text.find_last_not_of(BLANKS) + 1);
    text.erase(0, text.find_first_not_of(BLANKS));
}

// False when the elements are nested too deep.
bool copy(const pugi::xml_node& node, XmlElement& element, int depth) {
    if (depth > DEEPEST) return false;
    element.name = node.name();
    for (const auto& attribute : node.attributes()) {
        element.attributes.emplace_back(attribute.name(), attribute.value());
    }
    for (const auto& child : node.children()) {
        if (child.type() == pugi::node_element) {
            if (!copy(child, element.children.emplace_back(), depth + 1)) return false;
        } else {
            element.text += child.value();
        }
    }
    trim(element.text);
    return true;
}

Error errorAt(std::string_view text, std::ptrdiff_t offset, const char* reason) {
    const std::string_view before = text.substr(0, offset);
    const auto line = std::count(before.begin(), before.end(), '\n') + 1;
    return Error{fmt::format("not XML in line {}: {}", line, reason)};
}

}  // namespace

std::string_view XmlElement::attribute(std::string_view wanted) const {
    for (const auto& [key, value] : attributes) {
        if (key == wanted) return value;
    }
    return {};
}

bool XmlElement::hasAttribute(std::string_view wanted) const {
    return std::any_of(attributes.begin(), attributes.end(),
                       [&](const auto& attribute) { return attribute.first == wanted; });
}

const XmlElement* XmlElement::child(std::string_view wanted) const {
    const auto found = std::find_if(children.begin(), children.end(),
                                    [&](const auto& child) { return child.name == wanted; });
    return found == children.end() ? nullptr : &*found;
}

Result<XmlElement> parseXml(std::string_view text) {
    pugi::xml_document document;
    const pugi::xml_parse_result parsed =
        document.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_ws_pcdata);
    if (!parsed) return errorAt(text, parsed.offset, parsed.description());
    const pugi::xml_node root = document.document_element();
    if (root.next_sibling()) return Error{"not XML: more than one root element"};
    XmlElement element;
    if (!copy(root, element, 1)) return Error{"XML that is nested too deep"};
    return element;
}

}  // namespace platform
