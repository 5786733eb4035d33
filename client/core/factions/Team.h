#pragma once

#include "base/ServerLoaded.h"

namespace quill {

/// A faction of cards: one row of the content table "Team".
class Team : public ServerLoaded {
public:
    std::string name;
    bool active = false;
    std::int32_t ordinal = 0;

protected:
    void fields(Fields& field) override;
};

}  // namespace quill
