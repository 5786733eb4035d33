#include "framework/localization/LocalizationRepository.h"

#include "framework/injector/ClassInfo.h"
#include "framework/localization/Placeholders.h"

namespace client {

INJECTABLE(LocalizationRepository)

std::string LocalizationRepository::getText(std::string_view key,
                                            const std::vector<std::string>& values) const {
    const auto found = texts_.find(key);
    return found == texts_.end() ? std::string() : fillPlaceholders(found->second, values);
}

}  // namespace client
