#include "client/framework/localization/Placeholders.h"

namespace quill {

std::string fillPlaceholders(std::string text, const std::vector<std::string>& values) {
    std::size_t from = 0;
    for (const std::string& value : values) {
        const std::size_t place = text.find("#*", from);
        if (place == text.npos) break;
        text.replace(place, 2, value);
        from = place + value.size();
    }
    return text;
}

}  // namespace quill
