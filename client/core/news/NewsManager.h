#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "base/Listed.h"
#include "platform/data/JsonFwd.h"

namespace platform {
class Clock;
}  // namespace platform

namespace quill {

class ILocalStorage;
struct RemoteRequest;
class RemoteRequestService;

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

namespace NewsEvent {
inline constexpr Event<> UNREAD_COUNT_UPDATED{"NewsEvent.UNREAD_COUNT_UPDATED"};
}  // namespace NewsEvent

/// Fetches the news, and knows which of them the player has seen on this device.
class NewsManager : public BusListener {
public:
    /// Looks now and then whether there is something new. Nobody hears of a failure.
    void checkNews(bool immediatelyMarkRead = false);
    /// Fetches them to be shown; hears once whether they are there.
    void loadNews(std::function<void(bool success)> callback);
    /// The player has seen all that are here.
    void newsRead();

    int unread() const { return unread_; }
    const std::vector<NewsItem>& getNews() const { return news_; }

private:
    using Callback = std::function<void(bool success)>;

    bool isOlderThan(double seconds) const;
    void showKnown();
    void answer(bool areThere);
    std::shared_ptr<RemoteRequest> fetch(bool isQuiet, const Callback& done);
    void take(const json::value& list);
    std::vector<std::string> readIds() const;
    void countUnread();

    Inject<ILocalStorage> storage_;
    Inject<RemoteRequestService> http_;
    Inject<platform::Clock> clock_;
    std::vector<NewsItem> news_;
    std::optional<double> fetchedAt_;  // seconds since the start
    bool isChecking_ = false;
    std::vector<Callback> waiting_;  // for the list that is being loaded
    std::shared_ptr<RemoteRequest> loading_;
    bool marksNextRead_ = false;
    int unread_ = 0;
};

}  // namespace quill
