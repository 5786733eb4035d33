#include "client/views/castles/CastleFigure.h"

#include "client/core/castles/CustomCastlesModel.h"
#include "client/core/looks/ObjectSpriteRepository.h"

namespace quill {

INJECTABLE(CastleFigure)

void CastleFigure::showCastle(const std::string& castle) {
    const std::string name = castle.empty() ? CustomCastle::NEUTRAL : castle;
    show(sprites_->getSprite("castle-" + name, "blue")->boneAnimation);
}

}  // namespace quill
