#pragma once

#include "client/core/servers/BelongingsLoader.h"
#include "wire/messages/Api.h"

namespace quill {

class DeckEditorModel;
class DeckEditorSaveRequests;
class LocalizationRepository;
class Received;
class ShowRewardsFromServer;
class UserDeck;
class UserDecksModel;

/// Brings decks of the server into the model, and names those that have no name yet.
class UserDecksLoader : public BelongingsLoader {
public:
    UserDecksLoader() : BelongingsLoader(wire::Api::DECKS) {}
    void postConstruct();

    void setDeckData(const json::value& decksAndLevels);
    void addDeck(const json::object& deck);
    /// What the player changes meanwhile is kept.
    void reload() { BelongingsLoader::reload(); }

protected:
    void ask() override;
    void take(const json::value& reply) override;

private:
    using Deck = std::shared_ptr<UserDeck>;
    void onResync(const Received&) { reload(); }
    std::vector<Deck> read(const json::value& decksAndLevels) const;
    void nameDeck(UserDeck& deck, const std::vector<Deck>& others) const;
    std::string factionsOf(const UserDeck& deck) const;

    Inject<DeckEditorModel> editor_;
    Inject<DeckEditorSaveRequests> saves_;
    Inject<LocalizationRepository> texts_;
    Inject<ShowRewardsFromServer> rewards_;
    Inject<UserDecksModel> decks_;
};

}  // namespace quill
