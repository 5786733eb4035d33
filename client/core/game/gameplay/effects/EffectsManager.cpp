/*
 * Every method throws std::logic_error with its own name in the message before it touches
 * anything. So no piece is changed, no value comes back, and the exception goes to whoever called.
 * The parameters are unnamed because none of them is read.
 */
#include "core/game/gameplay/effects/EffectsManager.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(EffectsManager)

void EffectsManager::add(const Piece&, std::string_view, std::int32_t, bool) {
    throw std::logic_error("not built yet: EffectsManager::add");
}

void EffectsManager::remove(const Piece&, std::string_view) {
    throw std::logic_error("not built yet: EffectsManager::remove");
}

void EffectsManager::decrement() {
    throw std::logic_error("not built yet: EffectsManager::decrement");
}

void EffectsManager::constrainMaxHealth(const Piece&) {
    throw std::logic_error("not built yet: EffectsManager::constrainMaxHealth");
}

void EffectsManager::removeForEffectStr(const Piece&, std::string_view, const PieceEffects*) {
    throw std::logic_error("not built yet: EffectsManager::removeForEffectStr");
}

void EffectsManager::checkResolve() {
    throw std::logic_error("not built yet: EffectsManager::checkResolve");
}

EffectsManager::VitalsByPiece EffectsManager::beginMaxHpSync() {
    throw std::logic_error("not built yet: EffectsManager::beginMaxHpSync");
}

EffectsManager::VitalsByPiece EffectsManager::endMaxHpSync(const VitalsByPiece&) {
    throw std::logic_error("not built yet: EffectsManager::endMaxHpSync");
}

// The body has no co_await or co_return, so this is a plain function and not a coroutine: the
// exception leaves the call itself, before there is a chain to await.
Chain<> EffectsManager::applyMaxHpSync(Action, VitalsByPiece) {
    throw std::logic_error("not built yet: EffectsManager::applyMaxHpSync");
}

}  // namespace client
