#pragma once

#include <string>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class CardModel;
class CraftingRules;
class GameConfig;
class LocalizationRepository;
class LocalizedCMSText;
class MatchModel;
class SpellModel;

/// What there is to say about a card beside what stands on it.
class CardHelp {
public:
    /// What its abilities mean; empty for a card that needs no explanation.
    std::string abilities(std::string_view card, const std::string& version) const;

    struct Words {
        std::string text;
        std::string saying;
        std::string speaker;  // of the saying, if anybody is named
    };
    /// Why the card was changed, its abilities, and what people say of it.
    Words about(const std::string& card, const std::string& version) const;

private:
    Inject<CardModel> rows_;
    Inject<CraftingRules> crafting_;
    Inject<GameConfig> config_;
    Inject<LocalizationRepository> localization_;
    Inject<LocalizedCMSText> texts_;
    Inject<MatchModel> match_;
    Inject<SpellModel> cards_;
};

}  // namespace quill
