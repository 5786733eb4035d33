#pragma once

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class CombatActionModel;
class ModifySpellModel;

/// Restores what happened before in the turn in which a match is loaded, and tells it who loads the
/// match later.
class LoadSupportContext : public BusListener {
public:
    void postConstruct();

    json::object save() const;

private:
    void restore(const json::object& context);

    Inject<CombatActionModel> actions_;
    Inject<ModifySpellModel> cards_;
};

}  // namespace quill
