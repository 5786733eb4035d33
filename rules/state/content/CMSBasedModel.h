#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/BusListener.h"
#include "rules/state/content/CMSModel.h"

namespace quill {

/// The base of the models that read one content table. Each builds its index of a version once:
/// when the version is announced, or at the first look-up.
class CMSBasedModel : public BusListener {
protected:
    /// The table's name.
    virtual std::string_view key() const = 0;
    virtual bool isVersionLoaded(std::string_view version) const = 0;
    /// Builds the index; `rows` is null when the version has no such table or it is empty.
    virtual void loadData(const json::value* rows, const std::string& version) = 0;

    /// Makes sure that the version's index stands.
    virtual void verify(std::string_view version);
    /// The same for models that leave a missing version to CMSModel, which names it in its own
    /// words.
    void build(std::string_view version);
    void verifyFromEvt(const CMSVersion& loaded) { verify(loaded.version); }

    /// Calls the function for each row object, in the table's order, be it a list or a map.
    static void forEachRow(const json::value* rows,
                           const std::function<void(const json::object&)>& function);

    Inject<CMSModel> cms_;
};

}  // namespace quill
