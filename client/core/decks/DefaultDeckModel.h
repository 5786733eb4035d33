#pragma once

#include "economy/DefaultDeck.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

/// The ready-made decks of every content version.
class DefaultDeckModel : public CMSTableModel<DefaultDeck, "DefaultDeck"> {
public:
    std::vector<const DefaultDeck*> all(std::string_view version) { return byOrdinal(version); }
};

}  // namespace quill
