#pragma once

#include <string>
#include <vector>

#include "base/Inject.h"

namespace quill {

class CardSearch;
class DeckEditorModel;
class DrawCardCollection;
class FullCollectionScreenModel;
class MyCardsViewStateModel;
struct CardFilters;

/// The cards that the player wants to see, for what they do on the screen of the collection.
class FilteredCards {
public:
    /// By name, in their order. The text is what the player has typed.
    std::vector<std::string> list(const std::string& text, const std::string& version) const;
    /// The same for the same choices.
    std::string choices(const std::string& text) const;
    /// Whether the cards are looked at for a deck.
    bool isForDeck() const;

private:
    CardFilters filters() const;
    std::vector<std::string> forDeck(const CardFilters& filters, const std::string& version) const;

    Inject<CardSearch> search_;
    Inject<DeckEditorModel> editor_;
    Inject<DrawCardCollection> collection_;
    Inject<FullCollectionScreenModel> chosen_;
    Inject<MyCardsViewStateModel> view_;
};

}  // namespace quill
