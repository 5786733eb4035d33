#include "client/views/hand/CardOrigins.h"

#include "base/ClassInfo.h"

namespace quill {

INJECTABLE(CardOrigins)

void CardOrigins::set(const HandCard& card, const CardScreenPosition& origin) {
    if (!card) return;
    forget(card);
    origins_.emplace_back(card, origin);
}

std::optional<CardScreenPosition> CardOrigins::get(const HandCard& card) const {
    for (const auto& [known, origin] : origins_) {
        if (known.lock() == card) return origin;
    }
    return {};
}

void CardOrigins::forget(const HandCard& card) {
    std::erase_if(origins_, [&](const auto& entry) {
        return entry.first.expired() || entry.first.lock() == card;
    });
}

}  // namespace quill
