#include "server/news/News.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>

#include "base/Dates.h"
#include "base/ServerLoaded.h"
#include "economy/Days.h"
#include "platform/tween/Clock.h"
#include "server/api/Api.h"
#include "wire/messages/Api.h"

namespace server {

using platform::member;

namespace {

constexpr double NEW_FOR = 60 * 24 * 3600;  // seconds, for what comes round

/// The last time that it was that day, such as "12/24". 0 for no day.
double lastTime(const std::string& date, double now) {
    const int year = int(quill::Days::date(quill::Days::at(now)).year());
    const double time = quill::readContentDate(fmt::format("{}/{}", year, date));
    return time <= now ? time : quill::readContentDate(fmt::format("{}/{}", year - 1, date));
}

}  // namespace

News::News(const Machine& machine, Api& api, const std::filesystem::path& folder)
    : machine_(machine), file_(folder, "news.json", machine.log) {
    // Asked for on a web site elsewhere, hence the name.
    api.add(wire::Api::NEWS, Access::ANYONE, [this](const Call& call) { call->answer(latest()); });
}

json::array News::latest() {
    const double now = double(machine_.clock.wallTime()) / 1000;
    const auto timeOf = [](const json::value& news) { return quill::toReal(member(news, "time")); };
    json::array latest;
    for (const quill::Received& each : file_.read()) {
        json::object news = each.values();
        if (!each.text("date").empty()) {
            const double time = lastTime(each.text("date"), now);
            if (now - time > NEW_FOR) continue;
            news["time"] = std::int64_t(time);
            // Whoever has read them last year hasn't read these.
            news["id"] = fmt::format("{} {:.0f}", each.text("id"), time);
        }
        if (timeOf(news) <= now) latest.push_back(std::move(news));
    }
    std::ranges::stable_sort(latest, std::greater(), timeOf);
    return latest;
}

}  // namespace server
