#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class AskForChange;
class SoundSystem;
class UserCardsModel;
class WindowController;

/// Scrapes off all copies of cards that exceed what anybody needs, if the player agrees.
class CleanupCards : public BusDispatcher {
public:
    void execute();

private:
    void start();
    Chain<> ask();

    Inject<AskForChange> server_;
    Inject<SoundSystem> sound_;
    Inject<UserCardsModel> cards_;
    Inject<WindowController> windows_;
};

}  // namespace quill
