#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "base/TextMap.h"
#include "client/core/collection/UserCard.h"
#include "client/core/servers/BelongingsLoader.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Api.h"
#include "wire/messages/Cards.h"

namespace quill {

class CMSModel;
class CMSSwitcher;
class CardModel;
class DeckCopyLimitStrategy;
class SortCards;
struct CMSVersion;

/// The cards that the player owns, by cost and title. The server alone changes them; whoever hears
/// from it tells this model, with the content version that the cards belong to.
class UserCardsModel : public BusListener {
public:
    void postConstruct();

    /// Replaces all of them. `cards` is a list of names and quantities.
    void loadCards(const json::value& cards, const std::string& version);
    void updateCards(const wire::CardUpdates& update, const std::string& version);
    void setQuantity(const std::string& card, std::int32_t quantity, const std::string& version);
    /// What exceeds the copies worth owning is gone.
    void tradeInCapStacks();

    /// Of exactly this name: a foil and its twin are counted apart.
    std::int32_t getQuantity(std::string_view card) const;
    std::vector<UserCard> all() const;
    /// All cards that were ever owned in this session, also those of which none is left.
    const std::vector<UserCard>& getListWithoutCopy() const { return cards_; }
    /// Whether one of them may no longer be in standard decks.
    bool hasLegacyCards();
    /// The content version that they belong to.
    const std::string& version() const { return version_; }

private:
    UserCard& find(const std::string& name);
    void change(const std::string& version);
    void forget();
    void onVersionLoaded(const CMSVersion& loaded);
    void sort();

    Inject<CMSModel> cms_;
    Inject<CardModel> rows_;
    Inject<DeckCopyLimitStrategy> limits_;
    Inject<SortCards> order_;
    std::vector<UserCard> cards_;
    TextMap<std::size_t> index_;       // into `cards_`
    std::vector<std::string> earned_;  // nobody has been told of them yet
    std::string version_;
};

/// Asks the server anew which cards the player owns.
class UserCardsLoader : public BelongingsLoader {
public:
    UserCardsLoader() : BelongingsLoader(wire::Api::CARDS) {}
    void postConstruct();

    /// They may need newer content than there is here.
    void reload();

protected:
    void take(const json::value& reply) override;

private:
    Inject<CMSSwitcher> content_;
    Inject<UserCardsModel> cards_;
    std::string version_;
};

}  // namespace quill
