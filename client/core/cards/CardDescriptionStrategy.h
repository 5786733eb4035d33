#pragma once

#include <string>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class LocalizedCMSText;
class MatchModel;
class SpellModel;

/// What a card says it does.
class CardDescriptionStrategy {
public:
    /// Empty when the card has no text, or the version no such card.
    std::string build(std::string_view name, std::string_view version) const;
    /// What it says besides, for those who read cards for pleasure.
    std::string joke(std::string_view name, std::string_view version) const;

private:
    Inject<SpellModel> spells_;
    Inject<LocalizedCMSText> texts_;
    Inject<MatchModel> match_;
};

}  // namespace quill
