#pragma once

#include <string>
#include <vector>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "platform/data/Geometry.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AnimationPlayer;
class GraphicSourceStrategy;
class ObjectFacingStrategy;
class ObjectView;
class PerspectiveScale;
class ProjectileMetadataRepository;
class SoundSystem;
class UIScaling;
struct ProjectileMetadata;

/// Lets bolts fly from pieces that shoot.
class ProjectileSystem : public BusListener {
public:
    void postConstruct();

    /// Whether the piece shoots at all.
    bool shoots(const Piece& piece) const { return findRow(piece) != nullptr; }
    struct Shot {
        Piece shooter;
        platform::Point from;  // of the board
        platform::Point to;
        bool isCounterAttack = false;
        bool isCast = false;  // also by who doesn't shoot
    };
    double secondsOf(const Shot& shot) const;
    /// Calls back when it arrives; what it does there is seen for longer.
    void animate(const Shot& shot, Done arrived);

private:
    const ProjectileMetadata* findRow(const Piece& piece) const;
    ProjectileMetadata rowOf(const Shot& shot) const;
    double flightOf(const Shot& shot, const ProjectileMetadata& row) const;
    Chain<> fly(std::string id, Shot shot, Done arrived);
    void launch(const std::string& id, const ProjectileMetadata& row, const Shot& shot);
    void removeAll();

    Inject<AnimationPlayer> player_;
    Inject<GraphicSourceStrategy> graphics_;
    Inject<ObjectFacingStrategy> facing_;
    Inject<ObjectView> objects_;
    Inject<PerspectiveScale> perspective_;
    Inject<ProjectileMetadataRepository> rows_;
    Inject<SoundSystem> sound_;
    Inject<UIScaling> scaling_;
    platform::Lifetime flights_;
    std::vector<std::string> flying_;
    int last_ = 0;
};

}  // namespace quill
