#include "server/news/News.h"

#include "server/api/Api.h"

namespace server {

News::News(Api& api, const std::filesystem::path& folder, spdlog::logger& log)
    : file_(folder, "news.json", log) {
    // Asked for on a web site elsewhere, hence the name.
    api.add("getNews.php", Access::ANYONE, [this](const Call& call) {
        const json::value& news = file_.read();
        call->answer(news.is_array() ? news : json::value(json::array()));
    });
}

}  // namespace server
