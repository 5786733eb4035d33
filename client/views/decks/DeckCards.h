#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/core/collection/UserCard.h"
#include "client/ui/Panel.h"
#include "client/ui/list/List.h"
#include "client/views/cards/HeldCard.h"

namespace quill {

class CardPool;
class DrawMiniCard;

/// All cards of a deck, to look at: small ones below each other, and a tap shows one in full. Add
/// it last, so that the large card lies above all else.
class DeckCards : public Panel {
public:
    DeckCards(std::string version, int columns, double height)
        : version_(std::move(version)), columns_(columns), height_(height) {}
    void postConstruct();

    void show(std::vector<UserCard> cards) { list_.setRows(std::move(cards)); }
    double width() const override;
    const std::shared_ptr<Scroller>& list() const { return list_.view(); }

    void dispose() override;

private:
    void enlarge(const UserCard& card);
    void putBack();

    Inject<CardPool> pool_;
    Inject<DrawMiniCard> draw_;
    const std::string version_;
    const int columns_;
    const double height_;
    List<UserCard> list_;
    std::shared_ptr<platform::DisplayObject> shroud_;
    HeldCard large_;
};

}  // namespace quill
