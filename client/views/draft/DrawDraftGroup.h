#pragma once

#include <memory>
#include <string>

#include "client/core/draft/DraftGroupsModel.h"
#include "client/ui/Panel.h"

namespace quill {

class DraftForfeit;
class DraftGames;

/// A run as a row: its factions, its matches, and a way out. Its middle is its place.
class DraftGroupSprite : public Panel {
public:
    void postConstruct();
    void show(const DraftGroup& group);

private:
    void showGames(const DraftGroup& group);
    void showFactions(const std::vector<std::string>& factions);

    Inject<DraftForfeit> forfeit_;
    std::string id_;
    std::shared_ptr<Group> factions_;
    std::shared_ptr<DraftGames> games_;
    std::shared_ptr<platform::Text> wins_;
};

/// Draws runs for a list.
class DrawDraftGroup {
public:
    std::shared_ptr<DraftGroupSprite> build(const DraftGroup& group) const;
    void update(DraftGroupSprite& sprite, const DraftGroup& group) const { sprite.show(group); }

private:
    Inject<Injector> injector_;
};

}  // namespace quill
