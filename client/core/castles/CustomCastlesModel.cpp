#include "client/core/castles/CustomCastlesModel.h"

namespace quill {

INJECTABLE(CustomCastlesModel)

std::vector<const CustomCastle*> CustomCastlesModel::allAvailable(std::string_view version) {
    std::vector<const CustomCastle*> available;
    for (const CustomCastle& castle : table(version).rows) {
        if (castle.isPackReward || castle.name == CustomCastle::NEUTRAL) {
            available.push_back(&castle);
        }
    }
    return available;
}

}  // namespace quill
