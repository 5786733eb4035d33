#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/data/Result.h"

namespace platform {

/// An element of an XML file. Comments, processing instructions and blank text are left out;
/// entities are decoded; the text is trimmed of white space at both ends.
struct XmlElement {
    std::string name;
    std::string text;
    std::vector<std::pair<std::string, std::string>> attributes;
    std::vector<XmlElement> children;

    /// The attribute's value; empty when it is absent.
    std::string_view attribute(std::string_view name) const;
    bool hasAttribute(std::string_view name) const;
    const XmlElement* child(std::string_view name) const;
};

/// The root element of the document, or the error with its place. The whole document or nothing.
Result<XmlElement> parseXml(std::string_view text);

}  // namespace platform
