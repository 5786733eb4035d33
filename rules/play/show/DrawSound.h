#pragma once

#include "base/BusListener.h"

namespace quill {

class MatchSounds;

/// The sound of drawn cards, one after the other however many come at once.
class DrawSound : public BusListener {
public:
    void play();

private:
    void rest();

    Inject<MatchSounds> sounds_;
    bool isResting_ = false;
    int waiting_ = 0;
};

}  // namespace quill
