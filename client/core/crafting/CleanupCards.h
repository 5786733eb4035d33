#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class AskForChange;
class DeckCopyLimitStrategy;
class SoundSystem;
class SpellModel;
class UserCardsModel;
class WindowController;

/// Scrapes off all copies of cards that exceed what anybody needs, if the player agrees.
class CleanupCards : public BusDispatcher {
public:
    /// Whether anybody has such copies.
    bool hasSpareCards(const std::string& version) const;
    void execute();

private:
    Chain<> ask();

    Inject<AskForChange> server_;
    Inject<DeckCopyLimitStrategy> limits_;
    Inject<SoundSystem> sound_;
    Inject<SpellModel> spells_;
    Inject<UserCardsModel> cards_;
    Inject<WindowController> windows_;
};

}  // namespace quill
