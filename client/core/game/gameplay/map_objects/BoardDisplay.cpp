#include "core/game/gameplay/map_objects/BoardDisplay.h"

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(BoardDisplay)

void BoardDisplay::fastUpdate(std::function<void()> done) {
    if (done) done();
}

double BoardDisplay::getObjectScale(const Piece&) const { return 1; }

void BoardDisplay::setScale(std::string_view, double, double) {}

}  // namespace client
