/*
 * Holds the screen lock between begin and end; leave releases it before announcing LEFT.
 */
#include "client/controller/AnswerWait.h"

namespace quill {

INJECTABLE(AnswerWait)

void AnswerWait::begin() {
    beginLoadingForThis();
    isOn_ = true;
}

void AnswerWait::end() {
    endLoadingForThis();
    isOn_ = false;
}

void AnswerWait::leave() {
    end();
    send(LEFT);
}

}  // namespace quill
