#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class CurrentPlayer;
class DrawCardsFromCount;
class Effect;
class LocalizationRepository;
class MatchContent;
class MatchModel;
class SpellsInDeckCountStrategy;

/// What tooltips say about effects and decks.
class TooltipTexts {
public:
    /// With what the effect adds up to on this piece.
    std::string effect(const Piece& piece, const Effect& effect) const;
    /// How often to say that: once for each stack, unless the text counts them itself or it is
    /// over.
    std::int32_t countEffect(const Piece& piece, const Effect& effect) const;
    /// Of the player here, or of their opponent.
    std::string deck(bool isOwn) const;

private:
    std::string raw(const Effect& effect) const;
    std::string factions(std::string_view player) const;

    Inject<AttributeProvider> attributes_;
    Inject<CurrentPlayer> player_;
    Inject<DrawCardsFromCount> draws_;
    Inject<LocalizationRepository> texts_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<SpellsInDeckCountStrategy> cards_;
};

}  // namespace quill
