#include "core/game/gameplay/actions/UpgradeModel.h"

#include <stdexcept>

namespace client {

INJECTABLE(UpgradeModel)

Chain<ActionEnd> UpgradeModel::execute(std::shared_ptr<UpgradeAction>) {
    throw std::logic_error("not built yet: UpgradeModel::execute");
}

}  // namespace client
