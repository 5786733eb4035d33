/*
 * Brings a new piece onto the board in steps: takeId supplies its id, prepare reserves its tile,
 * and put releases the tile and adds the piece. put has to follow prepare for the same piece, as
 * it is what ends the reservation.
 */
#include "rules/play/spells/SummonPlacement.h"

#include "rules/play/effects/ChangeCombatObjects.h"
#include "rules/play/effects/UnitFactory.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/state/content/GameMode.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(SummonPlacement)

std::string SummonPlacement::takeId(std::optional<std::vector<std::string>>& ids,
                                    std::size_t& next) const {
    if (!ids) ids.emplace();
    // Drawn even when a recorded id is returned, so that the count moves on alike. next may be at
    // most the size of the list: with two ids and next at 2, one push makes index 2 valid.
    const std::string id = UnitFactory::getNextId(*match_->matchData());
    if (next >= ids->size()) ids->push_back(id);
    return (*ids)[next++];
}

void SummonPlacement::prepare(const Piece& piece) {
    const GameMode* mode = content_->mode();
    if (mode && mode->summonSick_attack) effects_->add(piece, "summon_sick_attack", 1);
    if (mode && mode->summonSick_move) effects_->add(piece, "summon_sick_move", 1);
    if (content_->flag("summoningSickness")) effects_->add(piece, "summon_sick_attack", 1);
    pending_->add(piece->tile());
}

Chain<EffectsManager::VitalsByPiece> SummonPlacement::put(Piece piece, bool fadesIn) {
    pending_->release(piece->tile());
    if (fadesIn) figures_->fadeIn(piece);
    const auto before = effects_->beginMaxHpSync();
    match_->addObject(piece);
    // Measured around addObject alone, before the wait; the caller applies it later.
    auto changes = effects_->endMaxHpSync(before);
    co_await answered([&](Done done) { board_->addInstance(piece, std::move(done)); });
    co_return changes;
}

}  // namespace quill
