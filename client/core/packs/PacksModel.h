#pragma once

#include <optional>
#include <string>
#include <vector>

#include "economy/Pack.h"
#include "rules/state/content/CMSTableModel.h"
#include "wire/messages/Packs.h"

namespace quill {

class SocketService;

/// The kinds of packs of every content version.
class PacksModel : public CMSTableModel<Pack, "Pack"> {
public:
    void postConstruct();

    /// Null for a kind that the version doesn't know.
    const Pack* getPack(std::string_view name, std::string_view version) {
        return get(name, version);
    }
};

/// The chances as the server last told them.
class PackInfoModel : public BusListener {
public:
    void postConstruct();
    const std::optional<PackInfo>& info() const { return info_; }

private:
    void onTable(const wire::PackInfo& info);

    Inject<SocketService> sockets_;
    std::optional<PackInfo> info_;
};

}  // namespace quill
