#pragma once

#include <string>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class LocalizedCMSText;
class ObjectSpriteRepository;
class SpecialEvent;
class StoreEvent;

/// The words and figures of the events in the shop.
class EventLooks {
public:
    std::string titleOf(const StoreEvent& event, const std::string& version) const;
    std::string bodyOf(const StoreEvent& event, const std::string& version) const;
    std::string titleOf(const SpecialEvent& event, const std::string& version) const;
    std::string bodyOf(const SpecialEvent& event, const std::string& version) const;
    /// The same for all special events.
    std::string subtitle(const std::string& version) const;

    // The bones of who has come; empty when nobody has.
    std::string bonesOf(const StoreEvent& event, std::string_view color) const;
    std::string bonesOf(const SpecialEvent& event) const;

private:
    std::string text(const std::string& key, const std::string& version,
                     const std::string& value = {}) const;
    /// What a castle event is about, or a card.
    std::string subjectOf(const StoreEvent& event, const std::string& card,
                          const std::string& version) const;
    std::string bonesOf(const std::string& unit, std::string_view color) const;

    Inject<LocalizedCMSText> texts_;
    Inject<ObjectSpriteRepository> sprites_;
};

}  // namespace quill
