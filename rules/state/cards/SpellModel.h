#pragma once

#include <map>
#include <memory>

#include "base/OrderedMap.h"
#include "base/TextMap.h"
#include "rules/state/content/CMSBasedModel.h"

namespace quill {

class Debug;
class GameTexts;
class Spell;
class SpellComponent;

/// The cards of every content version. Each has a foil twin, named "__shiny_" and the card's name.
class SpellModel : public CMSBasedModel {
public:
    using Cards = TextMap<std::shared_ptr<const Spell>>;
    using Labels = TextMap<std::string>;

    SpellModel();
    ~SpellModel() override;
    void postConstruct();

    const Spell* getSpell(std::string_view name, std::string_view version);
    const SpellComponent* getSpellComp(std::string_view name, std::string_view version);
    /// Builds the version unless it stands.
    void verifySpells(std::string_view version) { verify(version); }
    // For lists of many cards, after one verifySpells(): cards and titles by name; null when the
    // version isn't built.
    const Cards* fastUncheckedGetIndex(std::string_view version) const;
    const Labels* fastUncheckedGetLabels(std::string_view version) const;

protected:
    std::string_view key() const override { return "Spell"; }
    void verify(std::string_view version) override { build(version); }
    bool isVersionLoaded(std::string_view version) const override;
    void loadData(const json::value* rows, const std::string& version) override;

private:
    struct Version;

    std::shared_ptr<const Version> read(const json::value* rows, std::string_view version) const;
    void addComponents(Spell& card, const json::object& row, const Version& built) const;
    static void addWithTwin(const std::shared_ptr<Spell>& card, Version& built);
    Labels readTitles(const Cards& cards, std::string_view version) const;
    const Version& find(std::string_view version);

    Inject<GameTexts> texts_;
    Inject<Debug> debug_;
    OrderedMap<std::shared_ptr<const Version>> versions_;
    mutable std::map<std::string, Labels, std::less<>> titles_;  // read when they are asked for
};

}  // namespace quill
