#include "client/views/cards/CardPool.h"

#include "base/Injector.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/cards/DrawCard.h"

namespace quill {

INJECTABLE(CardPool)

std::shared_ptr<CardSprite> CardPool::request(const std::string& name, const HandCard& playerSpell,
                                              const CardOptions& options,
                                              const std::string& version) {
    auto card = take();
    draw_->update(*card, name, playerSpell, options, version);
    return card;
}

std::shared_ptr<CardSprite> CardPool::copyCard(const CardSprite& source, CardOptions options) {
    if (options.owner.empty()) options.owner = source.owner;
    auto copy = request(source.spellName, source.playerSpell, options, source.version);
    copy->setContainerScale(source.containerScale());
    copy->moveTo(source.x(), source.y());
    copy->setRotation(source.rotation());
    copy->setScaleX(source.scaleX());
    copy->setScaleY(source.scaleY());
    return copy;
}

std::shared_ptr<CardSprite> CardPool::take() {
    if (!idle_.empty()) {
        auto card = std::move(idle_.back());
        idle_.pop_back();
        card->activate();
        return card;
    }
    auto card = injector_->instantiate<CardSprite>();
    card->events().listen(CardSprite::UNREFERENCED, life_, [this, &card = *card] {
        takeBack(std::static_pointer_cast<CardSprite>(card.shared_from_this()));
    });
    return card;
}

void CardPool::takeBack(const std::shared_ptr<CardSprite>& card) {
    card->removeFromParent();
    card->reset();
    if (idle_.size() < MOST_IDLE) idle_.push_back(card);
}

}  // namespace quill
