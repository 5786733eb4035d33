#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Inject.h"
#include "platform/events/Lifetime.h"
#include "rules/state/cards/PlayerSpell.h"

namespace quill {

class CardSprite;
class DrawCard;
class Injector;
struct CardOptions;

/// Lends card sprites, drawn, and takes them back when nobody holds them any more: building one
/// takes longer than drawing another card on it.
class CardPool {
public:
    static constexpr std::size_t MOST_IDLE = 51;

    /// The caller adds the first reference. Without a version, that of the current match.
    std::shared_ptr<CardSprite> request(const std::string& name, const HandCard& playerSpell,
                                        const CardOptions& options,
                                        const std::string& version = {});
    /// Another sprite of the same card, in the same place.
    std::shared_ptr<CardSprite> copyCard(const CardSprite& source, CardOptions options);

private:
    std::shared_ptr<CardSprite> take();
    void takeBack(const std::shared_ptr<CardSprite>& card);

    Inject<DrawCard> draw_;
    Inject<Injector> injector_;
    std::vector<std::shared_ptr<CardSprite>> idle_;
    platform::Lifetime life_;  // cards may be let go when the client ends
};

}  // namespace quill
