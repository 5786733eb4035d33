#pragma once

#include <string>

#include "base/Listed.h"

namespace quill {

/// Something that players should know.
class NewsItem : public Listed<NewsItem> {
public:
    std::string id;
    double time = 0;  // seconds since 1970
    std::string subject;
    std::string body;

    /// The body as it is read, without its link.
    std::string text() const;
    /// Where the body's only link leads; empty when there is none, or several.
    std::string address() const;
};
BOOST_DESCRIBE_STRUCT(NewsItem, (), (id, time, subject, body))

/// Takes out what forums leave in their texts.
std::string filterGarbage(std::string body);

}  // namespace quill
