#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/cms/CMSBasedModel.h"

namespace client {

/// The texts that come with a content version.
class LocalizedCMSText : public CMSBasedModel {
public:
    /// The text of the key in the version, its "#*" placeholders filled in order; else the packaged
    /// text; empty when there is none.
    std::string getAndParse(std::string_view key, std::string_view version,
                            const std::vector<std::string>& values = {});

protected:
    std::string_view key() const override { return "Localization"; }
    bool isVersionLoaded(std::string_view version) const override;
    void loadData(const json::value* rows, const std::string& version) override;
};

}  // namespace client
