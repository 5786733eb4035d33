#include <chrono>

#include "content/pack/ContentCheck.h"
#include "content/pack/ContentTables.h"
#include "content/pack/Kinds.h"
#include "content/pack/Source.h"

namespace pack {

namespace fs = std::filesystem;
namespace json = boost::json;

namespace {

int thisYear() {
    const auto today = std::chrono::floor<std::chrono::days>(std::chrono::system_clock::now());
    return int(std::chrono::year_month_day(today).year());
}

std::string join(const ContentTables& tables) {
    json::object version = {{"locale", "__all"}};
    for (const auto& [name, rows] : tables) {
        json::array& list = version[name].emplace_array();
        for (const ContentRow& row : rows) list.emplace_back(row.data);
    }
    return json::serialize(version);
}

}  // namespace

void planVersions(const fs::path& sources, Plan& plan) {
    if (!fs::is_directory(sources / "game")) return;
    plan.attempt([&] {
        const ContentTables tables = readContentTables(sources / "game");
        const auto faults = ContentCheck(tables).faults();
        plan.faults.insert(plan.faults.end(), faults.begin(), faults.end());
        if (!faults.empty()) return;
        const std::string text = join(withYears(tables, thisYear()));
        // The same content has the same name everywhere, so nobody fetches it twice.
        const std::string id = Fingerprint().add(text).text();
        plan.jobs.push_back({"version", id, [=] {
                                 return std::vector<Product>{
                                     {"versions/" + id + ".json", text},
                                     {"versions/index.json", json::serialize(json::array{id})}};
                             }});
    });
}

}  // namespace pack
