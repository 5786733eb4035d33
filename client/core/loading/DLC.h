#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Listed.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

class UnitModel;

/// Something in the content for which older packages lack the files.
struct DLC : Listed<DLC> {
    std::string name;
    std::string type;  // "unit", "castle", "spell" and so on
};
BOOST_DESCRIBE_STRUCT(DLC, (), (name, type))

/// A file that may have to be downloaded.
struct DLCMapping {
    std::string remoteLocation;  // below the content server's folder
    std::string localLocation;   // where the loaders look for it
};

/// What each content version has beyond the package.
class DLCModel : public CMSTableModel<DLC, "DLC"> {
public:
    /// Of two entries of one name the later counts.
    std::vector<DLCMapping> getFiles(std::string_view version);

protected:
    void verify(std::string_view version) override { build(version); }

private:
    bool hasOwnSound(const DLC& entry, std::string_view version);

    Inject<UnitModel> units_;
};

}  // namespace quill
