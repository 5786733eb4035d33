#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"

namespace quill {

class LocalizationRepository;
class LocalizedCMSText;
class ObjectSpriteRepository;
class ServerClock;
class SpecialEvent;
class SpecialEventModel;
class StoreEvent;
class StoreEventModel;
class TimerDisplay;

/// The events in the shop: what is on now, in words and figures.
class EventLooks {
public:
    // Null when none is on.
    const StoreEvent* storeEvent(const std::string& version) const;
    const SpecialEvent* specialEvent(const std::string& version) const;
    /// What the special event is about.
    std::vector<std::string> cards(const std::string& version) const;

    struct Banner {
        std::string event;  // its name
        std::string title;
        std::string second;
        std::string bones;  // of who has come; empty when nobody has
        double scale = 1;
        const char* window = nullptr;  // which tells more
    };
    /// None when the shop has nothing to shout about.
    std::optional<Banner> banner(const std::string& version) const;

    std::string titleOf(const StoreEvent& event, const std::string& version) const;
    std::string bodyOf(const StoreEvent& event, const std::string& version) const;
    std::string titleOf(const SpecialEvent& event, const std::string& version) const;
    std::string bodyOf(const SpecialEvent& event, const std::string& version) const;
    std::string bonesOf(const StoreEvent& event, std::string_view color) const;

private:
    std::string text(const std::string& key, const std::string& version,
                     const std::string& value = {}) const;
    /// What a castle event is about, or a card.
    std::string subjectOf(const StoreEvent& event, const std::string& card,
                          const std::string& version) const;
    std::string bonesOf(const std::string& unit, std::string_view color) const;
    std::string timeLeft(const StoreEvent& event) const;

    Inject<LocalizationRepository> words_;
    Inject<LocalizedCMSText> texts_;
    Inject<ObjectSpriteRepository> sprites_;
    Inject<ServerClock> clock_;
    Inject<SpecialEventModel> specialEvents_;
    Inject<StoreEventModel> storeEvents_;
    Inject<TimerDisplay> times_;
};

}  // namespace quill
