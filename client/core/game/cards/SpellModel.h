#pragma once

#include <memory>
#include <unordered_map>

#include "core/cms/CMSBasedModel.h"

namespace client {

class LocalizedCMSText;
class Spell;
class SpellComponent;

/// The cards of every content version. Each has a foil twin, named "__shiny_" and the card's name.
class SpellModel : public CMSBasedModel {
public:
    // The keys are the names that the cards themselves hold.
    using Cards = std::unordered_map<std::string_view, std::shared_ptr<const Spell>>;
    using Labels = std::unordered_map<std::string_view, std::string>;

    SpellModel();
    ~SpellModel() override;
    void postConstruct();

    const Spell* getSpell(std::string_view name, std::string_view version);
    const SpellComponent* getSpellComp(std::string_view name, std::string_view version);
    /// Builds the version unless it stands.
    void verifySpells(std::string_view version);
    // For lists of many cards, after one verifySpells(): cards and titles by name; null when the
    // version isn't built.
    const Cards* fastUncheckedGetIndex(std::string_view version) const;
    const Labels* fastUncheckedGetLabels(std::string_view version) const;

protected:
    std::string_view key() const override { return "Spell"; }
    bool isVersionLoaded(std::string_view version) const override;
    void loadData(const json::value* rows, const std::string& version) override;

private:
    struct Version;
    const Version* find(std::string_view version) const;
    void onVersionLoaded(const CMSVersion& loaded) { verifySpells(loaded.version); }

    Inject<LocalizedCMSText> texts_;
    std::map<std::string, std::unique_ptr<Version>, std::less<>> versions_;
};

}  // namespace client
