#pragma once

#include <memory>
#include <utility>

#include "client/views/cards/CardSprite.h"

namespace quill {

/// A card that somebody shows or moves: while they hold it, the pool lends it to nobody else.
class HeldCard {
public:
    HeldCard() = default;
    explicit HeldCard(std::shared_ptr<CardSprite> card) : card_(std::move(card)) {
        if (card_) card_->addReference();
    }
    HeldCard(HeldCard&& other) noexcept : card_(std::exchange(other.card_, nullptr)) {}
    HeldCard& operator=(HeldCard&& other) noexcept {
        std::swap(card_, other.card_);
        return *this;
    }
    ~HeldCard() { release(); }

    void release() {
        if (const auto card = std::exchange(card_, nullptr)) card->removeReference();
    }

    const std::shared_ptr<CardSprite>& get() const { return card_; }
    CardSprite* operator->() const { return card_.get(); }
    CardSprite& operator*() const { return *card_; }
    explicit operator bool() const { return card_ != nullptr; }

private:
    std::shared_ptr<CardSprite> card_;
};

}  // namespace quill
