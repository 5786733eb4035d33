#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "platform/data/Geometry.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class BoneAssetLoader;
class CombatObjectContainer;
class Injector;
class MatchModel;
class ObjectView;
class SpriteAssetStrategy;
class TextureAtlasLoader;
class UIScaling;

/// Keeps the pictures of the pieces in step with the match.
class CombatObjectDisplay : public BusListener {
public:
    using Container = std::shared_ptr<CombatObjectContainer>;
    using Done = std::function<void()>;

    CombatObjectDisplay();
    ~CombatObjectDisplay() override;
    void postConstruct();

    /// Shows the pieces that the match has now. Calls back when all pictures are there.
    void fastUpdate(Done done);
    void disposeAll();
    /// Loads how such a piece of the owner looks, before it appears.
    void preload(std::string_view name, std::string_view owner, Done done);
    /// Makes the pictures of a piece anew, for it has another owner now.
    void remakeForNewOwner(const Piece& piece, Done done);

    /// The piece appears slowly, also when it is shown only later.
    void fadeIn(const Piece& piece);

    /// Takes away the numbers that would look out from behind what lies there on the stage.
    void hideLabelsBehind(const platform::Rectangle& area);
    void showAllLabels();

    /// Null for a piece that isn't shown.
    Container getContainer(std::string_view id) const;
    Container getContainer(const Piece& piece) const;
    const std::vector<Container>& getContainers() const { return containers_; }

private:
    void clear();
    void removeDeparted();
    void update();
    void create(const Piece& piece);
    void arrive(const Piece& piece);
    void preload(const Pieces& pieces, Done done);
    void onDeathState(const Piece& piece);
    void onHealth(const Piece& piece);
    void onPlayback();

    Inject<Injector> injector_;
    Inject<BoneAssetLoader> bones_;
    Inject<MatchModel> match_;
    Inject<ObjectView> objects_;
    Inject<SpriteAssetStrategy> assets_;
    Inject<TextureAtlasLoader> sheets_;
    Inject<UIScaling> scaling_;
    std::vector<Container> containers_;
    std::set<std::string> fadingIn_;  // ids of pieces that aren't there yet
    std::vector<Done> waiting_;       // for the pass that is under way
    int pass_ = 0;
};

}  // namespace quill
