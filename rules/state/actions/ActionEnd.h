#pragma once

#include "base/Chain.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class Injector;

/// How an action ended. Who carries one out returns this; DoAction alone tells the bus, once for
/// each action, whatever happened.
enum class ActionEnd {
    COMPLETE,
    SKIPPED,  // there was nothing to do, or nothing to see
};

/// Carries out an action whose record is of that kind. Executors that nobody else knows define it
/// in their own source files.
template <class Record>
Chain<ActionEnd> carryOut(Injector& injector, const Action& action);

}  // namespace quill
