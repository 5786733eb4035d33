#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/play/triggers/EventSpellsActivateGroup.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class Injector;

/// Casts groups of cards by itself, one card after the other.
class ActivateEventSpells : public BusListener {
public:
    explicit ActivateEventSpells(Injector& injector) : injector_(injector) {}
    void postConstruct();

    CastGroup getGroup();
    /// When asked to, it leaves out the cards of pieces that have died meanwhile.
    Chain<> executeAndRelease(CastGroup group, bool checkCasterExistenceBetweenCasts = false);

private:
    Chain<> cast(std::shared_ptr<SpellAction> card);
    /// Cards that cast each other for ever would hang the match on all clients and the server.
    bool isTooMuch(const SpellAction& card);
    void onEnded(const Action& action);
    void forget();

    Injector& injector_;
    /// What waits for the end of each card. A card that casts others while it is cast is one of
    /// several.
    std::map<Action, Done> underWay_;
    int castCount_ = 0;  // since nothing was under way
};

/// Casts the cards of a list at one target.
class ExecuteSpellsFromList {
public:
    Chain<> execute(std::string owner, Piece target, std::vector<std::string> cards,
                    bool instantUpdate = false);

private:
    Inject<ActivateEventSpells> casts_;
};

}  // namespace quill
