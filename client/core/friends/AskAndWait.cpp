/*
 * Asks the server a question between the beginning and the end of a wait, and hands the answer to
 * the caller's function. Routes are noted so that leaving the wait can deal with them.
 */
#include "client/core/friends/AskAndWait.h"

#include <utility>

#include "client/controller/AnswerWait.h"

namespace quill {

INJECTABLE(AskAndWait)

void AskAndWait::postConstruct() { listen(AnswerWait::LEFT, &AskAndWait::takeBack); }

void AskAndWait::begin(MetaQuestion question, Hear hear) {
    // The route must be read before the question is moved from below.
    asked_.insert(question.route);
    wait_->begin();
    run(ask(std::move(question), std::move(hear)), [this] { wait_->end(); });
}

Chain<> AskAndWait::ask(MetaQuestion question, Hear hear) {
    question.late = life_.guard(hear);
    hear(co_await meta_->ask(std::move(question)));
}

void AskAndWait::takeBack() {
    // The set is emptied before the loop, so calls made from it can't disturb the iteration.
    for (const std::string& route : std::exchange(asked_, {})) meta_->onSuccess(route);
}

}  // namespace quill
