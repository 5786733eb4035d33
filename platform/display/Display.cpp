#include "platform/display/Display.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include <optional>
#include <stdexcept>

#include "platform/app/NativeStage.h"
#include "platform/display/AnimationClock.h"
#include "platform/display/Container.h"
#include "platform/display/Scene.h"
#include "platform/display/TouchInput.h"
#include "platform/display/gpu/Canvas.h"
#include "platform/display/gpu/GpuTexture.h"
#include "platform/display/gpu/RenderTarget.h"
#include "platform/display/gpu/Renderer.h"
#include "platform/display/gpu/TextureMemory.h"

namespace platform {

struct Display::Parts {
    Parts(NativeStage& native, const DisplayOptions& options);
    ~Parts();

    std::shared_ptr<DisplayObject> find(Point point);
    void paint(unsigned framebuffer);
    void makeRenderer();

    Scene scene;
    int width;
    int height;
    bool stopped = false;
    bool started = false;
    std::shared_ptr<Container> stage = std::make_shared<Container>();
    std::shared_ptr<Container> overlay = std::make_shared<Container>();
    std::shared_ptr<Container> root;
    std::function<std::shared_ptr<Container>()> makeRoot;
    std::function<void()> ready;
    AnimationClock animations;
    TextureMemory memory;
    TouchInput touches;
    std::optional<Error> failure;

