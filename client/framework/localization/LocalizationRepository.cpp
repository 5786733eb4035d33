#include "framework/localization/LocalizationRepository.h"

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(LocalizationRepository)

std::string LocalizationRepository::getText(std::string_view key,
                                            const std::vector<std::string>& values) const {
    const auto found = texts_.find(key);
    if (found == texts_.end()) return {};
    std::string text = found->second;
    std::size_t from = 0;
    for (const std::string& value : values) {
        const std::size_t place = text.find("#*", from);
        if (place == std::string::npos) break;
        text.replace(place, 2, value);
        from = place + value.size();
    }
    return text;
}

}  // namespace client
