#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/OrderedMap.h"
#include "base/TextMap.h"
#include "rules/state/content/CMSBasedModel.h"

namespace quill {

/// The rule switches and numbers of a match, by content version. A missing key is off, or 0.
class GameConfig : public CMSBasedModel {
public:
    void postConstruct();

    /// Not the rule of the records: a text is true only when it is "1", of other values all are
    /// true but 0, not-a-number, null and false.
    bool getBoolean(std::string_view key, std::string_view version);
    std::int32_t getNumber(std::string_view key, std::string_view version);
    /// Whether buildings may get the effect of this name.
    bool buildingEffectAllowed(std::string_view name, std::string_view version);

protected:
    std::string_view key() const override { return "GameConfig"; }
    void verify(std::string_view version) override { build(version); }
    bool isVersionLoaded(std::string_view version) const override;
    void loadData(const json::value* rows, const std::string& version) override;

private:
    /// A value in the forms in which it is asked for.
    struct Setting {
        bool isOn = false;
        std::int32_t number = 0;
        std::string text;
    };
    using Settings = TextMap<Setting>;
    static Setting read(const json::value& value);
    const Setting& get(std::string_view key, std::string_view version);

    OrderedMap<std::shared_ptr<const Settings>> versions_;
};

}  // namespace quill
