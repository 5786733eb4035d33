#include "client/views/store/EventLooks.h"

#include "client/core/content/LocalizedCMSText.h"
#include "client/core/crafting/SpecialEventModel.h"
#include "client/core/looks/ObjectSpriteRepository.h"
#include "client/core/servers/ServerClock.h"
#include "client/core/store/StoreEventModel.h"
#include "client/core/store/StoreSystemEvent.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/framework/localization/TimerDisplay.h"
#include "economy/SpecialEvent.h"

namespace quill {

INJECTABLE(EventLooks)

const StoreEvent* EventLooks::storeEvent(const std::string& version) const {
    return storeEvents_->getCurrentEvent(version, clock_->now());
}
const SpecialEvent* EventLooks::specialEvent(const std::string& version) const {
    return specialEvents_->getCurrentEvent(version, clock_->now());
}
std::vector<std::string> EventLooks::cards(const std::string& version) const {
    return specialEvents_->getCards(version, clock_->now());
}

std::optional<EventLooks::Banner> EventLooks::banner(const std::string& version) const {
    if (const StoreEvent* event = storeEvent(version)) {
        return Banner{event->name,
                      titleOf(*event, version),
                      timeLeft(*event),
                      bonesOf(*event, "red"),
                      event->character_scale,
                      StoreWindows::STORE_EVENT};
    }
    const SpecialEvent* event = specialEvent(version);
    if (!event || !event->storeHeader) return {};
    return Banner{event->name,
                  titleOf(*event, version),
                  text("specialEvent.subtitle", version),
                  bonesOf(event->mascot, "red"),
                  event->mascotScale,
                  StoreWindows::SPECIAL_EVENT};
}

std::string EventLooks::timeLeft(const StoreEvent& event) const {
    constexpr double DAY = 86400;
    const double seconds = event.getEndsTime() - clock_->now();
    return words_->getText(seconds < DAY ? "store.event.timerAlert" : "store.event.timer",
                           {times_->getSimpleText(seconds)});
}

std::string EventLooks::text(const std::string& key, const std::string& version,
                             const std::string& value) const {
    constexpr std::string_view BREAK = "<br>";
    std::string text = texts_->getAndParse(key, version, {value});
    for (std::size_t at = 0; (at = text.find(BREAK, at)) != text.npos; ++at) {
        text.replace(at, BREAK.size(), "\n");
    }
    return text;
}

std::string EventLooks::subjectOf(const StoreEvent& event, const std::string& card,
                                  const std::string& version) const {
    return event.isCastle() ? text("_castle." + event.character_display, version)
                            : text("spell.title." + card, version);
}

std::string EventLooks::titleOf(const StoreEvent& event, const std::string& version) const {
    const std::string own = text("store.event.title." + event.name, version);
    if (!own.empty()) return own;
    return text("storeEvent.defaultTitle", version,
                subjectOf(event, event.character_display, version));
}

std::string EventLooks::bodyOf(const StoreEvent& event, const std::string& version) const {
    const std::string subject = subjectOf(event, event.card, version);
    const std::string own = text("storeEvent.body." + event.name, version, subject);
    if (!own.empty()) return own;
    return text(event.isCastle() ? "storeEvent.body.generic.castle" : "storeEvent.body.generic",
                version, subject);
}

std::string EventLooks::titleOf(const SpecialEvent& event, const std::string& version) const {
    return text("specialEvent.title." + event.name, version);
}

std::string EventLooks::bodyOf(const SpecialEvent& event, const std::string& version) const {
    const std::string own = text("specialEvent.body." + event.name, version);
    return own.empty() ? text("specialEvent.body.default", version) : own;
}

std::string EventLooks::bonesOf(const StoreEvent& event, std::string_view color) const {
    if (!event.isCastle()) return bonesOf(event.character_display, color);
    return sprites_->getSprite("castle-" + event.character_display, color)->boneAnimation;
}

std::string EventLooks::bonesOf(const std::string& unit, std::string_view color) const {
    if (unit.empty()) return {};
    const auto* sprite = sprites_->getSprite(unit, color);
    return sprite ? sprite->boneAnimation : "unit-" + unit + "-" + std::string(color);
}

}  // namespace quill
