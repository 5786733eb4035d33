#include "client/core/packs/PacksModel.h"

#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(PacksModel)
INJECTABLE(PackInfoModel)

void PacksModel::postConstruct() { listen(CMSVersionEvent::LOADED, &PacksModel::verifyFromEvt); }

std::vector<const Pack*> PacksModel::all(std::string_view version) {
    std::vector<const Pack*> packs;
    for (const Pack& pack : table(version).rows) packs.push_back(&pack);
    return packs;
}

void PackInfoModel::postConstruct() { sockets_->addListener(life_, this, &PackInfoModel::onTable); }

void PackInfoModel::onTable(const wire::PackInfo& info) { info_.emplace().load(info.table); }

}  // namespace quill
