#pragma once

#include <string>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class CardModel;
class LocalizedCMSText;
class ServerConfigData;
class SpellModel;

/// How players get a card.
class CardAcquisitionInstructions {
public:
    /// Empty for a card that nobody collects.
    std::string getText(std::string_view card, std::string_view version) const;
    /// Whether the card can be crafted, so that no instructions are needed.
    bool isCraftable(std::string_view card, std::string_view version) const;

private:
    /// The key of the text, without its beginning; empty as above.
    std::string_view wayTo(std::string_view card, std::string_view version) const;

    Inject<CardModel> rows_;
    Inject<LocalizedCMSText> texts_;
    Inject<ServerConfigData> server_;
    Inject<SpellModel> spells_;
};

}  // namespace quill
