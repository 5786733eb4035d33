#pragma once

#include "base/ServerLoaded.h"

namespace quill {

/// The pile from which a player draws, its top first.
class PlayerDeck : public ServerLoaded {
public:
    const std::vector<std::string>& getList() const { return cards_; }
    /// Takes the top card; empty when there is none.
    std::string flush();

    std::string owner;

protected:
    void fields(Fields& field) override;

private:
    std::vector<std::string> cards_;
};

}  // namespace quill
