#pragma once

#include <deque>
#include <map>

#include "base/TextMap.h"
#include "economy/Card.h"
#include "rules/state/content/CMSBasedModel.h"

namespace quill {

class SpellModel;

/// The collectible cards of every content version, with their foil copies.
class CardModel : public CMSBasedModel {
public:
    /// Card names, of foils too, to cards.
    using Index = TextMap<const Card*>;

    void postConstruct();

    const Card* get(std::string_view name, std::string_view version);
    std::vector<const Card*> all(std::string_view version);
    std::vector<std::string> allByName(std::string_view version);
    std::vector<std::string> allBaseCardsByName(std::string_view version);
    const Index& getCardIndex(std::string_view version);
    void verifyIndex(std::string_view version) { verify(version); }
    /// The base cards by cost, then title; null when the version isn't built.
    const std::vector<const Card*>* fastUncheckedGetList(std::string_view version) const;
    const Index* fastUncheckedGetIndex(std::string_view version) const;

protected:
    std::string_view key() const override { return "Card"; }
    bool isVersionLoaded(std::string_view version) const override;
    void loadData(const json::value* rows, const std::string& version) override;

private:
    struct Version {
        std::deque<Card> cards;
        Index index;
        std::vector<const Card*> baseCards;
    };
    const Version& verified(std::string_view version);
    void sort(std::vector<const Card*>& cards, const std::string& version);

    Inject<SpellModel> spells_;
    std::map<std::string, Version, std::less<>> versions_;
};

}  // namespace quill
