#pragma once

#include <functional>

#include "base/Inject.h"
#include "platform/data/Result.h"
#include "platform/display/Image.h"

namespace quill {

class FastEventBus;
class TextureRestore;
class UIScaling;

/// A picture that covers the screen pixel by pixel, wherever it hangs. It is painted once, which is
/// far quicker than to scale or to soften in each frame, and again when the window changes or the
/// GPU has lost it.
class ScreenPainting : public platform::Image {
public:
    using Painted = platform::Result<std::shared_ptr<platform::Texture>>;
    /// Paints a picture of so many pixels; its corner lies there on the stage.
    using Paint = std::function<Painted(platform::Point corner, int width, int height)>;

    explicit ScreenPainting(Paint paint);
    void postConstruct();

    /// False when the GPU has no room for it.
    bool repaint();

private:
    void fit();

    Inject<FastEventBus> fastBus_;
    Inject<TextureRestore> restore_;
    Inject<UIScaling> scaling_;
    Paint paint_;
    platform::Rectangle painted_;  // the pixels of the stage
};

}  // namespace quill
