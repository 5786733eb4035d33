#pragma once

#include "base/BusListener.h"
#include "base/OrderedMap.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class MatchModel;

/// What each piece has done in this turn, by its id.
class CombatActionModel : public BusListener {
public:
    void postConstruct();

    void usedMove(const std::string& id);
    void usedAttack(const std::string& actor, const std::string& target);
    std::int32_t getMovedCount(std::string_view id) const;
    std::int32_t getActionCount(std::string_view id) const;
    void setMoved(const std::string& id, std::int32_t value);
    bool hasAttackedTarget(std::string_view attacker, std::string_view target) const;
    /// Takes over what the server knows of a turn that is under way.
    void loadFromContext(const json::object& context);
    void saveToContext(json::object& context) const;

private:
    void clear();
    void announce(const std::string& id);

    Inject<MatchModel> match_;
    OrderedMap<std::int32_t> moves_;
    OrderedMap<std::int32_t> actions_;
    OrderedMap<std::vector<std::string>> targets_;
};

}  // namespace quill
