#include "client/framework/localization/LanguageRepository.h"

#include <algorithm>

#include "base/ClassInfo.h"
#include "base/PackagedTable.h"

namespace quill {

BOOST_DESCRIBE_STRUCT(LanguageData, (), (name, label, ui_selected))

INJECTABLE(LanguageRepository)

void LanguageRepository::load(const platform::XmlElement& table) {
    languages_ = readRows<LanguageData>(table, "Language");
    isLoaded_ = true;
    events_.send(LOADED);
}

LanguageData* LanguageRepository::getData(std::string_view name) {
    const auto found = std::ranges::find(languages_, name, &LanguageData::name);
    return found == languages_.end() ? nullptr : &*found;
}

}  // namespace quill
