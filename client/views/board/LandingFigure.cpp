/*
 * Draws a see-through, recoloured figure of what a card would bring, on one tile of the board. To
 * do so, show builds a temporary piece from the card and has PieceFigure draw it, while shown_
 * keeps the name of that card. Later calls compare with shown_ to decide between drawing anew and
 * moving the figure. SHOWN is sent when shown_ goes from empty to filled or back.
 */
#include "client/views/board/LandingFigure.h"

#include "client/core/board/GameObject.h"
#include "client/core/board/ObjectView.h"
#include "client/core/looks/ObjectFacingStrategy.h"
#include "client/views/board/PieceFigure.h"
#include "client/views/board/TileFeedbacks.h"
#include "platform/display/Filter.h"
#include "rules/play/effects/UnitFactory.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/BuildingInstance.h"
#include "rules/state/pieces/UnitInstance.h"

namespace quill {

INJECTABLE(LandingFigure)

namespace {

constexpr const char* NAME = "landingFigure";
constexpr double OPACITY_OF_SHADOW = 0.75;

}  // namespace

LandingFigure::LandingFigure() : colour_(std::make_shared<platform::ColorFilter>()) {
    colour_->adjustSaturation(-1);
    colour_->adjustBrightness(0.25);
    colour_->tint(BaseTileFeedback::PLACE, 0.7);
}

void LandingFigure::show(const HandCard& card, Tile tile) {
    const Piece piece = pieceOf(card, tile);
    if (!piece) return hide();
    // Another match has a board of its own.
    if (shown_ != card->name || !objects_->find(NAME)) {
        figure_->add(piece, NAME);
        const double scale = figure_->scaleOf(piece);
        // Facing goes into the horizontal scale alone, so a facing of -1 mirrors the figure
        // without turning it upside down.
        objects_->setScale(NAME, facing_->get(piece) * scale, scale);
        objects_->setAlpha(NAME, OPACITY_OF_SHADOW);
        objects_->find(NAME)->setFilter(colour_);
    }
    objects_->setPoint(NAME, figure_->pointOf(piece));
    // The exchange yields the previous card, so a change from one card to another sends nothing.
    if (std::exchange(shown_, card->name).empty()) send(SHOWN, true);
}

void LandingFigure::hide() {
    if (std::exchange(shown_, {}).empty()) return;
    objects_->remove(NAME);
    send(SHOWN, false);
}

Piece LandingFigure::pieceOf(const HandCard& card, Tile tile) const {
    const Spell* const spell = content_->card(card->name);
    const std::string name = spell ? spell->unitOrBuildingDisplay : "";
    // A null piece makes show call hide.
    if (name.empty()) return nullptr;
    if (content_->unit(name)) return units_->create(name, card->name, player_->id(), tile, NAME);
    return buildings_->make(name, card->name, player_->id(), tile, NAME);
}

}  // namespace quill
