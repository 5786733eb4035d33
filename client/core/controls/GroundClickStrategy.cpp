#include "client/core/controls/GroundClickStrategy.h"

#include <fmt/format.h>

#include "client/core/controls/SpellInterfaceModel.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/orders/ActionsValidation.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(GroundClickStrategy)

BoardCommands GroundClickStrategy::getEvents(Tile tile) const {
    if (choice_->selected) return move(choice_->selected, tile);
    return cards_->playingSpell() ? cast(cards_->playingSpell(), tile) : BoardCommands();
}

BoardCommands GroundClickStrategy::getDragEvents(Tile tile) const {
    return choice_->dragged ? move(choice_->dragged, tile) : BoardCommands();
}

BoardCommands GroundClickStrategy::move(const Piece& unit, Tile tile) const {
    BoardCommands commands{&PlayerGameControlsEvent::DESELECT};
    if (const Action action = moveTo(unit, tile)) commands.insert(commands.begin(), action);
    return commands;
}

Action GroundClickStrategy::moveTo(const Piece& unit, Tile tile) const {
    if (!authorizer_->canMove(unit)) return nullptr;
    const TileList path = pathing_->getValidMovement(unit).getPath(tile.x, tile.y);
    return path.empty() ? nullptr
                        : std::make_shared<MovementAction>(unit->owner(), unit->id(), path);
}

BoardCommands GroundClickStrategy::cast(const HandCard& card, Tile tile) const {
    if (!authorizer_->canSelectSpell()) return {};
    const std::string target = fmt::format("{},{}", tile.x, tile.y);
    const auto cast = std::make_shared<SpellAction>(player_->id(), card->name, target, card);
    if (const auto refusal = validation_->check(cast)) return {RefusedOrder{*refusal, {}, {}}};
    return {&PlayerGameControlsEvent::DESELECT, cast};
}

}  // namespace quill
