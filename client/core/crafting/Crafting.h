#pragma once

#include <string>

#include "client/controller/BusDispatcher.h"
#include "client/core/crafting/CraftingEvent.h"
#include "client/core/crafting/CraftingRules.h"

namespace quill {

class AnalyticsController;
class AskForChange;
class DeckCopyLimitStrategy;
class DialogPopupController;
class NewCardsModel;
class ShowNotEnoughCP;
class SoundSystem;
class SpellModel;
class UserCardsModel;
class UserDecksModel;
class WindowController;

/// Lets players write single cards, and scrape them off again. Both ask the player first, or say
/// why it can't be.
class Crafting : public BusDispatcher {
public:
    void craft(const std::string& card, const std::string& version);
    void disenchant(const std::string& card, const std::string& version);

private:
    bool isRefused(const CraftingRules::Deal& deal);
    /// The names of the decks in which every copy of the card is.
    std::string decksThatNeedAll(const std::string& card) const;
    void start(Chain<> request);
    Chain<> askToCraft(CraftedCard card, std::string title, bool useSilverExchange);
    Chain<> askToDisenchant(CraftedCard card);

    Inject<AnalyticsController> analytics_;
    Inject<AskForChange> server_;
    Inject<CraftingRules> rules_;
    Inject<DialogPopupController> dialogs_;
    Inject<NewCardsModel> newCards_;
    Inject<ShowNotEnoughCP> shortage_;
    Inject<SoundSystem> sound_;
    Inject<UserCardsModel> cards_;
    Inject<UserDecksModel> decks_;
    Inject<WindowController> windows_;
};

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
