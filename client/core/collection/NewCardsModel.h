#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <string_view>

#include "base/BusListener.h"

namespace quill {

class CMSModel;
class ILocalStorage;
class SpellModel;
class User;
class UserCardsModel;
struct CardEarned;

/// Which of the player's cards are new: those that were earned on this device and not looked at
/// yet. A foil and its twin share the mark.
class NewCardsModel : public BusListener {
public:
    void postConstruct();

    bool isNew(std::string_view card) const;
    /// The player has looked at the card, or written it.
    void inspectedCard(std::string_view card);
    std::int32_t getNewCardCount() const { return static_cast<std::int32_t>(new_.size()); }
    /// "neutral" for cards without a faction.
    std::int32_t getNewCardsForFaction(std::string_view faction) const;

private:
    using Names = std::set<std::string, std::less<>>;  // of base cards

    void begin();
    void forget();
    void onEarned(const CardEarned& earned);
    std::string repo() const { return "newCards" + owner_; }
    Names read(const char* key) const;
    void write(const char* key, const Names& names);

    Inject<CMSModel> cms_;
    Inject<ILocalStorage> storage_;
    Inject<SpellModel> spells_;
    Inject<User> user_;
    Inject<UserCardsModel> cards_;
    std::string owner_;  // whose cards these are; empty before any were loaded
    Names seen_;
    Names new_;
};

}  // namespace quill
