#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"

namespace quill {

class EffectGivers;
class GatheredEffects;
class GetMainBase;
class MatchContent;
struct RuleSwitches;

/// Answers what effects do to a player: those on their castle, and those that their living pieces
/// give them. One unit may be left out, by its id.
class PlayerEffectsProvider {
public:
    double get(std::string_view player, std::string_view kind,
               std::string_view ignoreUnit = {}) const;
    /// Whether any player has such an effect, for who asks about many pieces.
    bool isAnywhere(std::string_view kind) const;
    std::vector<std::string> getEffectsWithStringValues(std::string_view player,
                                                        std::string_view kind,
                                                        std::string_view ignoreUnit = {}) const;
    /// What lies on the castle alone, such as traps.
    std::vector<std::string> getEffectsWithStringValuesFromBase(std::string_view player,
                                                                std::string_view kind) const;
    /// Takes all effects of the kind off the castle.
    void clearBaseEffect(std::string_view player, std::string_view kind) const;

private:
    GatheredEffects gather(std::string_view player, std::string_view kind,
                           std::string_view ignoreUnit) const;

    Inject<EffectGivers> givers_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchContent> content_;
    Inject<RuleSwitches> switches_;
};

}  // namespace quill
