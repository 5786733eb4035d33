#pragma once

#include <string>
#include <vector>

#include "client/ui/Panel.h"
#include "client/views/cards/HeldCard.h"

namespace platform {
class Clock;
}

namespace quill {

class CardPool;
class LocalizationRepository;
class PlatformConstants;
class SpellModel;

/// Draws what was in a pack, with its rarity below. An entry is the name of a card or one of the
/// faces that DrawCard knows besides.
class RevealedCard {
public:
    /// A small card has no text, but a larger title.
    HeldCard make(const std::string& entry, const std::string& version, double scale) const;

private:
    Inject<CardPool> cards_;
    Inject<LocalizationRepository> texts_;
    Inject<SpellModel> spells_;
};

/// All cards of a pack side by side, each of which can be looked at in full. The place is that of
/// the upper left corner of the screen.
class OpenedCards : public Panel {
public:
    /// The player has seen enough.
    static constexpr platform::Event<> CLOSED{"OpenedCards.CLOSED"};

    void postConstruct();

    /// Begins without a card. Each is laid down on its own, since all of them at once would take
    /// longer than a frame.
    void begin(const std::vector<std::string>& entries, const std::string& version);
    void lay(int index);
    /// Whether they reach over the heads of hare and snail.
    bool isBroad() const { return columns() > 3 && rows() > 1; }
    void appear();
    /// The player has touched something else than a card.
    void onTapAnywhere();

private:
    int count() const { return static_cast<int>(entries_.size()); }
    int columns() const;
    int rows() const { return (count() + columns() - 1) / columns(); }
    platform::Point cellOf(int index) const;

    void tap(int index);
    void inspect(int index);
    void grow(const CardSprite& cell);
    void endInspection();

    Inject<CardPool> pool_;
    Inject<PlatformConstants> platform_;
    Inject<RevealedCard> draw_;
    Inject<platform::Clock> clock_;

    std::vector<std::string> entries_;
    std::string version_;
    std::vector<HeldCard> cards_;  // in the order of the entries
    std::shared_ptr<Group> table_;
    bool canClose_ = false;
    bool isHurrying_ = false;
    double lastTap_ = 0;
    HeldCard inspected_;
    int inspectedIndex_ = -1;
    platform::Lifetime opening_;  // ends with the pack
    platform::Lifetime looking_;  // ends with the inspection
};

}  // namespace quill
