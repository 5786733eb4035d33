#pragma once

#include <string>

#include "client/controller/BusDispatcher.h"

namespace platform {
class Random;
}

namespace quill {

class DefaultDeckModel;
class DialogPopupController;
class MetaGameConfig;
class NewGameSettingsModel;
class UserDecksModel;

/// The deck with which the player goes into a match.
class DeckForMatch : public BusDispatcher {
public:
    /// That of the last time.
    std::string remembered() const;
    /// Tells the player when the deck has too few cards.
    bool isPlayable(const std::string& deck, const std::string& version);

private:
    Inject<DefaultDeckModel> defaultDecks_;
    Inject<DialogPopupController> dialogs_;
    Inject<MetaGameConfig> config_;
    Inject<NewGameSettingsModel> settings_;
    Inject<UserDecksModel> decks_;
    Inject<platform::Random> random_;
};

}  // namespace quill
