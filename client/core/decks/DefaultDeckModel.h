#pragma once

#include "base/ServerLoaded.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

/// A deck that everybody may use: one row of the content table "DefaultDeck".
class DefaultDeck : public ServerLoaded {
public:
    const std::vector<std::string>& getTeams() const { return teams_; }
    /// Each as "card,count".
    const std::vector<std::string>& cards() const { return cards_; }

    std::string name;
    std::string label;  // of a development deck
    bool ai = false;    // the computer's alone
    bool dev = false;   // for development alone
    std::int32_t ordinal = 0;
    std::string castle;

protected:
    void fields(Fields& field) override;

private:
    std::vector<std::string> teams_;  // factions
    std::vector<std::string> cards_;
};

/// The ready-made decks of every content version.
class DefaultDeckModel : public CMSTableModel<DefaultDeck> {
public:
    std::vector<const DefaultDeck*> all(std::string_view version) { return byOrdinal(version); }

protected:
    std::string_view key() const override { return "DefaultDeck"; }
};

}  // namespace quill
