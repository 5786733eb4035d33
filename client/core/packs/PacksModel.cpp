/*
 * Keeps two tables current: the kinds of packs, checked whenever a content version has loaded, and
 * the chances that the server sends.
 */
#include "client/core/packs/PacksModel.h"

#include "client/framework/sockets/SocketService.h"

namespace quill {

INJECTABLE(PacksModel)
INJECTABLE(PackInfoModel)

void PacksModel::postConstruct() { listen(CMSVersionEvent::LOADED, &PacksModel::verifyFromEvt); }

void PackInfoModel::postConstruct() { sockets_->addListener(life_, this, &PackInfoModel::onTable); }

// emplace() drops the old table first, so nothing of it is mixed into the new one.
void PackInfoModel::onTable(const wire::PackInfo& info) { info_.emplace().load(info.table); }

}  // namespace quill
