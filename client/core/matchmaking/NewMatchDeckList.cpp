/*
 * Gathers the decks a player may pick before a match and judges each one against the game mode.
 * All judging goes through reasonAgainst: isUsable reduces its answer to yes or no, which orders
 * the player's own decks, and showInvalidSelection turns it into a dialog. getList joins the own
 * decks with the ready-made ones and puts headings between them. Nothing is cached here, so each
 * call reads the injected models anew, and the returned decks are copies or newly made, so
 * changing them leaves the models alone.
 */
#include "client/core/matchmaking/NewMatchDeckList.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "client/controller/DialogPopupController.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/decks/DefaultDeckModel.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/config/Config.h"
#include "economy/Card.h"
#include "rules/state/content/GameMode.h"

namespace quill {

INJECTABLE(NewMatchDeckList)

namespace {

// Ties a faction to the GameMode field with its banned cards. The pointer to member lets one loop
// serve all factions; one without a row in the table is never checked.
struct Exclusion {
    const char* faction;
    std::vector<std::string> GameMode::*cards;
};
constexpr Exclusion EXCLUSIONS[] = {
    {"crusaders", &GameMode::excludeCards_crusaders},
    {"vikings", &GameMode::excludeCards_vikings},
    {"pirates", &GameMode::excludeCards_pirates},
    {"warlocks", &GameMode::excludeCards_warlocks},
    {"ninjas", &GameMode::excludeCards_ninjas},
    {"druids", &GameMode::excludeCards_druids},
};

// A banned card counts only if the deck has the faction it is banned for: a card listed under
// vikings doesn't bar a deck that has pirates alone.
bool holdsExcludedCard(const UserDeck& deck, const GameMode& mode) {
    return std::ranges::any_of(EXCLUSIONS, [&](const Exclusion& exclusion) {
        if (!deck.hasTeam(exclusion.faction)) return false;
        return std::ranges::any_of(mode.*exclusion.cards, [&](const std::string& card) {
            return std::ranges::count(deck.getCardList(), card) > 0;
        });
    });
}

void append(std::vector<UserDeck>& list, std::vector<UserDeck> more) {
    std::ranges::move(more, std::back_inserter(list));
}

}  // namespace

bool NewMatchDeckList::isUsable(const UserDeck& deck, const GameMode* mode) {
    return reasonAgainst(deck, mode) == Reason::NONE;
}

NewMatchDeckList::Reason NewMatchDeckList::reasonAgainst(const UserDeck& deck,
                                                         const GameMode* mode) {
    // readyMadeDecks gives dev decks neither teams nor cards and marks them as default decks, so
    // without this early exit a mode that disallows default decks would refuse them.
    if (deck.isDev) return Reason::NONE;
    // The order of the checks decides what the player is told: a deck that is both too small and
    // holds a banned card is reported as STANDARD. This check needs no mode, the later ones do.
    if (!isComplete(deck)) return Reason::STANDARD;
    if (!mode) return Reason::NONE;
    if (deck.defaultDeck && !mode->allowDefaultDecks) return Reason::NO_DEFAULT;
    if (std::ssize(deck.getTeams()) > mode->maxFactions) return Reason::TOO_MANY_FACTIONS;
    return holdsExcludedCard(deck, *mode) ? Reason::CARD_EXCLUSION : Reason::NONE;
}

// Own decks are measured by their number of cards, where the minimum itself is enough: with a
// minimum of 30, 30 cards pass and 29 don't. Default decks are measured by their factions instead,
// each of which must be unlocked unless the server opens them all.
bool NewMatchDeckList::isComplete(const UserDeck& deck) {
    if (!deck.defaultDeck) return std::ssize(deck.getCardList()) >= metaConfig_->deckSizeMinimum;
    return serverConfig_->allowAllDefaultDecks ||
           std::ranges::all_of(deck.getTeams(), [this](const std::string& faction) {
               return factions_->isUnlocked(faction);
           });
}

std::vector<UserDeck> NewMatchDeckList::getList(const std::string& version, const GameMode* mode,
                                                Options options) {
    std::vector<UserDeck> list;
    // Dev decks lead the list and depend on the option alone; a mode without default decks doesn't
    // remove them.
    if (config_->devMode && !options.forbidDefault) append(list, readyMadeDecks(version, true));
    std::vector<UserDeck> own = ownDecks(mode, options.needStandardMode);
    std::vector<UserDeck> readyMade = readyMadeDecks(version, false);
    const bool isForbidden = options.forbidDefault || (mode && !mode->allowDefaultDecks);
    // With only one kind of deck left there is nothing to tell apart, so no headings are added.
    if (isForbidden || readyMade.empty()) {
        append(list, std::move(own));
        return list;
    }
    // The usable ones come first.
    if (!own.empty() && isUsable(own.front(), mode)) {
        // The front deck therefore speaks for all: if it can't be used, none can, and the own
        // decks follow without a heading.
        list.push_back(heading("__customSpacer", "decks.customTitle"));
    }
    append(list, std::move(own));
    list.push_back(heading("__defaultSpacer2", "decks.defaultTitle"));
    append(list, std::move(readyMade));
    return list;
}

std::vector<UserDeck> NewMatchDeckList::ownDecks(const GameMode* mode, bool needStandardMode) {
    std::vector<UserDeck> own;
    for (const auto& deck : decks_->all()) {
        if (deck->isStandardMode || !needStandardMode) own.push_back(*deck);
    }
    // false sorts before true, so a usable "Zoo" with the key (false, "zoo") precedes an unusable
    // "Alpha" with (true, "alpha"). Decks with equal keys keep the order of the model.
    std::ranges::stable_sort(own, {}, [&](const UserDeck& deck) {
        std::string label = deck.label;
        std::ranges::transform(label, label.begin(),
                               [](unsigned char c) { return std::tolower(c); });
        return std::pair(!isUsable(deck, mode), label);
    });
    return own;
}

std::vector<UserDeck> NewMatchDeckList::readyMadeDecks(const std::string& version, bool isDev) {
    std::vector<UserDeck> list;
    if (version.empty()) return list;
    for (const DefaultDeck* row : defaultDecks_->all(version)) {
        if (row->ai || row->dev != isDev) continue;
        UserDeck& deck = list.emplace_back();
        // The row's name serves as the id, by which showInvalidSelection can find the default deck
        // again.
        deck.id = row->name;
        deck.label = isDev ? row->label : texts_->getAndParse("defaultDeck." + row->name, version);
        deck.castleName = row->castle;
        deck.defaultDeck = true;
        deck.isDev = isDev;
        if (isDev) continue;
        for (const std::string& team : row->team) deck.addTeam(team);
        for (const std::string& card : readCards(row->cards)) deck.add(card);
    }
    return list;
}

// A heading travels as a deck so that it fits into the same list. Whoever walks the list has to
// look at isSpacer before treating an entry as a deck.
UserDeck NewMatchDeckList::heading(const char* id, const char* textKey) {
    UserDeck heading;
    heading.id = id;
    heading.label = localeText(textKey);
    heading.isSpacer = true;
    return heading;
}

void NewMatchDeckList::showInvalidSelection(const std::string& deckId, const GameMode* mode,
                                            const std::string& version) {
    const auto deck = decks_->getDeck(deckId);
    // An id that isn't among the player's decks counts as STANDARD too; the lookup in the default
    // decks then separates a locked deck from one that is too small.
    const Reason reason = deck ? reasonAgainst(*deck, mode) : Reason::STANDARD;
    const std::string invalid = localeText("dialog.deck.invalid");
    if (reason == Reason::STANDARD && defaultDecks_->get(deckId, version)) {
        dialogs_->basicWithTitle(localeText("dialog.deck.notUnlocked"),
                                 localeText("dialog.deck.notUnlocked.body"));
    } else if (reason == Reason::STANDARD) {
        dialogs_->basicWithTitle(localeText("dialog.deck.incomplete.title"),
                                 localeText("dialog.startMatch.deckTooSmall",
                                            {std::to_string(metaConfig_->deckSizeMinimum)}));
    } else if (reason == Reason::CARD_EXCLUSION) {
        // This reason comes only from reasonAgainst and only for a deck with a matching faction,
        // so the deck isn't null and has a first team.
        const std::string hero = localeText("hero." + deck->getTeams().front());
        dialogs_->basicWithTitle(invalid, localeText("gameModeError.hero", {hero, hero}));
    } else if (reason == Reason::TOO_MANY_FACTIONS) {
        dialogs_->basicWithTitle(
            invalid, localeText("gameModeError.factions", {localeText("mode." + mode->name)}));
    }
}

}  // namespace quill
