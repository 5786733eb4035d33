#pragma once

#include <map>
#include <memory>
#include <string>

#include "base/BusListener.h"
#include "platform/data/Geometry.h"
#include "platform/tween/Ease.h"
#include "rules/play/show/FigureMotion.h"

namespace quill {

class CombatObjectDisplay;
class GetTileDisplayPoint;
class ObjectView;
class PieceFigure;
class PieceSounds;

/// Moves the figures on the board.
class ScreenFigureMotion : public FigureMotion, public BusListener {
public:
    void postConstruct();

    bool hasFigure(const Piece& piece) const override;
    void beginWalk(const Piece& piece) override;
    void endWalk(const Piece& piece) override;
    void step(const Piece& piece, Tile to, double seconds, Done done) override;
    void slide(const Piece& piece, Tile to, Done done) override;
    void turn(const Piece& piece) override;
    void showSelected(const Piece& piece, bool isSelected) override;
    void preload(std::string_view name, std::string_view owner, Done done) override;
    void remakeForNewOwner(const Piece& piece, Done done) override;
    void fadeIn(const Piece& piece) override;
    void fadeOut(const Piece& piece) override;

private:
    /// A figure on its way. Its movement alone keeps the function: if the board stops it, whoever
    /// waits goes on all the same.
    struct Way {
        platform::Point to;
        std::weak_ptr<Done> done;
    };

    void move(const Piece& piece, Tile to, double seconds, platform::Ease ease, Done done);
    void arrive(const std::string& id);
    void arriveAll();
    void dropAll();

    Inject<CombatObjectDisplay> display_;
    Inject<GetTileDisplayPoint> tiles_;
    Inject<ObjectView> objects_;
    Inject<PieceFigure> figures_;
    Inject<PieceSounds> sounds_;
    std::map<std::string, Way> ways_;  // by the piece's id
};

}  // namespace quill
