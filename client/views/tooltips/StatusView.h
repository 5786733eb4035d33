#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "client/ui/Group.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
class Texture;
}

namespace quill {

class AttributeProvider;
class CurrentPlayer;
class DrawCardsFromCount;
class Effect;
class EffectIconRepository;
class EffectsProvider;
class LocalizationRepository;
class MatchContent;
class MatchModel;
class MuteEmotesModel;
class SendEmote;
class SpellsInDeckCountStrategy;
class TextureAtlasLoader;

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

/// The panel that tells how a piece fares, lets a castle speak, or looks into a deck.
class StatusView : public Group {
public:
    static constexpr double WIDTH = 284;

    /// Whether any effect is listed.
    bool showPiece(const Piece& piece);
    void showDeck(bool isOwn);

private:
    // Parts from top to bottom.
    void clear();
    void addTitle(const std::string& key);
    void addParagraph(const std::string& words);
    bool addEffects(const Piece& piece);
    void addEffect(const std::shared_ptr<platform::Texture>& icon, const std::string& words);
    void addEmotes();
    void addMute();
    /// The page below all that, with its middle as the panel's place.
    void addPage();

    std::string text(const std::string& key) const;
    /// Null for an effect that isn't listed.
    std::shared_ptr<platform::Texture> iconOf(const Piece& piece, const Effect& effect) const;

    Inject<CurrentPlayer> player_;
    Inject<EffectIconRepository> icons_;
    Inject<EffectsProvider> effects_;
    Inject<LocalizationRepository> texts_;
    Inject<MuteEmotesModel> mute_;
    Inject<SendEmote> emotes_;
    Inject<TextureAtlasLoader> sheets_;
    Inject<TooltipTexts> words_;
    double y_ = 0;  // where the next part goes
};

}  // namespace quill
