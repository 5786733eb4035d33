#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/TextMap.h"
#include "rules/state/content/CMSBasedModel.h"

namespace quill {

class Debug;
class LocaleModel;
class LocalizationRepository;

/// The texts that come with a content version. They may name other texts, as "|[other.key]|".
class LocalizedCMSText : public CMSBasedModel {
public:
    void postConstruct();

    /// The text of the key in the version, its "#*" placeholders filled in order; else the packaged
    /// text; empty when there is none.
    std::string getAndParse(std::string_view key, std::string_view version,
                            const std::vector<std::string>& values = {}) {
        int visited = 0;
        return find(key, version, values, 0, visited);
    }

protected:
    std::string_view key() const override { return "Localization"; }
    bool isVersionLoaded(std::string_view version) const override;
    void loadData(const json::value* rows, const std::string& version) override;

private:
    using Texts = TextMap<std::string>;  // by key, "|" and language
    using LookUp = std::function<std::string(const std::string& key)>;
    /// What the log says of references that can't be followed.
    struct Complaints {
        std::string_view tooMany;
        std::string_view missing;
        std::string_view subject;
    };

    /// `depth` and `visited` count the texts that led here and all that took part.
    std::string find(std::string_view key, std::string_view version,
                     const std::vector<std::string>& values, int depth, int& visited);
    std::string resolved(std::string text, const Complaints& complaints,
                         const LookUp& lookUp) const;

    Inject<LocaleModel> locale_;
    Inject<LocalizationRepository> localization_;
    Inject<Debug> debug_;
    std::map<std::string, Texts, std::less<>> versions_;
};

}  // namespace quill
