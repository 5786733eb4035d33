#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/events/EventDispatcher.h"

namespace platform {
struct XmlElement;
}

namespace quill {

struct LanguageData {
    std::string name;  // the language's code, as in "en-US"
    std::string label;
    bool ui_selected = false;  // for the list that the player chooses from
};

/// The languages on offer.
class LanguageRepository {
public:
    static constexpr platform::Event<> LOADED{"onLoaded"};

    void load(const platform::XmlElement& table);
    bool isLoaded() const { return isLoaded_; }
    bool has(std::string_view name) { return getData(name) != nullptr; }
    /// Null for a language that isn't on offer.
    LanguageData* getData(std::string_view name);
    std::vector<LanguageData>& all() { return languages_; }

    platform::EventDispatcher& events() { return events_; }

private:
    std::vector<LanguageData> languages_;
    bool isLoaded_ = false;
    platform::EventDispatcher events_;
};

}  // namespace quill
