#pragma once

#include <string_view>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "base/TextMap.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class Injector;
class MatchModel;

/// Has every action carried out, whoever wants it done, and tells the bus once how it ended.
class DoAction : public BusListener {
public:
    explicit DoAction(Injector& injector) : injector_(injector) {}
    void postConstruct();
    /// A step of a turn, which waits until it is over.
    Chain<ActionEnd> perform(Action step);

private:
    void begin(const Action& action);
    void play(const Action& action);
    Chain<> carryOut(Action action, Together others, std::shared_ptr<ActionEnd> result = {});
    Chain<ActionEnd> execute(Action action);

    Injector& injector_;
    Inject<MatchModel> match_;
};

}  // namespace quill
