/*
 * Answers each call with std::logic_error, whose message names the method. Nothing is read or
 * changed before the throw: the arguments are unnamed, the action is not written to and no random
 * list is used up. No method here calls another, so the order of calls makes no difference.
 */
#include "core/game/gameplay/spells/targetting/CompGetAllTargets.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

// std::logic_error is not a std::runtime_error, so a handler that catches just the latter lets
// these exceptions through.
INJECTABLE(CompGetAllTargets)

CompGetAllTargets::Result CompGetAllTargets::getAllTargets(const SpellComponent&, std::string_view,
                                                           std::string_view, SpellAction*) {
    throw std::logic_error("not built yet: CompGetAllTargets::getAllTargets");
}

TileList CompGetAllTargets::getAreaPoints(const SpellComponent&, platform::Point) const {
    throw std::logic_error("not built yet: CompGetAllTargets::getAreaPoints");
}

// Returns a reference, so a real list would have to outlive the call; the throw means that none is
// handed out.
std::vector<std::string>& CompGetAllTargets::getRandomTargetSourceList() {
    throw std::logic_error("not built yet: CompGetAllTargets::getRandomTargetSourceList");
}

std::vector<std::int32_t>& CompGetAllTargets::getRandomCardSourceList() {
    throw std::logic_error("not built yet: CompGetAllTargets::getRandomCardSourceList");
}

std::string CompGetAllTargets::getRandomTargetId(std::string_view, const Piece&,
                                                 const SpellComponentTargetData&,
                                                 const RandomOptions&) {
    throw std::logic_error("not built yet: CompGetAllTargets::getRandomTargetId");
}

void CompGetAllTargets::removeTargetFromRandomList(std::string_view) {
    throw std::logic_error("not built yet: CompGetAllTargets::removeTargetFromRandomList");
}

std::int32_t CompGetAllTargets::getRandomCardOrdinal(std::string_view) {
    throw std::logic_error("not built yet: CompGetAllTargets::getRandomCardOrdinal");
}

void CompGetAllTargets::removeFromRandomCardList() {
    throw std::logic_error("not built yet: CompGetAllTargets::removeFromRandomCardList");
}

// The throw is no "none" result: a caller that tests for a null piece does not get as far as the
// test.
Piece CompGetAllTargets::getMagnetTarget(std::string_view, const SpellComponent&) const {
    throw std::logic_error("not built yet: CompGetAllTargets::getMagnetTarget");
}

std::optional<ChainDisplayData> CompGetAllTargets::getChainAnimationData(std::string_view,
                                                                         const Piece&,
                                                                         const Pieces&) const {
    throw std::logic_error("not built yet: CompGetAllTargets::getChainAnimationData");
}

}  // namespace client