    // Only with a GPU.
    std::shared_ptr<GpuTexture> white;
    RenderTargets targets{memory};
    std::unique_ptr<Renderer> renderer;
    std::unique_ptr<Canvas> canvas;
    Statistics statistics;
    Lifetime life;
};

Display::Parts::Parts(NativeStage& native, const DisplayOptions& options)
    : width(native.width()),
      height(native.height()),
      memory(options.gpu && SDL_GL_GetCurrentContext(), [this] { scene.changed = true; }),
      touches(
          native, [this](Point point) { return find(point); }, options.mouse) {
    if (options.gpu && !memory.hasGpu()) failure = Error{"there is no GPU context to draw with"};
    stage->setName("stage");
    overlay->setName("overlay");
}

Display::Parts::~Parts() = default;

std::shared_ptr<DisplayObject> Display::Parts::find(Point point) {
    if (DisplayObject* hit = overlay->hitTest(point)) return hit->shared_from_this();
    if (DisplayObject* hit = stage->hitTest(point)) return hit->shared_from_this();
    return stage;
}

Display::Display(NativeStage& native, DisplayOptions options)
    : parts_(std::make_unique<Parts>(native, options)) {
    auto& p = *parts_;
    p.stage->tellMove(&p.scene);
    p.overlay->tellMove(&p.scene);
    native.listen(StageEvent::RESIZED, p.life,
                  [this, &native] { resize(native.width(), native.height()); });
    native.listen(StageEvent::EXPOSED, p.life, [&p] { p.scene.changed = true; });
    if (p.memory.hasGpu()) p.makeRenderer();
}

Display::~Display() {
    parts_->stage->tellMove(nullptr);
    parts_->overlay->tellMove(nullptr);
}

void Display::start(std::function<std::shared_ptr<Container>()> makeRoot,
                    std::function<void()> ready) {
    parts_->makeRoot = std::move(makeRoot);
    parts_->ready = std::move(ready);
}

const std::shared_ptr<Container>& Display::stage() const { return parts_->stage; }
const std::shared_ptr<Container>& Display::root() const { return parts_->root; }
const std::shared_ptr<Container>& Display::overlay() const { return parts_->overlay; }
AnimationClock& Display::animations() { return parts_->animations; }

bool Display::hasContext() const { return parts_->started && !parts_->failure; }

void Display::stop() {
    parts_->stopped = true;
    parts_->touches.setEnabled(false);
}

void Display::resume() {
    parts_->stopped = false;
    parts_->scene.changed = true;
    parts_->touches.setEnabled(true);
}

bool Display::isStopped() const { return parts_->stopped; }

void Display::resize(int width, int height) {
    if (width == parts_->width && height == parts_->height) return;
    parts_->width = width;
    parts_->height = height;
    parts_->scene.changed = true;
    send(DisplayLayerEvent::RESIZED);
}

int Display::width() const { return parts_->width; }
int Display::height() const { return parts_->height; }

void Display::frame(double seconds) {
    auto& p = *parts_;
    if (p.stopped) return;
    if (p.makeRoot) {
        const auto makeRoot = std::exchange(p.makeRoot, nullptr);
        p.started = true;
        if (p.failure) {
            send(DisplayLayerEvent::SURFACE_ERROR, *p.failure);
            return;
        }
        send(DisplayLayerEvent::CONTEXT_CREATED);
        p.root = makeRoot();
        p.stage->addChildAt(p.root, 0);
        send(DisplayLayerEvent::ROOT_CREATED);
        if (const auto ready = std::exchange(p.ready, nullptr)) ready();
    }
    p.touches.frame(seconds);
    p.scene.frame(seconds);
    p.animations.advance(seconds);
}

void Display::Parts::makeRenderer() {
    const auto fill = [this] { white->upload({4, 4, Bytes(64, '\xFF')}); };
    auto texture = memory.make(4, 4, {});
    if (!texture) throw std::runtime_error(texture.error().text);
    white = *texture;
    white->restore = fill;
    fill();
    renderer = std::make_unique<Renderer>();
    canvas = std::make_unique<Canvas>(*white, targets);
}

void Display::Parts::paint(unsigned framebuffer) {
    memory.tidy();
    targets.tidy();
    canvas->begin(framebuffer, width, height);
    canvas->object(*stage);
    canvas->object(*overlay);
    canvas->end();
    statistics.drawCalls = renderer->play(canvas->recording());
    statistics.quads = static_cast<int>(canvas->recording().patchCount());
}

bool Display::render() {
    auto& p = *parts_;
    if (p.stopped || !p.renderer) return false;
    if (!p.scene.changed && !p.canvas->hasOldFilters()) return false;
    p.scene.changed = false;
    p.paint(0);
    return true;
}

Result<std::shared_ptr<Texture>> Display::makeTexture(const Bitmap& bitmap,
                                                      TextureOptions options) {
    if (bitmap.pixels.size() != std::size_t(4) * bitmap.width * bitmap.height) {
        return Error{"the picture has not as many pixels as it says"};
    }
    auto gpu = parts_->memory.make(bitmap.width, bitmap.height, options);
    if (!gpu) return gpu.error();
    (*gpu)->upload(bitmap);
    const Rectangle whole{0, 0, double(bitmap.width), double(bitmap.height)};
    return std::make_shared<Texture>(*gpu, whole, whole);
}

Result<std::shared_ptr<Texture>> Display::photograph(DisplayObject& object, int width, int height) {
    auto& p = *parts_;
    auto gpu = p.memory.make(width, height, {});
    if (!gpu) return gpu.error();
    const Rectangle whole{0, 0, double(width), double(height)};
    auto texture = std::make_shared<Texture>(*gpu, whole, whole);
    if (!p.renderer) return texture;
    const RenderTarget target(*gpu);
    Canvas canvas(*p.white, p.targets);
    canvas.begin(target.framebuffer(), width, height);
    canvas.object(object);
    canvas.end();
    p.renderer->play(canvas.recording());
    (*gpu)->setOpaque(canvas.isCovered());
    return texture;
}

Bitmap Display::screenshot() {
    auto& p = *parts_;
    Bitmap shot{p.width, p.height, Bytes(std::size_t(4) * p.width * p.height, '\0')};
    if (!p.renderer) return shot;
    const auto texture = p.memory.make(p.width, p.height, {});
    if (!texture) return shot;
    const RenderTarget target(*texture);
    p.paint(target.framebuffer());
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, p.width, p.height, GL_RGBA, GL_UNSIGNED_BYTE, shot.pixels.data());
    for (std::size_t i = 3; i < shot.pixels.size(); i += 4) shot.pixels[i] = '\xFF';
    return shot;
}

void Display::loseContext() {
    auto& p = *parts_;
    p.memory.dropAll();
    if (p.renderer) {
        p.renderer = nullptr;
        p.renderer = std::make_unique<Renderer>();
    }
    p.memory.allocateAll();
    p.scene.changed = true;
    send(DisplayLayerEvent::CONTEXT_CREATED);
    p.memory.restoreAll();
}

Display::Statistics Display::statistics() const {
    Statistics statistics = parts_->statistics;
    statistics.textureBytes = parts_->memory.bytes();
    return statistics;
}

}  // namespace platform
