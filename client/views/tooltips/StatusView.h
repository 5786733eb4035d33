#pragma once

#include <memory>
#include <string>

#include "client/ui/Group.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
class Texture;
}

namespace quill {

class CurrentPlayer;
class Effect;
class EffectIconRepository;
class EffectsProvider;
class LocalizationRepository;
class MuteEmotesModel;
class SendEmote;
class TextureAtlasLoader;
class TooltipTexts;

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
