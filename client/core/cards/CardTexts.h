#pragma once

#include <string>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class BuildingModel;
class CardModel;
class GameConfig;
class LocalizationRepository;
class LocalizedCMSText;
class MatchModel;
class MetaGameConfig;
class ServerClock;
class Spell;
class SpellModel;
class UnitModel;

/// The line on a card that says what it is: "Knight Hare", "Building".
class CardTypeStrategy {
public:
    /// Empty for a card that shows no piece.
    std::string get(const Spell& card, std::string_view version) const;

private:
    Inject<LocalizedCMSText> texts_;
    Inject<UnitModel> units_;
    Inject<BuildingModel> buildings_;
};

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
    Inject<GameConfig> config_;
    Inject<LocalizationRepository> localization_;
    Inject<LocalizedCMSText> texts_;
    Inject<MatchModel> match_;
    Inject<MetaGameConfig> limits_;
    Inject<ServerClock> clock_;
    Inject<SpellModel> cards_;
};

}  // namespace quill
