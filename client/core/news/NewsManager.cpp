#include "client/core/news/NewsManager.h"

#include <algorithm>
#include <boost/algorithm/string/replace.hpp>
#include <string_view>
#include <utility>

#include "base/JsonLists.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/tween/Clock.h"
#include "wire/messages/Api.h"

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

INJECTABLE(NewsManager)

namespace {

constexpr const char* READ = "newsRead";  // repository and key
constexpr double BETWEEN_CHECKS = 300;    // seconds
constexpr double FRESH = 20;
constexpr double PATIENCE = 2;

}  // namespace

bool NewsManager::isOlderThan(double seconds) const {
    return !fetchedAt_ || clock_->seconds() - *fetchedAt_ >= seconds;
}

void NewsManager::checkNews(bool immediatelyMarkRead) {
    if (isChecking_ || !isOlderThan(BETWEEN_CHECKS)) return;
    isChecking_ = true;
    marksNextRead_ = immediatelyMarkRead;
    fetch(true, [this](bool) { isChecking_ = false; });
}

void NewsManager::loadNews(Callback callback) {
    if (!isOlderThan(FRESH)) return callback(true);
    waiting_.push_back(std::move(callback));
    if (waiting_.size() > 1) return;
    loading_ = fetch(false, [this](bool success) { answer(success); });
    if (fetchedAt_) restart(PATIENCE, &NewsManager::showKnown);
}

/// What was there before is better than a long wait.
void NewsManager::showKnown() {
    loading_->noFailDispatch = true;
    answer(true);
}

void NewsManager::answer(bool areThere) {
    cancel(&NewsManager::showKnown);
    for (const Callback& each : std::exchange(waiting_, {})) each(areThere);
}

std::shared_ptr<RemoteRequest> NewsManager::fetch(bool isQuiet, const Callback& done) {
    const auto request = std::make_shared<RemoteRequest>(wire::Api::NEWS);
    request->noMetaData = true;
    request->noFailDispatch = isQuiet;
    request->onFail = [done] { done(false); };
    http_->get(request, life_.guard([this, done](const json::value& list) {
        take(list);
        done(true);
    }));
    return request;
}

void NewsManager::take(const json::value& list) {
    fetchedAt_ = clock_->seconds();
    news_ = readList<NewsItem>(list, [](const json::value& entry) {
        NewsItem item;
        if (entry.is_object()) item.load(entry.get_object());
        item.body = filterGarbage(item.body);
        return item;
    });
    countUnread();
    if (std::exchange(marksNextRead_, false)) newsRead();
}

std::vector<std::string> NewsManager::readIds() const {
    return readTexts(storage_->getData(READ, READ));
}

void NewsManager::countUnread() {
    // What was there before the player is no news.
    if (!storage_->has(READ, READ) && !news_.empty()) {
        json::array ids;
        for (const NewsItem& item : news_) ids.emplace_back(item.id);
        storage_->setData(READ, READ, std::move(ids));
    }
    const auto read = readIds();
    const int unread = int(std::ranges::count_if(
        news_, [&](const NewsItem& item) { return !std::ranges::count(read, item.id); }));
    if (std::exchange(unread_, unread) != unread) send(NewsEvent::UNREAD_COUNT_UPDATED);
}

void NewsManager::newsRead() {
    auto read = readIds();
    const std::size_t before = read.size();
    for (const NewsItem& item : news_) {
        if (!std::ranges::count(read, item.id)) read.push_back(item.id);
    }
    if (read.size() > before) storage_->setData(READ, READ, writeList(read));
    countUnread();
}

}  // namespace quill
