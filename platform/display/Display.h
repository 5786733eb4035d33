#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "platform/display/Texture.h"
#include "platform/events/EventDispatcher.h"

namespace platform {

class AnimationClock;
class Container;
class DisplayObject;
class NativeStage;

namespace DisplayLayerEvent {
/// There is a GPU context; any but the first means that the last one was lost with all pictures.
inline constexpr Event<> CONTEXT_CREATED{"contextCreated"};
/// The GPU can't be used any more.
inline constexpr Event<Error> SURFACE_ERROR{"surfaceError"};
inline constexpr Event<> ROOT_CREATED{"rootCreated"};
inline constexpr Event<> RESIZED{"resize"};
}  // namespace DisplayLayerEvent

struct DisplayOptions {
    /// Without a GPU the tree, the touches and the events work as ever and nothing is drawn;
    /// textures know their sizes.
    bool gpu = true;
    bool statistics = false;
    /// The pointer is a mouse, which is told also while it only hovers. Else it is a finger.
    bool mouse = false;
};

/// The GPU display layer: it owns the stage, draws it, and turns the pointer into touches.
///
/// From bottom to top: the root, what else was added to the stage, and the overlay, which belongs
/// to the system's side (splash, loading shroud, text fields) and hides everything else.
class Display : public EventDispatcher {
public:
    Display(NativeStage& native, DisplayOptions options);
    ~Display();

    /// Makes the root in the first frame after this call, then tells `ready`.
    void start(std::function<std::shared_ptr<Container>()> makeRoot, std::function<void()> ready);

    const std::shared_ptr<Container>& stage() const;
    /// Null until it is created.
    const std::shared_ptr<Container>& root() const;
    const std::shared_ptr<Container>& overlay() const;
    /// What a touch there would belong to: the stage where nothing else lies.
    std::shared_ptr<DisplayObject> find(Point stage) const;
    AnimationClock& animations();

    bool hasContext() const;
    /// A stopped display keeps its tree and draws nothing; touches go nowhere.
    void stop();
    void resume();
    bool isStopped() const;

    /// Sets the size of the stage and of what is drawn, in pixels.
    void resize(int width, int height);
    int width() const;
    int height() const;

    /// Tells frame events and moves animations on.
    void frame(double seconds);
    /// Draws the stage. False, and nothing is drawn, when it still looks as it did.
    bool render();

    Result<std::shared_ptr<Texture>> makeTexture(const Bitmap& bitmap, TextureOptions options = {});
    /// A picture of the object and all inside it, as it would be drawn at the stage's corner with
    /// its own place and scale.
    Result<std::shared_ptr<Texture>> photograph(DisplayObject& object, int width, int height);
    /// What the player sees now.
    Bitmap screenshot();

    /// Throws the GPU context away and makes a new one, as a device does when it needs the memory.
    void loseContext();

    struct Statistics {
        int drawCalls = 0;
        int quads = 0;
        std::size_t textureBytes = 0;
    };
    Statistics statistics() const;

private:
    void begin();

    struct Parts;
    std::unique_ptr<Parts> parts_;
};

}  // namespace platform
