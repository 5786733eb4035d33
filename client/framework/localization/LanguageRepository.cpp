#include "client/framework/localization/LanguageRepository.h"

#include <algorithm>

#include "base/ClassInfo.h"
#include "base/PackagedTable.h"

namespace quill {

INJECTABLE(LanguageRepository)

void LanguageRepository::load(const platform::XmlElement& table) {
    forEachRow(table, "Language", [this](const PackagedRow& row) {
        languages_.push_back({row.text("name"), row.text("label")});
    });
    isLoaded_ = true;
    events_.send(LOADED);
}

LanguageData* LanguageRepository::getData(std::string_view name) {
    const auto found = std::ranges::find(languages_, name, &LanguageData::name);
    return found == languages_.end() ? nullptr : &*found;
}

}  // namespace quill
