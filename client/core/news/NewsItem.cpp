#include "client/core/news/NewsItem.h"

#include <algorithm>
#include <boost/algorithm/string/replace.hpp>
#include <string_view>
#include <utility>

namespace quill {

namespace {

constexpr std::string_view LINK = "<a";
constexpr std::string_view LINK_END = "</a>";
constexpr std::string_view ADDRESS = "href=\"";
constexpr std::string_view TAG_END = "\">";

}  // namespace

std::string filterGarbage(std::string body) {
    constexpr std::pair<std::string_view, std::string_view> GARBAGE[] = {
        {"<!-- m -->", ""}, {"<!-- l -->", ""}, {"&quot;", "\""}, {"&amp;", "&"}};
    for (const auto& [garbage, meant] : GARBAGE) {
        while (body.find(garbage) != body.npos) boost::replace_all(body, garbage, meant);
    }
    return body;
}

std::string NewsItem::text() const {
    const auto link = body.find(LINK);
    if (link == body.npos) return body;
    const auto tagEnd = body.find(TAG_END, link);
    if (tagEnd == body.npos) return body.substr(0, link);
    const auto words = tagEnd + TAG_END.size();
    const auto end = std::min(body.find(TAG_END, words), body.find(LINK, words));
    std::string rest = body.substr(words, end == body.npos ? end : end - words);
    boost::replace_first(rest, LINK_END, "");
    return body.substr(0, link) + rest;
}

std::string NewsItem::address() const {
    const auto begin = body.find(ADDRESS);
    if (body.find(LINK) == body.npos || begin == body.npos) return {};
    const auto first = begin + ADDRESS.size();
    if (body.find(ADDRESS, first) != body.npos) return {};
    const auto end = body.find(TAG_END, first);
    return end == body.npos ? std::string() : body.substr(first, end - first);
}

}  // namespace quill
