#pragma once

#include <functional>
#include <string>

#include "client/controller/BusDispatcher.h"

namespace platform {
class Random;
}

namespace quill {

class DeckCopyLimitStrategy;
class DeckEditorModel;
class DialogPopupController;
class MetaGameConfig;
class SoundSystem;
class SpellModel;

/// Fills the deck that is edited with cards of the player, so that there is something to play in
/// every turn.
class DeckAutoBuilder : public BusDispatcher {
public:
    void postConstruct();

    /// Adds one card after the other, as the player watches, until the deck is full or no card is
    /// left for it.
    void fill();
    /// Before the player leaves a deck that isn't full, they may have it filled instead. Who goes
    /// on while it is being filled takes all cards along.
    void offerBefore(const std::function<void()>& leave);
    /// The card to be added next; empty when there is none.
    std::string getNextCard();

private:
    void addNext();
    void add();
    void stop();

    Inject<DeckCopyLimitStrategy> limits_;
    Inject<DeckEditorModel> editor_;
    Inject<DialogPopupController> dialogs_;
    Inject<MetaGameConfig> config_;
    Inject<SoundSystem> sound_;
    Inject<SpellModel> spells_;
    Inject<platform::Random> random_;
    bool isFilling_ = false;
};

}  // namespace quill
