#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Listed.h"
#include "economy/PackChances.h"
#include "platform/data/JsonFwd.h"
#include "rules/state/content/CMSTableModel.h"
#include "wire/messages/Packs.h"

namespace quill {

class SocketService;

/// A kind of pack: one row of the content table "Pack".
class Pack : public Listed<Pack> {
public:
    std::string name;
    std::string graphic;  // the path of its picture, without ".png"
};
BOOST_DESCRIBE_STRUCT(Pack, (), (name, graphic))

/// The kinds of packs of every content version.
class PacksModel : public CMSTableModel<Pack> {
public:
    void postConstruct();

    /// Null for a kind that the version doesn't know.
    const Pack* getPack(std::string_view name, std::string_view version) {
        return get(name, version);
    }
    std::vector<const Pack*> all(std::string_view version);

protected:
    std::string_view key() const override { return "Pack"; }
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
