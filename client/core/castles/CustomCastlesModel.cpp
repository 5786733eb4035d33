#include "client/core/castles/CustomCastlesModel.h"

namespace quill {

INJECTABLE(CustomCastlesModel)

std::vector<const CustomCastle*> CustomCastlesModel::allAvailable(std::string_view version) {
    auto castles = all(version);
    std::erase_if(castles, [](const CustomCastle* castle) {
        return !castle->isPackReward && castle->name != CustomCastle::NEUTRAL;
    });
    return castles;
}

}  // namespace quill
